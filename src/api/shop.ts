// home, search and merchant lists
export const indexList = '/quon-shop/v1/index/index'
export const searchPage = '/quon-shop/v1/index/get-search-page'
/**
 * A branch of the home `index` paths. `merchantIndex` in `merchants.ts` is a different path, so a
 * change to one list's path leaves the other alone.
 */
export const merchantIndexList = '/quon-shop/v1/index/mch-index'
export const merchantProductList = '/quon-shop/v1/product/product/merchant-index'
export const customIndexList = '/quon-shop/v1/index/custom'
export const integralIndex = '/quon-shop/v1/index/integral'
export const guessYouLikeList = '/quon-shop/v1/product/product/guess-you-like'
export const distance = '/quon-shop/v1/common/helper/distance'

// categories and brands
export const productCate = '/quon-shop/v1/product/cate/index'
export const productCateEdit = '/quon-shop/v1/product/cate/editing' // with ?merchant_id=&display=
export const productCateCustom = '/quon-shop/v1/product/cate/custom'
export const productOpenCate = '/quon-shop/v1/product/cate/open-cate'
export const productCateList = '/quon-shop/v1/product/cate/list'
export const productPlatformCate = '/quon-shop/v1/product/cate/platform'
export const productMchCate = '/quon-shop/v1/product/cate/mch-index'
/**
 * An alias without a path of its own: an edit to `productCateEdit` changes this one too, and the
 * path of a request doesn't tell which name the caller used.
 */
export const productMchCateEdit = productCateEdit
export const brandIndex = '/quon-shop/v1/product/brand/index'

// products
export const productList = '/quon-shop/v1/product/product/index'
export const productSelect = '/quon-shop/v1/product/product/select' // GET
export const erpProductList = '/quon-shop/v1/product/product/erp-index'
export const openProductList = '/quon-shop/v1/product/product/open-index'
export const productDetail = '/quon-shop/v1/product/product/view'
/**
 * Price information comes from the same path as the product's detail, so a mock or cache keyed by
 * path alone would treat the two requests as one.
 */
export const productPriceInfo = productDetail
export const upPromoLog = '/quon-shop/v1/product/product/up-plog' // POST
export const combinationView = '/quon-shop/v1/marketing/combination/view'
export const productExcellentList = '/quon-shop/v1/product/product/excellent'
export const getProductPlan = '/quon-shop/v1/product/product/get-plan'
// with ?merchant_id=&display=&tmpl_id=
export const createProduct = '/quon-shop/v1/product/product/creating'
/**
 * Ends in `edit`, while `createProduct` ends in `creating` and `productCateEdit` in `editing`. The
 * endings follow no single pattern, so a path can't be derived from its neighbours.
 */
export const editProduct = '/quon-shop/v1/product/product/edit'
export const memberCardInfo = '/quon-shop/v1/product/product/get-minfo'
export const productCommisstionTmpl = '/quon-shop/v1/product/commission-tmpl/index'
export const productCommisstionTmplEdit = '/quon-shop/v1/product/commission-tmpl/editing'

// cart
// with ?merchant_id= from the staff and kitchen pickers
export const cartItemCreate = '/quon-shop/v1/member/cart-item/create'
export const cartItemList = '/quon-shop/v1/member/cart-item/index'
export const cartItemCount = '/quon-shop/v1/member/cart-item/count'
export const cartItemIndexByMerchant = '/quon-shop/v1/member/cart-item/index-by-merchant'
export const cartItemDel = '/quon-shop/v1/member/cart-item/del-ids'
export const cartItemClear = '/quon-shop/v1/member/cart-item/clear'
export const cartItemUpdateNum = '/quon-shop/v1/member/cart-item/update-num'
export const cartItemUpdateSku = '/quon-shop/v1/member/cart-item/update-sku'

// schedule books, their time parts, and who may use books and commission rules
export const planBooks = '/quon-shop/v1/product/plan-book/index'
export const authorizedPlanBooks = '/quon-shop/v1/product/plan-book/authorized-index'
export const planBookEdit = '/quon-shop/v1/product/plan-book/editing' // with ?merchant_id=
export const planBookDelete = '/quon-shop/v1/product/plan-book/del'
/**
 * The four paths from here to `bookWeek` hang below `plan-book` itself, while the times that
 * follow are a resource of their own, `plan-book-time`.
 */
