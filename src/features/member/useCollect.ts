import { ref, watch } from 'vue'
import { collectCreate, collectDel } from '@/api/common'
import { useBusy } from '@/composables/useBusy'
import { onDeleted } from '@/composables/useDeletion'
import { requireMember } from '@/features/signIn/requireMember'
import { withQuery } from '@/kit'
import { type Id, sameId } from '@/utils'
import { $http, passGone } from '@/utils/http'

/** A product or shop that can be bookmarked. `myCollect` is the viewer's bookmark. */
export interface Collectable {
  id?: number | string
  myCollect?: { id: number | string } | null
}

/** The button that adds and removes the bookmark. */
export function useCollect(
  topic_type: 'product' | 'merchant',
  record: () => Collectable,
  changed?: () => void,
) {
  /** The current bookmark, which may be newer than the loaded record. */
  const mark = ref<Collectable['myCollect']>()
  watch(
    record,
    ({ id, myCollect }, before) => {
      // A server that never tells of bookmarks must not undo the one just set. One that has told of
      // it leaves it out when it is gone.
      const isTold = myCollect !== undefined || !!before?.myCollect
      if (isTold || id !== before?.id) mark.value = myCollect
    },
    { immediate: true },
  )

  // The list of bookmarks can be open above this page.
  onDeleted(collectDel, (id) => {
    if (sameId(id, mark.value?.id)) mark.value = null
  })

  const { btnLoading, run } = useBusy()
  const handleCollectOperation = () =>
    requireMember(() =>
      run(async () => {
        if (mark.value?.id) {
          // It may have been removed elsewhere.
          await $http.delete(withQuery(collectDel, { id: mark.value.id })).catch(passGone)
          mark.value = null
        } else {
          // our choice: the response holds the new bookmark's `id`
          const { data } = await $http.post<{ id: Id }>(collectCreate, {
            topic_id: record().id,
            topic_type,
          })
          mark.value = data
        }
        changed?.()
      }),
    )
  return { mark, btnLoading, handleCollectOperation }
}
