import { computed, ref, shallowRef } from 'vue'
import { productList } from '@/api/shop'
import { usePagedList } from '@/composables/usePagedList'
import type { Cate } from '@/features/category/types'
import type { ProductRow } from '@/features/product/types'
import { onPullDown, onReachBottom, storage, usePage } from '@/kit'
import { $http, type Answer, answerWith } from '@/utils/http'
import { $mRouter } from '@/utils/router'
import { settingsReady } from '@/utils/settings'
import { $mStore } from '@/utils/store'
import { asRecord, type Id } from '@/utils/values'
import { type HomePayload, readHomePayload } from './payload'

/** The payload as the server sends it. */
// biome-ignore lint/suspicious/noExplicitAny: `readHomePayload` reads it
export type HomeAnswer = Record<string, any>

export interface HomeLikeOptions {
  /** asks for the page's payload; a later page brings only more of `product_all` */
  load: (page: number, decorated: boolean) => Promise<Answer<HomeAnswer>>
  /** what a category's list asks for besides the category */
  productFields?: () => object
  /** where the search box leads besides the search's own record */
  searchFields?: object
  /** the header's tabs ahead of the categories; those below 0 are the page's own */
  tabs?: Cate[]
  /** a page that exists only as the server lays it out, whatever the site's setting */
  isLayoutOnly?: boolean
  /** what the last start left on the device, so that this one begins with it */
  cache?: {
    read: () => { data: HomeAnswer; version?: string } | undefined
    write: (data: HomeAnswer, version: string) => void
  }
}

/**
 * A page with the shop's header over a home area, which is drawn from one payload in the standard
 * form or as the server lays it out. A category of the header takes the home area's place; one of a
 * position menu inside the layout shows there.
 */
export function useHomeLike(options: HomeLikeOptions) {
  const { load, productFields = () => ({}), searchFields, isLayoutOnly = false, cache } = options
  const { tabs = [{ id: 0, title: '首页' }] } = options
  const page = usePage()

  const last = cache?.read()
  let opening = last
  /** the site's setting, which holds for as long as the page is open */
  const decorated = ref(last ? 'decorate' in last.data : $mStore.globalConfig.isOpenIndexDecoration)

  const payload = shallowRef<HomePayload>()
  const home = usePagedList<ProductRow, HomeAnswer>({
    reloadOn: 'never',
    moreOn: 'call',
    pullDown: false,
    async load(number) {
      if (opening) {
        const { data } = opening
        opening = undefined
        return answerWith(data)
      }
      const answer = await load(number, decorated.value && number === 1)
      await settingsReady
      return answer
    },
    rows: (data) => asRecord<HomeAnswer>(data).product_all,
    keep(data, number) {
      if (number > 1) return
      payload.value = readHomePayload(data)
      const { search } = payload.value
      storage.set('search', search)
      storage.set('hotSearchDefault', search.hot_search_default)
      if (data === last?.data) return
      const { decorate, ...standard } = data
      cache?.write(decorated.value ? data : standard, $mStore.globalConfig.storageVersion)
    },
  })

  /**
   * One round of requests: the payload is asked for in the form that the last start had while the
   * settings are on their way. A decorated answer holds the standard home, too.
   */
  async function start() {
    if (last) await home.reload()
    if (!last || decorated.value) home[last ? 'reload' : 'restart']()
    await settingsReady
    const { isOpenIndexDecoration, storageVersion } = $mStore.globalConfig
    const isWanted = isLayoutOnly || isOpenIndexDecoration
    const lacksLayout = isWanted && !decorated.value
    const isOutdated = last && !decorated.value && last.version !== storageVersion
    decorated.value = isWanted
    if (lacksLayout || isOutdated) home.reload()
  }
  start()

  /** the header's category; 0 for the home area */
  const currentCate = ref<Id>(0)
  /** the category of a position menu inside the layout */
  const currentMenuCate = ref<Id>(0)
  const shownCate = computed(() => currentCate.value || currentMenuCate.value)
  const products = usePagedList<ProductRow>({
    reloadOn: 'never',
    moreOn: 'call',
    pullDown: false,
    load: (number) =>
      $http.get(productList, { ...productFields(), cate_id: shownCate.value, page: number }),
  })

  /** the home area was left as it was while the shopper's area changed */
  let isStale = false
  async function reloadHome() {
    isStale = false
    await home.restart()
    // What one area offers must not stand under the name of another.
    if (home.error.value) payload.value = undefined
  }
  function reloadProducts() {
    products.rows.value = []
    if (Number(shownCate.value) > 0) products.restart()
  }

  onPullDown(async () => {
    await Promise.all([
      !currentCate.value && home.reload(),
      Number(shownCate.value) > 0 && products.reload(),
    ])
  })
  onReachBottom(() => {
    if (Number(shownCate.value) > 0) products.more()
    // The layout has no list of all products.
    else if (!shownCate.value && !isDecorated.value) home.more()
  })

  const isDecorated = computed(() => decorated.value && !!payload.value?.blocks.length)

  return {
    payload,
    decorated,
    /** drawn as the server lays it out */
    isDecorated,
    /** the first block's settings style the whole page */
    globalStyle: computed(() => (isDecorated.value && payload.value?.blocks[0].props) || {}),
    categoryList: computed(() => {
      const cates = payload.value?.cates ?? []
      return $mStore.globalConfig.isOpenIndexCate && cates.length ? [...tabs, ...cates] : []
    }),
    hotSearchDefault: computed(() => payload.value?.search.hot_search_default || '请输入关键字'),
    /** all products of the home area */
    home,
    /** the products of the category in view */
    products,
    currentCate,
    currentMenuCate,

    /** Shows a category of the header in place of the home area; 0 leads back. */
    tabClick({ id }: { id: Id }) {
      currentCate.value = id
      page.scrollTo(0, false)
      reloadProducts()
      if (!id && isStale) reloadHome()
    },
    tabPositionMenuClick({ id }: { id: Id }) {
      currentMenuCate.value = id
      reloadProducts()
    },
    /** The shopper's area changed: all that is shown, and then what is not, is asked for anew. */
    reload() {
      page.scrollTo(0)
      if (currentCate.value) isStale = true
      else reloadHome()
      reloadProducts()
    },
    retry: reloadHome,
    navToSearch() {
      const data = payload.value?.search ?? {}
      $mRouter.push({ route: '/pages/public/search/search', query: { ...searchFields, data } })
    },
  }
}

export type HomeLike = ReturnType<typeof useHomeLike>
