import type { Route } from '@/utils/router'
import { asList, type Id } from '@/utils/values'
import { type Choice, choicesOf, minuteChoices, type Offered } from './choices'

/** The kinds with "_all" are for search forms. */
export type DictionaryKind =
  | 'hour'
  | 'order'
  | 'customer_source'
  | 'customer_source_all'
  | 'business_type'
  | 'business_type_all'
  | 'salesman'

/**
 * The query of the dictionary picker, which selects the options and where the choice is returned.
 */
export interface DictionaryQuery {
  /** the default is "hour" */
  data_type?: DictionaryKind
  book_id?: Id
  merchant_id?: Id
  /** the key that is currently selected */
  selected?: Id
  /**
   * "pc": returns the choice to the editor beside a list (`pcModel`); for durations, `back` does
   * that
   */
  version?: 'pc'
  /** the record that receives a duration */
  back?: 'model' | 'pcModel'
  /** the job for which an employee is chosen */
  target?: 'salesman' | 'salesman2' | 'waiter'
  /** set by the form for group orders */
  mode?: 'erp'
}

/** The route of the picker for durations, customer sources, business types and staff. */
export const dictionaryRoute = (query: DictionaryQuery): Route => ({
  route: '/pages/merchant/books/hour',
  query,
})

/** The fields on the page below that receive the label and the key of the choice. */
export function dictionaryFields(query: DictionaryQuery): [label: string, key: string] {
  const { data_type: kind, version, back, target } = query
  const record = version === 'pc' && !kind?.endsWith('_all') ? 'pcModel' : 'model'
  switch (kind) {
    case 'customer_source':
    case 'customer_source_all':
      return [`${record}.source_name`, `${record}.source_id`]
    case 'business_type':
    case 'business_type_all':
      return [`${record}.business_type_name`, `${record}.business_type`]
    case 'salesman': {
      const post = target === 'waiter' || target === 'salesman2' ? target : 'salesman'
      return [`${record}.${post}_name`, `${record}.${post}_id`]
    }
    default: {
      const isDuration = kind !== 'order' && (back === 'model' || back === 'pcModel')
      return ['selectHour', isDuration ? `${back}.duration` : 'modelData.unit']
    }
  }
}

export interface StaffChoice {
  id: Id
  merchant_id: Id
  member_id: Id
  name: string
}

export function dictionaryChoices(kind: DictionaryKind, model: Offered | StaffChoice[]): Choice[] {
  if (kind !== 'salesman') return (kind === 'order' ? minuteChoices : choicesOf)(model as Offered)
  return asList<StaffChoice>(model).map(({ id, merchant_id, member_id, name }) => ({
    key: String(member_id),
    label: name,
    tag: `ID${id}MCH${merchant_id}M${member_id}`,
  }))
}
