import { nextTick, watch } from 'vue'
import { keepHeights, onScroll, usePage, usePageFrame } from '@/kit'

/**
 * Restores each pane's scroll position, since the panes of a page share one scroll container. Call
 * `rewind` when a pane's content has been replaced and it should start at the top.
 */
export function usePanePlaces<Name>(pane: () => Name) {
  const page = usePage()
  const frame = usePageFrame()
  const places = new Map<Name, number>()
  let top = 0
  onScroll((offset) => {
    top = offset
  })
  watch(pane, async (shown, left) => {
    places.set(left, top)
    if (top && frame.value) keepHeights(frame.value)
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
