import { type Ref, ref } from 'vue'
import { type SavingOptions, useRecord, useSaving } from '@/composables'
import { $http, asRecord, int } from '@/utils'
import { answerWith } from '@/utils/http'
import type { Application } from './applications'
import { loadPromoter } from './commission'

interface CandidacyOptions<Form> extends SavingOptions<Form> {
  /** Requests the latest application. The response may also be a list of them, or an empty one. */
  latest: () => Promise<unknown>
  /** The endpoint that takes a new application. */
  url: string
}

function latestOf(sent: unknown): Application {
  const all = [sent].flat().map((each) => asRecord<Application>(each))
  return all.sort((a, b) => int(b.created_at) - int(a.created_at))[0] ?? {}
}

/**
 * The member's latest application and the form for a new one. Once that is sent, the application
 * replaces it.
 */
export function useCandidacy<Form extends object>(options: CandidacyOptions<Form>) {
  const progress = useRecord({
    async load() {
      const [{ data }, latest] = await Promise.all([loadPromoter(), options.latest()])
      return answerWith({ promoter: data.promoter, latest: latestOf(latest) })
    },
    reloadOn: 'show',
  })

  const isFormShown = ref(false)
  const form = ref(options.blank()) as Ref<Form>
  function clear() {
    isFormShown.value = false
    form.value = options.blank()
  }

  const { btnLoading, awaited, save } = useSaving(form, {
    ...options,
    saved: '申请已提交',
    reload: progress.reload,
  })
  const submit = () =>
    save({
      isEdit: false,
      send: (filled) => $http.post(options.url, filled),
      done: () => progress.reload().then(clear),
    })

  return { progress, isFormShown, form, btnLoading, awaited, submit }
}
