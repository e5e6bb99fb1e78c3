import { type Ref, ref } from 'vue'
import { type SavingOptions, useRecord, useSaving } from '@/composables'
import { $http, asRecord } from '@/utils'
import { answerWith } from '@/utils/http'
import type { Application } from './applications'
import { loadPromoter } from './commission'

interface CandidacyOptions<Form> extends SavingOptions<Form> {
  /** asks for the latest application, which is an empty list where there is none */
  latest: () => Promise<unknown>
  /** takes a new one */
  url: string
}

/** The applicant with their latest application, and the form that gives way to it once it is sent. */
export function useCandidacy<Form extends object>(options: CandidacyOptions<Form>) {
  const progress = useRecord({
    async load() {
      const [{ data }, latest] = await Promise.all([loadPromoter(), options.latest()])
      return answerWith({ promoter: data.promoter, latest: asRecord<Application>(latest) })
    },
    reloadOn: 'show',
  })

  const isFormShown = ref(false)
  const form = ref(options.blank()) as Ref<Form>
  function clear() {
    isFormShown.value = false
    form.value = options.blank()
  }

  const { btnLoading, awaited, save } = useSaving(form, { ...options, saved: '申请已提交' })
  const submit = () =>
    save({
      isEdit: false,
      send: (filled) => $http.post(options.url, filled),
      done: () => progress.reload().then(clear),
    })

  return { progress, isFormShown, form, btnLoading, awaited, submit }
}
