import { sameId } from '@/utils/values'
import type { Product, Sku } from './types'

/** The chosen value's id of each spec group, in the groups' order; '' where none is chosen. */
export type Chosen = readonly string[]

const partsOf = (sku: Sku) => (sku.data ? sku.data.split('-') : [])

const fits = (sku: Sku, chosen: Chosen) =>
  partsOf(sku).every((id, group) => !chosen[group] || chosen[group] === id)

/** The SKU with exactly these values; none as long as a group lacks one. */
export const findSku = ({ sku }: Product, chosen: Chosen): Sku | undefined =>
  sku.find(({ data }) => data === chosen.join('-'))

/**
 * Whether a value can be had together with something that is chosen in the other groups. It need not
 * fit all of it: two values that only come together would block each other. And the group that was
 * changed last offers all it has, like every group before the first change: two groups that rule
 * each other out would leave no way to the other's values.
 */
export function isOffered(
  { sku }: Product,
  chosen: Chosen,
  group: number,
  valueId: string,
  changed?: number,
): boolean {
  const isFree = changed === undefined || changed === group
  return sku
    .map(partsOf)
    .some(
      (parts) =>
        parts[group] === valueId &&
        (isFree || chosen.some((id, other) => other !== group && parts[other] === id)),
    )
}

/** Chooses a value. Earlier choices stay as far as they can be had together with it. */
export function chooseValue({ sku }: Product, chosen: Chosen, group: number, valueId: string) {
  let next: Chosen = chosen.map((_, at) => (at === group ? valueId : ''))
  chosen.forEach((id, at) => {
    if (at === group) return
    const kept = next.map((each, index) => (index === at ? id : each))
    if (sku.some((each) => fits(each, kept))) next = kept
  })
  return next
}

/** The options selected at first: those of the product's `sku_id`, or those found in `sku_name`. */
export function firstChosen(product: Product): Chosen {
  const { sku, sku_id, sku_name = '', base_attribute_format: groups } = product
  const named =
    sku.find(({ id }) => sameId(id, sku_id)) ??
    sku.find(({ name }) => sku_name && name === sku_name)
  if (named) return partsOf(named)
  return groups.map(({ value }) => {
    // "XL" holds "L", too: the longest title is meant.
    const [match] = value
      .filter(({ title }) => sku_name.includes(title))
      .sort((a, b) => b.title.length - a.title.length)
    return match ? String(match.base_spec_value_id) : ''
  })
}
