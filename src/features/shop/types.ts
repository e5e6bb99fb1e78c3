import type { Entry } from '@/features/home/payload'
import type { ProductMerchant } from '@/features/product/types'
import type { Num } from '@/utils/values'

/** A shop in a list. */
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
  /** "video" for the shop's video, which comes first */
  type?: string
  url?: string
  video?: string
  title?: string
}

/** A shop with the fields for its own pages. */
export interface Shop extends MerchantRow {
  description?: string | null
  mobile?: string
  /** below 5: the shop can show menu icons and link tiles */
  type?: Num
  /** 1: shows the order buttons at the bottom of the page */
  type_id?: Num
  is_open_main_cate?: Num
  is_open_main_url?: Num
  address_details?: string
  latitude?: Num
  longitude?: Num
  /** pictures of its premises and past work */
  environment?: string[]
  /**
   * for a matchmaking store: the pictures of its carousel, and the rows of icons below the header
   */
  viewSwiper?: string[]
  topGrids?: Entry[][]
  topSwiper?: ShopSlide[]
  video_pic?: string
  data?: ShopLooks | []
}

/** The merchant's display settings for the shop's page. */
export interface ShopLooks {
  display?: ('homeBg' | 'homeTitle' | 'openLocation' | 'merchantCate')[]
  bg?: string
  tag?: { title: string; status: Num }[]
  tel?: ShopPhone[]
}

/** The red packet that a shop offers to its visitors. */
export interface RedActivity {
  act?: { give_money?: Num }
  adCover?: { name?: string; text?: string; btn?: string; img?: string }
}
