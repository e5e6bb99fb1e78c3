import { useTemplateRef, watch } from 'vue'
import { usePageShown } from '@/kit'

/**
 * Measures the Vant carousel or tab control with this `ref` again whenever its page returns. These
 * controls cannot measure themselves on a covered page, so one that was mounted there would never
 * move, and one that missed a resize of the window would keep its old width.
 */
export function useRemeasured(ref: string) {
  const control = useTemplateRef<{ resize: () => void }>(ref)
  watch(usePageShown(), (isShown) => isShown && control.value?.resize(), { flush: 'post' })
}
