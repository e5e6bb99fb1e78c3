// profile and account
export const memberInfo = '/quon-shop/v1/member/member/index'
export const memberUpdate = '/quon-shop/v1/member/member/update'
/**
 * `up-extra` is not in the table of common.ts. It shares PUT with `memberUpdate`, but an `id`
 * belongs only to that one.
 */
export const memberUpdateEx = '/quon-shop/v1/member/member/up-extra' // PUT without id
export const mobileReset = '/quon-shop/v1/member/member/mobile-reset'
export const mobileBinding = '/quon-shop/v1/member/member/mobile-binding'
export const memberLevelIndex = '/quon-shop/v1/member/member-level/index'
export const rechargeConfigIndex = '/quon-shop/v1/member/recharge-config/index'
export const creditsLogList = '/quon-shop/v1/member/credits-log/index'
export const configDisplay = '/quon-shop/v1/common/config/display'
export const thirdPartyAuthList = '/quon-shop/v1/member/auth/index'
export const thirdPartyAuthDelete = '/quon-shop/v1/member/auth/delete'

// addresses
export const addressList = '/quon-shop/v1/member/address/index'
/**
 * `default` is no verb, so this is a GET that reads. The same holds for `invoiceDefault`.
 */
export const addressDefault = '/quon-shop/v1/member/address/default'
export const addressDetail = '/quon-shop/v1/member/address/view'
export const addressCreate = '/quon-shop/v1/member/address/create'
export const addressUpdate = '/quon-shop/v1/member/address/update'
export const addressDelete = '/quon-shop/v1/member/address/delete'

// coupons and member cards
export const couponList = '/quon-shop/v1/marketing/coupon-type/index'
/**
 * The coupons under `member`, whereas `couponList` reads the coupon types under `marketing`.
 */
export const myCouponList = '/quon-shop/v1/member/coupon/index'
export const couponDetail = '/quon-shop/v1/marketing/coupon-type/view'
/**
 * Receiving a coupon is a POST, because the path ends in `create`, whatever the constant's name
 * suggests.
 */
export const couponReceive = '/quon-shop/v1/marketing/coupon-type/create'
export const couponClear = '/quon-shop/v1/member/coupon/clear'
/**
 * A noun at the end would mean GET, so the method has to be noted.
 */
export const couponConversion = '/quon-shop/v1/marketing/coupon/conversion' // POST
export const memberCardNewest = '/quon-shop/v1/marketing/member-card/newest'
export const memberCardView = '/quon-shop/v1/marketing/member-card/view'

// orders and after-sales
export const orderDetail = '/quon-shop/v1/member/order/view'
export const peerPayOrderDetail = '/quon-shop/v1/marketing/peer-pay/order-view'
/**
 * A GET that changes the order, so it goes through `$http.act` and not through a plain read.
 */
export const orderTakeDelivery = '/quon-shop/v1/member/order/take-delivery'
export const orderDelete = '/quon-shop/v1/member/order/delete'
// POST; rental bikes add ?id= of the order
export const orderRefundApply = '/quon-shop/v1/member/order-product/refund-apply'
export const orderProductSalesReturn = '/quon-shop/v1/member/order-product/refund-sales-return'
/**
 * The table in common.ts lists `close` as a GET. This path and `orderCustomerRefundClose` are
 * exceptions, and calling them by the table would use the wrong method.
 */
export const closeOrderRefundApply = '/quon-shop/v1/member/order-product/refund-close' // POST
/**
 * `order-customer` has its own apply, return and close paths, parallel to those of `order-product`
 * above. A request that is begun in one group has its counterparts in the same group.
 */
export const orderCustomerRefundApply = '/quon-shop/v1/member/order-customer/apply'
export const orderCustomerSalesReturn = '/quon-shop/v1/member/order-customer/sales-return'
export const orderCustomerRefundClose = '/quon-shop/v1/member/order-customer/close' // POST
// our choice: the server's paths are not documented
export const orderList = '/quon-shop/v1/member/order/index'
export const orderProductIndex = '/quon-shop/v1/member/order-product/index'

// virtual goods and write-off codes
export const orderProductVirtualIndex = '/quon-shop/v1/member/order-product-virtual/index'
export const orderProductVirtualView = '/quon-shop/v1/member/order-product-virtual/view'
/**
 * `verify` is a verb, so this is a POST. It lies under `order`, while the two paths that read
 * virtual goods lie under `member`.
 */
export const productVirtualVerificationVerify =
  '/quon-shop/v1/order/product-virtual-verification/verify'

