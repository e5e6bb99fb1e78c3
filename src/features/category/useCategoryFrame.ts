import { computed, ref, shallowRef } from 'vue'
import { askAdverts } from '@/composables/askAdverts'
import { usePagedList } from '@/composables/usePagedList'
import type { ProductRow } from '@/features/product/types'
import { useSort } from '@/features/product/useSort'
import { onReachBottom, onShow, storage, usePageShown } from '@/kit'
import { $mRouter, asList, type Id, sameId } from '@/utils'
import type { Answer } from '@/utils/http'
import type { Advert } from '@/utils/links'
import { holds } from './tree'
import type { Cate } from './types'

/** The layouts that the server can choose for categories. */
const LAYOUTS = [
  'one_cover',
  'one_two_cover',
  'one_two_text',
  'one_two_three_cover',
  'one_two_three_text',
  'one_product',
  'one_two_product',
] as const
export type CateLayout = (typeof LAYOUTS)[number]

/** The response to a request for categories. */
export interface CateAnswer {
  /** `type2` is the layout of the pages that list all categories */
  config?: { type?: CateLayout; type2?: CateLayout }
  list?: Cate[]
}

/** The request parameters for sorting and paging rows. */
export interface RowFields {
  total_sales?: string
  price?: string
  page: number
}

export interface CategoryFrameOptions<Data, Cates extends CateAnswer> {
  loadCates: () => Promise<Answer<Cates>>
  layoutKey?: 'type' | 'type2'
  /** always lists rows, even if the response names a layout without them */
  rowsOnly?: boolean
  /** shows the subcategories in every layout, even if the category has rows of its own */
  offersSeconds?: boolean
  /** receives the response before rows are requested, for its other fields */
  keepCates?: (data: Cates) => void
  /** reads the categories from the response; the default is `rowsOf` */
  cates?: (data: Cates) => Cate[]
  /** requests the rows, which two of the layouts show beside the categories */
  loadRows: (cateId: Id, fields: RowFields) => Promise<Answer<Data>>
  /** additional request parameters for rows, read on each restart */
  rowQuery?: () => object
  /** receives each response with rows, for its other fields */
  keepRows?: (data: Data, page: number) => void
  /** the parameters for the product list that a category opens; the default is `cate_id` */
  listFields?: (cateId: Id) => object
  /**
   * the request parameters for the advert above a category's content; without them there is none
   */
  advert?: object
  /** also shows the advert above rows */
  advertOverRows?: boolean
  /** the initially selected category of any level; the default is the first one */
  ccid?: Id
  /**
   * "stored" selects the category that another page has stored, "none" loads no rows before a tap
   */
  opening?: 'stored' | 'none'
  /** opens the product list of a stored category whose products cannot be shown here */
  listsOthers?: boolean
}

const listsRows = (layout?: string | null) => !!layout?.endsWith('product')

/**
 * A column of categories, and the subcategories or rows of the selected one. Outdated responses for
 * an earlier selection are ignored.
 */
export function useCategoryFrame<
  Row = ProductRow,
  Data = Row[],
  Cates extends CateAnswer = CateAnswer,
