import type { App } from 'vue'
import { createI18n } from 'vue-i18n'
import {
  $http,
  $jaqim,
  $mAssetsPath,
  $mConfig,
  $mConstDataConfig,
  $mFormRule,
  $mGraceChecker,
  $mHelper,
  $mRouter,
  $mSettingConfig,
  $mStore,
  $mWebsocket,
  $mWebsocketmer,
  $mWebsocketmerConfig,
  formatData,
  formatTime,
  keepTwoDecimal,
} from './utils'
import messages from './utils/language'
import { pinia } from './utils/store'

/** The services by the names under which every template reaches them, in the order of their needs. */
const services = {
  $mStore,
  $http,
  $mConfig,
  $mAssetsPath,
  $mFormRule,
  $mConstDataConfig,
  $mWebsocketmerConfig,
  $mSettingConfig,
  $mGraceChecker,
  $mHelper,
  $mRouter,
  $mWebsocket,
  $mWebsocketmer,
  $jaqim,
}
const values = {
  moneySymbol: $mConstDataConfig.moneySymbol as string,
  singleSkuText: $mConstDataConfig.singleSkuText as string,
  keepTwoDecimal,
  formatTime,
  formatData,
}

export function install(app: App) {
  Object.assign(app.config.globalProperties, services, values)
  app.use(pinia)
  app.use(
    createI18n({ legacy: false, locale: $mStore.locale || 'zh', fallbackLocale: 'zh', messages }),
  )
}

type Services = typeof services & typeof values
declare module 'vue' {
  interface ComponentCustomProperties extends Services {}
}
