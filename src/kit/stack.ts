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
  /** A handler that returns true keeps the page open. */
  backPress: []
}
type Handler = (...args: never[]) => unknown

/** A page on the stack. It stays mounted, with all its state, until it is closed. */
export class OpenPage {
  readonly window: WindowStyle
  readonly title = ref('')
  /** What the page exposes with `defineExpose`, for the page above it to write to or call. */
  readonly exposed = shallowRef<Record<string, unknown> | null>(null)
  readonly component = shallowRef<Component | null>(null)
  readonly failed = ref(false)
  /** Counts the mounts of the page's component and serves as its `key`. */
  readonly life = ref(1)
  /** True while the page fills a wide window instead of a phone's column. */
  readonly wide = ref(false)
  /** The indexes of the navigation bar buttons that show a red dot. */
  readonly redDots = shallowReactive(new Set<number>())
  /** The close callbacks of the page's open popups, with the topmost last. */
  readonly layers: (() => void)[] = shallowReactive([])
  /** The number of placeholders that the page shows for content that is still loading. */
  readonly placeholders = ref(0)
  readonly openedAt = Date.now()
  /** True between the page's `show` and `hide` events. */
  isShown = false
  scrollTo: (top: number, smooth?: boolean) => void = () => {}
  private readonly handlers = new Map<keyof PageEvents, Set<Handler>>()
  /** Triggered when a handler is added or removed, which makes `hears` reactive. */
  private readonly listening = shallowRef(this.handlers)

  constructor(
    readonly key: string,
    readonly route: string,
    readonly entry: RouteEntry,
    readonly query: Query,
    /** The number of browser history entries between the app's first page and this one. */
    readonly depth: number,
    /** The routes of those entries. They are stored in the history, so they survive a browser reload. */
    readonly trail: string[],
    globalWindow: WindowStyle,
  ) {
    this.window = { ...globalWindow, ...entry.window }
    this.resetBar()
  }

  /** Makes `PageView` remount the page's component, which discards its state. */
  beginAnew() {
    this.resetBar()
    this.scrollTo(0, false)
    this.isShown = false
    this.life.value++
  }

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
  /** Loads a page's component. */
  load: (path: string) => Promise<Component>
  address?: AddressBar
}

/** Two taps within this many milliseconds count as one. */
const DOUBLE_TAP = 500

export function createStack({ registry, load, address }: StackOptions) {
  const entries = new Map(registry.pages.map((entry) => [entry.path, entry]))
  for (const [old, path] of Object.entries(registry.moved))
    entries.set(old, entries.get(path) as RouteEntry)
  /** Caches loaded components, so that a page renders in the first frame when it is opened again. */
  const loaded = new Map<string, Component>()
  const run = Date.now().toString(36)
  let count = 0
  let left = 0
  /** True during a back navigation that the app itself started, which the page may not refuse. */
  let isLeaving = false

  /** Tab pages stay mounted once shown. All other pages are in `above`, on top of the current tab. */
  const tabs = shallowReactive(new Map<string, OpenPage>())
  const tab = shallowRef<OpenPage | null>(null)
  const above = shallowReactive<OpenPage[]>([])

  /** The page that was just pushed, until it has finished sliding in. */
  const arriving = shallowRef<OpenPage | null>(null)

  const current = computed(() => above[above.length - 1] ?? tab.value)
  const all = computed(() => [...tabs.values(), ...above])
  /** The close callbacks of overlays above all pages, such as a dialog or the share panel. */
  const overlays: (() => void)[] = []

  const find = (route: string) => entries.get(readRoute(route).path)
  const pageOf = (route: string) => withQuery(find(route)?.path ?? '', readRoute(route).query)
  const sameRoute = (one: string, other: string) => pageOf(one) === pageOf(other)

  /** Pass `mark` if the page already has an entry in the browser history. */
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
      page.component.value = loaded.get(path) ?? (await load(path.slice(1)))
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

  /** Closes all other pages, except that tab pages stay mounted. */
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

    /** The page directly below the current one. */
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
     * Ends a detour such as a sign-in by closing its pages and showing `route`. If `route` is the
     * page below the detour, that page is shown with its state intact.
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
        // A browser reload has dropped the page from the stack, but its history entry still exists.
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

    /** Closes the current page. Returns false on the app's first page, which stays open. */
    back(): boolean {
      if (stack.below.value) {
        above.pop()
        address?.back(1)
        return true
      }
      // A browser reload has dropped the pages below, but their history entries still exist.
      if (!current.value?.depth || !address) return false
      isLeaving = true
      address.leave()
      return true
    },

    /**
     * Handles the system's back button. It closes the topmost popup, or else the page unless that
     * refuses.
     */
    pressBack(): boolean {
      return refusesBack() || stack.back()
    },

    /** Closes the topmost popup or dialog. Returns false if there is none. */
    closeLayer,

    /** Handles the navigation bar's back button. On the app's first page it opens the home tab. */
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

  function closeLayer(): boolean {
    const close = [...(current.value?.layers ?? []), ...overlays].pop()
    close?.()
    return !!close
  }

  const refusesBack = () =>
    closeLayer() || (current.value?.emit('backPress').includes(true) ?? false)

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
      // Leave the app. If the browser has no earlier page, its next back press does that.
      address.replace(top.route, top.mark)
      address.leave()
      return
    }
    const alive = all.value.find((page) => page.key === mark?.key)
    if (alive?.entry.meta.isTabBar) showAlone(alive)
    else if (alive) above.splice(above.indexOf(alive) + 1)
    else if (!find(route)) return
    else if (steps === -1) above.push(open(route, depth, mark))
    // A browser reload has dropped the pages below, or the user has skipped history entries.
    else showAlone(open(route, depth, mark))
  })

  return stack
}

export type Stack = ReturnType<typeof createStack>
