/** The parts of a booking that each have their own access level, in the order of the form. */
export const authItem = {
  location: '地点',
  member_name: '客户姓名',
  plan_member_phone: '客户手机号',
  member2_name: '客户2',
  member2_phone: '客户2手机号',
  money: '成交金额',
  paid: '已付金额',
  unpaid: '尾款',
  ampm: '时间段',
  plan_remark: '备注',
  cate: '状态',
}
