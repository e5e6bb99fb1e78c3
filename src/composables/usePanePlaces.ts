import { nextTick, watch } from 'vue'
import { keepHeights, onScroll, usePage, usePageFrame } from '@/kit'

/**
 * The panes of a page share one scroller. Each pane comes back at the offset where it was left,
 * unless `rewind` was called for it because its content has changed.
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
