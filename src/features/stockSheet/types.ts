import type { Rights } from '@/utils/rights'
import type { Id, Num } from '@/utils/values'

/** The kind of sheet, which determines its list and editor pages. */
export type Display = 'stock' | 'pricing' | 'service' | 'erp' | 'cook'

/** A course of a set menu. With `type` 1 it is a heading. */
export interface Course {
  id?: Id
  title?: string
  type?: Num
  remark?: string
  money?: Num
  num?: Num
  unit?: string
  cook?: { cover?: string; title?: string; money?: Num; unit?: string; description?: string }
}

export interface SetMenu {
  /**
   * only read from the first entry: `pic` 1 lets courses open their dish, and `price` 1 shows their
   * prices
   */
  config?: { title?: string; subTitle?: string; pic?: Num; price?: Num; remark?: string }[]
  list?: Course[]
}

export interface SheetLine {
  /** negative if the item was typed by hand */
  id?: Id
  product_id?: Id
  /** the catalogue item that was created later from a line typed by hand */
  after_product_id?: Id
  name: string
  num: Num
  unit?: string
  /** the stock when the line was picked */
  stock?: Num
  price?: Num
  price_origin?: Num
  /** for expense vouchers: 1 means that the price is multiplied by `width` and `length` */
  type?: Num
  width?: Num
  length?: Num
  money?: Num
  remark?: string
  picture?: string
  barcode?: string
  data?: SetMenu | []
}

export interface Payee {
  /** the id of a supplier, or the member id of a colleague */
  receiver_unit_id?: Id
  receiver_unit?: string
  receiver?: string
  mobile?: string
  /** 1 a supplier, 0 a colleague */
  receiver_type?: Num
}

/** The fields of a sheet that apply to all of its lines. */
export interface SheetHead extends Payee {
  id?: Id
  /** -1 an expense, 1 income, 0 neither */
  mode: Num
  mode_name?: string
  type: Num
  money?: Num
  create_date?: string
  use_time?: string
  date?: string
  remark?: string
  /** the customer's name */
  name?: string
  /** the table numbers of a kitchen sheet */
  names?: string
  location?: string
  location_name?: string
  /** the storeroom to which the items are moved */
  target_id?: Id
  target_name?: string
  target_cate_id?: Id
  target_cate_name?: string
  /** the id of the booking's first version */
  plan_id?: Id
  data_local?: string
  tamplate_from?: string
}

export type Signer =
  'creater' | 'signer' | 'manager' | 'confirmer' | 'returner' | 'rmanager' | 'deleter'
type SignedAt =
  `${'created' | 'signed' | 'manage' | 'confirmed' | 'return' | 'rmanage' | 'delete'}_at`

/**
 * A saved sheet. Each signed step has a name and a time, which together show the sheet's progress.
 */
export interface StockOrder
  extends SheetHead,
    Partial<Record<Signer, string>>,
    Partial<Record<SignedAt, Num>> {
  id: Id
  merchant_id: Id
  merchant?: { id: Id; title: string }
  type_name?: string
  pay_type_name?: string
  list?: SheetLine[]
  /** the number of lines, and their total quantity */
  total?: Num
  count?: Num
  url_detail?: string
  edit_title?: string
  url_edit?: string
  add_title?: string
  url_add?: string
  is_get?: Num
}

export interface Choice {
  name: string
  value: Id
}

/** A shop for which the member can work. */
export interface Unit {
  text: string
  value: Id
}

export interface SheetOptions extends Rights {
  operateBtns?: { title: string; authCode: string }[]
  addBtn?: Num
  share?: { title?: string }
  search?: { types?: Choice[]; operators?: Choice[] }
  totalText?: string
  merchant_id?: Id
}

export interface SheetAnswer {
  models?: StockOrder[]
  options?: SheetOptions
  merchants?: Unit[]
}
