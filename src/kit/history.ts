import { storage } from './storage'

/** The state that a page stores in its browser history entry. */
export interface Mark {
  key: string
  depth: number
  /** The routes of the entries below this one, starting with the app's first page. */
  trail?: string[]
  /** True if the extra entry `WAY_OUT` lies below the app's first page. */
  hasWayOut?: boolean
}

/**
 * Keeps the browser's history in step with the page stack. `history.go` is asynchronous, so the
 * operations are queued. Navigation with the browser's own buttons is reported through `onMove`.
 */
export interface AddressBar {
  /** The route and mark with which the app was opened. */
  readonly start: { route: string; mark: Mark | null }
  push(route: string, mark: Mark): void
  replace(route: string, mark: Mark): void
  /** Goes back by `steps`, then replaces that entry if `route` is given. */
  back(steps: number, route?: string, mark?: Mark): void
  /** Goes back as if the user had pressed the browser's back button. */
  leave(): void
  /** Undoes a back navigation that the page has refused. */
  forward(steps: number): void
  onMove(handler: (route: string, mark: Mark | null) => void): void
}

/**
 * An extra history entry below the app's first page. Without it the back button would leave the app
 * instead of closing a popup on that page. It is added at the first tap, because browsers skip
 * entries that a script has added before any.
 */
const WAY_OUT: Mark = { key: '', depth: -1 }

const currentRoute = () => location.pathname + location.search
const readMark = (state: unknown): Mark | null =>
  state && typeof (state as Mark).key === 'string' ? (state as Mark) : null

const depthNow = () => readMark(history.state)?.depth ?? 0

const LEFT_AT = 'leftAt'

/**
 * Replaces this history entry with an outside page. When that page redirects back, the entry's mark
 * is restored, so the back button never lands on the outside page.
 */
export function stepOutside(address: string) {
  storage.set(LEFT_AT, { path: location.pathname, mark: history.state })
  location.replace(address)
}

function stepBackIn() {
  const left = storage.get<{ path: string; mark: unknown }>(LEFT_AT)
  storage.remove(LEFT_AT)
  if (!history.state && history.length > 1 && left?.path === location.pathname)
    history.replaceState(left.mark, '')
}

export function browserAddress(): AddressBar {
  let handler: (route: string, mark: Mark | null) => void = () => {}
  let moved: (() => void) | null = null
  let last = Promise.resolve()
  const then = (step: () => void | Promise<void>) => {
    last = last.then(step)
  }

  /** The history's length after the app's last navigation. Entries added since belong to an iframe. */
  let ownLength = 0
  /** Counts the history entries that navigation inside an iframe has added above the page's own. */
  function framedSteps() {
    if (history.length <= ownLength) return 0
    // Some of them may be forward entries by now. Pushing a new entry discards those.
    history.pushState(history.state, '')
    return history.length - ownLength
  }

  const go = (steps: number) =>
    new Promise<void>((resolve) => {
      const aim = depthNow() + steps
      let correction: ReturnType<typeof setTimeout> | undefined
      // No event fires if there is no entry to go to. The wait is long because a busy browser is
      // slow.
      const timer = setTimeout(() => done(), 3000)
      const done = () => {
        clearTimeout(timer)
        clearTimeout(correction)
        moved = null
        resolve()
      }
      moved = () => {
        clearTimeout(correction)
        if (depthNow() === aim) return done()
        // The user navigated at the same time. Our own move may still follow; if it does not,
        // correct the position.
        correction = setTimeout(() => history.go(aim - depthNow()), 300)
      }
      history.go(steps < 0 ? steps - framedSteps() : steps)
    })

  /** Each entry knows whether the way out lies below it, also after a browser reload. */
  function write(how: 'pushState' | 'replaceState', route: string, mark?: Mark) {
    history[how]({ hasWayOut: readMark(history.state)?.hasWayOut, ...mark }, '', route)
    if (how === 'pushState') ownLength = history.length
  }

  function addWayOut() {
    const mark = readMark(history.state)
    if (!mark || mark.hasWayOut || mark.depth) return
    history.replaceState(WAY_OUT, '')
    write('pushState', currentRoute(), { ...mark, hasWayOut: true })
  }
  addEventListener('click', () => then(addWayOut), true)

  addEventListener('popstate', (event) => {
    ownLength = history.length
    if (moved) moved()
    else handler(currentRoute(), readMark(event.state))
  })

  stepBackIn()
  // A jump in the browser's history can land on the way out.
  if (depthNow() < 0) history.replaceState(null, '')
  ownLength = history.length

  return {
    start: { route: currentRoute(), mark: readMark(history.state) },
    push: (route, mark) => then(() => write('pushState', route, mark)),
    replace: (route, mark) => then(() => write('replaceState', route, mark)),
    back: (steps, route, mark) =>
      then(async () => {
        if (steps > 0) await go(-steps)
        if (route) write('replaceState', route, mark)
      }),
    leave: () => then(() => history.back()),
    forward: (steps) => then(() => go(steps)),
    onMove: (next) => {
      handler = next
    },
  }
}
