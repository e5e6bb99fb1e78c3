import { featureShown, type Id, int, isEmptyRecord, type Num } from '@/utils'
import type { PublicPerson } from '../person/publicPage'

/** A post by a member or a shop: a short text with pictures or a video. */
export interface Post {
  id: Id
  title?: string
  description?: string
  /** HTML */
  content?: string
  covers?: string[]
  video?: string
  video_pic?: string
  /** 1 public, 0 private */
  type?: Num
  member?: { id: Id; nickname: string; head_portrait: string } | null
  /** true if `member` is a member of the back office */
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
  /** the user's own like */
  myCollect?: { id: Id } | null
  /** the title of the report form for this post */
  report_title?: string
}

/** Normalises a post from a response, in which an empty record means "none". */
export const readPost = <T extends Post>(row: T): T => ({
  ...row,
  member: isEmptyRecord(row.member) ? null : row.member,
  myCollect: isEmptyRecord(row.myCollect) ? null : row.myCollect,
})

const VISIBILITIES: Record<string, string> = { 1: '公开', 0: '私密' }

/** The badge on the member's own posts. */
export const visibilityText = ({ type }: Post) => VISIBILITIES[String(type)] ?? type

/** What can be liked: posts and singles. */
export type Topic = 'article' | 'person'
export type Likeable = Pick<Post, 'id' | 'collect_num' | 'myCollect'>

/** The additional data in responses with posts. */
export interface PostSurroundings {
  /** the page's heading */
  title?: string
  /** the label of the link to a post's product */
  toProduct?: string
  share?: { share_title: string; share_desc?: string; share_cover?: string } | null
  menuDisplay?: Record<string, unknown>
  /** the id of the member whose own posts these are */
  amemId?: Id
  /** the filters and links above dating posts */
  options?: {
    btns?: { value: string; name: string; icon?: string }[]
    urls?: { url: string; name: string; icon?: string; style?: string }[]
    errorInfo?: string
  }
  /** the single who wrote the posts */
  person?: PublicPerson | null
}

/** The types of posts in the dating portal: news by members, and photos for the swipe page. */
export const DATING_POST = 4
export const ENCOUNTER = 5

export const HEADLINE = '案例·直观·省事·省心'
export const TO_PRODUCT = '购物 | 点击查看更多信息'

/**
 * The text of a post. Editors store it in either `description` or `title`, with a dash in the other
 * field, so this uses whichever field contains text.
 */
export function postText({ title, description }: Partial<Post>, first = 'description') {
  const texts = first === 'title' ? [title, description] : [description, title]
  return texts.find((text) => text && text !== '-') ?? ''
}

/** Whether the site allows posting, seeing one's own posts, or opening an author's shop. */
export const allows = (around: PostSurroundings | null, what: 'add' | 'mine' | 'enter') =>
  featureShown(around?.menuDisplay, `platform_function_del_discover_${what}`, 'hide')

/** The share content of a page of posts, or undefined if the server has sent none. */
export function sharedAs(around: PostSurroundings | null, link: string) {
  if (!around?.share || isEmptyRecord(around.share)) return undefined
  const { share_title: title, share_desc: summary, share_cover: picture } = around.share
  const card = { title, summary: summary?.slice(0, 500), picture }
  return { ...card, summary: summary?.slice(0, 200), link, card }
}

/**
 * The query of the author's page: a member, a member of the back office, or a merchant's member.
 */
export const authorQuery = (post: Post) => ({
  amid: int(post.member_id),
  bmid: int(post.backend_member_id),
  mmid: int(post.merchant_member_id),
  merchant_id: post.merchant_id ?? '',
})

/** The author's query for the older pages, which do not support merchants' members. */
export const memberQuery = ({ member, isa }: Post) =>
  member ? { [isa ? 'bmid' : 'amid']: member.id } : undefined

/** The width of each picture in sixths of the row, chosen so that all rows are filled. */
export function pictureWidths(count: number): (2 | 3 | 6)[] {
  if (count === 3) return [6, 3, 3]
  if (count === 4) return [3, 3, 3, 3]
  const first = count % 3
  return Array.from({ length: count }, (_, at) => (at >= first ? 2 : first === 1 ? 6 : 3))
}