// footprints, collections and evaluations
export const footPrintList = '/quon-shop/v1/member/footprint/index'
export const footPrintDel = '/quon-shop/v1/member/footprint/delete'
export const collectList = '/quon-shop/v1/member/collect/index'
export const merchantCollectList = '/quon-shop/v1/member/collect/merchant'
export const evaluateCreate = '/quon-shop/v1/member/evaluate/create'
/**
 * `again` is no verb either, so POST is noted. The query names the product within the order, not
 * the order.
 */
export const evaluateAgain = '/quon-shop/v1/member/evaluate/again' // POST with ?order_product_id=
export const scoreConfig = '/quon-shop/v1/member/evaluate/score-config'

// invoice titles and order invoices
export const invoiceList = '/quon-shop/v1/member/invoice/index'
export const invoiceCreate = '/quon-shop/v1/member/invoice/create'
/**
 * PUT with `?id=`, while `invoiceCreate` is a POST without one.
 */
export const invoiceUpdate = '/quon-shop/v1/member/invoice/update'
export const invoiceDetail = '/quon-shop/v1/member/invoice/view'
export const invoiceDefault = '/quon-shop/v1/member/invoice/default'
export const invoiceDel = '/quon-shop/v1/member/invoice/delete'
export const orderInvoiceList = '/quon-shop/v1/member/order-invoice/index'
export const orderInvoiceCreate = '/quon-shop/v1/member/order-invoice/create'

// opinions and reports
export const opinionList = '/quon-shop/v1/member/opinion/index'
export const opinionCreate = '/quon-shop/v1/member/opinion/create'
export const opinionDetail = '/quon-shop/v1/member/opinion/view'
/**
 * Lies under `opinion`, unlike the `articleList` of content.ts, which reads
 * `/qv-article/article/index`. Mixing up the two imports compiles, but calls another path.
 */
export const articleList = '/quon-shop/v1/member/opinion/articles'
export const whomArticle = '/quon-shop/v1/member/opinion/whom-articles'
/**
 * The reports have the same endings as the opinions above, but belong to the server area `/member`
 * instead of `/quon-shop`.
 */
export const reportList = '/member/v1/member/opinion/index'
export const reportCreate = '/member/v1/member/opinion/create'
export const reportDetail = '/member/v1/member/opinion/view'
export const reportType = '/member/v1/member/opinion/type'

// posts
// an existing post is saved by POST with ?id=
export const articleCreate = '/qv-article/article/edit'
/**
 * content.ts exports this and `whomArticles` again, so renaming either one breaks that file too.
 */
export const articles = '/qv-article/article/list'
export const articlesSwiper = '/qv-article/article/swiper'
/**
 * Ends in `detail`, while the constant of the same name in content.ts ends in `view`.
 */
export const articleDetail = '/qv-article/article/detail'
export const whomArticles = '/qv-article/article/mine'
export const articleDelete = '/qv-article/article/delete'

// files
export const uploadImage = '/quon-shop/v1/common/file/images' // upload
/**
 * Takes a POST, while its neighbours for images and videos are marked as uploads.
 */
export const uploadCrop = '/quon-shop/v1/common/file/base64' // POST
export const uploadVideo = '/quon-shop/v1/common/file/videos' // upload
export const uploadDirectly = '/quon-shop/v1/common/file/qiniu-accredit'

// notices
export const notifyIndex = '/quon-shop/v1/member/notify/index'
export const notifyView = '/quon-shop/v1/member/notify/view'
/**
 * Marks by GET, through `$http.act`, as does `notifyReadAll`.
 */
export const notifyRead = '/quon-shop/v1/member/notify/read'
export const notifyReadAll = '/quon-shop/v1/member/notify/read-all'
/**
 * Unlike `read`, `clear` is not among the GET exceptions, so it is a POST.
 */
export const notifyClear = '/quon-shop/v1/member/notify/clear'
export const notifyClearAll = '/quon-shop/v1/member/notify/clear-all'
/**
 * A GET, although `articleCount` in content.ts, which also ends in `count`, is a POST.
 */
export const notifyUnRreadCount = '/quon-shop/v1/member/notify/un-read-count'
export const notifySubscriptionConfigIndex = '/quon-shop/v1/member/notify-subscription-config/index'
// directed push adds ?type=recommand
export const notifySubscriptionConfigUpConfig =
  '/quon-shop/v1/member/notify-subscription-config/up-config'

// applications for shared schedule books and commission rules
export const applyBook = '/quon-shop/v1/product/plan-book-auth/editing'
/**
 * Both applications are forms: one path serves GET to read, POST to create, and PUT with `?id=` to
 * update.
 */
export const applyRule = '/quon-shop/v1/product/commission-rule-auth/editing'
