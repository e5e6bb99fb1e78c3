import { computed, ref, shallowRef } from 'vue'
import { usePagedList } from '@/composables/usePagedList'
import type { ProductRow } from '@/features/product/types'
import { storage } from '@/kit'
import { type Answer, answerWith } from '@/utils/http'
import { settingsAnswered, settingsReady } from '@/utils/settings'
import { $mStore } from '@/utils/store'
import { asRecord } from '@/utils/values'
import { type HomeAnswer, readHomePayload } from './payload'

/** The payload of the last start, which is shown until a new one has loaded. */
export interface HomeCache {
  read: () => { data: HomeAnswer; version?: string } | undefined
  write: (data: HomeAnswer, version: string) => void
}

export interface HomeAreaOptions {
  /** Requests the payload. Later pages hold only more rows of `product_all`. */
  load: (page: number, decorated: boolean) => Promise<Answer<HomeAnswer>>
  /** The page always uses the server's layout, whatever the site's setting is. */
  isLayoutOnly?: boolean
  cache?: HomeCache
}

/** The home area, rendered in the standard layout or in the server's. */
export function useHomeArea({ load, isLayoutOnly = false, cache }: HomeAreaOptions) {
  const wantsLayout = () => isLayoutOnly || $mStore.globalConfig.isOpenIndexDecoration
  const last = cache?.read()
  let opening = last
  /**
   * Whether the payload is requested with the server's layout. That follows the last start until the
   * settings have loaded.
   */
  const asksForLayout = ref(last ? 'decorate' in last.data : wantsLayout())

  const answer = shallowRef<HomeAnswer>()
  const payload = computed(() => answer.value && readHomePayload(answer.value))
  const isDecorated = computed(() => asksForLayout.value && !!payload.value?.blocks.length)

  /**
   * The token of the request for the payload. If another member has signed in since, it is not
   * stored.
   */
  let asker = ''
  const allProducts = usePagedList<ProductRow, HomeAnswer>({
    reloadOn: 'never',
    moreOn: 'call',
    pullDown: false,
    async load(page) {
      if (opening) {
        const { data } = opening
        opening = undefined
        return answerWith(data)
      }
      asker = $mStore.accessToken
      const loaded = await load(page, asksForLayout.value && page === 1)
      await settingsReady
      return loaded
    },
    rows: (data) => asRecord<HomeAnswer>(data).product_all,
    keep: (data, page) => page === 1 && take(asRecord<HomeAnswer>(data)),
  })

  function take(data: HomeAnswer) {
    answer.value = data
    storage.set('search', payload.value?.search)
    storage.set('hotSearchDefault', payload.value?.search.hot_search_default)
    if (data === last?.data || asker !== $mStore.accessToken) return
    const { decorate, ...standard } = data
    cache?.write(asksForLayout.value ? data : standard, $mStore.globalConfig.storageVersion)
  }

  /**
   * While the settings load, the payload is requested in the layout of the last start, which saves
   * a round trip. If the settings turn out to be different, it is requested again.
   */
  async function start() {
    if (last) await allProducts.reload()
    if (!last || asksForLayout.value) allProducts[last ? 'reload' : 'restart']()
    // If the settings failed to load, keep the current layout.
    if (!(await settingsAnswered)) return
    const { storageVersion } = $mStore.globalConfig
    const isOtherForm = wantsLayout() !== asksForLayout.value
    const isOutdated = last && !asksForLayout.value && last.version !== storageVersion
    asksForLayout.value = wantsLayout()
    if (isOtherForm || isOutdated) allProducts.reload()
  }
  start()

  return {
    /** The raw response for page 1, for fields that `payload` leaves out. */
    answer,
    payload,
    asksForLayout,
    /** whether the server's layout is shown */
    isDecorated,
    /** the first block's settings, which also style the whole page */
    globalStyle: computed(() => (isDecorated.value && payload.value?.blocks[0].props) || {}),
    /**
     * the list of all products; its `loading` and `error` also apply to the payload, which is part
     * of its first page
     */
    allProducts,
    /** Reloads for another area. After a failure the old area's offers are removed, not kept. */
    async replace() {
      await allProducts.restart()
      if (allProducts.error.value) answer.value = undefined
    },
  }
}
