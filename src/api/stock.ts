export const StockIndex = '/quon-shop/v1/stock/index/index'
export const StockOrderList = '/quon-shop/v1/stock/order/index'
// always PUT, new sheets without id; ?merchant_id=&display=
export const StockOrderEdit = '/quon-shop/v1/stock/order/editing'
// PUT with ?id=&merchant_id=&display=&type=
export const StockOrderOperate = '/quon-shop/v1/stock/order/operate'
export const supplier = '/quon-shop/v1/supplier/index/index'
