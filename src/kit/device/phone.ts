import { toast } from '../dialogs'
import { nativeShell } from './native'
import { systemInfo } from './system'

/** The first telephone number in a text, without what a dialler must not get; '' when there is none. */
export function phoneNumber(text: unknown): string {
  const [number = ''] = /\+?\d[\d -]+\d/.exec(String(text ?? '').replace(/[()（）]/g, ' ')) ?? []
  return number.replace(/ /g, '')
}

/** The address when it is one of the web, else ''. */
export function webAddress(text: string): string {
  try {
    const url = new URL(text)
    return /^https?:$/.test(url.protocol) ? url.href : ''
  } catch {
    return ''
  }
}

/** Opens the dialler with the number; the call itself is the user's. */
export function callPhone(text: unknown) {
  const number = phoneNumber(text)
  if (!number) return toast('没有可拨打的电话号码')
  // Most computers have nothing that dials.
  if (systemInfo().platform === 'other') toast(`请拨打电话 ${number}`, 5000)
  location.href = `tel:${number}`
}

/** Puts the text on the clipboard and says so. */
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
    // Without https a browser copies only what is selected.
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

/** Long enough to be felt in a pocket; browsers of iPhones have none. */
export async function vibrate(): Promise<void> {
  const duration = 400
  if (!nativeShell) {
    navigator.vibrate?.(duration)
    return
  }
  const { Haptics } = await import('@capacitor/haptics')
  await Haptics.vibrate({ duration })
}

/** Opens a web address in the system's browser; false when it did not open. */
export function openExternal(address: string): boolean {
  const url = webAddress(address)
  if (!url) {
    toast('链接无法打开')
    return false
  }
  const opened = open(url, '_blank')
  if (opened) opened.opener = null
  // The native shell hands the address on and knows no window.
  else if (!nativeShell) toast('浏览器拦截了新窗口，请允许后重试')
  return !!opened || !!nativeShell
}
