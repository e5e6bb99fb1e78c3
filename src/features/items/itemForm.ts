import { productChecks } from '@/features/product/editor/rules'
import type { Picked, ProductFormAnswer, ProductModel } from '@/features/product/editor/types'
import { type Id, int, type Num } from '@/utils/values'

/** An item is kept as a product with a few fields more. */
export interface ItemModel extends ProductModel {
  storeroom_id?: Id
  barcode?: string
  unit?: string
  is_erp?: Num
  is_service?: Num
  is_stock?: Num
  product_type_id?: Num
}

export interface ItemFormAnswer extends ProductFormAnswer<ItemModel> {
  storeroom?: Picked
}

export const itemChecks = (item: ItemModel) =>
  productChecks(item, { cate: '库存类别', price: '进货价', cost: '批发价' })

/** The pricing and the kitchen's pages have no kind of their own: theirs are things of the storeroom. */
export const kindOf = (display: string) =>
  display === 'erp' || display === 'service' ? display : 'stock'

/** The loaded item, marked as one of the kind that the form was opened for. `stock` is a new item's. */
export const openedItem = (answer: ItemFormAnswer, display: string, stock?: string): ItemModel => ({
  ...answer.model,
  platformCateId: answer.platformCateId,
  plan_book_id: (answer.books ?? { id: answer.model?.plan_book_id }).id,
  stock: (!answer.model?.id && stock) || answer.model?.stock,
  [`is_${kindOf(display)}`]: 1,
})

/** The server keeps every item as of this type, whichever the form shows. */
const PROP_AND_EXPENSE = 5

export const sentItem = (item: ItemModel): ItemModel => ({
  // A stored item that came without its pictures keeps them.
  ...(!item.id && { covers: [], video_url: '' }),
  ...item,
  // An item that came without a status must not get 0, which takes it out of effect.
  product_status: item.product_status === undefined ? undefined : int(item.product_status),
  product_type_id: PROP_AND_EXPENSE,
})
