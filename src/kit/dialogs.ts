import type { DialogOptions } from 'vant'
import { showToast } from 'vant/es/toast'
import 'vant/es/toast/style'
import { useStack } from './page'

/** Vant's z-index starts at 2000 and grows with every popup that is opened. */
const ABOVE_POPUPS = 1_000_000

/** Shows a short message without blocking. An empty text shows nothing. */
export function toast(text = '', duration = 2000) {
  if (!text) return
  // The role, which Vant passes on to the element, makes screen readers read the message at once.
  const look = { wordBreak: 'break-word', zIndex: ABOVE_POPUPS, role: 'alert' } as const
  showToast({ message: text, duration, ...look })
}

/**
 * Registers an overlay above all pages for the back button to close. Returns a function that
 * unregisters it.
 */
export function overlay(close: () => void) {
  const { overlays } = useStack()
  overlays.push(close)
  return () => {
    const at = overlays.indexOf(close)
    if (at >= 0) overlays.splice(at, 1)
  }
}

/** The dialog's code loads on first use. Call this early where a dialog may be needed offline. */
export const loadDialog = () =>
  Promise.all([import('vant/es/dialog'), import('vant/es/dialog/style')])

/** Vant has a single dialog, so opening a new one closes the previous one without an answer. */
let refuse = () => {}

/** Resolves to undefined if the dialog was closed without an answer. */
async function ask(options: DialogOptions): Promise<boolean | undefined> {
  const [{ showDialog, closeDialog }] = await loadDialog()
  refuse()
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

/** Shows a dialog with one button, and resolves when it is closed. */
export async function modal(text: string, title = '', ok = '确定') {
  await ask({ title, message: text, confirmButtonText: ok })
}

interface Answers {
  title?: string
  ok?: string
  no?: string
}

/** Asks for confirmation, and resolves to true if the user confirms. */
export const confirm = async (text: string, options?: Answers) => !!(await choose(text, options))

/**
 * Asks a question whose second answer is a choice, too. Resolves to true or false, or to undefined if
 * the user goes back without an answer.
 */
export function choose(text: string, { title = '', ok = '确定', no = '取消' }: Answers = {}) {
  return ask({
    title,
    message: text,
    showCancelButton: true,
    confirmButtonText: ok,
    cancelButtonText: no,
  })
}

export async function previewImages(images: string[], start = 0, { showIndex = true } = {}) {
  if (!images.length) return
  const [{ showImagePreview }] = await Promise.all([
    import('vant/es/image-preview'),
    import('vant/es/image-preview/style'),
  ])
  const preview = showImagePreview({
    images,
    startPosition: start,
    showIndex,
    closeable: true,
    onClose: () => done(),
  })
  const done = overlay(() => preview?.close())
}
