/*
 * Registers the product tables and endpoints. Categories from three sources share one table, so
 * their ids must not collide: trees are searched by id alone.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { stockCates } from '../stock/catalogue'
import { productsModule } from './endpoints'
import { brands, otherCate, productCates, products } from './samples'

const tables = {
  productCates: () => [...productCates(), otherCate(), ...stockCates()],
  brands,
  products,
}

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '商品',
  tables,
  endpoints: [productsModule],
  private: { shop: { products: [] } },
} satisfies Area
