/**
 * Paths of the `/erp` server area, for orders, the money log and the staff's clock.
 */
export const erpOrder = '/erp/v1/order/group-order/index'
export const authorizedOrderEdit = '/erp/v1/order/group-order/authorized-editing'
export const inOutList = '/erp/v1/inout/index/index'
export const moneyLog = '/erp/v1/money/money-log/index'
export const clockHistory = '/erp/v1/staff/clock/index'
export const clockin = '/erp/v1/staff/clock/in'
/**
 * Unlike `clockin`, it names the merchant in the query.
 */
export const clockinNow = '/erp/v1/staff/clock/in-now' // POST with ?merchant_id=
