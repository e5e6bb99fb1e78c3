import { watchEffect } from 'vue'
import { usePage } from '@/kit'

/** Keeps the page title in sync with `named`. An empty value leaves the title unchanged. */
export function useTitle(named: () => string | null | undefined) {
  const { title } = usePage()
  watchEffect(() => {
    const text = named()
    if (text) title.value = text
  })
}
