import {
  type Component,
  computed,
  markRaw,
  ref,
  shallowReactive,
  shallowRef,
  triggerRef,
} from 'vue'
import type { AddressBar, Mark } from './history'
import type { Registry, RouteEntry, WindowStyle } from './registry'
import { type Query, readRoute, withQuery } from './route'

export interface PageEvents {
  show: []
  hide: []
  pullDown: []
  reachBottom: []
  scroll: [top: number]
  titleButton: [index: number]
  tabTap: []
  retry: []
  /** an answer of true keeps the page open */
  backPress: []
}
type Handler = (...args: never[]) => unknown

/** An open page: it stays alive, with all that was typed, until it is closed. */
export class OpenPage {
  readonly window: WindowStyle
  readonly title = ref('')
  /** what the page lets the page above it write and call */
  readonly exposed = shallowRef<Record<string, unknown> | null>(null)
  readonly component = shallowRef<Component | null>(null)
  readonly failed = ref(false)
  /** how often the page has been built */
  readonly life = ref(1)
  /** the page lays itself out for a wide window */
  readonly wide = ref(false)
  /** indexes of title buttons that carry a red dot */
  readonly redDots = shallowReactive(new Set<number>())
  /** how to close what lies open on the page, the topmost last */
  readonly layers: (() => void)[] = []
  readonly openedAt = Date.now()
  /** the page has been told that it is in view */
  isShown = false
  scrollTo: (top: number, smooth?: boolean) => void = () => {}
  private readonly handlers = new Map<keyof PageEvents, Set<Handler>>()
  /** counts handlers, so that the frame knows whether anyone listens */
  private readonly listening = shallowRef(this.handlers)

  constructor(
    readonly key: string,
    readonly route: string,
    readonly entry: RouteEntry,
    readonly query: Query,
    /** how many steps the page stands above the app's first in the browser's history */
    readonly depth: number,
    /** the routes of those steps: the history keeps them when a reload closes their pages */
    readonly trail: string[],
    globalWindow: WindowStyle,
  ) {
    this.window = { ...globalWindow, ...entry.window }
    this.resetBar()
  }

  /** Has the frame put a new component in the place of the one that it shows. */
  beginAnew() {
    this.resetBar()
    this.scrollTo(0, false)
    this.isShown = false
    this.life.value++
  }

  /** Shows the bar as it was registered. */
  private resetBar() {
    this.title.value = this.window.navigationBarTitleText ?? ''
    this.redDots.clear()
  }

  get mark(): Mark {
    return { key: this.key, depth: this.depth, trail: this.trail }
  }

  on<E extends keyof PageEvents>(event: E, handler: (...args: PageEvents[E]) => unknown) {
    const set = this.handlers.get(event) ?? new Set()
    this.handlers.set(event, set.add(handler))
    triggerRef(this.listening)
    return () => {
      set.delete(handler)
      triggerRef(this.listening)
    }
  }

  hears(event: keyof PageEvents): boolean {
    return !!this.listening.value.get(event)?.size
  }

  emit<E extends keyof PageEvents>(event: E, ...args: PageEvents[E]): unknown[] {
    const set = this.handlers.get(event)
    return set
      ? [...set].map((handler) => (handler as (...a: PageEvents[E]) => unknown)(...args))
      : []
  }
}

export interface StackOptions {
  registry: Registry
  /** loads the component of a page, or answers nothing when it has no file */
  load: (path: string) => Promise<Component | undefined> | undefined
  /** shown in place of a page without a file */
  missing: Component
  address?: AddressBar
}

/** Two taps within this time are one: milliseconds. */
const DOUBLE_TAP = 500

