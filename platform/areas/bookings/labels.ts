import type { Plan } from './plan'

/** The fields whose changes are listed in a booking's history, with their labels. */
export const fieldLabels = new Map<keyof Plan, string>([
  ['date_time', '日期'],
  ['ampm', '时间段'],
  ['duration', '时长'],
  ['location', '地点'],
  ['location_name', '地点备注'],
  ['table', '桌号'],
  ['member_name', '客户姓名'],
  ['member_phone', '客户手机号'],
  ['member2_name', '客户2'],
  ['member2_phone', '客户2手机号'],
  ['guest_no', '人数'],
  ['guest_no_text', '估计人数'],
  ['money', '成交金额'],
  ['paid', '已付金额'],
  ['cate', '状态'],
  ['status', '锁定'],
  ['location_status', '场布'],
  ['source_name', '客户来源'],
  ['business_type_name', '业务类型'],
  ['salesman_name', '顾问'],
  ['salesman2_name', '顾问2'],
  ['waiter_name', '管家'],
  ['sign_date', '签单日期'],
  ['remark', '备注'],
])
