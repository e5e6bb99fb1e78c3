import { nextTick, watch } from 'vue'
import { onScroll, usePage, usePageFrame } from '@/kit'

const EDGES = ['paddingTop', 'paddingBottom', 'borderTopWidth', 'borderBottomWidth'] as const

/**
 * The browser forgets the heights of `content-visibility: auto` elements when they are detached, so
 * the old scroll offset would show other rows. This writes the heights into their styles.
 */
function keepHeights(parent: Element) {
  for (const child of parent.children) {
    const { top, bottom, height } = child.getBoundingClientRect()
    if (top > innerHeight || !(child instanceof HTMLElement)) continue
    const style = getComputedStyle(child)
    if (style.getPropertyValue('content-visibility') === 'auto') {
      const inner = EDGES.reduce((rest, edge) => rest - Number.parseFloat(style[edge]), height)
      child.style.setProperty('contain-intrinsic-height', `auto ${inner}px`)
      // Measuring inside an element that is far out of view would force its layout.
      if (bottom < -2 * innerHeight) continue
    }
    keepHeights(child)
  }
}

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
