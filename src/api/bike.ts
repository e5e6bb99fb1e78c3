export const returnCycle = '/vavaradize/v1/order/return-cycle'
export const refundCycle = '/vavaradize/v1/order/refund-cycle' // POST with ?id=
export const refundPass = '/vavaradize/v1/order/refund-pass'
export const refundMoney = '/vavaradize/v1/order/refund-return-money' // POST with ?id=
export const confirmInfo = '/vavaradize/v1/order/confirm-info' // POST with ?id=
export const repairCycle = '/vavaradize/v1/order/repair-cycle' // POST with ?id=
