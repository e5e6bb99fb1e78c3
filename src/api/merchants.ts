// merchant records
export const merchantView = '/merchants/v1/merchant/view'
export const merchantInfo = '/merchants/v1/merchant/info'
/**
 * Differs from `merchantUpdate` below only in its ending, `updating` against `update`. Both are
 * plain strings, so swapping them still type-checks but sends the request to another endpoint.
 */
export const merchantInfoUpdate = '/merchants/v1/merchant/updating'
export const merchantCreate = '/merchants/v1/merchant/create'
// our choice: the response has the `id` of the shop that the member works for
export const merchantOne = '/merchants/v1/merchant/one'
export const merchantShare = '/merchants/v1/merchant/share' // GET
/**
 * From here to `merchantIndex` the prefix is `/quon-shop/v1` instead of `/merchants/v1`.
 * `merchantDetail` and `merchantView` therefore both end in `merchant/view` and still are
 * different endpoints.
 */
export const merchantCenter = '/quon-shop/v1/merchant/index/index'
export const merchantDetail = '/quon-shop/v1/merchant/merchant/view'
export const merchantIndex = '/quon-shop/v1/merchant/merchant/index'
export const merchantMatchmaker = '/merchants/v1/merchant/matchmaker'
export const merchantCateNoParent = '/merchants/v1/cate/list-no-parent'
export const myMerchants = '/merchants/v1/merchant/my-merchants'
export const MyBoss = '/merchants/v1/merchant/my-boss'
export const mobileReset = '/merchants/v1/merchant/mobile-reset'
export const mobileBinding = '/merchants/v1/merchant/mobile-binding'
// our choice: the server's path is not documented
export const merchantUpdate = '/merchants/v1/merchant/update'

// staff
export const staffAuths = '/merchants/v1/merchant/staff'
/**
 * `id` and `ct` travel in the query string although the save is a POST. The admin path below takes
 * the same two plus `mid`, and is called with PUT.
 */
export const staffAuthsEdit = '/merchants/v1/merchant/staff-editing' // saved by POST with ?id=&ct=
// PUT with ?id=&mid=&ct=
export const adminStaffAuthsEdit = '/merchants/v1/merchant/admin-staff-editing'
export const checkOperation = '/merchants/v1/staff/staff/check-operation' // GET
export const staffSortEdit = '/merchants/v1/staff/staff/sort-edit' // GET
export const merchantsInOneGroup = '/merchants/v1/merchant/inone'
export const staffInOneGroup = '/merchants/v1/merchant/staff-inone'

// orders as merchants and authorised staff see them
export const merchantOrder = '/quon-shop/v1/merchant/order/index'
/**
 * The `authed-` paths mirror the plain ones: `index` goes with `view`, and `authed-index` with
 * `authed-view`.
 */
export const authedOrder = '/quon-shop/v1/merchant/order/authed-index'
export const orderDetail = '/quon-shop/v1/merchant/order/view'
export const authedOrderDetail = '/quon-shop/v1/merchant/order/authed-view'
// PUT with ?id=&merchant_id=
export const authedOrderUpdatePrice = '/quon-shop/v1/merchant/order/product/price-adjustment'
/**
 * Sits under `order/pay-map`, outside the `merchant/order` branch that the order paths above
 * share.
 */
export const orderPayMapDetail = '/quon-shop/v1/order/pay-map/detail'
export {
  closeOrderRefundApply,
  orderDelete,
  orderProductSalesReturn,
  orderRefundApply,
  orderTakeDelivery,
  peerPayOrderDetail,
} from './member'

// map positions and addresses
export const locationToAddress = '/quon-shop/v1/index/location-to-address'
export const addressToLocation = '/quon-shop/v1/index/address-to-location'

// bank accounts and withdrawals
export const bankAccountIndex = '/merchants/v1/bank-account/index'
/**
 * `merchantCentre.ts` exports the same bank account and withdrawal names from `./promoter`, so the
 * module named in an import decides whose accounts are meant. A wrong choice still compiles.
 */
export const bankAccountDelete = '/merchants/v1/bank-account/delete'
export const bankAccountUpdate = '/merchants/v1/bank-account/update'
export const bankAccountCreate = '/merchants/v1/bank-account/create'
export const bankAccountView = '/merchants/v1/bank-account/view'
export const withdrawConfig = '/merchants/v1/commission-withdraw/config'
export const withdrawCreate = '/merchants/v1/commission-withdraw/create'
export const withdrawList = '/merchants/v1/commission-withdraw/index'
