import { nextTick, type WatchSource, watch } from 'vue'
import { onScroll, usePage } from '@/kit'

/** The panes of a page share what scrolls: each comes back to the place at which it was left. */
export function usePanePlaces<Name>(pane: WatchSource<Name>) {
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
}
