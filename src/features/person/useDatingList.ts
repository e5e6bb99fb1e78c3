import { computed, ref, shallowRef, watch } from 'vue'
import { type PagedListOptions, useGate, usePagedList } from '@/composables'
import { useAreaFilter } from '@/features/area/useAreaFilter'
import { usePage, usePageShown, useQuery } from '@/kit'
import { isOne } from '@/utils'
import { profileSaves } from './saves'
import type { DatingListData, Placing } from './types'
import { useListShare } from './useListShare'

/**
 * A list of singles or matchmakers. Render `<DatingBar>` and `<PlacingDialog>` with it. Its
 * requests include the page's whole query, the selected chip and the area. If singles can be placed
 * with a store, the page exposes `operation` for the store picker. With `cityName`, the list starts
 * with the place that the link names as `locationId`.
 */
export function useDatingList<Row, Data extends DatingListData>(
  source: PagedListOptions<Row, Data>,
  cityName?: string,
) {
  const params = useQuery<{ cate_id: string; cateList_id: string; type: string }>()
  const cate_id = params.cate_id || 1
  const cateList_id = params.cateList_id || cate_id
  let overruled = {}
  const { area } = useAreaFilter({
    cityName,
    onChange() {
      overruled = { locationId: undefined, cName: undefined }
      list.restart()
    },
  })
  const passGate = useGate()

  const modelType = ref(params.type || 'all')
  const options = shallowRef<NonNullable<DatingListData['config']>>({})
  const operation = ref<Placing>({})
  const shareInfo = shallowRef<DatingListData['share']>()

  const list = usePagedList<Row, Data>({
    ...source,
    query: () => ({
      ...params,
      ...overruled,
      cate_id,
      cateList_id,
      type: modelType.value,
      ...source.query?.(),
      ...area.value,
    }),
    keep(data, page) {
      options.value = data.config ?? options.value
      shareInfo.value = data.share ?? shareInfo.value
      // A late response must not replace the picked store while its confirmation is open.
      if (data.operation && !isOne(operation.value.confirm)) operation.value = data.operation
      source.keep?.(data, page)
      passGate(data.config?.back)
    },
  })

  // The chips stay in view above a long list, but the new rows begin at its top.
  const page = usePage()
  watch(list.loading, (isLoading) => isLoading && page.scrollTo(0, false))

  // A profile may have been edited on a page above. Its last save may finish only after the return.
  const isShown = usePageShown()
  let savesKnown = profileSaves.value
  watch([profileSaves, isShown], ([saves]) => {
    if (!isShown.value || saves === savesKnown) return
    savesKnown = saves
    list.reload()
  })

  const share = useListShare(shareInfo, '/pages/dating/single?getType=all')

  /** The chip "search" does not reload the list, because the user still has to type the keyword. */
  function changeModelType(value: string) {
    modelType.value = value
    if (value !== 'search') list.restart()
  }

  return {
    list,
    options,
    operation,
    modelType,
    changeModelType,
    /** opens the share panel; undefined if sharing is disabled */
    share: computed(() => (shareInfo.value?.switch === 1 ? share : undefined)),
  }
}
