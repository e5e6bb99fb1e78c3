import { type Component, createApp, h, ref } from 'vue'
import { overlay, toast } from '../dialogs'

export interface Layer<T> {
  close: () => void
  /** what the component reported as `done`; nothing when it was closed without an answer */
  answer: Promise<T | undefined>
}

/**
 * Lays a component over every page, in full size or as a sheet at the bottom. It is loaded when it
 * is asked for, closes with its event `done`, and the back button closes it first.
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
      // Inside the window, so that it keeps a phone's width on a large screen.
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
