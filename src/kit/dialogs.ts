import { closeToast, showLoadingToast, showToast } from 'vant/es/toast'
import 'vant/es/toast/style'
import { useStack } from './page'

/** A short message without an icon. It never blocks: the code after it runs at once. */
export function toast(text = '', duration = 2000) {
  if (text) showToast({ message: text, duration, wordBreak: 'break-word' })
}

/** Registers something that lies over every page; the back button closes it first. */
function overlay(close: () => void) {
  const { overlays } = useStack()
  overlays.push(close)
  return () => {
    const at = overlays.indexOf(close)
    if (at >= 0) overlays.splice(at, 1)
  }
}

async function loadDialog() {
  const [dialog] = await Promise.all([import('vant/es/dialog'), import('vant/es/dialog/style')])
  return dialog
}

/** A message box with one button; completes when it is closed. */
export async function modal(text: string, title = '') {
  const { showDialog, closeDialog } = await loadDialog()
  const done = overlay(closeDialog)
  await showDialog({ title, message: text, confirmButtonText: '确定' }).catch(() => {})
  done()
}

/** Asks before something that cannot be undone; true for "确定". */
export async function confirm(
  text: string,
  options: { title?: string; ok?: string; no?: string } = {},
) {
  const { showConfirmDialog, closeDialog } = await loadDialog()
  const done = overlay(closeDialog)
  const answer = await showConfirmDialog({
    title: options.title ?? '',
    message: text,
    confirmButtonText: options.ok ?? '确定',
    cancelButtonText: options.no ?? '取消',
  }).then(
    () => true,
    () => false,
  )
  done()
  return answer
}

/** A notice over the whole screen while something runs; the answer ends it. */
export function loading(text = '加载中...') {
  showLoadingToast({ message: text, forbidClick: true, duration: 0 })
  return closeToast
}

export async function previewImages(images: string[], start = 0) {
  if (!images.length) return
  const [{ showImagePreview }] = await Promise.all([
    import('vant/es/image-preview'),
    import('vant/es/image-preview/style'),
  ])
  const preview = showImagePreview({
    images,
    startPosition: start,
    closeable: true,
    onClose: () => done(),
  })
  const done = overlay(() => preview?.close())
}
