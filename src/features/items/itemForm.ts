import { productChecks } from '@/features/product/editor/rules'
import type { Picked, ProductFormAnswer, ProductModel } from '@/features/product/editor/types'
import { type Id, int, type Num } from '@/utils/values'

/** An item is stored as a product with a few additional fields. */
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

/** The kind of item for a page. Pages for pricing and the kitchen use stock items. */
export const kindOf = (display: string) =>
  display === 'erp' || display === 'service' ? display : 'stock'

/**
 * The loaded item, marked as belonging to the kind for which the form was opened. `stock` is for
 * new items.
 */
export const openedItem = (answer: ItemFormAnswer, display: string, stock?: string): ItemModel => ({
  ...answer.model,
  platformCateId: answer.platformCateId,
  plan_book_id: (answer.books ?? { id: answer.model?.plan_book_id }).id,
  stock: (!answer.model?.id && stock) || answer.model?.stock,
  [`is_${kindOf(display)}`]: 1,
})

/** The server stores all items with this type, whatever the form shows. */
const PROP_AND_EXPENSE = 5

export const sentItem = (item: ItemModel): ItemModel => ({
  // If a stored item came without its pictures, do not clear them.
  ...(!item.id && { covers: [], video_url: '' }),
  ...item,
  // If an item came without a status, do not send 0, which would disable it.
  product_status: item.product_status === undefined ? undefined : int(item.product_status),
  product_type_id: PROP_AND_EXPENSE,
})
