// centre, account log and slider pictures
export const merchantMemberIndex = '/merchants/v1/merchantcenter/index'
export const merchantAccount = '/merchants/v1/merchant/account'
export const creditsLogList = '/merchants/v1/credits-log/index'
export const creditsLogMoney = '/merchants/v1/credits-log/money'
export const sliderPic = '/quon-shop/v1/common/adv/list'
// our choice: the server's path is not documented; PUT with ?id=
export const sliderPicUpdate = '/quon-shop/v1/common/adv/update'

// coupons and red packets
export const couponType = '/quon-shop/v1/coupon/coupon-type/merchant-index'
export const couponEditing = '/quon-shop/v1/coupon/coupon-type/creating' // with ?merchant_id=
export const couponList = '/quon-shop/v1/coupon/coupon/merchant-index'
export const redpackList = '/quon-shop/v1/merchant/redpack/merchant-index'
// with ?merchant_id=; updated by POST with ?id=
export const redpackEditing = '/quon-shop/v1/merchant/redpack/creating'

// for promoters; the paths for a shop's bank accounts and withdrawals are in merchants.ts
export {
  bankAccountCreate,
  bankAccountDelete,
  bankAccountIndex,
  bankAccountUpdate,
  bankAccountView,
  bankNumberIndex,
  distributionMemberChild,
  distributionMemberParent,
  distributionPosterIndex,
  memberQrCode,
  promoterApplyCreate,
  promoterApplyIndex,
  promoterApplySchedule,
  promoterLevelConfig,
  promoterLevelIndex,
  promoterRecordIndex,
  promoterRecordSelf,
  promoterRecordSelfStat,
  promoterRecordTeam,
  promoterRecordTeamStat,
  regionalAgentApplySchedule,
  regionalApplyCreate,
  regionalLevelConfig,
  withdrawConfig,
  withdrawCreate,
  withdrawList,
} from './promoter'
