import { withQuery } from '@/kit'
import { asRecord, type Id, int } from '@/utils/values'

/** The platform's search suggestions. A list that is missing is not shown. */
export interface SearchRecord {
  hot_search_default?: string
  hot_search_list?: string[]
  hot_merchant_list?: HotEntry[]
  hot_dating_store_list?: HotEntry[]
  hot_matchmaker_list?: HotEntry[]
}

/** Leaves out what is empty, and a text in place of a list. */
export const readSearch = (record: unknown): SearchRecord =>
  Object.fromEntries(
    Object.entries(asRecord(record)).filter(([field, value]) =>
      field.endsWith('_list') ? Array.isArray(value) : value,
    ),
  )

export interface HotEntry {
  /** depending on `type` and the list, the id of a record or category, a query or a route */
  id: Id
  title?: string
  type: Id
}

const PRODUCTS = '/pages/product/list'
const DATING = '/pages/dating/merchant'

/** The lists of shops and people, with the page that an entry opens. */
export const HOT_LISTS: {
  title: string
  field: 'hot_merchant_list' | 'hot_dating_store_list' | 'hot_matchmaker_list'
  route: (entry: HotEntry) => string
}[] = [
  {
    title: '热门商家',
    field: 'hot_merchant_list',
    route({ id, title, type }) {
      if (int(type) === 1) return withQuery('/pages/store/index', { mchid: id })
      const asked = int(type) === 2 ? { keyword: '', m_cate_id: id } : { keyword: title }
      return withQuery(PRODUCTS, { ...asked, isMerchantShow: 1 })
    },
  },
  {
    title: '热门相亲实体店',
    field: 'hot_dating_store_list',
    route({ id, type }) {
      if (int(type) === 1) return withQuery('/pages/dating/store', { mchid: id })
      return int(type) === 2 ? `${DATING}?${id}` : String(id)
    },
  },
  {
    title: '热门红娘',
    field: 'hot_matchmaker_list',
    route({ id, type }) {
      if (int(type) === 1) return withQuery('/pages/dating/matchmaker', { id })
      return int(type) === 2 ? `${DATING}?tags=matchmaker&${id}` : String(id)
    },
  },
]
