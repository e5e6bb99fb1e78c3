import { nextTick, watch } from 'vue'
import { useStack } from './page'
import type { OpenPage } from './stack'

/**
 * Remembers the page on which something was started, for work that may end after the user has moved
 * on. `returned()` resolves once the user sees that page again: to true, or to false if it has been
 * closed or now belongs to another member.
 */
export function rememberPage(page: OpenPage | null = useStack().current.value) {
  const { all, current } = useStack()
  const life = page?.life.value
  function whereabouts() {
    if (!page || page.life.value !== life || !all.value.includes(page)) return 'gone'
    return current.value === page ? 'shown' : 'covered'
  }
  const returned = () =>
    new Promise<boolean>((resolve) => {
      const stop = watch(
        whereabouts,
        async () => {
          // After a change of member, a covered page is rebuilt when it is shown.
          await nextTick()
          const now = whereabouts()
          if (now === 'covered') return
          stop()
          resolve(now === 'shown')
        },
        { immediate: true },
      )
    })
  return { isShown: () => whereabouts() === 'shown', returned }
}
