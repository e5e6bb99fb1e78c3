import { ref, watch } from 'vue'
import { usePageShown } from '@/kit'
import { $mRouter } from '@/utils/router'

/**
 * Returns a function that redirects to the `back` route with which a response turns the user away.
 * The redirect waits until this page is shown, so it never replaces a page that was opened since.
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
