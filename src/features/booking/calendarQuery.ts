import type { Id, Num } from '@/utils'
import { dayBounds } from '@/utils'
import type { Venue } from './types'

/** The fields of the advanced search. */
export interface Search {
  /** the keyword */
  location: string
  date: string
  endDate: string
  source_id: Id
  source_name: string
  business_type: Id
  business_type_name: string
  cate: string
  status: Num
  location_status: Num
  is_edited: Num
}

export const blankSearch = (): Search => ({
  location: '',
  date: '',
  endDate: '',
  source_id: '',
  source_name: '',
  business_type: '',
  business_type_name: '',
  cate: '不限',
  status: -1,
  location_status: -1,
  is_edited: 0,
})

/**
 * The rows that a calendar list shows. A search takes precedence over a month, and a month over a
 * day.
 */
export interface Scope {
  /** "2024-03-09"; stays selected during a month or search, and is empty after "查看所有" */
  day: string
  /** "2024-3" */
  month?: string
  search?: Search
}

const searchQuery = (search: Search) => ({
  start_time: '',
  end_time: '',
  displayMode: 'search',
  location: search.location,
  cate: search.cate,
  date: search.date,
  endDate: search.endDate,
  source: search.source_name,
  status: search.status,
  locStatus: search.location_status,
  edited: search.is_edited,
  business_type: search.business_type_name,
})

export const scopeQuery = ({ day, month, search }: Scope) => ({
  ...(day && { ...dayBounds(day), searchType: 'day' }),
  ...(month && { searchType: 'month', searchMonth: month }),
  ...(search && searchQuery(search)),
})

/** The shop and book by which a list is filtered. The book always belongs to the shop. */
export interface Narrowing {
  merchant?: Venue
  book?: Venue
}

const isShop = ({ merchant }: Narrowing, id: Id) => String(merchant?.id) === String(id)

export const toMerchant = (now: Narrowing, merchant: Venue): Narrowing => ({
  merchant,
  book: isShop(now, merchant.id) ? now.book : undefined,
})

export const toBook = (now: Narrowing, book: Venue, merchantId: Id): Narrowing => ({
  merchant: isShop(now, merchantId) ? now.merchant : undefined,
  book,
})

export const narrowingQuery = ({ merchant, book }: Narrowing) => ({
  book_id: book?.id ?? '',
  merchant_id: merchant?.id ?? '',
})
