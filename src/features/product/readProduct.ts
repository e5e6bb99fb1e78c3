import { asList, asRecord, int, isEmptyRecord } from '@/utils/values'
import type { Product, Sku, SpecGroup } from './types'

/** Normalises a product record, in which lists and texts may be missing or null. */
export function readProduct<T extends Product = Product>(record: unknown): T {
  const product = asRecord<T>(record)
  const sku = asList<Sku>(product.sku).map((each) => ({ ...each, data: String(each.data ?? '') }))
  return {
    ...product,
    // The platform's own goods have no merchant.
    merchant: isEmptyRecord(product.merchant)
      ? undefined
      : { ...product.merchant, id: product.merchant?.id ?? product.merchant_id },
    sku,
    sku_name: product.sku_name ?? '',
    base_attribute_format: asList<SpecGroup>(product.base_attribute_format).map((group) => ({
      ...group,
      value: asList(group.value),
    })),
    covers: asList(product.covers),
    stock: product.stock ?? sku.reduce((sum, each) => sum + int(each.stock), 0),
  }
}
