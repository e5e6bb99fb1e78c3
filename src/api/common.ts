// This folder contains every server path that the app calls, in one file for each server area. The
// last word of a path determines the method. A comment marks the paths that need something else.
//
//   create, ...-create                POST
//   update, updating                   PUT with ?id=
//   del, delete                        DELETE with ?id=
//   creating, editing, ...-edit        a form: GET reads it, POST creates, PUT with ?id= updates
//   close, read, read-all, give-coupon,
//   take-delivery, update-money        GET, although they change the record: `$http.act`
//   any other verb                     POST
//   any other word                     GET

export const provinceList = '/quon-shop/v1/common/provinces/index'
export const cityByLevel = '/quon-shop/v1/common/provinces/city-by-level'
export const collectCreate = '/quon-shop/v1/common/collect/create'
export const collectDel = '/quon-shop/v1/common/collect/delete'
export const transmitCreate = '/quon-shop/v1/common/transmit/create' // POST with ?merchant_id=
export const advList = '/quon-shop/v1/common/adv/index'
export const advView = '/quon-shop/v1/common/adv/view'
export const configList = '/quon-shop/v1/common/config/index'
export const payCreate = '/quon-shop/v1/common/pay/create'
export const wechatConfig = '/quon-shop/v1/third-party/wechat-js-sdk'
export const notifyAnnounceIndex = '/quon-shop/v1/common/notify-announce/index'
export const notifyAnnounceView = '/quon-shop/v1/common/notify-announce/view'
export const versionsIndex = '/app-versions/versions/index'
export const versionsView = '/app-versions/versions/view'
export const pickupPointIndex = '/quon-shop/v1/common/pickup-point/index'
export const helperIndex = '/quon-shop/v1/common/helper/index'
export const helperView = '/quon-shop/v1/common/helper/view'
export const bindingEquipment = '/quon-shop/v1/member/auth/binding-equipment'
export const authCreate = '/quon-shop/v1/member/auth/create'
export const getTable = '/quon-distribution/default/table-diff' // GET
export const saveDiff = '/quon-distribution/default/save-table-diff'
export const promoterLog = '/quon-distribution/v1/log/view'
export const shareLog = '/quon-shop/v1/common/share/page'
export const keepingLogin = '/quon-shop/v1/member/member/keeping' // GET
export const getCity = '/quon-shop/v1/common/helper/get-city'
