import * as api from '@/api/member'

/** A member's feedback or report. */
export interface Opinion {
  id: number | string
  type: number | string
  content: string
  /** a list of URLs, or the same as a JSON string */
  covers: unknown
  contact_way: string
  /** empty until the platform answers */
  reply: string
}

export interface OpinionType {
  value: number | string
  name: string
}

/** The subject of a report: the type of a record and its id. */
export interface Subject {
  mode: number | string
  mode_id?: number | string
}

/** The differences between feedback and reports, which share one form, list and detail page. */
export interface OpinionKind {
  createUrl: string
  listUrl: string
  detailUrl: string
  /** the endpoint whose types and quick texts replace the built-in ones */
  typeUrl?: string
  form: string
  detail: string
  types: OpinionType[]
  quickTexts: string[]
  /** shows the type above the text */
  typeFirst?: boolean
  /** the feature flag without which the list does not offer the form */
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
