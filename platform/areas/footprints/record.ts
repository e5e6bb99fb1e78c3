import type { KeptProduct } from '../../../src/features/footprint/kept'
import type { Db } from '../../db'
import { productRow } from '../products/record'
import { likes } from '../shops/record'

/** A product for the lists of footprints and favourites, or null if it no longer exists. */
export function keptProduct(db: Db, productId: number): KeptProduct['product'] {
  const product = db.products.find((each) => each.id === productId)
  if (!product) return null
  const { id, name, picture, view, price, status } = productRow(db, product)
  const { collect_num } = likes(db, 'product', id, null)
  return { id, name, picture, view, collect_num, product_status: status, minPriceSku: { price } }
}
