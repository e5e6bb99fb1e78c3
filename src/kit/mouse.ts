// Vant's carousels, swipe rows, pickers and pull-to-refresh listen only to touch events. This
// sends them one for each mouse event.
import '@vant/touch-emulator'

/** A press that moves further than this many pixels is a drag and no longer a click. */
const DRAG_PX = 8
const EDITABLE = 'input, textarea, [contenteditable]'

/** The nearest element around `target` that has more to show sideways. */
function stripAround(target: Element): Element | undefined {
  for (let each: Element | null = target; each; each = each.parentElement) {
    const overflows = each.scrollWidth > each.clientWidth + 1
    if (overflows && /auto|scroll/.test(getComputedStyle(each).overflowX)) return each
  }
}

/**
 * Lets a mouse drag whatever a finger swipes sideways. Strips have no scroll bar, so this is how a
 * mouse reaches their end. Any element that scrolls sideways counts as a strip; it needs no mark.
 */
export function swipeWithMouse() {
  let press: { x: number; y: number; strip?: Element; scrollLeft: number } | undefined
  let hasDragged = false
  const listen = <Type extends keyof WindowEventMap>(
    type: Type,
    listener: (event: WindowEventMap[Type]) => void,
  ) => addEventListener(type, listener, true)

  listen('pointerdown', ({ pointerType, button, target, clientX: x, clientY: y }) => {
    press = undefined
    if (pointerType !== 'mouse' || button !== 0) return
    if (!(target instanceof Element) || target.closest(EDITABLE)) return
    const strip = stripAround(target)
    press = { x, y, strip, scrollLeft: strip?.scrollLeft ?? 0 }
  })
  listen('pointermove', ({ clientX, clientY }) => {
    if (!press) return
    hasDragged ||= Math.hypot(clientX - press.x, clientY - press.y) > DRAG_PX
    if (hasDragged && press.strip) press.strip.scrollLeft = press.scrollLeft + press.x - clientX
  })
  function release() {
    press = undefined
    // The click, if there is one, follows before this timer fires.
    setTimeout(() => (hasDragged = false))
  }
  listen('pointerup', release)
  listen('pointercancel', release)

  // A drag must not open the card or the slide on which it ends.
  listen('click', (event) => {
    if (!hasDragged) return
    event.preventDefault()
    event.stopPropagation()
  })
  // The browser would drag a copy of the picture or link and never report the end of the press.
  listen('dragstart', (event) => press && event.preventDefault())
  listen('selectstart', (event) => press?.strip && event.preventDefault())
  // The tab pane or row around a dragged strip stays still. So does everything while text is being
  // selected in a field, and after a right click, whose release the page never sees.
  listen('touchmove', (event) => {
    if (!event.isTrusted && (!press || press.strip)) event.stopPropagation()
  })
}
