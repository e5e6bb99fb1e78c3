import { toast } from '../dialogs'
import { nativeShell } from './native'
import { systemInfo } from './system'

/** Extracts the first phone number from a text, safe for a `tel:` link. Returns '' if there is none. */
export function phoneNumber(text: unknown): string {
  const [number = ''] = /\+?\d[\d -]+\d/.exec(String(text ?? '').replace(/[()（）]/g, ' ')) ?? []
  return number.replace(/ /g, '')
}

/** Returns the normalised URL if it is http or https, and '' otherwise. */
export function webAddress(text: string): string {
  try {
    const url = new URL(text)
    return /^https?:$/.test(url.protocol) ? url.href : ''
  } catch {
    return ''
  }
}

/** Opens the dialler with the number filled in. The user starts the call. */
export function callPhone(text: unknown) {
  const number = phoneNumber(text)
  if (!number) return toast('没有可拨打的电话号码')
  // Most computers cannot dial, so show the number as well.
  if (systemInfo().platform === 'other') toast(`请拨打电话 ${number}`, 5000)
  location.href = `tel:${number}`
}

/** Copies the text to the clipboard and shows the result as a toast. */
export async function copyText(text: string, done = '复制成功'): Promise<boolean> {
  const copied = await write(text)
  toast(copied ? done : '复制失败，请长按文字复制')
  return copied
}

async function write(text: string): Promise<boolean> {
  try {
    if (nativeShell) {
      const { Clipboard } = await import('@capacitor/clipboard')
      await Clipboard.write({ string: text })
    } else await navigator.clipboard.writeText(text)
    return true
  } catch {
    // The clipboard API needs https. The fallback copies the selection of a hidden field.
    const field = document.createElement('textarea')
    field.value = text
    field.readOnly = true
    field.style.cssText = 'position:fixed;top:0;opacity:0'
    document.body.append(field)
    field.select()
    const copied = document.execCommand('copy')
    field.remove()
    return copied
  }
}

/** Vibrates long enough to be felt in a pocket. Browsers on iOS cannot vibrate. */
export async function vibrate(): Promise<void> {
  const duration = 400
  if (!nativeShell) {
    navigator.vibrate?.(duration)
    return
  }
  const { Haptics } = await import('@capacitor/haptics')
  await Haptics.vibrate({ duration })
}

/** Opens a URL in the system's browser. Returns false if it did not open. */
export function openExternal(address: string): boolean {
  const url = webAddress(address)
  if (!url) {
    toast('链接无法打开')
    return false
  }
  const opened = open(url, '_blank')
  if (opened) opened.opener = null
  // The native shell passes the URL to the system and returns no window, which is not a failure.
  else if (!nativeShell) toast('浏览器拦截了新窗口，请允许后重试')
  return !!opened || !!nativeShell
}
