import type { Db } from '../../db'
import type { Member } from '../members/samples'
import type { Article } from './samples'

/** The posts that a reader may see: public ones and their own. */
export const postsFor = (db: Db, reader: Member | null) =>
  db.articles.filter((post) => post.type || post.member_id === reader?.id)

export const newestFirst = (a: Article, b: Article) => b.create_at - a.create_at || b.id - a.id

const FILTERS = new Map<string, (post: Article) => unknown>([
  ['pic', (post) => !post.video],
  ['video', (post) => post.video],
  ['public', (post) => post.type],
  ['private', (post) => !post.type],
])

/** Whether a post belongs to the query's channel (`stype`) and matches its `filter`. */
export const fits = (post: Article, query: Record<string, string>) =>
  post.super_type === (Number(query.stype) || 0) && (FILTERS.get(query.filter)?.(post) ?? true)

/** The shop of a post. For a dating post, it is the store that the author belongs to. */
export function shopOf(db: Db, post: Article) {
  if (!post.super_type) return post.merchant_id
  const isAuthor = ({ member_id }: { member_id: number }) => member_id === post.member_id
  return (db.matchmakers.find(isAuthor) ?? db.persons.find(isAuthor))?.merchant_id ?? 0
}
