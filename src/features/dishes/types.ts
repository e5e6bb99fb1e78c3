import type { CatalogueAnswer } from '@/features/items/types'
import type { SetMenu } from '@/features/stockSheet/types'
import type { Id, Num } from '@/utils/values'

/** What the detail popup shows, of a dish or of a set menu's course. */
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
  /** 1: one portion at most */
  singleSelect?: Num
  /** 1: a set menu, whose courses are `options` */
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
  /** the dish's `singleSelect` */
  type?: Num
}

export interface BasketHead {
  /** the table's number */
  names: string
  remark: string
  /** of the sheet, or how an open order is paid */
  type: Num
}

/** A basket that the device has kept or the server has saved. */
export interface KeptBasket extends Partial<BasketHead> {
  merchant_id?: Id
  /** the booking */
  plan_id?: Id
  /** the menu */
  target_cate_id?: Id
  location?: string
  use_time?: string
  list?: DishLine[]
  data?: object
}

export interface MenuAnswer extends CatalogueAnswer {
  config?: CatalogueAnswer['config'] & {
    title?: string
    /** asks for the table's number */
    deskPopup?: Num | boolean
    showFooter?: Num
    /** shows the basket's button */
    showPopup?: Num
    showNumInput?: Num
    /** the saved sheet or order that is to be changed */
    selected?: KeptBasket
  }
  book?: { title?: string }
}

export interface MenuQuery {
  mchid: string
  /** the book: a hall or a private room */
  b: string
  /** the menu */
  ccate: string
  /** the saved sheet or order */
  id: string
  /** the booking */
  oid: string
}
