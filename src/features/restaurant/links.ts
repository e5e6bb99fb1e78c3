import { writeOff } from '@/features/virtual/writeOff'
import { openExternal, webAddress } from '@/kit/device/phone'
import { $mConfig, $mHelper, $mRouter, type Id } from '@/utils'
import { ownRoute } from '@/utils/links'
import type { Route } from '@/utils/router'

export const introRoute = (id?: Id): Route => ({ route: '/pages/store/share', query: { id } })
export const receiptRoute = (id?: Id, oid?: Id): Route => ({
  route: '/pages/public/order/share',
  query: { id, oid },
})
export const bookingRoute = (mid?: Id): Route => ({
  route: '/pages/public/order/customer_edit',
  query: { mid },
})

/** Opens an ordering link. For a web address, only the host decides whether it is one. */
export function jump(link = '') {
  const isWeb = link.includes('http')
  const address = webAddress(link)
  if (address && new URL(address).host === $mConfig.orderingHost) return openExternal(address)
  const route = (isWeb ? address : link.includes('cook')) && ownRoute(link)
  if (route) return $mRouter.push({ route })
  return $mHelper.toast(isWeb ? '不能识别该二维码' : '无效连接')
}

/**
 * Handles a code that was scanned at a restaurant, which is an ordering link or a write-off code.
 */
export async function openScanned(code: string) {
  if (code.includes('http')) jump(code)
  else if (await writeOff(code)) $mHelper.toast('核销成功')
}
