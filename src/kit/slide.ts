import { computed, onBeforeUnmount, onMounted, type Ref } from 'vue'
import { keepHeights } from './heights'
import { useStack } from './page'
import type { OpenPage } from './stack'
import { isColumn } from './units'

const TIMING = { duration: 240, easing: 'cubic-bezier(0.2, 0.7, 0.2, 1)' }
const MOVES = '(prefers-reduced-motion: no-preference)'

/** In a large window pages differ in width, so they change without sliding. */
const canSlide = (frame: HTMLElement | null): frame is HTMLElement =>
  !!frame?.offsetWidth && !isColumn() && matchMedia(MOVES).matches

/**
 * Slides a page in when it opens and out on the way back. The returned ref is true while the page
 * must stay visible because another one is sliding over it.
 */
export function useSlide(page: OpenPage, frame: Ref<HTMLElement | null>) {
  const { arriving, below, current } = useStack()
  const outside = page.window.animationType ? 'translateY(100%)' : 'translateX(100%)'

  function arrived() {
    if (arriving.value === page) arriving.value = null
  }

  onMounted(() => {
    if (arriving.value !== page || !canSlide(frame.value)) return arrived()
    frame.value.animate({ transform: [outside, 'none'] }, TIMING).onfinish = arrived
  })

  onBeforeUnmount(() => {
    arrived()
    const isWayBack = (current.value?.depth ?? 0) < page.depth
    if (!isWayBack || !canSlide(frame.value)) return
    const picture = leavePicture(frame.value)
    picture.animate({ transform: ['none', outside] }, TIMING).onfinish = () => picture.remove()
  })

  return computed(() => below.value === page && arriving.value === current.value)
}

/** A closed page unmounts at once, so what slides out is a static copy of its DOM. */
function leavePicture(frame: HTMLElement) {
  const scroller = (page: HTMLElement) => page.querySelector('.page-scroller') as HTMLElement
  const { scrollTop } = scroller(frame)
  if (scrollTop) keepHeights(frame)
  const picture = frame.cloneNode(true) as HTMLElement
  // Copies of these would load or play again, and radio buttons would join the live page's groups.
  for (const each of picture.querySelectorAll('iframe, video, audio, [type=radio]')) each.remove()
  picture.removeAttribute('data-page')
  picture.setAttribute('aria-hidden', 'true')
  picture.classList.add('page-leaving')
  frame.after(picture)
  scroller(picture).scrollTop = scrollTop
  return picture
}
