/*
 * Assembles the area for posts: its tables, its three modules and an action that lets a chosen
 * member like a post. The action writes the same kind of row to `db.collects` as the like
 * endpoint, so both count alike.
 */
import type { Area } from '../../area'
import { add, findOrRefuse, now, refuse } from '../../core'
import type { Tables } from '../../db'
import { likes } from '../shops/record'
import { postsModule } from './endpoints'
import { likesModule } from './likes'
import { postsFor } from './rules'
import { articles, collects, type PromoterVisit, type Transmit } from './samples'
import { writingModule } from './writing'

const tables = {
  articles,
  collects,
  // Visits and transmits start without rows, and the annotation gives the empty lists their row
  // type.
  promoterVisits: (): PromoterVisit[] => [],
  transmits: (): Transmit[] => [],
}

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '动态',
  tables,
  endpoints: [postsModule, writingModule, likesModule],
  private: { member: { collects: [], articles: [] } },
  actions: [
    {
      title: '朋友给动态点赞',
      fields: { post: '动态编号', member: '朋友的会员编号' },
      run(db, fields) {
        const friend = findOrRefuse(db.members, fields.member, '没有这位会员')
        // Searching the friend's view of the posts means that a private post of somebody else
        // cannot be liked.
        const { id } = findOrRefuse(postsFor(db, friend), fields.post)
        // Keeps to one like per member and post, so it must run before the row is added.
        if (likes(db, 'article', id, friend).myCollect) refuse('这位朋友已经点过赞了')
        add(db.collects, {
          member_id: friend.id,
          topic_type: 'article',
          topic_id: id,
          create_at: now(),
        })
      },
    },
  ],
} satisfies Area
