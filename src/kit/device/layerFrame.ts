import { Popup } from 'vant/es/popup'
import { type Component, createApp, h, ref } from 'vue'
import 'vant/es/popup/style'
import { overlay } from '../dialogs'
import { holdTaps } from '../taps'

/** Closes the layer that is open. */
let close = () => {}

/** Shows a component in a popup above all pages, for `openLayer`. */
export function showLayer<T>(component: Component, props: object, sheet: boolean) {
  close()
  // The second tap of a double tap would open it again while it slides in.
  holdTaps(350)
  return new Promise<T | undefined>((resolve) => {
    const shown = ref(true)
    const finish = (answer?: T) => {
      shown.value = false
      forget()
      resolve(answer)
    }
    const dismiss = () => finish()
    const forget = overlay(dismiss)
    close = dismiss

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
          'onUpdate:show': dismiss,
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
  })
}
