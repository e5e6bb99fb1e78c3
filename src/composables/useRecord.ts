import { ref, shallowRef } from 'vue'
import { onPullDown, onShow } from '@/kit'
import { type Answer, reasonOf } from '@/utils/http'
import { onMemberChange } from './onMemberChange'

export interface RecordOptions<T> {
  load: () => Promise<Answer<T>>
  /** once when the page opens, at every show, or only when `reload` is called */
  reloadOn?: 'load' | 'show' | 'never'
}

/**
 * The one record that a page shows. `error` holds the server's text when it could not be loaded;
 * a record that is already there stays when a later reload fails.
 */
export function useRecord<T>({ load, reloadOn = 'load' }: RecordOptions<T>) {
  const record = shallowRef<T | null>(null)
  const loading = ref(reloadOn !== 'never')
  const error = ref('')
  let question = 0

  async function reload() {
    const asked = ++question
    if (!record.value) loading.value = true
    try {
      const { data } = await load()
      if (asked !== question) return
      record.value = data
      error.value = ''
    } catch (failure) {
      if (asked !== question) return
      if (!record.value) error.value = reasonOf(failure)
    }
    loading.value = false
  }

  onMemberChange((isOther) => {
    if (isOther) record.value = null
    if (question && reloadOn !== 'show') reload()
  })
  if (reloadOn === 'load') reload()
  if (reloadOn === 'show') onShow(reload)
  onPullDown(reload)
  return { record, loading, error, reload }
}
