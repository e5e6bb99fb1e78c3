import { configList } from '@/api/common'
import { $mAssetsPath } from './assetsPath'
import { $mConstDataConfig } from './constData'
import { delay } from './delay'
import { $http, HttpError, passOver } from './http'
import { newestOnly } from './newestOnly'
import { $mStore } from './store'
import { themeList } from './themes'

/**
 * The settings that the site's operator controls, with their built-in defaults. It never holds the
 * site's own values: those are in `$mStore.globalConfig`.
 */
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

/** Resolves `settingsAnswered`. It is undefined while no load is pending. */
let answered: ((isAnswer: boolean) => void) | undefined
const nextAnswer = () =>
  new Promise<boolean>((resolve) => {
    answered = resolve
  })
/**
 * Resolves when the latest settings request has succeeded (true) or failed (false), which can take as
 * long as the network does. It is replaced each time the app returns to the foreground.
 */
export let settingsAnswered = nextAnswer()

/** How long a page may wait for the settings, in milliseconds. The defaults are good enough to begin. */
const PATIENCE = 1500
const inTime = () => Promise.race([settingsAnswered, delay(PATIENCE)])
/**
 * Resolves when the settings have loaded or failed, or have taken too long. Pages whose layout depends
 * on the settings wait for it, and adapt if `settingsAnswered` resolves later.
 */
export let settingsReady = inTime()
const requests = newestOnly()

/** Reloads the site settings. The defaults apply at once, and the server's values when they arrive. */
export async function initConfigList() {
  const isOutdated = requests.begin()
  if (!answered) settingsAnswered = nextAnswer()
  settingsReady = inTime()
  applySettings({})
  // After a failure the defaults stay until the app next returns to the foreground.
  const answer = await requestSettings().catch(passOver)
  if (isOutdated()) return
  if (answer) applySettings(answer.data ?? {})
  answered?.(!!answer)
  answered = undefined
}

async function requestSettings() {
  const field = Object.keys($mSettingConfig).map(serverKey).join(',')
  const ask = () => $http.quiet.get<Record<string, unknown> | null>(configList, { field })
  const hadToken = $mStore.hasLogin
  try {
    return await ask()
  } catch (failure) {
    // The token had expired, and `$http` has signed the member out. A visitor gets the settings too.
    if (hadToken && failure instanceof HttpError && failure.needsMember) return ask()
    throw failure
  }
}
