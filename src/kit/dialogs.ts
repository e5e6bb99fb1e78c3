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

let newest = 0
/**
 * Loads the code of something that a tap opens above the page. Resolves to undefined if it must not
 * open any more, because the user has left the page or tapped again meanwhile, or if the code could not
 * be loaded.
 */
export async function loadAbove<T>(load: () => Promise<T>): Promise<T | undefined> {
  const { current } = useStack()
  const page = current.value
  const own = ++newest
  const code = await load().catch(() => undefined)
  if (own !== newest || current.value !== page) return undefined
  if (!code) toast('没有打开，请检查网络')
  return code
}

/** The dialog's code loads on first use. Call this early where a dialog may be needed offline. */
export const loadDialog = () => import('./question')

/** Shows a dialog with one button, and resolves when it is closed. */
export const modal = async (text: string, title = '', ok = '确定') =>
  void (await (await loadDialog()).ask({ title, message: text, confirmButtonText: ok }))

interface Answers {
  title?: string
  ok?: string
  no?: string
  /**
   * A save or a payment waits for the answer, so the question appears even if the user has left the
   * page while the dialog's code was loading.
   */
  isOwed?: boolean
}

/** Asks for confirmation, and resolves to true if the user confirms. */
export const confirm = async (text: string, options?: Answers) => !!(await choose(text, options))

/**
 * Asks a question whose second answer is a choice, too. Resolves to true or false, or to undefined if
 * the user goes back without an answer.
 */
export async function choose(
  text: string,
  { title = '', ok = '确定', no = '取消', isOwed }: Answers = {},
) {
  const dialog = await (isOwed ? loadDialog() : loadAbove(loadDialog))
  return dialog?.ask({
    title,
    message: text,
    showCancelButton: true,
    confirmButtonText: ok,
    cancelButtonText: no,
  })
}

export async function previewImages(images: string[], start = 0, { showIndex = true } = {}) {
  if (images.length)
    (await loadAbove(() => import('./viewer')))?.showPictures(images, start, showIndex)
}
