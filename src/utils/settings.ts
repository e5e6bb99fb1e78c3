import { configList } from '@/api/common'
import { $mAssetsPath } from './assetsPath'
import { $mConstDataConfig } from './constData'
import { $http, passOver } from './http'
import { newestOnly } from './newestOnly'
import { $mStore } from './store'
import { themeList } from './themes'

/** The settings that the site's operator controls, with the defaults that apply until they have loaded. */
export const $mSettingConfig = {
  appName: $mConstDataConfig.appName as string,
  appLogo: $mAssetsPath.logo as string,
  /** "1" shows a customer-service QR code, and "2" opens the service page. */
  appServiceType: '1',
  appServiceQr: $mAssetsPath.logo as string,
  appAgreementDefaultSelect: true,
  isOpenCommission: true,
  isOpenScan: true,
  isOpenLiveStreaming: true,
  styleLoadingIsOpen: true,
  styleLoadingType: 'loop',
  styleUserIsOpen: true,
  styleType: 'green',
  isOpenRecharge: false,
  isOpenIndexCate: true,
  isOpenSite: true,
  productPosterTitle: '为您挑选了一个好物',
  productPosterCoverType: 'roundness',
  closeThirdPartyLogin: false,
  closeLogin: false,
  closeRegister: false,
  closeSiteDate: '',
  closeSiteExplain: '平台正在维护中...',
  styleLoginType: 'two',
  styleCateType: 'one_two_three_cover',
  productPosterQrType: 'common_qr',
  closeRegisterPromoCode: true,
  productAfterSaleExplain: '',
  addressSelectType: '1',
  isOpenStoreEntrance: true,
  isOpenIndexDecoration: true,
  miniProgramRegisterGetMobile: true,
  protocolMemberCard: '会员开卡协议',
  protocolMemberCardRights: '会员权益细则',
  storageVersion: '20240101',
}

export type SiteSettings = typeof $mSettingConfig & {
  commonParams: { loginBg?: string; loginForm?: boolean; [name: string]: unknown }
}

const serverKey = (name: string) => name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`)

/** Merges the server's settings over the defaults. */
function mergeSettings(answer: Record<string, unknown>): SiteSettings {
  const merged: Record<string, unknown> = {}
  for (const [name, builtIn] of Object.entries($mSettingConfig)) {
    const given = answer[serverKey(name)]
    // The number 0 and an empty string mean "not set". The string "0" does turn a flag off.
    const value = given && typeof builtIn === 'boolean' ? String(given) === '1' : given
    merged[name] = given ? value : builtIn
  }
  merged.styleType =
    answer.style_user_is_open === '0' ? (answer.style_type ?? '') : $mSettingConfig.styleType
  merged.commonParams = answer.common_params ?? {}
  return merged as SiteSettings
}

function applySettings(answer: Record<string, unknown>) {
  const settings = mergeSettings(answer)
  if (!settings.styleUserIsOpen) {
    const theme = themeList.find(({ name }) => name === settings.styleType)
    if (theme) $mStore.setThemeColor(theme)
  }
  $mStore.globalConfigChange(settings)
}

/** Resolves `settingsReady`. It is undefined while no load is pending. */
let answered: (() => void) | undefined
const nextAnswer = () =>
  new Promise<void>((resolve) => {
    answered = resolve
  })
/**
 * Resolves when the latest settings request has succeeded or failed. Pages whose layout depends on
 * the settings wait for it. It is replaced each time the app returns to the foreground.
 */
export let settingsReady = nextAnswer()
const requests = newestOnly()

/** Reloads the site settings. The defaults apply at once, and the server's values when they arrive. */
export async function initConfigList() {
  const isOutdated = requests.begin()
  if (!answered) settingsReady = nextAnswer()
  applySettings({})
  const field = Object.keys($mSettingConfig).map(serverKey).join(',')
  // After a failure the defaults stay until the app next returns to the foreground.
  const answer = await $http.quiet
    .get<Record<string, unknown>>(configList, { field })
    .catch(passOver)
  if (isOutdated()) return
  if (answer) applySettings(answer.data ?? {})
  answered?.()
  answered = undefined
}
