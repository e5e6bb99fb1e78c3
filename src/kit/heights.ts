const EDGES = ['paddingTop', 'paddingBottom', 'borderTopWidth', 'borderBottomWidth'] as const

/**
 * The browser forgets the heights of `lazy-layout-` elements when they are detached or cloned, so
 * the old scroll offset would show other rows. This writes the heights into their styles.
 */
export function keepHeights(root: Element) {
  const heights = new Map<HTMLElement, number>()
  // Measuring inside an element that is far out of view would force its layout.
  let outOfView: Element | undefined
  for (const element of root.querySelectorAll<HTMLElement>('[class*="lazy-layout-"]')) {
    if (outOfView?.contains(element)) continue
    const { top, bottom, height } = element.getBoundingClientRect()
    if (top > innerHeight || bottom < -2 * innerHeight) outOfView = element
    if (top > innerHeight || !height) continue
    const style = getComputedStyle(element)
    const inner = EDGES.reduce((rest, edge) => rest - Number.parseFloat(style[edge]), height)
    heights.set(element, inner)
  }
  // A write between two measurements would cause a layout each time.
  for (const [element, height] of heights)
    element.style.setProperty('contain-intrinsic-height', `auto ${height}px`)
}
