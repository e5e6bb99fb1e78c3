import type { CateAnswer } from '@/features/category/useCategoryFrame'
import type { Choice, SheetLine, StockOrder, Unit } from '@/features/stockSheet/types'
import type { Rights } from '@/utils/rights'
import type { Id, Num } from '@/utils/values'

/** A thing of the storeroom, something that is paid for, or a service. */
export interface Item {
  id: Id
  name: string
  picture?: string
  barcode?: string
  sketch?: string
  unit?: string
  price?: Num
  stock?: Num
  stocks?: { storeroom?: { title: string }; num?: Num }[]
  /** only an item with 0 can be picked */
  is_close_price?: Num
  /** 1: priced by width times length */
  calc_type?: Num
  /** the prices agreed with the chosen supplier */
  deals?: { price?: Num }[]
}

export interface BasketLine extends SheetLine {
  num: number
}

/** Of the booking that things are picked for. */
export interface PlanFacts {
  member_name?: string
  member2_name?: string
  location?: string
  location_name?: string
  date?: string
}

export interface CatalogueAnswer extends CateAnswer {
  merchant_id?: Id
  merchants?: Unit[]
  options?: Rights & { plan?: PlanFacts }
}

export interface RowsAnswer<Row> {
  models?: Row[]
  options?: { totalCount?: Num }
  typeList?: Choice[]
}

export interface ItemsAnswer extends RowsAnswer<Item> {
  /** the saved sheet that is to be changed */
  stockOrder?: StockOrder & { num?: Num[] }
}
