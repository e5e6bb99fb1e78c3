import { ref, shallowRef } from 'vue'
import type { Cate } from '@/features/category/types'
import { useCategoryFrame } from '@/features/category/useCategoryFrame'
import type { Unit } from '@/features/stockSheet/types'
import { onPullDown, useQuery } from '@/kit'
import { $http, isEmptyRecord, type Num, rowsOf } from '@/utils'
import type { CatalogueAnswer, RowsAnswer } from './types'

export interface ItemBrowserOptions<Data, Cates> {
  /** the endpoints for the categories and for the rows */
  urls: () => [cates: string, rows: string]
  /** additional request parameters for the categories */
  cateFields: () => object
  rowFields: (page: number) => object
  /**
   * adds the page's query to the requests for categories and rows, where it wins: a page that was
   * opened for another `display` lists what that one has
   */
  forwardsQuery?: boolean
  /** always lists rows, even if the server's layout has none, and shows no advert */
  rowsOnly?: boolean
  /** shows the subcategories in every layout */
  offersSeconds?: boolean
  /** pulling down reloads the selected category instead of searching all of them */
  pullKeepsCate?: boolean
  keepCates?: (data: Cates) => void
  keepRows?: (data: Data) => void
}

/** A category that contains all search results. */
const searchCate: Cate = { id: '', title: '搜索结果', child: [] }

/**
 * A shop's catalogue with categories and a search field. Initially it shows the shop in the query's
 * `mchid`.
 */
export function useItemBrowser<
  Row,
  Data extends RowsAnswer<Row> = RowsAnswer<Row>,
  Cates extends CatalogueAnswer = CatalogueAnswer,
>(options: ItemBrowserOptions<Data, Cates>) {
  const query = useQuery<{ mchid: string }>()
  const link = options.forwardsQuery ? query : {}

  const mid = ref(query.mchid || '0')
  const merchants = shallowRef<Unit[]>([])
  const keyWord = ref('')
  const totalCount = ref<Num>()
  const rights = shallowRef<Cates['options']>()

  const frame = useCategoryFrame<Row, Data, Cates>({
    loadCates: () =>
      $http.get(options.urls()[0], { merchant_id: mid.value, ...options.cateFields(), ...link }),
    cates: (data) => [searchCate, ...rowsOf<Cate>(data)],
    keepCates(data) {
      mid.value = String(data.merchant_id || mid.value)
      merchants.value = data.merchants ?? merchants.value
      if (!isEmptyRecord(data.options)) rights.value = data.options
      options.keepCates?.(data)
      // The available types and a saved sheet are part of the response with rows, so request it
      // even if the layout shows none.
      if (!frame.hasRows.value) frame.products.restart()
    },
    rowQuery: () => ({ keyword: keyWord.value.trim(), merchant_id: mid.value }),
    loadRows: (cate_id, { page, ...fields }) =>
      $http.get(options.urls()[1], {
        cate_id,
        ...fields,
        ...options.rowFields(page),
        ...link,
        page,
      }),
    keepRows(data) {
      totalCount.value = data.options?.totalCount
      options.keepRows?.(data)
    },
    rowsOnly: options.rowsOnly,
    offersSeconds: options.offersSeconds,
    advert: options.rowsOnly ? undefined : {},
    opening: 'stored',
  })

  const toSearch = () => frame.showFirst()
  onPullDown(() => {
    if (!frame.categoryList.value.length) return frame.reload()
    return options.pullKeepsCate ? frame.products.restart() : toSearch()
  })

  return {
    frame,
    mid,
    merchants,
    keyWord,
    totalCount,
    /** The member's rights on this page. The response for another unit may come without them. */
    rights,
    toSearch,
    onMerchantChange(next: string) {
      mid.value = next
      frame.reload()
    },
  }
}
