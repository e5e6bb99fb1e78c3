import type { Heading } from '@/components/section-head/heading'
import type { ActivityRow } from '@/features/activity/types'
import type { Entry, LinkTile } from '@/features/home/payload'
import type { Album } from '@/features/person/blocks'
import type { DatingCoupon, PersonRow } from '@/features/person/types'
import type { Advert } from '@/utils/links'
import type { Num } from '@/utils/values'

export interface ShareCard {
  title: string
  desc?: string
  cover?: string
}

export interface PortalConfig {
  title?: string
  share?: ShareCard
}

export interface ContactEntry {
  label: string
  val?: string
  hint?: string
}

export interface MatchmakerContact {
  title?: string
  data?: Partial<Record<'phone' | 'wechat' | 'qrcode', ContactEntry[]>>
}

export interface MatchmakerOptions {
  bedges?: { title: string }[]
  tag?: { title: string }[]
  verify?: { icon?: string; title: string; color?: string }[]
  /** 1: sharing is enabled */
  switch?: Num
  coupon?: DatingCoupon
  album?: Album[]
}

/** The blocks of the portal's home page and of a matchmaker's. */
export interface IndexConfig {
  topGrids?: Entry[][]
  adv?: { dating_top?: Advert[] }
  announce?: { title: string }[]
  mainUrl?: LinkTile[]
  urls?: { title: string; subtitle?: string; url: string }[]
  activityHeader?: Heading | null
  personHeader?: Heading | null
  matchmakerOptions?: MatchmakerOptions
  contact?: MatchmakerContact
}

export interface DatingIndex {
  /** only in the response for the first page */
  pageData?: {
    single?: PersonRow[]
    activity?: ActivityRow[]
    matchmaker?: Pick<PersonRow, 'realname' | 'portrait' | 'address_name'>
    /** the matchmaker's own referral code */
    promoCode?: string
  }
  /** the singles, in the responses for later pages */
  single?: PersonRow[]
  config?: IndexConfig
  share?: ShareCard
}

export interface CentreEntry {
  title: string
  icon?: string
  url: string
  /** 0: the member has no right to it, and a tap opens `authRedirect` */
  auth?: Num
  authRedirect?: string
  /** 0: hidden from members without the right */
  rolelessDisplay?: Num
}

/** The additional fields of the member's record in the dating centres. */
export interface DatingMember {
  toggle?: { verifyBtn?: Num }
  is_datingSingle?: Num
  is_datingSingle_text?: string
  is_datingAgent?: Num
  is_datingAgent_text?: string
  menuList?: { title: string; icon?: string; child?: CentreEntry[] | null }[]
  footerMenu?: Pick<CentreEntry, 'title' | 'icon' | 'url'>[]
}
