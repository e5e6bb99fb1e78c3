import { DAY, now } from '../../core'

/** Feedback or a report. `reply` is empty until somebody answers. */
export interface Opinion {
  id: number
  member_id: number
  type: string
  content: string
  covers: string[]
  contact_way: string
  /** for a report: the type and the id of the reported record */
  mode: number
  mode_id: number
  reply: string
  created_at: number
}

export const opinions = (): Opinion[] => [
  {
    id: 1,
    member_id: 1,
    type: '1',
    content: '希望档期日历可以直接看到农历日期。',
    covers: [],
    contact_way: '',
    mode: 1,
    mode_id: 0,
    reply: '感谢您的建议，日历已支持显示农历。',
    created_at: now() - 20 * DAY,
  },
]
export const reports = (): Opinion[] => []
