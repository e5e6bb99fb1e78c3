import type { Route } from '@/utils/router'
import { asList, type Id } from '@/utils/values'
import { type Choice, choicesOf, minuteChoices, type Offered } from './choices'

/** The kinds with "_all" serve search forms. */
export type DictionaryKind =
  | 'hour'
  | 'order'
  | 'customer_source'
  | 'customer_source_all'
  | 'business_type'
  | 'business_type_all'
  | 'salesman'

/** What a form asks of the dictionary picker, and where the choice must go. */
export interface DictionaryQuery {
  /** "hour" when left out */
  data_type?: DictionaryKind
  book_id?: Id
  merchant_id?: Id
  /** the key that the form holds now */
  selected?: Id
  /** "pc": into the record beside the list (`pcModel`); lengths go by `back` instead */
  version?: 'pc'
  /** the record that takes a length as its `duration` */
  back?: 'model' | 'pcModel'
  /** the post for which somebody of the staff is chosen */
  target?: 'salesman' | 'salesman2' | 'waiter'
  /** said by the form of group orders */
  mode?: 'erp'
}

/** The picker of lengths, customer sources, business types and staff. */
export const dictionaryRoute = (query: DictionaryQuery): Route => ({
  route: '/pages/merchant/books/hour',
  query,
})

/** The names in the page below that take a choice's label and key. */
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
