import { ref, type ShallowRef, shallowRef } from 'vue'
import { onPullDown, onRetry, onShow } from '@/kit'
import { type Answer, failureOf, HttpError } from '@/utils/http'
import { newestOnly } from '@/utils/newestOnly'
import { onLateWrite } from './onLateWrite'
import { onMemberChange } from './onMemberChange'

export interface RecordOptions<T> {
  load: () => Promise<Answer<T>>
  /** A field that the page cannot do without. A response that lacks it counts as no record. */
  needs?: keyof NonNullable<T>
  /** Whether the record loads once, every time the page is shown, or only through `reload`. */
  reloadOn?: 'load' | 'show' | 'never'
}

/**
 * Loads the record that a page shows. `error` is set only while there is no record. A failed reload
 * keeps the loaded record, unless the server responds with 403 or 404.
 */
export function useRecord<T>({ load, needs, reloadOn = 'load' }: RecordOptions<T>) {
  const record = shallowRef(null) as ShallowRef<T | null>
  const loading = ref(reloadOn !== 'never')
  const error = shallowRef<HttpError | null>(null)
  const requests = newestOnly()

  async function reload() {
    const isOutdated = requests.begin()
    if (!record.value) loading.value = true
    try {
      const { data } = await load()
      if (isOutdated()) return
      record.value = needs && !data?.[needs] ? null : data
      error.value = null
    } catch (failure) {
      if (isOutdated()) return
      if (failure instanceof HttpError && failure.isGone) record.value = null
      error.value = failureOf(failure, { isDrawn: !record.value })
    }
    loading.value = false
  }

  onMemberChange(() => requests.hasBegun() && reloadOn !== 'show' && reload())
  onLateWrite(() => requests.hasBegun() && reload())
  if (reloadOn === 'load') reload()
  if (reloadOn === 'show') onShow(reload)
  onPullDown(reload)
  // A record next to a list has no error state of its own, so the list's retry reloads it too.
  onRetry(() => error.value && !loading.value && reload())
  return { record, loading, error, reload }
}

export type OneRecord<T> = ReturnType<typeof useRecord<T>>
