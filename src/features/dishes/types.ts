import type { CatalogueAnswer } from '@/features/items/types'
import type { SetMenu } from '@/features/stockSheet/types'
import type { Id, Num } from '@/utils/values'

/** The fields that the details popup shows, for a dish or a course of a set menu. */
export interface DishFacts {
  title?: string
  cover?: string
  /** the price of one portion */
  money?: Num
  unit?: string
  description?: string
}

export interface Dish extends DishFacts {
  id: Id
  cate_id: Id
  sku_id?: Id
  title: string
  /** 1: can be ordered only once */
  singleSelect?: Num
  /** 1: a set menu, with its courses in `options` */
  super_type?: Num
  options?: SetMenu | []
}

export interface DishLine {
  /** empty until the line is saved */
  id: Id
  uid: Id
  plan_id?: Id
  product_id: Id
  cate_id: Id
  sku_id?: Id
  name: string
  picture?: string
  num: number
  price: Num
  unit?: string
  data: SetMenu | []
  /** copied from the dish's `singleSelect` */
  type?: Num
}

export interface BasketHead {
  /** the table number */
  names: string
  remark: string
  /** the type of the sheet, or the payment type of an open order */
  type: Num
}

/** A basket that was stored on the device or saved on the server. */
export interface KeptBasket extends Partial<BasketHead> {
  merchant_id?: Id
  /** the booking's id */
  plan_id?: Id
  /** the menu's id */
  target_cate_id?: Id
  location?: string
  use_time?: string
  list?: DishLine[]
  data?: object
  /** On the device only: when it was begun, which tells a resend from a new order of the same dishes. */
  startedAt?: number
}

export interface MenuAnswer extends CatalogueAnswer {
  config?: CatalogueAnswer['config'] & {
    title?: string
    /** asks for the table number */
    deskPopup?: Num | boolean
    showFooter?: Num
    /** shows the basket button */
    showPopup?: Num
    showNumInput?: Num
    /** the saved sheet or order to edit */
    selected?: KeptBasket
  }
  book?: { title?: string }
}

export interface MenuQuery {
  mchid: string
  /** the id of the book, which is a hall or a private room */
  b: string
  /** the menu's id */
  ccate: string
  /** the id of the saved sheet or order */
  id: string
  /** the booking's id */
  oid: string
}
