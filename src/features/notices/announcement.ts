import type { Id, Num } from '@/utils/values'

/** An announcement by the platform or a shop, in a list. Times are Unix seconds. */
export interface AnnouncementRow {
  id: Id
  title: string
  cover?: string
  synopsis?: string
  created_at: Num
}

export interface Announcement extends AnnouncementRow {
  video?: string
  /** HTML */
  content: string
  author_name?: string
  updated_at?: Num
  /** `time_visible` 1 shows the author and the date */
  data?: { time_visible?: Num } | null
}

export interface AnnouncementView {
  model?: Announcement | null
  /** HTML that the server adds above and below every text */
  topTemplate?: string
  footerTemplate?: string
}
