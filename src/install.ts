/*
 * Puts the shared services and formatting helpers on the Vue app's global properties and registers
 * the store plugin. The types of the same two objects extend Vue's component type, so what
 * templates can reach and what the type checker accepts stay in step.
 */
import type { App } from 'vue'
import {
  $http,
  $jaqim,
  $mAssetsPath,
  $mConfig,
  $mConstDataConfig,
  $mFormRule,
  $mGraceChecker,
  $mHelper,
  $mPayment,
  $mRouter,
  $mSettingConfig,
  $mStore,
  $mWebsocket,
  $mWebsocketmer,
  $mWebsocketmerConfig,
  formatData,
  formatMoney,
  formatTime,
  keepTwoDecimal,
} from './utils'
import { $t } from './utils/language'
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
  $mPayment,
  $mWebsocket,
  $mWebsocketmer,
  $jaqim,
}
/**
 * The two texts are read once, when this module loads; a later change to the config doesn't reach
 * templates through these names.
 */
const values = {
  moneySymbol: $mConstDataConfig.moneySymbol as string,
  singleSkuText: $mConstDataConfig.singleSkuText as string,
  keepTwoDecimal,
  formatMoney,
  formatTime,
  formatData,
  $t,
}

export function install(app: App) {
  Object.assign(app.config.globalProperties, services, values)
  app.use(pinia)
}

type Services = typeof services & typeof values
declare module 'vue' {
  interface ComponentCustomProperties extends Services {}
}
