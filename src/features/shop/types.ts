import type { Entry } from '@/features/home/payload'
import type { ProductMerchant } from '@/features/product/types'
import type { Num } from '@/utils/values'

/** A shop as lists show it. */
export interface MerchantRow extends ProductMerchant {
  logo?: string
  /** "1": verified */
  certification_status?: string
  cate?: { title: string }
  keywords?: { tag?: string[] } | []
}

export interface ShopPhone {
  title: string
  value?: string
}

export interface ShopSlide {
  /** "video" for the shop's film, which stands first */
  type?: string
  url?: string
  video?: string
  title?: string
}

/** A shop as its own pages read it. */
export interface Shop extends MerchantRow {
  description?: string | null
  mobile?: string
  /** below 5 the shop may show entry icons and link tiles */
  type?: Num
  /** 1: the bar for ordering stands at the page's foot */
  type_id?: Num
  is_open_main_cate?: Num
  is_open_main_url?: Num
  address_details?: string
  latitude?: Num
  longitude?: Num
  /** pictures of its rooms and its work */
  environment?: string[]
  /** a matchmaking store's pictures of its slides, and the rows of icons under its head */
  viewSwiper?: string[]
  topGrids?: Entry[][]
  topSwiper?: ShopSlide[]
  video_pic?: string
  data?: ShopLooks | []
}

/** What the merchant has chosen for the shop's page. */
export interface ShopLooks {
  display?: ('homeBg' | 'homeTitle' | 'openLocation' | 'merchantCate')[]
  bg?: string
  tag?: { title: string; status: Num }[]
  tel?: ShopPhone[]
}

/** The red packet with which a shop greets its visitors. */
export interface RedActivity {
  act?: { give_money?: Num }
  adCover?: { name?: string; text?: string; btn?: string; img?: string }
}
