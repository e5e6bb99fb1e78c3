import type { DialogOptions } from 'vant'
import { showToast } from 'vant/es/toast'
import 'vant/es/toast/style'
import { useStack } from './page'

/** Vant counts its popups upwards from 2000, one for each that was ever opened. */
const ABOVE_POPUPS = 1_000_000

/** A short message without an icon. It never blocks: the code after it runs at once. */
export function toast(text = '', duration = 2000) {
  if (text) showToast({ message: text, duration, wordBreak: 'break-word', zIndex: ABOVE_POPUPS })
}

/** Registers something that lies over every page; the back button closes it first. */
export function overlay(close: () => void) {
  const { overlays } = useStack()
  overlays.push(close)
  return () => {
    const at = overlays.indexOf(close)
    if (at >= 0) overlays.splice(at, 1)
  }
}

/** The dialog comes when it is first needed; who may have to ask without a network loads it ahead. */
export const loadDialog = () =>
  Promise.all([import('vant/es/dialog'), import('vant/es/dialog/style')])

/** There is one dialog: what it asked before is refused when something else is asked. */
let refuse = () => {}

async function ask(options: DialogOptions): Promise<boolean> {
  const [{ showDialog, closeDialog }] = await loadDialog()
  refuse()
  let done = () => {}
  const answer = await new Promise<boolean>((resolve) => {
    refuse = () => resolve(false)
    // Closed by the back button, the dialog itself would answer nothing.
    done = overlay(() => {
      closeDialog()
      resolve(false)
    })
    showDialog(options).then(
      () => resolve(true),
      () => resolve(false),
    )
  })
  done()
  return answer
}

/** A message box with one button; completes when it is closed. */
export async function modal(text: string, title = '', ok = '确定') {
  await ask({ title, message: text, confirmButtonText: ok })
}

/** Asks before something that cannot be undone; true for "确定". */
export function confirm(text: string, options: { title?: string; ok?: string; no?: string } = {}) {
  const { title = '', ok = '确定', no = '取消' } = options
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
