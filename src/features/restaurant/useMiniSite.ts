import { computed } from 'vue'
import { loadAside, useRecord, useShare, useTitle } from '@/composables'
import { openLoc } from '@/features/shop/shop'
import { withQuery } from '@/kit'
import { callPhone } from '@/kit/device/phone'
import { $http } from '@/utils'
import type { Route } from '@/utils/router'
import type { SiteAnswer } from './types'

export interface MiniSiteOptions<T> {
  url: string
  query: object
  /** the route of the page that a shared link opens */
  shared: Route
  /** the title of the shared link; the default is `pageTitle` in the record's share data */
  title?: (record: T) => string | undefined
}

/**
 * A page of a restaurant's own small site, with its record, its title, and buttons for sharing,
 * navigation and calling.
 */
export function useMiniSite<T extends SiteAnswer>(options: MiniSiteOptions<T>) {
  const { url, query, shared, title = ({ share }: T) => share?.pageTitle } = options
  const answer = useRecord<T>({ load: () => $http.get(url, query), reloadOn: 'never' })
  const waits = loadAside(answer.reload)
  const { record } = answer
  const merchant = computed(() => record.value?.merchant)

  useTitle(() => record.value && title(record.value))

  const { share } = useShare(() => {
    if (!record.value) return undefined
    const { title, disc, logo } = record.value.share ?? {}
    return {
      title: title || `欢迎来到${merchant.value?.title ?? ''}`,
      summary: disc?.slice(0, 300),
      picture: logo,
      link: withQuery(shared.route, shared.query),
    }
  })

  return {
    answer,
    /** true for a moment only, even if the record takes longer */
    waits,
    share,
    openLoc: () => merchant.value && openLoc(merchant.value),
    callto: () => callPhone(merchant.value?.mobile),
  }
}

export type MiniSiteState<T extends SiteAnswer> = ReturnType<typeof useMiniSite<T>>
