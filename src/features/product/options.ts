import { sameId } from '@/utils/values'
import type { Product, Sku } from './types'

/**
 * The id of the chosen value in each option group, in the groups' order, or '' if none is chosen.
 */
export type Chosen = readonly string[]

const partsOf = (sku: Sku) => (sku.data ? sku.data.split('-') : [])

const fits = (sku: Sku, chosen: Chosen) =>
  partsOf(sku).every((id, group) => !chosen[group] || chosen[group] === id)

/** The SKU with exactly these values, or undefined if a group has no value yet. */
export const findSku = ({ sku }: Product, chosen: Chosen): Sku | undefined =>
  sku.find(({ data }) => data === chosen.join('-'))

/**
 * Whether an option value can be tapped. It must be available together with a chosen value of at
 * least one other group. Requiring all of them would make some combinations unreachable. All values
 * of the group that was changed last are offered, and so are all values before the first change,
 * because values that exclude each other would otherwise block the way.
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

/** Chooses a value. Earlier choices are kept if a SKU combines them with it. */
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
    // "XL" also contains "L", so use the longest matching title.
    const [match] = value
      .filter(({ title }) => sku_name.includes(title))
      .sort((a, b) => b.title.length - a.title.length)
    return match ? String(match.base_spec_value_id) : ''
  })
}
