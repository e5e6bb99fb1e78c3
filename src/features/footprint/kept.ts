import { $mAssetsPath, type Id, type Num } from '@/utils'

/** A product that the member has viewed or bookmarked. */
export interface KeptProduct {
  id: Id
  /** the campaign through which the member found it, or empty */
  marketing_type?: string
  updated_at: Num
  product?: {
    id: Id
    name: string
    picture: string
    collect_num?: Num
    view?: Num
    /** 0: no longer available */
    product_status?: Num
    minPriceSku?: { price: Num } | null
  } | null
}

export const CAMPAIGN_TAGS: Record<string, string | undefined> = {
  discount: $mAssetsPath.discountTag,
  bargain: $mAssetsPath.bargainTag,
  group_buy: $mAssetsPath.groupTag,
  wholesale: $mAssetsPath.wholesaleTag,
}

/** A shop that a member follows. */
export interface KeptShop {
  id: Id
  updated_at: Num
  merchant: { id: Id; title: string; cover?: string; logo?: string } | null
  products?: { id: Id; picture: string }[]
}

export const isShop = (row: KeptProduct | KeptShop): row is KeptShop =>
  'merchant' in row && !('product' in row && row.product)
