/*
 * Loads the posts of one owner and lets the page share or delete them. The owner's id starts as
 * `amid` from the page's query and is replaced when a response brings `amemId`, so later requests
 * and the share link use the newer id. A deleted post is dropped from the loaded list without a
 * restart.
 */
import { ref, watch } from 'vue'
import { articleDelete, whomArticles } from '@/api/member'
import { useBusy, useShare } from '@/composables'
import { confirm, onShow, withQuery } from '@/kit'
import { $http, $mHelper, type Id, int } from '@/utils'
import { AUTHOR_PAGE } from './cardKinds'
import { type Post, sharedAs } from './post'
import { useAuthorQuery, usePostFeed } from './usePostFeed'

/**
 * The member's own posts, including private ones. The page exposes `reloading`, which the editor
 * sets.
 */
export function useOwnPosts(asked: object = {}) {
  const { amid, bmid } = useAuthorQuery()
  const owner = ref<Id>(amid)
  const feed = usePostFeed(() => ({ member_id: owner.value, bmid, ...asked }), {
    url: whomArticles,
  })
  watch(feed.around, ({ amemId }) => {
    owner.value = amemId ?? owner.value
  })

  const reloading = ref(false)
  // Clearing the flag after the restart keeps later shows from reloading again.
  onShow(() => {
    if (reloading.value) feed.restart()
    reloading.value = false
  })

  // There is no share content while the owner's id is still 0.
  const { share } = useShare(() =>
    int(owner.value) > 0
      ? sharedAs(feed.around.value, withQuery(AUTHOR_PAGE, { amid: owner.value }))
      : undefined,
  )

  const { run } = useBusy()
  const remove = (post: Post) =>
    run(async () => {
      if (!(await confirm('确定要删除该作品吗'))) return
      const { data } = await $http.delete(withQuery(articleDelete, { id: post.id }))
      if (data) feed.drop(post)
      $mHelper.toast(data ? '删除成功' : '删除失败')
    })

  return { feed, reloading, share, remove }
}

export type OwnPosts = ReturnType<typeof useOwnPosts>
