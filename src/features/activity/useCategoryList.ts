import { ref, shallowRef } from 'vue'
import { usePagedList } from '@/composables'
import { areaQuery, storedSplitArea, storeSplitArea } from '@/features/area/splitArea'
import { useAreaChoice } from '@/features/area/useAreaFilter'
import type { Chip, DatingShare } from '@/features/person/types'
import { useListShare } from '@/features/person/useListShare'
import { usePage, useQuery, withQuery } from '@/kit'

export interface CategoryOptions {
  cate?: { title?: string; name?: string }
  /** the filter chips of the list */
  btns?: Chip[]
}

interface CategoryListData<Row> {
  list: Row[]
  title?: string
  config?: CategoryOptions
  share?: DatingShare
}

interface Source {
  url: string
  /** additional request parameters; those of the category and the area take precedence */
  query?: () => object
  /** the link to share; by default this page with its category */
  link?: string
}

/** The request parameters for the category named in the page's query. */
export function useCategoryFields(otherwise: number) {
  const query = useQuery<{ cate_id: string; cateList_id: string; merchant_id: string }>()
  const cate_id = query.cate_id || otherwise
  return {
    merchant_id: query.merchant_id || undefined,
    cate_id,
    cateList_id: query.cateList_id || cate_id,
  }
}

/** The list of a category, filtered by the area in `splitArea.ts`. Render `<DatingBar>` with it. */
export function useCategoryList<Row>({ url, query, link }: Source) {
  const page = usePage()
  const fields = useCategoryFields(1)
  const { area } = useAreaChoice(storedSplitArea(), storeSplitArea, () => list.restart())

  const title = ref(useQuery<{ title: string }>().title ?? '')
  const options = shallowRef<CategoryOptions>({})
  const shareInfo = shallowRef<DatingShare>()

  const list = usePagedList<Row, CategoryListData<Row>>({
    url,
    query: () => ({ ...query?.(), ...fields, ...areaQuery(area.value) }),
    sameForAll: true,
    keep(data) {
      title.value = data.title || title.value
      options.value = data.config ?? options.value
      shareInfo.value = data.share ?? shareInfo.value
    },
  })

  const ownLink = withQuery(page.entry.path, { cate_id: fields.cate_id })
  return { list, title, options, shareInfo, share: useListShare(shareInfo, link ?? ownLink) }
}
