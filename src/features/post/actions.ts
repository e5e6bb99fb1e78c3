import { collectCreate, collectDel } from '@/api/common'
import { articleCount } from '@/api/content'
import { withQuery } from '@/kit'
import { $http, $mHelper, int, passOver } from '@/utils'
import type { Likeable, Post, Topic } from './post'

/** Posts for which a like is being sent. */
const liking = new WeakSet<Likeable>()

async function like(post: Likeable, topic_type: Topic) {
  const more = int(post.collect_num) + 1
  // our choice: a second like is sent too, and the server decides whether it counts.
  if (!post.myCollect) Object.assign(post, { collect_num: more, myCollect: { id: 0 } })
  const { data } = await $http.post(collectCreate, { topic_id: post.id, topic_type })
  Object.assign(post, { collect_num: more, myCollect: data })
  $mHelper.toast('点赞成功')
}

async function unlike(post: Likeable) {
  const id = post.myCollect?.id
  Object.assign(post, { collect_num: int(post.collect_num) - 1, myCollect: null })
  await $http.delete(withQuery(collectDel, { id }))
  $mHelper.toast('取消收藏成功')
}

/**
 * Likes a post, or with `undo` removes the user's like. The page is updated at once, and restored
 * if the server refuses.
 */
export async function likePost(post: Likeable, undo = false, topic: Topic = 'article') {
  if (!post.id || liking.has(post)) return
  liking.add(post)
  const { collect_num, myCollect } = post
  try {
    await (undo && myCollect ? unlike(post) : like(post, topic))
  } catch (failure) {
    passOver(failure)
    Object.assign(post, { collect_num, myCollect })
  }
  liking.delete(post)
}

/** Counts a view of a post or a course, in the background. */
export function countView(post: Pick<Post, 'id' | 'view'>) {
  if (!post.id) return
  $http.quiet
    .post<Post['view']>(withQuery(articleCount, { id: post.id }), { id: post.id })
    .then(({ data }) => {
      post.view = data
    }, passOver)
}
