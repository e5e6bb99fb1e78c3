import { type Ref, watch } from 'vue'

/** Scrolls the selected child of a list to its middle, so that its neighbours are visible too. */
export function useCentred(list: Ref<HTMLElement | undefined>, chosen: () => number) {
  const entry = () => list.value?.children[chosen()] as HTMLElement | undefined
  watch(
    entry,
    (shown) => {
      if (!list.value || !shown) return
      list.value.scrollTo?.({
        left: shown.offsetLeft - (list.value.clientWidth - shown.offsetWidth) / 2,
        top: shown.offsetTop - (list.value.clientHeight - shown.offsetHeight) / 2,
        behavior: 'smooth',
      })
    },
    { flush: 'post' },
  )
}