export const bookHour = '/quon-shop/v1/product/plan-book/hour'
export const bookGap = '/quon-shop/v1/product/plan-book/gap'
export const bookClock = '/quon-shop/v1/product/plan-book/clock'
export const bookWeek = '/quon-shop/v1/product/plan-book/week'
export const planBookTime = '/quon-shop/v1/product/plan-book-time/index'
/**
 * Tied to a book by `book_id`, where `planBookEdit` above takes a `merchant_id`.
 */
export const planBookTimeEdit = '/quon-shop/v1/product/plan-book-time/editing' // with ?book_id=
// PUT with ?book_id=&start=&end=&type=
export const planBookTimeAdd = '/quon-shop/v1/product/plan-book-time/add'
export const planBookAuths = '/quon-shop/v1/product/plan-book-auth/index'
/**
 * The admin's counterpart of `planBookAuthEdit`, which is `applyBook` from `./member`, re-exported
 * under a new name at the end of this group. To change that path, edit it there.
 */
export const planBookAuthAdminEdit = '/quon-shop/v1/product/plan-book-auth/admin-editing'
export const commissionRuleAuths = '/quon-shop/v1/product/commission-rule-auth/index'
/**
 * Split in the same way: the form without `admin` is `commissionRuleAuthEdit`, which is
 * `applyRule` from `./member`.
 */
export const commissionRuleAuthAdminEdit =
  '/quon-shop/v1/product/commission-rule-auth/admin-editing'
export const commissionRuleAuthDelete = '/quon-shop/v1/product/commission-rule-auth/del'
export { applyBook as planBookAuthEdit, applyRule as commissionRuleAuthEdit } from './member'

// bookings on schedule books
export const allPlans = '/quon-shop/v1/product/plan/direct-index'
/**
 * Pairs with `allPlans`. These two, `planHistory` and `planDirectEdit` use the `direct-` endings,
 * whereas `plans` and `planEdit` use the plain `index` and `editing`.
 */
export const onePlan = '/quon-shop/v1/product/plan/direct-view'
export const allGridViewPlans = '/quon-shop/v1/product/plan/grid-view-index'
export const planHistory = '/quon-shop/v1/product/plan/direct-index-history'
export const planInfo = '/quon-shop/v1/product/plan/get-plan-info'
export const plans = '/quon-shop/v1/product/plan/index'
export const planEdit = '/quon-shop/v1/product/plan/editing' // with ?merchant_id=
export const planUpdateMoney = '/quon-shop/v1/product/plan/update-money'
export const planDirectEdit = '/quon-shop/v1/product/plan/direct-editing'
// with ?merchant_id=&mid=&bid=; PUT with &operateType=delete deletes
export const authorizedPlanEdit = '/quon-shop/v1/product/plan/authorized-editing'
export const authorizedPlans = '/quon-shop/v1/product/plan/authorized-index'
/**
 * Not the only way to delete a booking: `authorizedPlanEdit` does it by a PUT with
 * `operateType=delete`, so a change to deletion has to consider both paths.
 */
export const planDelete = '/quon-shop/v1/product/plan/del'
/**
 * An order's detail, yet it sits under `product/plan` together with `publicCreate`, not with the
 * order paths below.
 */
export const publicOrderDetail = '/quon-shop/v1/product/plan/public-order-detail'
// POST with ?id=&merchant_id=&mid=&bid=
export const publicCreate = '/quon-shop/v1/product/plan/public-create'

// the merchant's contracts and templates; the member's are in contract.ts
export const contracts = '/quon-shop/v1/product/contract/index'
export const contractEdit = '/quon-shop/v1/product/contract/editing'
export const contractDelete = '/quon-shop/v1/product/contract/del'
export const contractTmpls = '/quon-shop/v1/product/contract/template'
export const contractDetail = '/quon-shop/v1/product/contract/detail'
export const contractCopy = '/quon-shop/v1/product/contract/copy'

