/**
 * The address bar follows the page stack. The browser carries out "go back by n" later, so the
 * steps wait for one another; what the user does with the browser's own buttons comes back through
 * `onMove`.
 */
export interface Mark {
  key: string
  depth: number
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

export function browserAddress(): AddressBar {
  let handler: (route: string, mark: Mark | null) => void = () => {}
  let moved: (() => void) | null = null
  let last = Promise.resolve()
  const then = (step: () => void | Promise<void>) => {
    last = last.then(step)
  }

  const go = (steps: number) =>
    new Promise<void>((resolve) => {
      // A browser that has nothing to go to reports nothing; a busy one takes its time.
      const timer = setTimeout(() => done(), 3000)
      const done = () => {
        clearTimeout(timer)
        moved = null
        resolve()
      }
      moved = done
      history.go(steps)
    })

  addEventListener('popstate', (event) => {
    if (moved) moved()
    else handler(currentRoute(), readMark(event.state))
  })

  const { depth } = readMark(history.state) ?? WAY_OUT
  if (depth < 0) {
    history.replaceState(WAY_OUT, '')
    history.pushState(null, '', currentRoute())
  }

  return {
    start: { route: currentRoute(), mark: readMark(history.state) },
    push: (route, mark) => then(() => history.pushState(mark, '', route)),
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
