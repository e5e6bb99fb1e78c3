export { $mAssetsPath } from './assetsPath'
export { $mConfig } from './config'
export { $mConstDataConfig } from './constData'
export { dateOf, dayBounds, fullDay, secondsUntil } from './days'
export { withEdits } from './edits'
export {
  formatData,
  formatDate,
  formatDay,
  formatExactly,
  formatMoney,
  formatTime,
  keepTwoDecimal,
} from './filters'
export { $mFormRule } from './formRule'
export { $mGraceChecker, brokenRule, wrongMobile } from './graceChecker'
export { $mHelper } from './helper'
export { $http, failWithToast, HttpError, passGone, passOver } from './http'
export { $jaqim } from './jaqim'
export { newestOnly } from './newestOnly'
export { $mPayment } from './payment'
export { can, type Rights } from './rights'
export { $mRouter } from './router'
export { $mSettingConfig } from './settings'
export { $mStore } from './store'
export * from './values'
export { $mWebsocket } from './websocket'
export { $mWebsocketmer, $mWebsocketmerConfig } from './websocketmer'