// orders, their contracts, payment
export const orderCreate = '/quon-shop/v1/order/order/create'
// POST; PUT with ?merchant_id= from the kitchen
export const orderItemsCreate = '/quon-shop/v1/order/order/items-create'
/**
 * Both previews are GET, so their input goes in the query string, whereas `orderItemsCreate` is
 * sent by POST or PUT. `orderPreview` matches `orderCreate`, and `orderItemsPreview` matches
 * `orderItemsCreate`.
 */
export const orderPreview = '/quon-shop/v1/order/order/preview' // GET
export const orderItemsPreview = '/quon-shop/v1/order/order/items-preview' // GET
export const orderFreightFee = '/quon-shop/v1/order/order/freight-fee'
export const orderCouponFee = '/quon-shop/v1/order/order/marketing-coupon'
/**
 * Closing goes through `member/order`, not through `order/order` as creation does.
 * `orderProductExpressDetails` below is on the member's side too.
 */
export const orderClose = '/quon-shop/v1/member/order/close'
/**
 * One path serves both directions, so the HTTP method alone decides whether the contract is read
 * or written.
 */
export const contractCustomer = '/quon-shop/v1/order/order/contract' // GET reads, POST saves
/**
 * Under `order/contract`, not the `order/order/contract` of the line above. Its `id` and `type` go
 * in the query string even though it is a POST.
 */
export const contractCheck = '/quon-shop/v1/order/contract/check' // POST with ?id=&type=update
export const evaluateList = '/quon-shop/v1/product/evaluate/index'
export const orderProductExpressDetails = '/quon-shop/v1/member/order-product-express/details'
export { payCreate as orderPay } from './common'
export { uploadImage as contractSignUpload } from './member'

// campaigns
export const wholesaleProductIndex = '/quon-shop/v1/marketing/wholesale-product/index'
export const wholesaleIndex = '/quon-shop/v1/marketing/wholesale/index'
export const wholesaleView = '/quon-shop/v1/marketing/wholesale/view'
export const wholesaleGroupState = '/quon-shop/v1/marketing/wholesale/group-state'
/**
 * The one path of this group under `member/`. The others are under `marketing/`, apart from
 * `thirdPartyQrCode`.
 */
export const myWholesaleIndex = '/quon-shop/v1/member/wholesale/index'
export const discountProductIndex = '/quon-shop/v1/marketing/discount-product/index'
export const groupBuyIndex = '/quon-shop/v1/marketing/group-buy/index'
export const bargainProductIndex = '/quon-shop/v1/marketing/bargain-product/index'
/**
 * Launching a bargain and taking part in one are separate resources: `bargain-launch` has create,
 * view and index paths, and `bargain-partake` has a create path.
 */
export const bargainLaunchCreate = '/quon-shop/v1/marketing/bargain-launch/create'
export const bargainLaunchView = '/quon-shop/v1/marketing/bargain-launch/view'
export const bargainPartakeCreate = '/quon-shop/v1/marketing/bargain-partake/create'
export const bargainLaunchIndex = '/quon-shop/v1/marketing/bargain-launch/index'
export const secKillProduct = '/quon-shop/v1/marketing/sec-kill-product/index'
export const plusBuyIndex = '/quon-shop/v1/marketing/plus-buy/index'
export const miniProgramLiveIndex = '/quon-shop/v1/marketing/mini-program-live/index'
export const peerPayDetail = '/quon-shop/v1/marketing/peer-pay/detail'
export const peerPayUpdate = '/quon-shop/v1/marketing/peer-pay/update'
export const thirdPartyQrCode = '/quon-shop/v1/third-party/qr-code'

// staff order presets
export const orderPresettingList = '/quon-shop/v1/marketing/order-presetting/list'
/**
 * Presets have separate paths for creating and updating, unlike the contracts and schedule books
 * above, which use an `editing` path. The update finds its preset by the `id` in the query string.
 */
export const orderPresettingCreate = '/quon-shop/v1/marketing/order-presetting/create'
// PUT with ?id=&mode=staff
export const orderPresettingUpdate = '/quon-shop/v1/marketing/order-presetting/update'
export const orderPresettingView = '/quon-shop/v1/marketing/order-presetting/view'
