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
  /** an answer of true keeps the page open */
  backPress: []
}
type Handler = (...args: never[]) => unknown

/** An open page: it stays alive, with all that was typed, until it is closed. */
export class OpenPage {
  readonly window: WindowStyle
  readonly title
  /** what the page lets the page above it write and call */
  readonly exposed = shallowRef<Record<string, unknown> | null>(null)
  readonly component = shallowRef<Component | null>(null)
  readonly failed = ref(false)
  /** the page lays itself out for a wide window */
  readonly wide = ref(false)
  /** indexes of title buttons that carry a red dot */
  readonly redDots = shallowReactive(new Set<number>())
  /** how to close what lies open on the page, the topmost last */
  readonly layers: (() => void)[] = []
  readonly openedAt = Date.now()
  scrollTo: (top: number, smooth?: boolean) => void = () => {}
  private readonly handlers = new Map<keyof PageEvents, Set<Handler>>()
  /** counts handlers, so that the frame knows whether anyone listens */
  private readonly listening = shallowRef(this.handlers)

  constructor(
    readonly key: string,
    readonly route: string,
    readonly entry: RouteEntry,
    readonly query: Query,
    /** where the page stands in the browser's history */
    public depth: number,
    globalWindow: WindowStyle,
  ) {
    this.window = { ...globalWindow, ...entry.window }
    this.title = ref(this.window.navigationBarTitleText ?? '')
  }

  get mark(): Mark {
    return { key: this.key, depth: this.depth }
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
  /** loads the component of a page, or answers nothing when no such page was built */
  load: (path: string) => Promise<Component> | undefined
  /** shown in place of a page that was not built */
  missing: Component
  address?: AddressBar
}

/** Two taps within this time are one: milliseconds. */
const DOUBLE_TAP = 500

export function createStack({ registry, load, missing, address }: StackOptions) {
  const entries = new Map(registry.pages.map((entry) => [entry.path, entry]))
  const run = Date.now().toString(36)
  let count = 0
  let left = 0

  /** Tab pages stay alive once they were shown; the others lie above the tab in view. */
  const tabs = shallowReactive(new Map<string, OpenPage>())
  const tab = shallowRef<OpenPage | null>(null)
  const above = shallowReactive<OpenPage[]>([])

  const current = computed(() => above.at(-1) ?? tab.value)
  const all = computed(() => [...tabs.values(), ...above])
  /** closes what lies open over every page: a share panel, a preview, a dialog */
  const overlays: (() => void)[] = []

  const find = (route: string) => entries.get(readRoute(route).path)
  const sameRoute = ({ entry, query }: OpenPage, route: string) => {
    const asked = readRoute(route)
    return withQuery(entry.path, query) === withQuery(asked.path, asked.query)
  }

  function open(route: string, depth: number, key = `${run}-${count++}`): OpenPage {
    const { path, query } = readRoute(route)
    const entry = entries.get(path) as RouteEntry
    const page = markRaw(new OpenPage(key, route, entry, query, depth, registry.window))
    fetchComponent(page)
    return page
  }

  function fetchComponent(page: OpenPage) {
    page.failed.value = false
    const loading = load(page.entry.path.slice(1))
    if (!loading) {
      page.component.value = missing
      return
    }
    loading.then(
      (component) => {
        page.component.value = component
      },
      () => {
        page.failed.value = true
      },
    )
  }

  /** The depth in the browser's history at which the lowest page of the stack stands. */
  const floor = () => (tab.value ?? above[0])?.depth ?? 0

  function showTab(route: string) {
    const { path, query } = readRoute(route)
    const depth = floor()
    const steps = (current.value?.depth ?? depth) - depth
    above.splice(0)
    const alive = tabs.get(path)
    const stays = alive && (!Object.keys(query).length || alive.route === route)
    const page = stays ? alive : open(route, depth)
    page.depth = depth
    tabs.set(path, page)
    tab.value = page
    address?.back(steps, page.route, page.mark)
  }

  const stack = {
    registry,
    all,
    current,
    tab,
    overlays,
    find,
    retry: fetchComponent,

    /** the page just below the one in view */
    below: computed(() => above.at(-2) ?? (above.length ? tab.value : null)),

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
      const entry = find(route)
      if (!entry) return false
      const depth = floor()
      const steps = (current.value?.depth ?? depth) - depth
      const page = open(route, depth)
      above.splice(0)
      tabs.clear()
      tab.value = null
      if (entry.meta.isTabBar) {
        tabs.set(entry.path, page)
        tab.value = page
      } else above.push(page)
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
      if (below && sameRoute(below, route)) {
        above.splice(first)
        address?.back(depth - below.depth)
      } else if (entry.meta.isTabBar) showTab(route)
      else {
        const page = open(route, above[first]?.depth ?? depth + 1)
        above.splice(first, Number.POSITIVE_INFINITY, page)
        if (page.depth > depth) address?.push(route, page.mark)
        else address?.back(depth - page.depth, route, page.mark)
      }
      return true
    },

    /** Closes the page in view; the last page of the stack stays. */
    back(): boolean {
      if (!stack.below.value) return false
      above.pop()
      address?.back(1)
      return true
    },

    /** The system's back button: closes what lies open first, then asks the page, then leaves it. */
    pressBack(): boolean {
      return refusesBack() || stack.back()
    },

    /** The bar's back arrow. A reload has closed the pages below, but the browser still knows them. */
    leave() {
      // The second tap of a double tap must not close the page below, too.
      if (Date.now() - left < DOUBLE_TAP) return
      left = Date.now()
      if (!stack.pressBack()) stack.leaveLast()
    },

    /** Leaves a page that nothing lies below: for what the browser still knows, or for home. */
    leaveLast() {
      if (current.value?.depth && address) address.leave()
      else stack.reLaunch(`/${registry.entryPagePath}`)
    },

    start() {
      const first = address?.start
      const route = first && find(first.route) ? first.route : `/${registry.entryPagePath}`
      const depth = first?.mark?.depth ?? 0
      const page = open(route, depth)
      if (page.entry.meta.isTabBar) {
        tabs.set(page.entry.path, page)
        tab.value = page
      } else above.push(page)
      address?.replace(route, page.mark)
    },
  }

  function refusesBack(): boolean {
    const close = overlays.at(-1) ?? current.value?.layers.at(-1)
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
    if (steps > 0 && refusesBack()) {
      address.forward(steps)
      return
    }
    const at = above.findIndex((page) => page.key === mark?.key)
    if (at >= 0) above.splice(at + 1)
    else if (tab.value && mark?.key === tab.value.key) above.splice(0)
    else if (!find(route)) return
    else if (steps < 0) above.push(open(route, depth, mark?.key))
    else {
      // A reload has closed the pages below: the one that the user goes back to is opened anew.
      const page = open(route, depth, mark?.key)
      above.splice(0)
      tab.value = null
      if (page.entry.meta.isTabBar) {
        tabs.set(page.entry.path, page)
        tab.value = page
      } else above.push(page)
    }
  })

  return stack
}

export type Stack = ReturnType<typeof createStack>
