import { storage } from './storage'

/**
 * The address bar follows the page stack. The browser carries out "go back by n" later, so the
 * steps wait for one another; what the user does with the browser's own buttons comes back through
 * `onMove`.
 */
export interface Mark {
  key: string
  depth: number
  /** the routes below, from the app's first page up */
  trail?: string[]
}

export interface AddressBar {
  /** the route and mark with which the app was opened */
  readonly start: { route: string; mark: Mark | null }
  push(route: string, mark: Mark): void
  replace(route: string, mark: Mark): void
  /** goes `steps` back, then writes `route` there when one is given */
  back(steps: number, route?: string, mark?: Mark): void
  /** goes back as if the user had pressed the browser's button */
  leave(): void
  /** undoes a move of the user that a page refused */
  forward(steps: number): void
  onMove(handler: (route: string, mark: Mark | null) => void): void
}

/**
 * Lies below the app's first page. Without it the back button would leave the app at once, whatever
 * is open on that page.
 */
const WAY_OUT: Mark = { key: '', depth: -1 }

const currentRoute = () => location.pathname + location.search
const readMark = (state: unknown): Mark | null =>
  state && typeof (state as Mark).key === 'string' ? (state as Mark) : null

const depthNow = () => readMark(history.state)?.depth ?? 0

const LEFT_AT = 'leftAt'

/**
 * Lets an outside screen take this page's place in the history. When it leads back to this page, the
 * app goes on from the same step, and the back button never meets that screen.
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

  /** The history's length when the app last moved: what it has gained since is a frame's. */
  let ownLength = 0
  /** How many steps lie above the page's own because the user has moved about in a frame. */
  function framedSteps() {
    if (history.length <= ownLength) return 0
    // Some of them may lie ahead by now: a new step drops those.
    history.pushState(history.state, '')
    return history.length - ownLength
  }

  const go = (steps: number) =>
    new Promise<void>((resolve) => {
      const aim = depthNow() + steps
      let correction: ReturnType<typeof setTimeout> | undefined
      // A browser that has nothing to go to reports nothing; a busy one takes its time.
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
        // A press of the user came in between. Our own move may still follow it, or was dropped.
        correction = setTimeout(() => history.go(aim - depthNow()), 300)
      }
      history.go(steps < 0 ? steps - framedSteps() : steps)
    })

  addEventListener('popstate', (event) => {
    ownLength = history.length
    if (moved) moved()
    else handler(currentRoute(), readMark(event.state))
  })

  stepBackIn()
  const { depth } = readMark(history.state) ?? WAY_OUT
  if (depth < 0) {
    history.replaceState(WAY_OUT, '')
    history.pushState(null, '', currentRoute())
  }
  ownLength = history.length

  return {
    start: { route: currentRoute(), mark: readMark(history.state) },
    push: (route, mark) =>
      then(() => {
        history.pushState(mark, '', route)
        ownLength = history.length
      }),
    replace: (route, mark) => then(() => history.replaceState(mark, '', route)),
    back: (steps, route, mark) =>
      then(async () => {
        if (steps > 0) await go(-steps)
        if (route) history.replaceState(mark, '', route)
      }),
    leave: () => then(() => history.back()),
    forward: (steps) => then(() => go(steps)),
    onMove: (next) => {
      handler = next
    },
  }
}
