import type { ArticleCate, Cate } from '@/features/category/types'
import type { Coupon } from '@/features/coupon/coupon'
import type { ProductRow } from '@/features/product/types'
import type { SearchRecord } from '@/features/search/hot'
import type { RedActivity, Shop } from '@/features/shop/types'
import type { Advert } from '@/utils/links'
import { asList, asRecord, type Id, int, type Num } from '@/utils/values'

/** An icon in the home page's menu. */
export interface Entry {
  img: string
  text: string
  url: string
  /** "function": a tap runs the page's own function named by `code` */
  type?: string
  code?: string
}

/** A coloured tile. `icon` is a picture on the background `bg`. */
export interface LinkTile {
  text: string
  sub_text: string
  url: string
  bg?: string
  icon?: string
  bg_position?: string
  bg_size?: string
}

export interface PresaleProduct extends ProductRow {
  stock?: Num
  presell_price?: Num
}

export interface WholesaleProduct extends ProductRow {
  wholesale_price?: Num
}

/** The group-buying list nests the product in its row. The home may send either form. */
type WholesaleEntry = WholesaleProduct & { product?: WholesaleProduct }

/** A block of a layout that comes from the server. */
export interface DecorationItem {
  component: string
  // biome-ignore-start lint/suspicious/noExplicitAny: each kind of block reads its own
  props?: Record<string, any>
  data?: any
  // biome-ignore-end lint/suspicious/noExplicitAny: see above
  countDown?: Record<string, string> | []
}

export interface ShareRecord {
  share_title?: string
  share_desc?: string | null
  share_link?: string
  share_cover?: string
}

/** The data of a home-like page, for the platform or for a shop, which has a `merchant`. */
export interface HomePayload {
  cates: Cate[]
  /** the sections to show; a section without an entry is hidden */
  menuDisplay: Record<string, Num>
  main_cate: Entry[]
  main_url: LinkTile[]
  banners: Advert[]
  announce: { id?: Id; title: string }[]
  product_presell: PresaleProduct[]
  product_new: ProductRow[]
  product_recommend: ProductRow[]
  product_hot: ProductRow[]
  guess_you_like: ProductRow[]
  product_wholesale: WholesaleProduct[]
  /** the coupons that the member has just received, or an advert */
  popup: Partial<Advert> & { total?: Num; list?: Coupon[] }
  search: SearchRecord
  share: ShareRecord
  /** the blocks of the server's layout */
  blocks: DecorationItem[]
}

/** The data as sent by the server. */
export interface HomeAnswer
  extends Partial<Omit<HomePayload, 'cates' | 'banners' | 'popup' | 'blocks'>> {
  cateList?: { cate: Cate[] }
  adv?: { index_top: Advert[] }
  popup_adv?: Advert | null
  coupons?: { total: Num; list: Coupon[] }
  decorate?: { component: DecorationItem[] }
  /** a page of the list of all products */
  product_all?: ProductRow[]
  /** only for a shop */
  merchant?: Shop
  articleCate?: ArticleCate[]
  redInfo?: { activity: RedActivity | null }
}

/** Normalises a response in which any field may be missing. */
export function readHomePayload(answer: unknown): HomePayload {
  const data = asRecord(answer)
  return {
    cates: asList(asRecord(data.cateList).cate),
    menuDisplay: asRecord(data.menuDisplay),
    main_cate: asList(data.main_cate),
    main_url: asList(data.main_url),
    banners: asList(asRecord(data.adv).index_top),
    announce: asList(data.announce),
    product_presell: asList(data.product_presell),
    product_new: asList(data.product_new),
    product_recommend: asList(data.product_recommend),
    product_hot: asList(data.product_hot),
    guess_you_like: asList(data.guess_you_like),
    product_wholesale: asList<WholesaleEntry>(data.product_wholesale).map(
      (entry) => entry.product ?? entry,
    ),
    popup: asRecord(int(asRecord(data.coupons).total) > 0 ? data.coupons : data.popup_adv),
    search: asRecord(data.search),
    share: asRecord(data.share),
    blocks: asList(asRecord(data.decorate).component),
  }
}
