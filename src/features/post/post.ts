import { type Id, int } from '@/utils'

/** What members and shops show: a short text with pictures or a video. */
export interface Post {
  id: Id
  title?: string
  description?: string
  /** HTML */
  content?: string
  covers?: string[]
  video?: string
  video_pic?: string
  member?: { id: Id; nickname: string; head_portrait: string } | null
  /** `member` is one of the back office */
  isa?: boolean | number
  member_id?: Id
  backend_member_id?: Id
  merchant_member_id?: Id
  merchant_id?: Id
  product_id?: Id
  /** Unix seconds */
  updated_at: Id
  collect_num?: Id
  view?: Id
  /** the reader's own like */
  myCollect?: { id: Id } | null
  /** how a report about it is headed */
  report_title?: string
}

/** What every answer with posts tells besides. */
export interface PostSurroundings {
  /** the page's headline */
  title?: string
  /** what the way to a post's product is called */
  toProduct?: string
  share?: { share_title: string; share_desc?: string; share_cover?: string } | null
  menuDisplay?: Record<string, unknown>
}

export const HEADLINE = '案例·直观·省事·省心'
export const TO_PRODUCT = '购物 | 点击查看更多信息'

/**
 * The text of a post. Editors write it into `description` or into `title` and leave a dash in the
 * other, so each stands in for the other.
 */
export function postText({ title, description }: Partial<Post>, first = 'description') {
  const texts = first === 'title' ? [title, description] : [description, title]
  return texts.find((text) => text && text !== '-') ?? ''
}

/** Whose posts the author's page lists: a member, one of the back office or a merchant's member. */
export const authorQuery = (post: Post) => ({
  amid: int(post.member_id),
  bmid: int(post.backend_member_id),
  mmid: int(post.merchant_member_id),
  merchant_id: post.merchant_id ?? '',
})

/** The width of each picture in sixths of the row, so that every row is full. */
export function pictureWidths(count: number): (2 | 3 | 6)[] {
  if (count === 3) return [6, 3, 3]
  if (count === 4) return [3, 3, 3, 3]
  const first = count % 3
  return Array.from({ length: count }, (_, at) => (at >= first ? 2 : first === 1 ? 6 : 3))
}
