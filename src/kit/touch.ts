const TAPPABLE =
  'button, a[href], .pressable, [role=button], [role=link], [role=tab], [role=radio], [role=checkbox], [role=switch]'
const OFF = ':disabled, [aria-disabled=true]'

/** A scroll starts within this time, so the delay keeps rows from flickering under the finger. */
const RESTS_MS = 60
/** The pressed look stays this long, so that even a quick tap is visible. */
const SEEN_MS = 100

/**
 * Sets `data-pressed` on the control under the finger. `:active` would also dim the card around a
 * pressed button, and iOS applies it only where there is a touch listener.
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
 * iOS zooms in on fields whose text is under 16 px. `maximum-scale` prevents that, and Safari still
 * allows pinch zoom. Other phones would lose pinch zoom, so it is set on iOS only.
 */
export function keepFieldsUnzoomed() {
  if (!CSS.supports('-webkit-touch-callout', 'none')) return
  const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]')
  if (viewport) viewport.content += ', maximum-scale=1'
}
