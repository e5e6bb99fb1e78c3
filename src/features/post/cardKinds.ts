import type { Route } from '@/utils/router'
import { authorQuery, memberQuery, type Post } from './post'

/** The buttons of a card besides its likes and views. `change` means editing and deleting. */
export type Offer = 'product' | 'shop' | 'report' | 'detail' | 'change'

/** The appearance and behaviour of the posts in a list. */
export interface CardKind {
  offers: Offer[]
  /** the preferred text field; the other one is used if it is empty */
  text?: 'title' | 'description'
  /** the format of the date */
  time?: string
  /** all posts are by the same author, so each shows its date instead of the author */
  diary?: boolean
  /** the page that a tap on the author opens */
  authorPage?: (post: Post) => Route | undefined
  /** which views are counted; by default all of them */
  counts?: Partial<Record<'pictures' | 'video', 'members' | 'nobody'>>
  /** a second tap removes the like */
  undoLike?: boolean
  /** plays videos on top of the list */
  inPlace?: boolean
}

export const AUTHOR_PAGE = '/pages/discover/person/person'
const SINGLE_PAGE = '/pages/dating/discover/person'

const leadsTo = (route: string, whose: (post: Post) => object | undefined) => (post: Post) => {
  const query = whose(post)
  return query && { route, query }
}

export const OF_AUTHOR: CardKind = { offers: ['product', 'shop', 'report', 'detail'] }
export const IN_FEED: CardKind = {
  ...OF_AUTHOR,
  authorPage: leadsTo(AUTHOR_PAGE, authorQuery),
  counts: { pictures: 'members', video: 'members' },
}
export const IN_PLAIN_FEED: CardKind = {
  ...IN_FEED,
  text: 'title',
  authorPage: leadsTo(AUTHOR_PAGE, memberQuery),
}
export const OWN: CardKind = { offers: ['product', 'change'], time: 'YYYY-MM-DD HH:mm' }
export const IN_SHOP: CardKind = { offers: ['product', 'report'], text: 'title' }

export const OF_SINGLE: CardKind = { offers: [], text: 'title', inPlace: true }
export const IN_DATING_FEED: CardKind = {
  ...OF_SINGLE,
  authorPage: leadsTo(SINGLE_PAGE, memberQuery),
}
export const IN_PORTAL: CardKind = {
  offers: [],
  time: 'MM/DD YYYY',
  inPlace: true,
  authorPage: leadsTo(SINGLE_PAGE, ({ member_id }) => ({ amid: member_id })),
}
export const IN_DIARY: CardKind = {
  offers: ['report'],
  diary: true,
  undoLike: true,
  counts: { pictures: 'members' },
}
export const OWN_DATING: CardKind = { ...OWN, offers: ['change'], counts: { pictures: 'nobody' } }
