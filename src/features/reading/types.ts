import type { Id, Num } from '@/utils/values'

/** A knowledge article, a course or a single page. */
export interface Reading {
  id: Id
  title: string
  cover?: string
  video?: string
  /** HTML */
  content?: string
  author_name?: string
  /** Unix seconds */
  updated_at?: Num
  data?: { time_visible?: Num }
}

/** A lesson of a course. Fields that the member has not paid for are missing. */
export interface Paragraph {
  id: Id
  title?: string
  covers?: string[]
  video?: string
  /** HTML */
  content?: string
  /** a line below the title */
  address_name?: string
}

export type Tab = 'content' | 'list'

/** The server's display settings and permissions for this member. */
export interface ReadingConfig {
  /** inline styles */
  pageStyle?: { page?: string; bottom?: string }
  paragraph?: Paragraph[] | null
  paragraphTitle?: string
  clickParagraphSwitchTo?: Tab
  is_need_login?: Num
  nonAuthedText?: string
  nonAuthedTextShort?: string
  bottomPanel?: Num
  bottomIndex?: string
  bottomList?: string
  payable?: Num
  payableTitle?: string
  nopayableTitle?: string
  order_pay_time?: Num
  orderId?: Id
  /** the route of the order's page */
  route?: string
  /** only for single pages */
  time_visible?: Num
}

export interface ReadingAnswer {
  model?: Reading | null
  /** HTML above and below the text */
  topTemplate?: string
  footerTemplate?: string
  config?: ReadingConfig
  share?: { title: string; desc?: string; cover?: string }
}

export interface ArticleCate {
  id: Id
  title: string
  child?: ArticleCate[]
}

export interface ArticleRow extends Pick<Reading, 'id' | 'title' | 'cover'> {
  description?: string
}

export interface ArticleListAnswer {
  models?: ArticleRow[]
  cates?: { cate: ArticleCate[] }
  title?: string
}

export interface Slide {
  cover: string
  jump_link?: string
}

export interface CourseCate {
  id: Id
  title: string
  covers?: string[]
  advs?: Slide[]
}

export interface CourseCates {
  list?: CourseCate[]
  share?: { title?: string; discription?: string; logo?: string }
}

export interface Course extends Pick<Reading, 'id' | 'title' | 'cover' | 'video'> {
  view?: Num
  /** below 1: the member cannot play the video */
  is_visible?: Num
  /** the number 0, not a string: shows a lock on the card */
  is_cover_hide?: Num
}
