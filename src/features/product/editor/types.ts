import type { RegionValue } from '@/components/qv-pick-regions/useRegion'
import type { Id, Num } from '@/utils/values'

export interface ChosenProduct {
  id: Id
  name: string
  price: Num
}

/** A product in the list of its own shop. */
export interface OwnProduct extends ChosenProduct {
  picture?: string
  product_status?: Num
  created_at?: Num
  updated_at?: Num
}

export const PRODUCT_FLAGS = [
  'is_new',
  'is_plan',
  'is_fleet',
  'is_header',
  'is_location',
  'is_location_required',
  'is_open_contract',
  'is_stock_visible',
  'is_open_commission',
  'product_status',
] as const

export const HIRE_FIELDS = [
  'distance_limit',
  'distance',
  'distance_price',
  'hour_limit',
  'hour_price',
] as const

type Figure = (typeof PRODUCT_FLAGS | typeof HIRE_FIELDS)[number]

/** A product in its form. Fields that the form does not show are sent back unchanged. */
export interface ProductModel extends RegionValue, Partial<Record<Figure, Num>> {
  id?: Id
  merchant_id?: Id
  platformCateId?: Id
  cate_id?: Id
  plan_book_id?: Id
  contract_id?: Id
  name?: string
  sketch?: string
  intro?: string
  covers?: string[]
  add_covers_to_intro?: Num
  video_url?: string
  price?: Num
  market_price?: Num
  cost_price?: Num
  stock?: Num
  warning_stock?: Num
}

export interface CommissionRate {
  is_fixed?: Num
  distribution_commission_money?: Num
}

export interface ProductData {
  model: ProductModel
  commissionRate: CommissionRate
}

/** The choice that a picker returns to the form, which shows its title. */
export interface Picked {
  id?: Id
  title?: string
}

export interface ProductFormAnswer<Model = ProductModel> {
  model: Model
  commissionRate?: CommissionRate
  platformCateId?: Id
  platformCateSelected?: Picked
  cate?: Picked
  books?: Picked
  contracts?: Picked
  /** the options for `add_covers_to_intro`, by value */
  addToContenTypes?: Record<string, string> | string[]
}
