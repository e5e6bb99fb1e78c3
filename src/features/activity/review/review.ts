import type { Status } from '@/components/status-tag/status'

/**
 * The statuses of an application in the order of the options, with a short text for the options and
 * a full text for cards.
 */
export const REVIEW_STATES: (Status & { value: string; label: string })[] = [
  { value: '0', label: '未过', text: '不通过', tone: 'failed' },
  { value: '3', label: '在审', text: '审核中', tone: 'waiting' },
  { value: '1', label: '通过', text: '通过', tone: 'done' },
  { value: '4', label: '再申请', text: '再申请', tone: 'off' },
]

export const blankSearch = () => ({
  key: '',
  sex: '',
  status: '',
  money: '',
  order_status: '',
  remark: '',
  self_remark: '',
})
export type ApplicantSearch = ReturnType<typeof blankSearch>
