import { type Component, defineAsyncComponent } from 'vue'

/** A part of a page that is loaded when it is first drawn; without a network it waits for one. */
export const lazyPart = <T extends Component>(load: () => Promise<T | { default: T }>) =>
  defineAsyncComponent({
    loader: load as () => Promise<T>,
    onError: (_, retry) => addEventListener('online', retry, { once: true }),
  })
