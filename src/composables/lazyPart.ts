import { type Component, defineAsyncComponent } from 'vue'
import { StillLoading } from '@/kit'

/** A component that loads on its first render. If that fails, it tries again every few seconds. */
export const lazyPart = <T extends Component>(load: () => Promise<T | { default: T }>) =>
  defineAsyncComponent({
    loader: load as () => Promise<T>,
    loadingComponent: StillLoading,
    delay: 0,
    onError: (_, retry) => setTimeout(retry, 3000),
  })
