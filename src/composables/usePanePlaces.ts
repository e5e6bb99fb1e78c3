import { nextTick, watch } from 'vue'
import { onScroll, usePage } from '@/kit'

/**
 * The panes of a page share what scrolls: each comes back to the place at which it was left, unless
 * it was told to `rewind` because it shows something else now.
 */
export function usePanePlaces<Name>(pane: () => Name) {
  const page = usePage()
  const places = new Map<Name, number>()
  let top = 0
  onScroll((offset) => {
    top = offset
  })
  watch(pane, async (shown, left) => {
    places.set(left, top)
    const place = places.get(shown) ?? 0
    await nextTick()
    top = place
    page.scrollTo(place, false)
  })

  function rewind(name: Name) {
    places.delete(name)
    if (name === pane()) page.scrollTo(0, false)
  }
  return { rewind }
}
