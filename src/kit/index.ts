import { setStack } from './page'
import { createStack, type StackOptions } from './stack'
import { tabBar } from './tabBar'

export { default as AppWindow } from './AppWindow.vue'
export * from './dialogs'
export { keepHeights } from './heights'
export { browserAddress } from './history'
export * from './page'
export { rememberPage } from './remember'
export * from './route'
export { storage } from './storage'
export * from './tabBar'
export * from './taps'
export * from './units'

const DRAWN_CONTROL = ['button', 'tab', 'radio', 'checkbox', 'switch']
  .map((role) => `div[role=${role}]`)
  .join()

/** Creates the page stack and opens the first page. Call it before using the router or a page hook. */
export function startKit(options: StackOptions) {
  const { list, ...style } = options.registry.tabBar
  Object.assign(tabBar, style, { list: list.map((item) => ({ ...item })), badges: {} })
  const stack = createStack(options)
  setStack(stack)
  stack.start()
  // This must come before Vant's dialog closes itself, or the popup below would close, too. While
  // Chinese is typed, Escape belongs to the input method.
  addEventListener(
    'keydown',
    (event) => {
      if (event.key === 'Escape' && !event.isComposing && stack.closeLayer()) event.preventDefault()
    },
    true,
  )
  // Rows, tabs and switches are plain elements, which the browser does not press by key.
  addEventListener('keydown', (event) => {
    const control = event.target as HTMLElement
    if (event.repeat || event.defaultPrevented || !/^(Enter| )$/.test(event.key)) return
    if (!control.matches(DRAWN_CONTROL)) return
    event.preventDefault()
    control.click()
  })
  return stack
}
