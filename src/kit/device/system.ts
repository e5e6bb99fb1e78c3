import config from '../../../capacitor.config'
import { version } from '../../../package.json'
import { toast } from '../dialogs'
import { nativeShell } from './native'

export interface SystemInfo {
  platform: 'android' | 'ios' | 'other'
  /** The system's name, such as "Android", "iOS" or "Windows". */
  osName: string
  osVersion: string
  brand: string
  screenWidth: number
  screenHeight: number
  language: string
  appVersion: string
  /** The build number in the app store. It is empty in a browser. */
  appVersionCode: string
  appId: string
}

type System = Pick<SystemInfo, 'platform' | 'osName' | 'osVersion' | 'brand'>

const DESKTOPS: [osName: string, version: RegExp, brand: string][] = [
  ['Windows', /Windows NT ([\d.]+)/, ''],
  ['macOS', /Mac OS X ([\d_.]+)/, 'Apple'],
  ['HarmonyOS', /(?:Open)?Harmony(?:OS)? ?([\d.]*)/, 'HUAWEI'],
  ['Linux', /Linux()/, ''],
]

export function readUserAgent(agent: string, touchPoints = 0): System {
  const android = /Android ?([\d.]*)(?:; (?:HarmonyOS|[a-z]{2}-\w{2}))?(?:; ([\w-]+))?/.exec(agent)
  if (android) {
    // Browsers that hide the device model report one of these instead.
    const brand = (android[2] ?? '').replace(/^(K|Mobile|Tablet)$/, '')
    return { platform: 'android', osName: 'Android', osVersion: android[1], brand }
  }
  const phone = /(?:iPhone|iPad|iPod).*? OS ([\d_]+)/.exec(agent)
  // An iPad reports itself as a Mac, but a Mac has no touch screen. In an app, it names no version.
  const tablet = touchPoints > 1 && /Macintosh(?:.*Version\/([\d.]+))?/.exec(agent)
  const apple = phone || tablet
  if (apple) {
    const osVersion = (apple[1] ?? '').replace(/_/g, '.')
    return { platform: 'ios', osName: 'iOS', osVersion, brand: 'Apple' }
  }
  for (const [osName, pattern, brand] of DESKTOPS) {
    const found = pattern.exec(agent)
    if (found) return { platform: 'other', osName, osVersion: found[1].replace(/_/g, '.'), brand }
  }
  return { platform: 'other', osName: '', osVersion: '', brand: '' }
}

/** Values from the native shell, which override those parsed from the user agent. */
let known: Partial<SystemInfo> = {}

/** Reads the native device info once, before the first page. The app still starts if this fails. */
export async function loadSystemInfo(): Promise<void> {
  if (!nativeShell) return
  try {
    const [{ Device }, { App }] = await Promise.all([
      import('@capacitor/device'),
      import('@capacitor/app'),
    ])
    const [device, app] = await Promise.all([Device.getInfo(), App.getInfo()])
    known = {
      osVersion: device.osVersion,
      brand: device.manufacturer,
      appVersion: app.version,
      appVersionCode: app.build,
      appId: app.id,
    }
  } catch (error) {
    console.warn('The device does not describe itself', error)
  }
}

export function systemInfo(): SystemInfo {
  return {
    ...readUserAgent(navigator.userAgent, navigator.maxTouchPoints),
    screenWidth: screen.width,
    screenHeight: screen.height,
    language: navigator.language,
    appVersion: version,
    appVersionCode: '',
    appId: config.appId,
    ...known,
  }
}

/** Locks the native app to portrait. In a browser the orientation is left to the user. */
export async function lockPortrait(): Promise<void> {
  if (!nativeShell) return
  const { ScreenOrientation } = await import('@capacitor/screen-orientation')
  await ScreenOrientation.lock({ orientation: 'portrait-primary' })
}

export async function quitApp(): Promise<void> {
  if (nativeShell === 'android') {
    const { App } = await import('@capacitor/app')
    return App.exitApp()
  }
  // A browser closes only windows that a script opened, and an iOS app may not quit itself.
  close()
  if (!globalThis.closed) toast(nativeShell ? '请返回手机主屏幕退出应用' : '请直接关闭此页面')
}

/** Listens for Android's back button. In a browser that button navigates the history instead. */
export async function onHardwareBack(handler: () => void): Promise<void> {
  if (nativeShell !== 'android') return
  const { App } = await import('@capacitor/app')
  await App.addListener('backButton', handler)
}

/** Listens for links to the web site that open in the app, including the one that launched it. */
export async function onAppLink(handler: (address: string) => void): Promise<void> {
  if (!nativeShell) return
  const { App } = await import('@capacitor/app')
  await App.addListener('appUrlOpen', ({ url }) => handler(url))
}
