import type { CateAnswer } from '@/features/category/useCategoryFrame'
import type { Choice, SheetLine, StockOrder, Unit } from '@/features/stockSheet/types'
import type { Rights } from '@/utils/rights'
import type { Id, Num } from '@/utils/values'

/** A stock item, an expense item or a service. */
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
  /** 1: the price is multiplied by width and length */
  calc_type?: Num
  /** the price agreed with the selected supplier */
  deals?: { price?: Num }[]
}

export interface BasketLine extends SheetLine {
  num: number
}

/** The details of the booking for which items are picked. */
export interface PlanFacts {
  member_name?: string
  member2_name?: string
  location?: string
  location_name?: string
  date?: string
  date_time?: Num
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
  /** the saved sheet that is being edited */
  stockOrder?: StockOrder & { num?: Num[] }
}