>(options: CategoryFrameOptions<Data, Cates>) {
  const isInView = usePageShown()
  const { layoutKey = 'type', listFields = (cate_id: Id) => ({ cate_id }), opening } = options

  /** the complete response, for pages that show more of it */
  const answer = shallowRef<Cates>()
  const styleCateType = computed(() => {
    const named = LAYOUTS.find((layout) => layout === answer.value?.config?.[layoutKey])
    if (options.rowsOnly && !listsRows(named)) return 'one_product'
    // Without a layout in the response, the categories would not show at all.
    return named ?? 'one_two_three_cover'
  })
  const hasRows = computed(() => listsRows(styleCateType.value))

  const showCategoryIndex = ref(0)
  /** the category whose rows are requested: the selected one or a subcategory */
  const currentCateId = ref<Id>()

  const cateTop = shallowRef<Advert>()
  const showsAdvert = (layout?: CateLayout) =>
    listsRows(layout) ? options.advertOverRows : layout !== 'one_cover'

  const cates = usePagedList<Cate, Cates>({
    async load() {
      const advert = options.advert && askAdverts('cate_top', options.advert)
      const loaded = await options.loadCates()
      cateTop.value = showsAdvert(loaded.data?.config?.[layoutKey])
        ? (await advert?.())?.[0]
        : undefined
      return loaded
    },
    rows: options.cates,
    size: Infinity,
    moreOn: 'call',
    pullDown: false,
    keep(data) {
      answer.value = data
      options.keepCates?.(data)
      open()
    },
  })
  const categoryList = cates.rows

  const sort = useSort(['asc', 'desc'])
  const products = usePagedList<Row, Data>({
    load: (page, query) =>
      options.loadRows(currentCateId.value ?? '', { ...query, ...sort.sortFields.value, page }),
    query: options.rowQuery,
    keep: options.keepRows,
    reloadOn: 'never',
    pullDown: false,
    // A list that loads at the bottom by itself also scrolls a restarted page to its top, above
    // whatever stands over the frame.
    moreOn: 'call',
  })
  onReachBottom(products.more)

  function show(index: number, cateId: Id) {
    showCategoryIndex.value = index
    currentCateId.value = cateId
    if (hasRows.value) products.restart()
  }
  const opensSecond = () => styleCateType.value === 'one_two_product'
  const secondOf = (index: number) =>
    opensSecond() || options.offersSeconds ? asList<Cate>(categoryList.value[index]?.child) : []
  const showTop = (index: number) =>
    show(index, ((opensSecond() && secondOf(index)[0]) || categoryList.value[index]).id)

  const topOf = (id?: Id) =>
    id === undefined ? -1 : categoryList.value.findIndex((cate) => holds(cate, id))

  const navToCate = (cateId: Id) =>
    $mRouter.push({ route: '/pages/product/list', query: listFields(cateId) })

  /** Opens the category (of any level) whose id another page has stored, and removes the id. */
  function showStored(): boolean {
    const id = storage.get<Id>('indexToCateId')
    if (id === undefined || !categoryList.value.length) return false
    storage.remove('indexToCateId')
    const index = topOf(id)
    if (options.listsOthers && isInView.value && (index < 0 || !hasRows.value)) navToCate(id)
    if (index < 0) return false
    sort.sortBy('')
    if (sameId(categoryList.value[index].id, id)) showTop(index)
    else show(index, id)
    return true
  }
  // While the categories of another area are loading, `open` does this when they arrive.
  if (opening === 'stored') onShow(() => void (cates.loading.value || showStored()))

  function open() {
    if (!categoryList.value.length || (opening === 'stored' && showStored())) return
    // A reload after a sign-in keeps the selected category.
    const kept = topOf(currentCateId.value)
    showCategoryIndex.value = Math.max(0, kept)
    if (kept >= 0) return
    const { ccid } = options
    const linked = topOf(ccid)
    if (ccid && linked >= 0) show(linked, ccid)
    else if (opening !== 'none') showTop(0)
  }

  function showCategory(index: number) {
    sort.sortBy('')
    showTop(index)
  }

  return {
    answer,
    cates,
    categoryList,
    styleCateType,
    hasRows,
    showCategoryIndex,
    currentCateId,
    currentSecondCategoryList: computed(() =>
      currentCateId.value === undefined ? [] : secondOf(showCategoryIndex.value),
    ),
    cateTop,
    products,
    sort,

    showCategory,
    /** Reloads the first category with the current sorting. */
    showFirst: () => categoryList.value.length && showTop(0),
    /** Shows the rows of a subcategory. */
    showSecondCategory(cateId: Id) {
      sort.sortBy('')
      show(showCategoryIndex.value, cateId)
    },
    handleOrderByChange(field: 'total_sales' | 'price') {
      if (!products.rows.value.length) return
      sort.step(field)
      products.restart()
    },
    navToCate,
    /** Reloads the categories and selects the first. Call it when their query has changed. */
    reload() {
      currentCateId.value = undefined
      cates.restart()
    },
  }
}

export type CategoryFrameState<Row> = Omit<
  ReturnType<typeof useCategoryFrame<Row, unknown>>,
  'answer'
>
