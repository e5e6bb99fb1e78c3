import { ref, watch } from 'vue'
import { usePageShown } from '@/kit'
import { $mRouter } from '@/utils/router'

/**
 * Follows the route with which an answer turns its asker away (`back`): that page takes the place of
 * this one, and of no other that has been opened meanwhile.
 */
export function useGate() {
  const isShown = usePageShown()
  const route = ref('')
  watch([route, isShown], () => {
    if (route.value && isShown.value) $mRouter.redirectTo({ route: route.value })
  })
  return (back?: string) => {
    route.value = back ?? ''
  }
}
