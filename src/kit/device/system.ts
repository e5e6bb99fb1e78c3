import config from '../../../capacitor.config'
import { version } from '../../../package.json'
import { toast } from '../dialogs'
import { nativeShell } from './native'

export interface SystemInfo {
  platform: 'android' | 'ios' | 'other'
  /** "Android", "iOS", "Windows" ... */
  osName: string
  osVersion: string
  brand: string
  screenWidth: number
  screenHeight: number
  language: string
  appVersion: string
  /** the build's number in the app store; a browser has none */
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
    // Browsers that hide the model write one of these in its place.
    const brand = (android[2] ?? '').replace(/^(K|Mobile|Tablet)$/, '')
    return { platform: 'android', osName: 'Android', osVersion: android[1], brand }
  }
  const phone = /(?:iPhone|iPad|iPod).*? OS ([\d_]+)/.exec(agent)
  // A tablet presents itself as a desktop computer, but those have no touch screen.
  const tablet = touchPoints > 1 && /Macintosh.*Version\/([\d.]+)/.exec(agent)
  const apple = phone || tablet
  if (apple) {
    const osVersion = apple[1].replace(/_/g, '.')
    return { platform: 'ios', osName: 'iOS', osVersion, brand: 'Apple' }
  }
  for (const [osName, pattern, brand] of DESKTOPS) {
    const found = pattern.exec(agent)
    if (found) return { platform: 'other', osName, osVersion: found[1].replace(/_/g, '.'), brand }
  }
  return { platform: 'other', osName: '', osVersion: '', brand: '' }
}

/** What the native shell knows better than the user agent. */
let known: Partial<SystemInfo> = {}

/** Asks the device once, before the first page. The app starts also when it does not answer. */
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

/** Keeps the phone's screen upright. A browser leaves that to its user. */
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
  // Only windows that a script has opened close; an iPhone's app can be left by hand alone.
  close()
  if (!globalThis.closed) toast(nativeShell ? '请返回手机主屏幕退出应用' : '请直接关闭此页面')
}

/** The back button of an Android phone. In a browser it moves the history, which the stack follows. */
export async function onHardwareBack(handler: () => void): Promise<void> {
  if (nativeShell !== 'android') return
  const { App } = await import('@capacitor/app')
  await App.addListener('backButton', handler)
}

/** A link of the web site that the phone has opened in the app, also the one that started it. */
export async function onAppLink(handler: (address: string) => void): Promise<void> {
  if (!nativeShell) return
  const { App } = await import('@capacitor/app')
  await App.addListener('appUrlOpen', ({ url }) => handler(url))
}
