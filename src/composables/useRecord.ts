import { ref, type ShallowRef, shallowRef } from 'vue'
import { onPullDown, onRetry, onShow } from '@/kit'
import { type Answer, failureOf, HttpError } from '@/utils/http'
import { onMemberChange } from './onMemberChange'

export interface RecordOptions<T> {
  load: () => Promise<Answer<T>>
  /** once when the page opens, at every show, or only when `reload` is called */
  reloadOn?: 'load' | 'show' | 'never'
}

/**
 * The one record that a page shows. `error` says why there is none; a record that is already there
 * stays when a later reload fails, unless the server says that it is gone.
 */
export function useRecord<T>({ load, reloadOn = 'load' }: RecordOptions<T>) {
  const record = shallowRef(null) as ShallowRef<T | null>
  const loading = ref(reloadOn !== 'never')
  const error = shallowRef<HttpError | null>(null)
  let question = 0

  async function reload() {
    const asked = ++question
    if (!record.value) loading.value = true
    try {
      const { data } = await load()
      if (asked !== question) return
      record.value = data
      error.value = null
    } catch (failure) {
      if (asked !== question) return
      if (failure instanceof HttpError && failure.isGone) record.value = null
      error.value = failureOf(failure, { isDrawn: !record.value })
    }
    loading.value = false
  }

  onMemberChange(() => question && reloadOn !== 'show' && reload())
  if (reloadOn === 'load') reload()
  if (reloadOn === 'show') onShow(reload)
  onPullDown(reload)
  // A record beside a list has no failed face of its own.
  onRetry(() => error.value && !loading.value && reload())
  return { record, loading, error, reload }
}

export type OneRecord<T> = ReturnType<typeof useRecord<T>>
