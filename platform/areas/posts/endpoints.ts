import * as common from '../../../src/api/common'
import * as content from '../../../src/api/content'
import * as member from '../../../src/api/member'
import type { Post } from '../../../src/features/post/post'
import { type AtLeast, add, findOrRefuse, type Module, now, refuse, remove, text } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { likes } from '../merchants/record'
import type { Article } from './samples'

const title = '真实婚礼，每天都有新灵感'
const toProduct = '点击查看同款'

/** A post with its author: a member, or the shop that speaks for itself. */
export function postRecord(db: Db, post: Article, viewer: Member | null) {
  const { create_at, ...open } = post
  const author = db.members.find((each) => each.id === post.member_id)
  const shop = db.merchants.find((each) => each.id === post.merchant_id)
  const writer = author
    ? { id: author.id, nickname: author.nickname, head_portrait: author.head_portrait }
    : shop && { id: shop.id, nickname: shop.title, head_portrait: shop.logo }
  return {
    ...open,
    ...likes(db, 'article', post.id, viewer),
    cover: post.covers[0] ?? post.video_pic,
    type: 1,
    member: writer,
    report_title: `举报${writer?.nickname ?? ''}的动态`,
    isa: !author,
    backend_member_id: author ? 0 : post.merchant_id,
    updated_at: create_at,
  } satisfies AtLeast<Post>
}

const topics = { article: 'articles', product: 'products', merchant: 'merchants' } as const

export const postsModule: Module = ({ db, get, post, del }) => {
  const frame = (shown?: Article) => {
    const text = shown && [shown.description, shown.title].find((each) => each && each !== '-')
    const share = {
      share_title: text?.slice(0, 30) || title,
      share_desc: text || '新人和商家的现场记录',
      share_cover: (shown ?? db.articles[0])?.covers[0] ?? shown?.video_pic ?? '',
    }
    return { title, toProduct, share, menuDisplay: db.display }
  }

  get(content.articles, (call) => {
    const { query } = call
    const is = (value: number, wanted?: string) => !Number(wanted) || value === Number(wanted)
    const found = db.articles.filter(
      (each) =>
        // Dating posts are kept elsewhere.
        !query.stype &&
        is(each.merchant_id, query.merchant_id) &&
        is(each.member_id, query.amid ?? query.member_id) &&
        is(each.member_id ? 0 : each.merchant_id, query.bmid) &&
        (query.filter !== 'pic' || !each.video) &&
        (query.filter !== 'video' || !!each.video),
    )
    found.sort((a, b) => b.create_at - a.create_at)
    return { ...frame(), data: call.page(found).map((each) => postRecord(db, each, call.viewer)) }
  })
  get(member.articleDetail, ({ query, viewer }) => {
    const found = db.articles.find((each) => String(each.id) === query.id)
    return { ...frame(found), model: found ? postRecord(db, found, viewer) : null }
  })
  post(content.articleCount, ({ query, body }) => {
    const found = findOrRefuse(db.articles, query.id ?? body.id)
    found.view += 1
    return found.view
  })

  post(common.collectCreate, (call) => {
    const me = call.me()
    const topic_type = text(call.body.topic_type)
    const topic_id = Number(call.body.topic_id)
    const collection = topics[topic_type as keyof typeof topics]
    if (!collection) refuse('暂不支持收藏此内容')
    findOrRefuse<{ id: number }>(db[collection], topic_id)
    if (likes(db, topic_type, topic_id, me).myCollect)
      refuse(topic_type === 'article' ? '您已经点过赞了' : '您已经收藏过了')
    return add(db.collects, { member_id: me.id, topic_type, topic_id, create_at: now() })
  })
  del(common.collectDel, (call) => {
    remove(db.collects, findOrRefuse(call.mine(db.collects), call.query.id))
  })

  post(common.transmitCreate, ({ viewer, query, body }) => {
    add(db.transmits, {
      member_id: viewer?.id ?? 0,
      topic_type: text(body.topic_type),
      topic_id: Number(body.topic_id) || 0,
      merchant_id: Number(query.merchant_id ?? body.merchant_id) || 0,
      create_at: now(),
    })
  })
}
