// our choice: the server's paths for the prize wheel and the daily sign-in are not documented
export const bigWheelActivityView = '/quon-shop/v1/marketing/big-wheel-activity/view'
export const bigWheelRecordIndex = '/quon-shop/v1/marketing/big-wheel-record/index'
export const bigWheelRecordDraw = '/quon-shop/v1/marketing/big-wheel-record/draw' // GET
export const quonSignView = '/quon-shop/v1/marketing/quon-sign/view'
export const quonSignRecordCreate = '/quon-shop/v1/marketing/quon-sign-record/create' // POST
export const quonSignRecordIndex = '/quon-shop/v1/marketing/quon-sign-record/index'
export const quonSignRankingIndex = '/quon-shop/v1/marketing/quon-sign-ranking/index'
export const quonSignRankingHistory = '/quon-shop/v1/marketing/quon-sign-ranking/history'
