/*
 * Turns stored posts into what the client receives, and builds the data around them: page title,
 * share card and filter options. `postRecord` resolves the author and adds the like data, while
 * `surroundings` works from at most one post.
 */
import type { Post, PostSurroundings } from '../../../src/features/post/post'
import type { AtLeast } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { likes } from '../shops/record'
import type { Article } from './samples'

/** A post with its author, which is a member or the shop itself. */
export function postRecord(db: Db, post: Article, viewer: Member | null) {
  const author = db.members.find((each) => each.id === post.member_id)
  const shop = db.merchants.find((each) => each.id === post.merchant_id)
  // A member takes precedence over the shop; if neither exists, `writer` is undefined and the
  // report title has no name.
  const writer = author
    ? { id: author.id, nickname: author.nickname, head_portrait: author.head_portrait }
    : shop && { id: shop.id, nickname: shop.title, head_portrait: shop.logo }
  // Takes `create_at` out of the fields that are sent.
  const { create_at: _, ...fields } = post
  return {
    ...fields,
    ...likes(db, 'article', post.id, viewer),
    cover: post.covers[0] ?? post.video_pic,
    member: writer,
    report_title: `举报${writer?.nickname ?? ''}的动态`,
    isa: !author,
    backend_member_id: author ? 0 : post.merchant_id,
  } satisfies AtLeast<Post>
}

/** The data that accompanies posts. `shown` provides the text and picture of the shared link. */
export function surroundings(db: Db, shown?: Article, title = '真实婚礼，每天都有新灵感') {
  // A private post is ignored here, so its text and pictures don't get into a share card.
  const open = shown?.type ? shown : undefined
  // Takes the first usable text, where "-" counts as none: with the description "-" and the title
  // "Garden", the result is "Garden".
  const text = [open?.description, open?.title].find((it) => it && it !== '-')
  const share = {
    share_title: text?.slice(0, 30) ?? title,
    share_desc: text ?? '新人和商家的现场记录',
    share_cover: open?.covers[0] || open?.video_pic || '/static/app-icon.png',
  }
  return {
    title,
    toProduct: '点击查看同款',
    share,
    menuDisplay: db.display,
  } satisfies PostSurroundings
}

/**
 * 'pic' and 'video' match keys of `FILTERS`; 'all' has no entry there, so `fits` lets every post
 * of the channel through.
 */
export const DATING_OPTIONS = {
  btns: [
    { value: 'all', name: '全部' },
    { value: 'pic', name: '图文' },
    { value: 'video', name: '视频' },
  ],
  urls: [
    { url: '/pages/bedate/discover/add?postType=4', name: '发布', icon: 'cuIcon-add' },
    { url: '/pages/dating/discover/mine', name: '我的', icon: 'icongerenziliao' },
  ],
  errorInfo: '还没有人发动态',
} satisfies PostSurroundings['options']
