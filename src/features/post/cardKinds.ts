import type { Route } from '@/utils/router'
import { authorQuery, memberQuery, type Post } from './post'

/** What a card offers besides its likes and views; `change` is deleting and editing. */
export type Offer = 'product' | 'shop' | 'report' | 'detail' | 'change'

/** How the posts of one list look and behave. */
export interface CardKind {
  offers: Offer[]
  /** the text that comes first, where a post has two */
  text?: 'title' | 'description'
  /** the form of its time */
  time?: string
  /** all are by one author: the day stands beside each, in place of the author */
  diary?: boolean
  /** where a tap on the author leads */
  authorPage?: (post: Post) => Route | undefined
  /** whose look counts as a view; everybody's when left out */
  counts?: Partial<Record<'pictures' | 'video', 'members' | 'nobody'>>
  /** a second tap takes the like back */
  undoLike?: boolean
  /** a video plays over the list */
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
