import type { DatingCoupon } from '@/features/person/types'
import type { CampaignRow } from '@/features/product/list/homeCard'
import type { Id, Num } from '@/utils'

/** The price of a card for one length of time, with the texts of its tile. */
export interface PayRule {
  validity: string
  price: Num
  title?: string
  remark?: string
  display?: string
  every?: string
  footer?: string
  /** 0: `display` stands in place of the price */
  priceDisplay?: Num
  after?: string
  afterUrl?: string
  afterUrlText?: string
  coupon?: DatingCoupon
  /** where a payment leads */
  back?: string
  agreeCode?: string
  agreeTitle?: string
  /** these six go to the verification service */
  verify?: string
  code?: string
  paid?: Num
  payable?: Num
  payMode?: Num
  useTimes?: Num
  /** 1: handing in the identity also applies to become a promoter */
  isPromoterApply?: Num
  promoterLevel?: Num
}

export interface Addition {
  /** 1: on offer */
  status: Num
  /** names it in a payment, and its terms */
  code: string
  icon?: string
  title?: string
  remark?: string
  price: Num
}

export interface Card {
  id: Id
  /** 1 the shop's card; 2 to 4 cards of the dating service */
  type: Num
  content?: string
  pay_rule?: PayRule[]
  pay_addition?: {
    status?: Num
    title?: string
    rule?: Record<string, Addition>
    /** 1: the agreement must be read, for `popupAgreeTime` seconds */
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
  /** 1 is the free one */
  level: Num
  name: string
  cover?: string
  icon_current?: string
  growth: Num
  max_growth: Num
}

/** The member's level, and when the card ends. */
export interface CardHolder {
  current_level?: Num
  level_expiration_time?: Num
}

/** A card on sale. */
export interface CardOffer {
  card?: Card
  options?: {
    card?: { title?: string }
    agreement?: { code?: string; url?: string; title?: string; start?: string; end?: string }
  }
  levelEquity?: Equity[]
}

/** our choice: `memberCardView` adds these fields for the member centre. */
export interface CardCentre extends CardOffer {
  member?: CardHolder
  /** The rights that the member has not reached. */
  lockIds?: Id[]
  level?: Level[]
  product?: CampaignRow[]
  memberAccount?: { user_growth?: Num; accumulate_growth?: Num; economize_money?: Num }
}
