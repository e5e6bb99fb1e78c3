/*
 * Translates between a profile record with the server's options and what the editor's controls
 * show. Choices and regions are read out of the record in one shape, and a selection goes back as
 * a small set of fields to merge into it. The functions return new objects and leave the given
 * record unchanged.
 */
import type { RegionValue } from '@/components/qv-pick-regions/useRegion'
import { asList, asRecord, type Id, isEmptyRecord, isOne, type Num, sameId } from '@/utils/values'
import type { ColumnOption, Mode, Profile, ProfileAnswer, ProfileOptions } from '../types'
import type { ProfileRow } from './rows'

const sideOf = (mode: Mode) => (mode === 2 ? 'target' : 'self')

export function isVisable({ optional, column }: ProfileRow, mode: Mode, { hide }: ProfileOptions) {
  const hidden = hide?.[sideOf(mode)]
  return !optional || (!!hidden && !hidden.includes(column))
}

/** Whether others can see a field. It is "fixed" if the owner cannot change that. */
export function visibilityOf({ data }: Profile, column: string) {
  const open = data?.open?.self ?? {}
  if (!(column in open)) return 'fixed'
  return isOne(open[column]) ? 'open' : 'closed'
}

/**
 * Copies every level down to `self`, because a shallow merge replaces `data` as a whole. An open
 * column becomes 0; a closed or absent one becomes 1.
 */
export function toggled(record: Profile, column: string): Profile {
  const { data } = record
  const self = { ...data?.open?.self, [column]: visibilityOf(record, column) === 'open' ? 0 : 1 }
  return { data: { ...data, open: { ...data?.open, self } } }
}

/**
 * A missing `agree`, or one sent as an array, counts as not agreed.
 */
export const hasAgreed = ({ data }: Profile, field: string) =>
  !!data?.agree && !Array.isArray(data.agree) && !sameId(data.agree[field], 0)

export const answered = ({ data }: Profile, field: string, confirm: 0 | 1): Profile => ({
  data: { ...data, agree: { ...asRecord<Record<string, Num>>(data?.agree), [field]: confirm } },
})

/**
 * The options of a field and the selection, which is one value, several values, or the two ends of
 * a range.
 */
export interface Choice {
  column: string
  mode: Mode
  kind: 'single' | 'multi' | 'double'
  items: ColumnOption[]
  chosen: Num[]
}

export function choiceOf(
  { config, options = {} }: ProfileAnswer,
  mode: Mode,
  record: Profile,
  column: string,
  /** also offers the default for criteria with several choices */
  defaultInLists = false,
): Choice {
  const items = asList<ColumnOption>(config?.[column])
  // Brings a single value, a list or nothing into one list. Empty strings are dropped, but 0
  // stays.
  const held = (name: string) => [record[name] ?? ''].flat().filter((it) => it !== '') as Num[]
  if (mode === 2 && options.double?.[column]?.is === 1 && items.length) {
    const [bounds] = items
    // An end that isn't stored takes the option's limit. With limits 18 and 60 and only 25 stored,
    // the range is 25 to 60.
    const [low = bounds.value] = held(column)
    const [high = bounds.value_max ?? low] = held(`${column}_max`)
    return { column, mode, kind: 'double', items: [bounds], chosen: [low, high] }
  }
  // Mode 3 is always a single choice, even if the server lists the column as multiple.
  const isMulti = mode !== 3 && !!options.multi?.[sideOf(mode)]?.includes(column)
  const any = mode === 2 && !isEmptyRecord(options.default) ? options.default : undefined
  const offersAny = !isMulti || defaultInLists
  return {
    column,
    mode,
    kind: isMulti ? 'multi' : 'single',
    items: any && offersAny ? [any, ...items] : items,
    // A matchmaker can set the default, which a single could not deselect here.
    chosen: held(column).filter((it) => offersAny || !sameId(it, any?.value)),
  }
}

export const optionText = ({ value, unit }: ColumnOption) => `${value}${unit ?? ''}`

/** The record's fields for a selection. */
export function chosenFields({ column, mode, kind, items, chosen }: Choice): Profile {
  if (kind === 'multi') return { [column]: chosen }
  const [value, high] = chosen
  // The unit follows the upper end only: 160 and 175 with the unit "cm" give "160-175cm".
  if (kind === 'double')
    return {
      [column]: value,
      [`${column}_max`]: high,
      [`${column}_text`]: `${value}-${optionText({ ...items[0], value: high })}`,
    }
  const option = items.find((each) => each.value === value)
  return {
    [column]: String(value),
    ...(mode !== 2 && option?.unit && { [`${column}_text`]: optionText(option) }),
  }
}

const REGION_IDS = ['province_id', 'city_id', 'area_id'] as const
/**
 * One record can hold two regions. The prefix keeps the residence's ids from overwriting the other
 * region's.
 */
const idField = (column: string, id: string) =>
  column === 'resident_address' ? `resident_${id}` : id

export const regionOf = (record: Profile, column: string): RegionValue => ({
  ...Object.fromEntries(REGION_IDS.map((id) => [id, record[idField(column, id)] as Id])),
  pca_string: String(record[column] ?? ''),
})

/**
 * The inverse of `regionOf`: the same `idField` mapping puts the ids back under the names they
 * were read from.
 */
export const regionFields = (region: RegionValue, column: string): Profile => ({
  ...Object.fromEntries(REGION_IDS.map((id) => [idField(column, id), region[id]])),
  [column]: region.pca_string,
})
