import type { Id, Num } from '@/utils/values'

/** News of the platform or of a shop, as its list shows it. Times are Unix seconds. */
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
  /** `time_visible` 1 shows who wrote it and when */
  data?: { time_visible?: Num } | null
}

export interface AnnouncementView {
  model?: Announcement | null
  /** HTML that the server sets above and below every text */
  topTemplate?: string
  footerTemplate?: string
}
