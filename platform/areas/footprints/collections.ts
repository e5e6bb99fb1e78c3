/*
 * Lists the caller's favourite products and shops. Both lists come from the one `collects` table,
 * where `topic_type` tells what `topic_id` refers to, and `marks` selects and pages the rows
 * before the details are looked up.
 */
import * as api from '../../../src/api/member'
import type { KeptProduct, KeptShop } from '../../../src/features/footprint/kept'
import type { Call, Module } from '../../core'
import type { Db } from '../../db'
import { keptProduct } from './record'

const stripLength = 4

function keptShop(db: Db, shopId: number): Pick<KeptShop, 'merchant' | 'products'> {
  const shop = db.merchants.find((each) => each.id === shopId)
  // A shop that no longer exists gives null. Up to four active products are taken, and `?? []`
  // lets `flatMap` drop empty results.
  return {
    merchant: shop ? { id: shop.id, title: shop.title, cover: shop.cover, logo: shop.logo } : null,
    products: db.products
      .filter((each) => each.merchant_id === shopId && each.product_status)
      .slice(0, stripLength)
      .flatMap(({ id }) => keptProduct(db, id) ?? []),
  }
}

export const collectionsModule: Module = ({ db, get }) => {
  const marks = (call: Call, type: string) =>
    call.page(
      call
        .mine(db.collects)
        .filter((each) => each.topic_type === type)
        .reverse(),
    )

  // A favourite whose product is gone stays in the list with `product` null.
  get(api.collectList, (call): KeptProduct[] =>
    marks(call, 'product').map(({ id, topic_id, create_at }) => ({
      id,
      updated_at: create_at,
      product: keptProduct(db, topic_id),
    })),
  )
  get(api.merchantCollectList, (call): KeptShop[] =>
    marks(call, 'merchant').map(({ id, topic_id, create_at }) => ({
      id,
      updated_at: create_at,
      ...keptShop(db, topic_id),
    })),
  )
}
