import { previewImages } from '@/kit'
import { $mHelper } from '@/utils/helper'
import { $mRouter } from '@/utils/router'
import { $mStore } from '@/utils/store'

/**
 * Opens customer service as the site settings say: either a QR code to scan, or the page `route`,
 * which requires a sign-in.
 */
export function showService(route = '/pages/product/service/index') {
  const { appServiceType, appServiceQr } = $mStore.globalConfig
  if (appServiceType === '1') return previewImages([appServiceQr])
  if (appServiceType !== '2') return
  if ($mStore.hasLogin) $mRouter.push({ route })
  else $mHelper.backToLogin()
}
