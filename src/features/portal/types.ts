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
  /** 1: the page can be shared */
  switch?: Num
  coupon?: DatingCoupon
  album?: Album[]
}

/** The blocks of the portal's home, and of a matchmaker's. */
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
  /** on the first page */
  pageData?: {
    single?: PersonRow[]
    activity?: ActivityRow[]
    matchmaker?: Pick<PersonRow, 'realname' | 'portrait' | 'address_name'>
    /** the matchmaker's own */
    promoCode?: string
  }
  /** the singles of a later page */
  single?: PersonRow[]
  config?: IndexConfig
  share?: ShareCard
}

export interface CentreEntry {
  title: string
  icon?: string
  url: string
  /** 0: the member lacks the right, and is led to `authRedirect` */
  auth?: Num
  authRedirect?: string
  /** 0: not shown to whoever lacks the right */
  rolelessDisplay?: Num
}

/** What the member's record holds when a dating centre asks for it. */
export interface DatingMember {
  toggle?: { verifyBtn?: Num }
  is_datingSingle?: Num
  is_datingSingle_text?: string
  is_datingAgent?: Num
  is_datingAgent_text?: string
  menuList?: { title: string; icon?: string; child?: CentreEntry[] | null }[]
  footerMenu?: Pick<CentreEntry, 'title' | 'icon' | 'url'>[]
}
