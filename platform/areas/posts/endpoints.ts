/*
 * Serves the post lists, a single post and the view counter. Each handler first narrows the posts
 * to those the reader may see, then filters, sorts and pages them, and turns only that page into
 * records. `surroundings` adds the page title and the share data. The public list combines
 * optional filters, while the member's own list works on their rows directly.
 */
import * as content from '../../../src/api/content'
import * as member from '../../../src/api/member'
import { findOrRefuse, type Module } from '../../core'
import { publicPerson } from '../persons/publicPage'
import { stores } from '../persons/rules'
import { DATING_OPTIONS, postRecord, surroundings } from './record'
import { fits, newestFirst, postsFor, shopOf } from './rules'
import type { Article } from './samples'

export const postsModule: Module = ({ db, get, post }) => {
  get(content.articles, (call) => {
    const { query, viewer } = call
    // An absent parameter becomes NaN, which is falsy like 0, so its filter below is skipped.
    const [author, office, shop] = [
      query.member_id ?? query.amid,
      query.bmid,
      query.merchant_id,
    ].map(Number)
    // A matchmaking store's page also lists its people's posts from the dating channel.
    const isStore = stores(db).some(({ id }) => id === shop)
    // Nobody encounters themselves.
    const isMet = ({ super_type, member_id }: Article) =>
      super_type !== 5 || !!author || member_id !== viewer?.id
    // Passing null as the reader leaves only public posts, even where the viewer is the author. In
    // the store case `query` is spread after `stype: '4'`, so a channel given in the query still
    // wins. An `office` matches only posts without a member, that is, those written by the shop
    // itself.
    const found = postsFor(db, null).filter(
      (each) =>
        isMet(each) &&
        (fits(each, query) || (isStore && fits(each, { stype: '4', ...query }))) &&
        (!shop || shopOf(db, each) === shop) &&
        (!author || each.member_id === author) &&
        (!office || (!each.member_id && each.merchant_id === office)),
    )
    const data = call.page(found.sort(newestFirst)).map((each) => postRecord(db, each, viewer))
    // The name comes from the first post on the page, so an empty page falls back to the default
    // title.
    const name = (author || office) && data[0]?.member?.nickname
    return {
      ...surroundings(db, undefined, name ? `${name}的作品` : undefined),
      data,
      ...(query.stype && { options: DATING_OPTIONS }),
      ...(query.source === 'datingPerson' && { person: publicPerson(db, author, viewer) }),
    }
  })

  // The posts of any member. Private posts are listed only if the member asks for their own.
  get(member.whomArticles, (call) => {
    const { id, nickname } = call.me()
    const { tag } = call.query
    // Starts from the caller's rows and not from `postsFor`, so private posts are included. A post
    // without `visible_tags` passes any tag.
    const found = call
      .mine(db.articles)
      .filter((each) => fits(each, call.query))
      .filter(({ visible_tags }) => !tag || !visible_tags.length || visible_tags.includes(tag))
    return {
      ...surroundings(db, undefined, `${nickname}的作品`),
      amemId: id,
      data: call.page(found.sort(newestFirst)).map((each) => postRecord(db, each, call.viewer)),
    }
  })

  get(member.articleDetail, ({ query, viewer }) => {
    // A post that is unknown or private to somebody else yields `model: null` and no refusal.
    const found = postsFor(db, viewer).find((each) => String(each.id) === query.id)
    return { ...surroundings(db, found), model: found ? postRecord(db, found, viewer) : null }
  })

  post(content.articleCount, ({ query, body, viewer }) => {
    // Posts and readings share this counter. Posts come first, so they win if an id occurs in
    // both. Only the list is copied, not its rows, so raising `view` changes the stored row.
    const counted = [...postsFor(db, viewer), ...db.readings]
    const found = findOrRefuse(counted, query.id ?? body.id)
    found.view += 1
    return found.view
  })
}
