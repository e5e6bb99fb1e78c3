import { watchEffect } from 'vue'
import { usePage } from '@/kit'

/** The page's title follows what is loaded; while that names none, the title stays as it is. */
export function useTitle(named: () => string | null | undefined) {
  const { title } = usePage()
  watchEffect(() => {
    const text = named()
    if (text) title.value = text
  })
}
