import { writeOff } from '@/features/virtual/writeOff'
import { checkPermission } from '@/kit/device/permission'
import { scanCode } from '@/kit/device/scan'
import { systemInfo } from '@/kit/device/system'
import { $mConfig } from '@/utils/config'
import { $mHelper } from '@/utils/helper'
import { ownRoute } from '@/utils/links'
import { $mRouter, type Route } from '@/utils/router'

/**
 * Finds out what a scanned text is: a page of the app, or a write-off code for the server. A web
 * address must belong to our own site. For any other, it returns null.
 */
export function readScanned(text: string): { page: Route } | { code: string } | null {
  if (text.includes('http')) {
    const { hostUrl } = $mConfig
    // The code on the page about the app names the site alone.
    if (text === hostUrl) return { page: { route: '/pages/index/index' } }
    const route = text.startsWith(`${hostUrl}/`) && ownRoute(text)
    return route ? { page: { route } } : null
  }
  if (text.includes('pom_'))
    return { page: { route: '/pages/public/operate', query: { code: text } } }
  return { code: text }
}

async function openScanned(text: string) {
  const target = readScanned(text)
  if (!target) return $mHelper.toast('不能识别该二维码')
  if ('code' in target) {
    if (await writeOff(target.code)) $mHelper.modal('核销成功')
    return
  }
  $mRouter.push(target.page)
}

/** Whether the Android app lacks the camera permission. It then explains why it is needed. */
export const lacksCamera = async () =>
  systemInfo().osName === 'Android' &&
  (await checkPermission('android.permission.CAMERA').catch(() => 0)) === -1

export async function scan() {
  const text = await scanCode()
  if (text) await openScanned(text)
}
