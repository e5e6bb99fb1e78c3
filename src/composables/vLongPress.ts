import type { ObjectDirective } from 'vue'

const HELD = 500
const SLACK_PX = 16
const actions = new WeakMap<HTMLElement, () => void>()

/** `v-long-press="action"` runs the action on a long press and suppresses the click that follows. */
export const vLongPress: ObjectDirective<HTMLElement, () => void> = {
  mounted(element, { value }) {
    actions.set(element, value)
    // By default a long press would select text and open the context menu.
    element.style.setProperty('-webkit-user-select', 'none')
    element.style.setProperty('-webkit-touch-callout', 'none')
    element.addEventListener('contextmenu', (event) => event.preventDefault())

    let held = false
    let start = { x: 0, y: 0 }
    let timer: ReturnType<typeof setTimeout> | undefined
    element.addEventListener('pointerdown', ({ clientX, clientY }) => {
      held = false
      start = { x: clientX, y: clientY }
      timer = setTimeout(() => {
        if (!element.isConnected) return
        held = true
        actions.get(element)?.()
      }, HELD)
    })
    for (const end of ['pointerup', 'pointercancel', 'pointerleave'])
      element.addEventListener(end, () => clearTimeout(timer))
    // A finger that swipes is cancelled by the browser, but a mouse that drags is not.
    element.addEventListener('pointermove', ({ clientX, clientY }) => {
      if (Math.hypot(clientX - start.x, clientY - start.y) > SLACK_PX) clearTimeout(timer)
    })
    const swallow = (event: Event) => {
      if (held) event.stopImmediatePropagation()
      held = false
    }
    element.addEventListener('click', swallow, true)
  },
  updated(element, { value }) {
    actions.set(element, value)
  },
}
