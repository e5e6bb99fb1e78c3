import { toast } from '../dialogs'
import { systemInfo } from './system'

export interface MiniProgram {
  appId: string
  path: string
  query?: Record<string, string>
}

/** Opens the released version of a WeChat mini program through WeChat's URL scheme. */
export function openMiniProgram({ appId, path, query = {} }: MiniProgram) {
  if (!appId) return toast('小程序还未开放')
  if (systemInfo().platform === 'other') return toast('请在装有微信的手机上打开')
  const address = new URLSearchParams({
    appid: appId,
    path,
    query: String(new URLSearchParams(query)),
    env_version: 'release',
  })
  location.href = `weixin://dl/business/?${address}`
  // Without WeChat the link fails silently, and the app stays in the foreground.
  setTimeout(() => document.visibilityState === 'visible' && toast('没有打开微信，请先安装'), 2500)
}
