import { type Component, createApp, h, ref } from 'vue'
import { overlay, toast } from '../dialogs'

export interface Layer<T> {
  close: () => void
  /** Resolves to the value of the component's `done` event, or to undefined if it was dismissed. */
  answer: Promise<T | undefined>
}

/**
 * Loads a component and shows it above all pages, full screen or as a bottom sheet. It closes when
 * it emits `done` or the user presses back.
 */
export function openLayer<T = never>(
  load: () => Promise<{ default: Component }>,
  props: object = {},
  sheet = false,
): Layer<T> {
  const shown = ref(true)
  let finish: (answer?: T) => void = () => {}
  const answer = new Promise<T | undefined>((resolve) => {
    finish = (value) => {
      shown.value = false
      forget()
      resolve(value)
    }
  })
  const close = () => finish()
  const forget = overlay(close)

  Promise.all([load(), import('vant/es/popup'), import('vant/es/popup/style')]).then(
    ([{ default: component }, { Popup }]) => {
      if (!shown.value) return
      const host = document.createElement('div')
      const app = createApp(() =>
        h(
          Popup,
          {
            show: shown.value,
            position: 'bottom',
            transitionAppear: true,
            lockScroll: false,
            round: sheet,
            overlay: sheet,
            style: sheet ? undefined : { height: '100%' },
            'onUpdate:show': close,
            onClosed() {
              app.unmount()
              host.remove()
            },
          },
          () => h(component, { ...props, onDone: finish }),
        ),
      )
      // Mount inside the app's window, so that the layer stays in the phone column on a large
      // screen.
      ;(document.querySelector('.app-window') ?? document.body).append(host)
      app.mount(host)
    },
    () => {
      toast('没有打开，请检查网络')
      close()
    },
  )
  return { close, answer }
}
