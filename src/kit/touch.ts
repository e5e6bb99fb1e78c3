const TAPPABLE =
  'button, a[href], .pressable, [role=button], [role=link], [role=tab], [role=radio], [role=checkbox], [role=switch]'
const OFF = ':disabled, [aria-disabled=true]'

/** A finger that begins to scroll has left by then: rows do not flicker under it. */
const RESTS_MS = 60
/** The quickest tap is still seen. */
const SEEN_MS = 100

/**
 * Marks what the finger is on. `:active` would also dim the card around a pressed button, and
 * iPhones apply it only where somebody listens for touches.
 */
export function answerPresses() {
  let held: Element | undefined
  let resting = 0
  const mark = () => held?.setAttribute('data-pressed', '')

  function release(after: number) {
    const element = held
    held = undefined
    clearTimeout(resting)
    if (element) setTimeout(() => element.removeAttribute('data-pressed'), after)
  }
  function press({ target }: PointerEvent) {
    release(0)
    const element = target instanceof Element ? target.closest(TAPPABLE) : null
    if (!element || element.matches(OFF)) return
    held = element
    resting = window.setTimeout(mark, RESTS_MS)
  }
  function lift() {
    mark()
    release(SEEN_MS)
  }

  addEventListener('pointerdown', press, true)
  addEventListener('pointerup', lift, true)
  addEventListener('pointercancel', () => release(0), true)
}

/**
 * iPhones zoom into every field with text under 16 px. A largest scale ends that, and their browser
 * still lets two fingers zoom; other phones would obey it altogether, so they are not told.
 */
export function keepFieldsUnzoomed() {
  if (!CSS.supports('-webkit-touch-callout', 'none')) return
  const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]')
  if (viewport) viewport.content += ', maximum-scale=1'
}
