import type { Rights } from '@/utils/rights'
import type { Id, Num } from '@/utils/values'

/** Which pages a sheet is built and listed by. */
export type Display = 'stock' | 'pricing' | 'service' | 'erp' | 'cook'

/** A dish of a set menu, or (`type` 1) a heading between them. */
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
  /** of the first entry, `pic` 1 lets courses show their dish and `price` 1 their money */
  config?: { title?: string; subTitle?: string; pic?: Num; price?: Num; remark?: string }[]
  list?: Course[]
}

export interface SheetLine {
  /** below 0 for a thing that was typed in by hand */
  id?: Id
  product_id?: Id
  /** the item that was later made of a line typed in by hand */
  after_product_id?: Id
  name: string
  num: Num
  unit?: string
  /** what the storeroom held when the line was picked */
  stock?: Num
  price?: Num
  price_origin?: Num
  /** on vouchers, 1 is priced by `width` times `length` */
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
  /** a supplier's id, or a colleague's member id */
  receiver_unit_id?: Id
  receiver_unit?: string
  receiver?: string
  mobile?: string
  /** 1 a supplier, 0 a colleague */
  receiver_type?: Num
}

/** What is said of a sheet while it is built. */
export interface SheetHead extends Payee {
  id?: Id
  /** 0 no money flows, -1 an expense, 1 an income */
  mode: Num
  mode_name?: string
  type: Num
  money?: Num
  create_date?: string
  use_time?: string
  date?: string
  remark?: string
  /** the customer */
  name?: string
  /** the table numbers of a kitchen's sheet */
  names?: string
  location?: string
  location_name?: string
  /** the storeroom that things are moved to */
  target_id?: Id
  target_name?: string
  target_cate_id?: Id
  target_cate_name?: string
  /** the booking: the first of its versions */
  plan_id?: Id
  data_local?: string
  tamplate_from?: string
}

export type Signer =
  'creater' | 'signer' | 'manager' | 'confirmer' | 'returner' | 'rmanager' | 'deleter'
type SignedAt =
  `${'created' | 'signed' | 'manage' | 'confirmed' | 'return' | 'rmanage' | 'delete'}_at`

/** A saved sheet. Its state is which of its steps carry a name and a time. */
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
  /** how many lines, and the sum of their quantities */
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

/** A shop that the member may work for. */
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
