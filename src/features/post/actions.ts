import { collectCreate } from '@/api/common'
import { articleCount } from '@/api/content'
import { requireMember } from '@/features/signIn/requireMember'
import { withQuery } from '@/kit'
import { $http, $mHelper, passOver } from '@/utils'
import type { Post } from './post'

/** Posts whose like is on its way. */
const liking = new WeakSet<Post>()

/** Likes a post. The reader sees it at once; it is taken back when the server refuses it. */
export const likePost = (post: Post) =>
  requireMember(async () => {
    if (!post.id || liking.has(post)) return
    liking.add(post)
    const { collect_num, myCollect } = post
    const more = (Number(collect_num) || 0) + 1
    // Whether a second like counts is for the server to say.
    if (!myCollect) Object.assign(post, { collect_num: more, myCollect: { id: 0 } })
    try {
      const { data } = await $http.post(collectCreate, { topic_id: post.id, topic_type: 'article' })
      Object.assign(post, { collect_num: more, myCollect: data })
      $mHelper.toast('点赞成功')
    } catch (failure) {
      passOver(failure)
      Object.assign(post, { collect_num, myCollect })
    }
    liking.delete(post)
  })

/** Counts that somebody looks at a post. Nobody waits for it. */
export function countView(post: Post) {
  if (!post.id) return
  $http.quiet
    .post<Post['view']>(withQuery(articleCount, { id: post.id }), { id: post.id })
    .then(({ data }) => {
      post.view = data
    }, passOver)
}
