import { computed } from 'vue'
import { articleDetail, courseOrder, singleDetail } from '@/api/content'
import { useBusy, useRecord, useResendGuard, useShare, useTitle } from '@/composables'
import { ORDERED } from '@/features/order/rules'
import { requireMember } from '@/features/signIn/requireMember'
import { onTitleButton, usePage, useQuery, withQuery } from '@/kit'
import { $http, $mRouter, $mStore, asRecord, int, isEmptyRecord } from '@/utils'
import type { ReaderKind } from './rules'
import type { ReadingAnswer, ReadingConfig } from './types'

/**
 * Loads, shares and sells the article named in the page's query. The server decides how much of it
 * the member gets.
 */
export function useReading(kind: ReaderKind) {
  const page = usePage()
  const query = useQuery<{ id: string; promo_code: string }>()
  const promo_code = query.promo_code || undefined

  const answer = useRecord({
    // our choice: the token goes in the header only, and the course page reads `articleDetail` too.
    load: () =>
      $http.get<ReadingAnswer>(kind === 'single' ? singleDetail : articleDetail, {
        id: query.id,
        promo_code,
      }),
    // The member may have paid in the meantime.
    reloadOn: 'show',
  })
  const model = computed(() => {
    const came = answer.record.value?.model
    return isEmptyRecord(came) ? undefined : came
  })
  const config = computed(() => asRecord<ReadingConfig>(answer.record.value?.config))
  useTitle(() => model.value?.title)

  const { share } = useShare(() => {
    if (!model.value) return undefined
    const { appName, appLogo } = $mStore.globalConfig
    const own = { title: appName, desc: model.value.title, cover: appLogo }
    const offered = kind === 'single' ? undefined : answer.record.value?.share
    const { title, desc, cover } = offered?.title ? offered : own
    const link = withQuery(page.entry.path, { id: query.id })
    return { title, summary: desc, picture: cover, link, promoCode: promo_code ?? '' }
  })
  onTitleButton(share)

  const hasOrder = () => int(config.value.orderId) > 0
  const open = (route?: string) => route && $mRouter.push({ route })
  const openOrder = () => hasOrder() && open(config.value.route)

  const { btnLoading: ordering, run } = useBusy()
  const articleId = () => model.value?.id ?? query.id
  const guard = useResendGuard({
    reload: answer.reload,
    // The page may be opened again before the response comes.
    draftKey: () => `courseOrder ${articleId()}`,
  })
  const order = () =>
    run(async (returned) => {
      const { data } = await guard(() =>
        $http.act<{ route?: string } | null>(courseOrder, { id: articleId(), promo_code }),
      )
      if (await returned(ORDERED)) open(data?.route)
    })
  const buy = () => requireMember(() => (hasOrder() ? openOrder() : order()))

  return { answer, model, config, ordering, buy, openOrder }
}
