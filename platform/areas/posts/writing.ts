/*
 * Lets members create, edit and delete their own articles. `readPost` turns a request body into
 * article fields for both creating and editing, and its refusals come before anything is stored.
 * Loading, editing and deleting all find the record through `ownPost`, which looks only among the
 * caller's articles.
 */
import { articleCreate, articleDelete } from '../../../src/api/member'
import {
  add,
  type Call,
  findOrRefuse,
  inShop,
  type Module,
  now,
  refuse,
  remove,
  text,
} from '../../core'
import type { Db } from '../../db'
import { readFlag, readPictures } from '../../fields'
import { postRecord } from './record'
import { type Article, blankPost, STILL } from './samples'

const MOST_CHARACTERS = 2000

/** Reads the fields that an author may set. Likes and views in the request are ignored. */
function readPost(db: Db, call: Call) {
  const sent = call.body.Article ?? {}
  const merchant_id = Number(sent.merchant_id) || 0
  // A shop may be named in the body or in the query, and both must be the caller's own. A missing,
  // zero or unreadable number is falsy and passes.
  for (const named of [merchant_id, Number(call.query.merchant_id)])
    if (named && named !== call.me().merchant_id) refuse('只能以自己的店铺发布', 403)
  const [title, description, video] = [sent.title, sent.description, sent.video].map(text)
  const covers = readPictures(sent.covers)
  // A title of "-" counts as empty because `blankPost` uses it as a placeholder. A picture or a
  // video alone is enough.
  if (!description && (!title || title === '-') && !covers.length && !video) refuse('内容不能为空')
  if (Math.max(title.length, description.length) > MOST_CHARACTERS)
    refuse(`内容最多${MOST_CHARACTERS}个字`)
  const product_id = Number(sent.product_id) || 0
  const own = inShop(db.products, merchant_id)
  if (product_id) findOrRefuse(own, product_id, '只能关联本店的商品')
  // An edit assigns just these keys to the stored article, so `id`, `member_id`, `view` and
  // `create_at` survive it.
  return {
    ...{ title, description, covers, video, product_id, merchant_id },
    video_pic: video && STILL,
    type: readFlag(sent.type),
    super_type: ([4, 5] as const).find((it) => it === Number(sent.super_type)) ?? 0,
    visible_tags: [sent.visible_tags].flat().map(text).filter(Boolean),
    updated_at: now(),
  } satisfies Partial<Article>
}

export const writingModule: Module = ({ db, get, post, del }) => {
  const ownPost = (call: Call) => findOrRefuse(call.mine(db.articles), call.query.id)

  get(articleCreate, (call) => {
    const found = ownPost(call)
    const product = db.products.find(({ id }) => id === found.product_id)
    return {
      model: { ...postRecord(db, found, call.viewer), mode: 2 },
      selectedProduct: product ? { id: product.id, name: product.name } : null,
    }
  })

  post(articleCreate, (call) => {
    const member_id = call.me().id
    // For a new article the order of the spreads matters: defaults first, then the request's
    // fields, then the author from the session.
    if (call.query.id) Object.assign(ownPost(call), readPost(db, call))
    else add(db.articles, { ...blankPost(), ...readPost(db, call), member_id })
  })

  del(articleDelete, (call) => {
    const found = ownPost(call)
    remove(db.articles, found)
    // Both type and id must match, because ids repeat between tables: deleting article 14 must
    // keep a mark on product 14.
    db.collects = db.collects.filter(
      (it) => it.topic_type !== 'article' || it.topic_id !== found.id,
    )
    return true
  })
}
