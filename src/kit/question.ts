import type { DialogOptions } from 'vant'
import { closeDialog, showDialog } from 'vant/es/dialog'
import 'vant/es/dialog/style'
import { overlay } from './dialogs'

/** The dialog takes the focus at once, so this long Enter may still be meant for the page: milliseconds. */
const READING = 500
let openedAt = 0
addEventListener(
  'keydown',
  (event) => {
    if (event.key !== 'Enter' || !(event.target as Element).closest?.('.van-dialog')) return
    if (!event.repeat && Date.now() - openedAt > READING) return
    event.preventDefault()
    event.stopPropagation()
  },
  true,
)

/** Vant has a single dialog, so opening a new one closes the previous one without an answer. */
let refuse = () => {}

/** Resolves to undefined if the dialog was closed without an answer. */
export async function ask(options: DialogOptions): Promise<boolean | undefined> {
  refuse()
  openedAt = Date.now()
  let done = () => {}
  const answer = await new Promise<boolean | undefined>((resolve) => {
    refuse = () => resolve(undefined)
    // `closeDialog` does not settle the dialog's promise, so the back button resolves it here.
    done = overlay(() => {
      closeDialog()
      resolve(undefined)
    })
    showDialog(options).then(
      () => resolve(true),
      () => resolve(false),
    )
  })
  done()
  return answer
}