export function createStack({ registry, load, missing, address }: StackOptions) {
  const entries = new Map(registry.pages.map((entry) => [entry.path, entry]))
  /** A page that was open before is drawn in the first frame after the tap. */
  const loaded = new Map<string, Component>()
  const run = Date.now().toString(36)
  let count = 0
  let left = 0
  /** The browser goes back for the app: the page has agreed and isn't asked again. */
  let isLeaving = false

  /** Tab pages stay alive once they were shown; the others lie above the tab in view. */
  const tabs = shallowReactive(new Map<string, OpenPage>())
  const tab = shallowRef<OpenPage | null>(null)
  const above = shallowReactive<OpenPage[]>([])

  /** the page that was just opened over another, until it has slid in */
  const arriving = shallowRef<OpenPage | null>(null)

  const current = computed(() => above[above.length - 1] ?? tab.value)
  const all = computed(() => [...tabs.values(), ...above])
  /** closes what lies open over every page: a share panel, a preview, a dialog */
  const overlays: (() => void)[] = []

  const find = (route: string) => entries.get(readRoute(route).path)
  const sameRoute = (one: string, other: string) => {
    const [a, b] = [one, other].map(readRoute)
    return withQuery(a.path, a.query) === withQuery(b.path, b.query)
  }

  /** `mark` is given where the history holds the page already. */
  function open(route: string, depth: number, mark?: Partial<Mark> | null): OpenPage {
    const top = current.value
    const trail = mark?.trail ?? (top ? [...top.trail, top.route].slice(0, depth) : [])
    const key = mark?.key ?? `${run}-${count++}`
    const { path, query } = readRoute(route)
    const entry = entries.get(path) as RouteEntry
    const page = markRaw(new OpenPage(key, route, entry, query, depth, trail, registry.window))
    fetchComponent(page)
    return page
  }

  async function fetchComponent(page: OpenPage) {
    const { path } = page.entry
    page.failed.value = false
    try {
      page.component.value = loaded.get(path) ?? (await load(path.slice(1))) ?? missing
      loaded.set(path, page.component.value)
    } catch {
      page.failed.value = true
    }
  }

  function showTab(route: string) {
    const { path, query } = readRoute(route)
    const steps = current.value?.depth ?? 0
    const alive = tabs.get(path)
    const stays = alive && (!Object.keys(query).length || alive.route === route)
    const page = stays ? alive : open(route, 0)
    showAlone(page)
    address?.back(steps, page.route, page.mark)
  }

  /** Closes all pages but this one; the tabs that were shown stay alive. */
  function showAlone(page: OpenPage) {
    const isTab = !!page.entry.meta.isTabBar
    if (isTab) tabs.set(page.entry.path, page)
    tab.value = isTab ? page : null
    above.splice(0, above.length, ...(isTab ? [] : [page]))
  }

  const stack = {
    registry,
    all,
    current,
    tab,
    arriving,
    overlays,
    find,
    retry: fetchComponent,

    /** the page just below the one in view */
    below: computed(() => above[above.length - 2] ?? (above.length ? tab.value : null)),

    push(route: string): boolean {
      const entry = find(route)
      if (!entry) return false
      if (entry.meta.isTabBar) {
        showTab(route)
        return true
      }
      const top = current.value
      if (top && top.route === route && Date.now() - top.openedAt < DOUBLE_TAP) return true
      const page = open(route, (top?.depth ?? -1) + 1)
      above.push(page)
      arriving.value = page
      address?.push(route, page.mark)
      return true
    },

    redirectTo(route: string): boolean {
      const entry = find(route)
      if (!entry) return false
      if (entry.meta.isTabBar) {
        showTab(route)
        return true
      }
      const page = open(route, current.value?.depth ?? 0)
      if (above.length) above.splice(-1, 1, page)
      else {
        if (tab.value) tabs.delete(tab.value.entry.path)
        tab.value = null
        above.push(page)
      }
      address?.replace(route, page.mark)
      return true
    },

    reLaunch(route: string): boolean {
      if (!find(route)) return false
      const steps = current.value?.depth ?? 0
      const page = open(route, 0)
      tabs.clear()
      showAlone(page)
      address?.back(steps, route, page.mark)
      return true
    },

    /**
     * Ends a detour such as a sign-in: closes its pages from the top and shows `route`. The page below
     * them is shown as it was left when it is the one that is asked for.
     */
    endDetour(route: string, isDetour: (path: string) => boolean): boolean {
      const entry = find(route)
      if (!entry) return false
      let first = above.length
      while (first && isDetour(above[first - 1].entry.path)) first--
      const depth = current.value?.depth ?? 0
      const below = above[first - 1] ?? tab.value
      const trail = current.value?.trail ?? []
      let start = trail.length - 1
      while (start >= 0 && isDetour(readRoute(trail[start]).path)) start--
      if (below && sameRoute(below.route, route)) {
        above.splice(first)
        address?.back(depth - below.depth)
      } else if (entry.meta.isTabBar) showTab(route)
      else if (!below && start >= 0 && sameRoute(trail[start], route)) {
        // A reload has closed the page, but it still has its place in the history.
        const page = open(route, start)
        showAlone(page)
        address?.back(depth - start, route, page.mark)
      } else {
        const page = open(route, above[first]?.depth ?? depth + 1)
        above.splice(first, Number.POSITIVE_INFINITY, page)
        if (page.depth > depth) address?.push(route, page.mark)
        else address?.back(depth - page.depth, route, page.mark)
      }
      return true
    },

    /** Closes the page in view; the app's first page stays. */
    back(): boolean {
      if (stack.below.value) {
        above.pop()
        address?.back(1)
        return true
      }
      // A reload has closed the pages below, but the browser still knows them.
      if (!current.value?.depth || !address) return false
      isLeaving = true
      address.leave()
      return true
    },

    /** The system's back button: closes what lies open first, then asks the page, then leaves it. */
    pressBack(): boolean {
      return refusesBack() || stack.back()
    },

    /** The bar's button: the way back, or home from the app's first page. */
    leave() {
      // The second tap of a double tap must not close the page below, too.
      if (Date.now() - left < DOUBLE_TAP) return
      left = Date.now()
      if (!stack.pressBack()) stack.reLaunch(`/${registry.entryPagePath}`)
    },

    start() {
      const first = address?.start
      const route = first && find(first.route) ? first.route : `/${registry.entryPagePath}`
      const page = open(route, first?.mark?.depth ?? 0, { trail: first?.mark?.trail })
      showAlone(page)
      address?.replace(route, page.mark)
    },
  }

  function refusesBack(): boolean {
    const close = [...(current.value?.layers ?? []), ...overlays].pop()
    if (close) {
      close()
      return true
    }
    return current.value?.emit('backPress').includes(true) ?? false
  }

  address?.onMove((route, mark) => {
    const top = current.value
    if (!top || mark?.key === top.key) return
    const depth = mark?.depth ?? 0
    const steps = top.depth - depth
    const mayStay = !isLeaving
    isLeaving = false
    if (steps > 0 && mayStay && refusesBack()) {
      address.forward(steps)
      return
    }
    if (depth < 0) {
      // Out of the app. Where nothing was open before, the next press leaves for good.
      address.replace(top.route, top.mark)
      address.leave()
      return
    }
    const alive = all.value.find((page) => page.key === mark?.key)
    if (alive?.entry.meta.isTabBar) showAlone(alive)
    else if (alive) above.splice(above.indexOf(alive) + 1)
    else if (!find(route)) return
    else if (steps === -1) above.push(open(route, depth, mark))
    // A reload has closed the pages below, or the user has jumped over some.
    else showAlone(open(route, depth, mark))
  })

  return stack
}

export type Stack = ReturnType<typeof createStack>
