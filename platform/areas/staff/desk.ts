/*
 * Gives employees their workspace: a summary for the signed-in member, the list of shops they work
 * for, and a way to reorder that list. All three start from postsOf, so the order saved by the
 * last one matters to the first, which takes its title from the first post.
 */
import * as api from '../../../src/api/merchants'
import { distributionMemberIndex } from '../../../src/api/promoter'
import type { WorkspaceMember } from '../../../src/features/centre/workspace'
import { findOrRefuse, type Module } from '../../core'
import { menuOf } from '../../menus'
import { unitsOf } from '../stock/access'
import { postsOf, typeNames } from './rules'

export const deskModule: Module = ({ db, get }) => {
  get(
    distributionMemberIndex,
    (call) => {
      const member = call.me()
      const [post] = postsOf(db, member)
      const { head_portrait, realname, nickname, promo_code } = member
      return {
        head_portrait,
        realname,
        nickname,
        promo_code,
        promoterLevel: post && { name: typeNames[post.type] },
        stockCount: unitsOf(db, member).length,
        menuList: menuOf(db, 'staff', member),
      } satisfies WorkspaceMember
    },
    { when: ({ query }) => query.mode === 'staff' },
  )

  // A post whose shop no longer exists makes the whole request fail, because findOrRefuse runs for
  // every post.
  get(api.MyBoss, (call) => ({
    models: postsOf(db, call.me()).map(({ id, name, merchant_id }) => ({
      id,
      name,
      merchant: { title: findOrRefuse(db.merchants, merchant_id).title },
    })),
  }))

  get(api.staffSortEdit, (call) => {
    const posts = postsOf(db, call.me())
    const post = findOrRefuse(posts, call.query.id)
    const from = posts.indexOf(post)
    // Without the lower limit, moving the first post up would give -1, which splice counts from
    // the end.
    const to = Math.max(0, from + (call.query.code === 'up' ? -1 : 1))
    // The inner splice runs first and removes the post. With A, B, C, moving B up leaves A, C and
    // inserts at 0, giving B, A, C. Moving the last post down puts it back at the end, since
    // splice limits the index to the length.
    posts.splice(to, 0, ...posts.splice(from, 1))
    for (const [at, each] of posts.entries()) each.sort = at
  })
}
