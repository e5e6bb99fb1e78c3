import {
  computed,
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

/** The page that this component stands in: title, red dots of its bar, what lies open on it. */
export function usePage(): OpenPage {
  const page = inject(PAGE)
  if (!page) throw new Error('Page hooks work only inside a page')
  return page
}

/** False while the component stands in a pane that `<KeepAlive>` has put aside. */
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
 * Whether the page, and the pane in it, is in view: what moves by itself rests while another page covers it, and who has
 * left is not led away from the next page by what this one had still to do.
 */
export function usePageShown(): Readonly<Ref<boolean>> {
  const { current } = useStack()
  const page = usePage()
  const paneShown = usePaneShown()
  const life = page.life.value
  return computed(() => current.value === page && page.life.value === life && paneShown.value)
}

/** The page's decoded query; every value is a text. */
export function useQuery<T extends object = Query>(): Readonly<Partial<T>> {
  return usePage().query as Partial<T>
}

function hook<E extends keyof PageEvents>(event: E) {
  return (handler: (...args: PageEvents[E]) => unknown) => {
    const page = usePage()
    let stop = page.on(event, handler)
    onUnmounted(() => stop())
    // A pane that is put aside hears nothing; its coming and going are a show and a hide to it.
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

/** The page comes into view: when it opens and at every return to it. */
export const onShow = hook('show')
export const onHide = hook('hide')
/** Pulled down to refresh; the indicator ends with the promise that the handler returns. */
export const onPullDown = hook('pullDown')
export const onReachBottom = hook('reachBottom')
export const onScroll = hook('scroll')
/** A button of the title bar was tapped: 0 for the first. */
export const onTitleButton = hook('titleButton')
/** The tab of the page in view was tapped once more. */
export const onTabTap = hook('tabTap')
/** The user tries again after a failure, anywhere on the page. */
export const onRetry = hook('retry')
/** The back button: an answer of true keeps the page open. */
export const onBackPress = hook('backPress')

/** The back button closes what is open (a popup, a drawer) before it leaves the page. */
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
 * The element around the page, for what must not scroll or be pulled down with it. The component
 * that asks is drawn somewhere in the page, be it as an empty place. A hidden pane has none.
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

/** Pixels of the page that are seen at a time: what stays there while the rest scrolls is as high. */
export function usePageHeight(): Readonly<Ref<number>> {
  const height = ref(0)
  const self = getCurrentInstance()
  let resized: ResizeObserver | undefined
  onMounted(() => {
    const element = self?.proxy?.$el as Node | undefined
    const scroller = element?.parentElement?.closest('.page-scroller')
    if (!scroller || typeof ResizeObserver === 'undefined') return
    resized = new ResizeObserver(() => {
      // A hidden page reports 0.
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

const shown = ref(true)
/** Whether the app is in the foreground. */
export const appShown = readonly(shown)
globalThis.document?.addEventListener('visibilitychange', () => {
  shown.value = document.visibilityState !== 'hidden'
})
