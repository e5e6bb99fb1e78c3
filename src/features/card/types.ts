import type { DatingCoupon } from '@/features/person/types'
import type { CampaignRow } from '@/features/product/list/homeCard'
import type { Id, Num } from '@/utils'

/** The price of a card for one duration, with the texts of its tile. */
export interface PayRule {
  validity: string
  price: Num
  title?: string
  remark?: string
  display?: string
  every?: string
  footer?: string
  /** 0: shows `display` instead of the price */
  priceDisplay?: Num
  after?: string
  afterUrl?: string
  afterUrlText?: string
  coupon?: DatingCoupon
  /** the page to open after the payment */
  back?: string
  agreeCode?: string
  agreeTitle?: string
  /** these six are sent to the verification endpoint */
  verify?: string
  code?: string
  paid?: Num
  payable?: Num
  payMode?: Num
  useTimes?: Num
  /** 1: submitting the identity also applies for promoter status */
  isPromoterApply?: Num
  promoterLevel?: Num
}

export interface Addition {
  /** 1: available */
  status: Num
  /** identifies the add-on in a payment, and its terms */
  code: string
  icon?: string
  title?: string
  remark?: string
  price: Num
}

export interface Card {
  id: Id
  /** 1 the shop's membership card; 2 to 4 cards of the dating service */
  type: Num
  content?: string
  pay_rule?: PayRule[]
  pay_addition?: {
    status?: Num
    title?: string
    rule?: Record<string, Addition>
    /** 1: the agreement must be read for `popupAgreeTime` seconds */
    popupAgree?: Num
    popupAgreeTime?: Num
    /** 1: the member must be verified first */
    verify?: Num
    verifyTitle?: string
    verifyCode?: string
  }
}

export interface Equity {
  id: Id
  name: string
  brief_description?: string
  cover?: string
  lock_cover?: string
}

export interface Level {
  id: Id
  /** 1 is the free level */
  level: Num
  name: string
  cover?: string
  icon_current?: string
  growth: Num
  max_growth: Num
}

/** The member's level, and the date on which the card ends. */
export interface CardHolder {
  current_level?: Num
  level_expiration_time?: Num
}

/** A card for sale. */
export interface CardOffer {
  card?: Card
  options?: {
    card?: { title?: string }
    agreement?: { code?: string; url?: string; title?: string; start?: string; end?: string }
  }
  levelEquity?: Equity[]
}

/** our choice: the additional fields of `memberCardView` for the member centre. */
export interface CardCentre extends CardOffer {
  member?: CardHolder
  /** The ids of benefits that need a higher level. */
  lockIds?: Id[]
  level?: Level[]
  product?: CampaignRow[]
  memberAccount?: { user_growth?: Num; accumulate_growth?: Num; economize_money?: Num }
}
