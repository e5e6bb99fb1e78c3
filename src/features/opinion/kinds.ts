import * as api from '@/api/member'

/** What a member wrote to the platform. */
export interface Opinion {
  id: number | string
  type: number | string
  content: string
  /** a list of addresses or its JSON text */
  covers: unknown
  contact_way: string
  /** empty until the platform answers */
  reply: string
}

export interface OpinionType {
  value: number | string
  name: string
}

/** What is written about: the kind of thing, and the thing itself. */
export interface Subject {
  mode: number | string
  mode_id?: number | string
}

/** Feedback and reports are one form, one list and one detail in different words. */
export interface OpinionKind {
  createUrl: string
  listUrl: string
  detailUrl: string
  /** answers types and quick texts that take the place of the built-in ones */
  typeUrl?: string
  form: string
  detail: string
  types: OpinionType[]
  quickTexts: string[]
  /** the form asks for the type before the text */
  typeFirst?: boolean
  /** the feature switch that must be there for the list to offer the form */
  needs?: string
  name: string
  contentLabel: string
  placeholder: string
  typeLabel: string
  hint: string
  empty: string
}

export const feedback: OpinionKind = {
  createUrl: api.opinionCreate,
  listUrl: api.opinionList,
  detailUrl: api.opinionDetail,
  form: '/pages/set/feedback/feedback',
  detail: '/pages/set/feedback/detail',
  types: [
    { value: '1', name: '功能建议' },
    { value: '2', name: 'BUG反馈' },
    { value: '3', name: '业务咨询' },
  ],
  quickTexts: ['界面显示错乱', '启动缓慢，卡出翔了', 'UI无法直视，丑哭了', '偶发性崩溃'],
  name: '意见反馈',
  contentLabel: '问题和意见',
  placeholder: '请详细描述您的问题和意见...',
  typeLabel: '反馈类型',
  hint: '反馈结果可在设置 -> 意见反馈 -> 点击列表后查看！',
  empty: '您还没有反馈意见',
}

export const report: OpinionKind = {
  createUrl: api.reportCreate,
  listUrl: api.reportList,
  detailUrl: api.reportDetail,
  typeUrl: api.reportType,
  form: '/pages/set/report/report',
  detail: '/pages/set/report/detail',
  types: [
    { value: '1', name: '违法违规' },
    { value: '2', name: '色情低俗' },
    { value: '3', name: '诈骗信息' },
    { value: '101', name: '其他' },
  ],
  quickTexts: [
    '违法违规，相关法律法规如下',
    '色情低俗，希望赶紧删掉',
    '诈骗信息，一看就是骗子',
    '低差广告，太假了',
  ],
  typeFirst: true,
  needs: 'platform_function_del_report_add',
  name: '举报',
  contentLabel: '举报说明',
  placeholder: '请详细描述您的举报说明...',
  typeLabel: '举报类型',
  hint: '举报结果可在设置 -> 举报中心 -> 点击列表后查看！',
  empty: '您还没有举报内容',
}
