import {
  computed,
  defineComponent,
  getCurrentInstance,
  type InjectionKey,
  inject,
  onActivated,
  onDeactivated,
  onMounted,
  onUnmounted,
  type Ref,
  readonly,
  ref,
  shallowRef,
  watch,
} from 'vue'
import type { Query } from './route'
import type { OpenPage, PageEvents, Stack } from './stack'
import { windowWidth } from './units'

export const PAGE: InjectionKey<OpenPage> = Symbol('page')

let stack: Stack
export function useStack(): Stack {
  return stack
}
export function setStack(next: Stack) {
  stack = next
}

/** The page that contains this component, with its title, red dots and open popups. */
export function usePage(): OpenPage {
  const page = inject(PAGE)
  if (!page) throw new Error('Page hooks work only inside a page')
  return page
}

/** False while the component is in a pane that `<KeepAlive>` has deactivated. */
function usePaneShown() {
  const shown = ref(true)
  onActivated(() => {
    shown.value = true
  })
  onDeactivated(() => {
    shown.value = false
  })
  return shown
}

/**
 * Whether this component's page and pane are visible. Use it to pause animations, and to avoid
 * navigating from a late callback after the user has moved on. It stays false for a component whose
 * page has been remounted.
 */
export function usePageShown(): Readonly<Ref<boolean>> {
  const { current } = useStack()
  const page = usePage()
  const paneShown = usePaneShown()
  const life = page.life.value
  return computed(() => current.value === page && page.life.value === life && paneShown.value)
}

/** The page's decoded query. Every value is a string. */
export function useQuery<T extends object = Query>(): Readonly<Partial<T>> {
  return usePage().query as Partial<T>
}

function hook<E extends keyof PageEvents>(event: E) {
  return (handler: (...args: PageEvents[E]) => unknown) => {
    const page = usePage()
    let stop = page.on(event, handler)
    onUnmounted(() => stop())
    // A deactivated pane gets no page events. Activating and deactivating it count as show and
    // hide.
    const tell = (turn: 'show' | 'hide') =>
      event === turn && page.isShown && (handler as () => unknown)()
    onActivated(() => {
      stop = page.on(event, handler)
      tell('show')
    })
    onDeactivated(() => {
      stop()
      tell('hide')
    })
  }
}

/** Runs when the page opens and every time the user returns to it. */
export const onShow = hook('show')
export const onHide = hook('hide')
/** Runs on pull-to-refresh. The spinner stays until the handler's promise settles. */
export const onPullDown = hook('pullDown')
export const onReachBottom = hook('reachBottom')
export const onScroll = hook('scroll')
/** Runs when a navigation bar button is tapped, with the button's index. */
export const onTitleButton = hook('titleButton')
/** Runs when the tab that is already selected is tapped again. */
export const onTabTap = hook('tabTap')
/** Runs when the user taps a retry button anywhere on the page. */
export const onRetry = hook('retry')
/** Runs on the back button. Return true to keep the page open. */
export const onBackPress = hook('backPress')

/** Makes the back button close this popup or drawer before it leaves the page. */
export function useBackCloses(open: Ref<boolean>) {
  const { layers } = usePage()
  const close = () => {
    open.value = false
  }
  const forget = () => {
    const at = layers.indexOf(close)
    if (at >= 0) layers.splice(at, 1)
  }
  watch(open, (isOpen) => (isOpen ? layers.push(close) : forget()), { immediate: true })
  onUnmounted(forget)
}

/**
 * The page's outer element, as a teleport target for content that must not scroll with the page. It
 * is found from the component's root node after mounting, and is null in a deactivated pane.
 */
export function usePageFrame() {
  const frame = shallowRef<Element | null>()
  const self = getCurrentInstance()
  onMounted(() => {
    frame.value = (self?.proxy?.$el as Node | undefined)?.parentElement?.closest('.page')
  })
  const paneShown = usePaneShown()
  return computed(() => (paneShown.value ? frame.value : null))
}

/** The visible height of the page's scroll area in pixels, for sizing sticky columns. */
export function usePageHeight(): Readonly<Ref<number>> {
  const height = ref(0)
  const self = getCurrentInstance()
  let resized: ResizeObserver | undefined
  onMounted(() => {
    const element = self?.proxy?.$el as Node | undefined
    const scroller = element?.parentElement?.closest('.page-scroller')
    if (!scroller || typeof ResizeObserver === 'undefined') return
    resized = new ResizeObserver(() => {
      // A hidden page reports a height of 0, so keep the last one.
      height.value = scroller.clientHeight || height.value
    })
    resized.observe(scroller)
  })
  onUnmounted(() => resized?.disconnect())
  return height
}

/** True in a window wider than `above` pixels. The page then fills it instead of a phone's column. */
export function useWideLayout(above = 1000): Readonly<Ref<boolean>> {
  const { wide } = usePage()
  const isWide = computed(() => windowWidth.value > above)
  watch(isWide, (value) => (wide.value = value), { immediate: true })
  return isWide
}

/**
 * Draws nothing. Place it beside a spinner or an outline that stands for content still loading: the
 * end of that placeholder then does not count as the bottom of the page.
 */
export const StillLoading = defineComponent(() => {
  const { placeholders } = usePage()
  placeholders.value++
  onUnmounted(() => placeholders.value--)
  return () => null
})

const shown = ref(true)
/** Whether the app is in the foreground. */
export const appShown = readonly(shown)
globalThis.document?.addEventListener('visibilitychange', () => {
  shown.value = document.visibilityState !== 'hidden'
})
