import { ref, watch } from 'vue'
import { collectCreate, collectDel } from '@/api/common'
import { useBusy } from '@/composables/useBusy'
import { requireMember } from '@/features/signIn/requireMember'
import { withQuery } from '@/kit'
import type { Id } from '@/utils'
import { $http } from '@/utils/http'

/** A record that members collect or follow; `myCollect` is the viewer's own mark. */
export interface Collectable {
  id?: number | string
  myCollect?: { id: number | string } | null
}

/** The button that sets this mark and takes it back. */
export function useCollect(
  topic_type: 'product' | 'merchant',
  record: () => Collectable,
  changed?: () => void,
) {
  /** the viewer's mark as it is now; the record may not have come anew yet */
  const mark = ref<Collectable['myCollect']>()
  watch(
    record,
    ({ id, myCollect }, before) => {
      // A reloaded record that says nothing of the mark must not undo the one just set.
      if (myCollect !== undefined || id !== before?.id) mark.value = myCollect
    },
    { immediate: true },
  )

  const { btnLoading, run } = useBusy()
  const handleCollectOperation = () =>
    requireMember(() =>
      run(async () => {
        if (mark.value?.id) {
          await $http.delete(withQuery(collectDel, { id: mark.value.id }))
          mark.value = null
        } else {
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
