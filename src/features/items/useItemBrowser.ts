import { computed, ref, shallowRef } from 'vue'
import type { Cate } from '@/features/category/types'
import { useCategoryFrame } from '@/features/category/useCategoryFrame'
import type { Unit } from '@/features/stockSheet/types'
import { onPullDown, useQuery } from '@/kit'
import { $http, asList, type Num } from '@/utils'
import type { CatalogueAnswer, RowsAnswer } from './types'

export interface ItemBrowserOptions<Data, Cates> {
  /** the addresses of the categories and of the rows */
  urls: () => [cates: string, rows: string]
  /** what is asked besides the shop, the category, the word and the order */
  cateFields: () => object
  rowFields: (page: number) => object
  /** the page's query travels with every request, and outweighs the fields for rows */
  forwardsQuery?: boolean
  /** rows are listed whatever layout the server names, and no advert is shown */
  rowsOnly?: boolean
  /** the categories below the chosen one are offered in every layout */
  offersSeconds?: boolean
  /** pulling the page down stays in the category, in place of searching all */
  pullKeepsCate?: boolean
  keepCates?: (data: Cates) => void
  keepRows?: (data: Data) => void
}

/** Holds all rows that match the word. */
const searchCate: Cate = { id: '', title: '搜索结果', child: [] }

/** A shop's catalogue by categories and by a search word. The shop is the query's `mchid` at first. */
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

  const frame = useCategoryFrame<Row, Data, Cates>({
    loadCates: () =>
      $http.get(options.urls()[0], { ...link, merchant_id: mid.value, ...options.cateFields() }),
    cates: ({ list }) => [searchCate, ...asList<Cate>(list)],
    keepCates(data) {
      mid.value = String(data.merchant_id ?? mid.value)
      merchants.value = data.merchants ?? merchants.value
      options.keepCates?.(data)
      // The types on offer and a saved sheet come with the rows, also where the layout lists none.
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
    rows: ({ models }) => asList<Row>(models),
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
    /** what the member may do here */
    rights: computed(() => frame.answer.value?.options),
    toSearch,
    onMerchantChange(next: string) {
      mid.value = next
      frame.reload()
    },
  }
}
