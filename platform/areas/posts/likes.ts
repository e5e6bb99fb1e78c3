/*
 * Creates and deletes collects, which serve as likes for posts and as favourites for products and
 * merchants, and records transmits.
 */
import * as common from '../../../src/api/common'
import { add, findOrRefuse, type Module, now, refuse, remove, text } from '../../core'
import { likes } from '../shops/record'
import { postsFor } from './rules'

export const likesModule: Module = ({ db, post, del }) => {
  post(common.collectCreate, (call) => {
    const me = call.me()
    const topic_type = text(call.body.topic_type)
    const topic_id = Number(call.body.topic_id)
    // The keys are the accepted topic types; any other is refused. Posts are limited to those the
    // member may see.
    const topics = new Map<string, { id: number }[]>([
      ['article', postsFor(db, me)],
      ['product', db.products],
      ['merchant', db.merchants],
    ])
    findOrRefuse(topics.get(topic_type) ?? refuse('暂不支持收藏此内容'), topic_id)
    if (likes(db, topic_type, topic_id, me).myCollect)
      refuse(topic_type === 'article' ? '您已经点过赞了' : '您已经收藏过了')
    return add(db.collects, { member_id: me.id, topic_type, topic_id, create_at: now() })
  })
  del(common.collectDel, (call) => {
    // The search covers only the caller's own rows, so nobody can delete another member's collect.
    remove(db.collects, findOrRefuse(call.mine(db.collects), call.query.id))
  })

  // Works without a login: `member_id` is then 0, and ids that aren't numbers also become 0.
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
