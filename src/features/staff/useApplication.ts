import { computed, type Ref, ref, shallowRef, watch } from 'vue'
import { type SavingOptions, useRecord, useSaving } from '@/composables'
import { requireMember } from '@/features/signIn/requireMember'
import { $http, asRecord } from '@/utils'
import type { Answer } from '@/utils/http'
import type { Employer } from './entry'

/** The response for a link: what can be applied for, and the member's earlier application. */
type Offer = Record<string, unknown>

export interface ApplicationOptions<T> extends SavingOptions<T> {
  url: string
  /** the values in the link, or null if some are missing; then no request is sent */
  link: object | null
  /** the field of the response that contains what is applied for */
  holder: 'book' | 'tmpl' | 'merchant'
  /** whether an application with this status can still be edited */
  isOpen?: (model: T) => boolean
  /** whether the `model` in the response is an earlier application, which then fills the form */
  isEarlier?: (model: T) => boolean
  /** set if the response to a submission contains the stored application */
  returnsStored?: boolean
  /** called after each load with the stored application */
  loaded?: (model: T) => void
}

/**
 * An application that was opened by a scanned link. `<ApplicationPage>` renders it. Visitors can
 * fill it in and then sign in to send it. What was typed survives the sign-in and every reload.
 */
export function useApplication<T extends object>(options: ApplicationOptions<T>) {
  const { url, link, blank, isOpen = () => true, isEarlier = () => true } = options
  const offer = useRecord<Offer>({ load: () => $http.get(url, { ...link }), reloadOn: 'never' })
  if (link) offer.reload()

  const model = ref(blank()) as Ref<T>
  const subject = shallowRef<Employer>({})
  let stored = blank()

  function take(data: Offer, typed: [string, unknown][] = []) {
    subject.value = asRecord(data[options.holder])
    const came = asRecord<T>(data.model)
    stored = { ...blank(), ...(isEarlier(came) && came) }
    model.value = { ...stored, ...(isOpen(stored) && Object.fromEntries(typed)) }
  }
  watch(offer.record, (data) => {
    const isTyped = ([name, value]: [string, unknown]) => value !== asRecord(stored)[name]
    take(data ?? {}, Object.entries(model.value).filter(isTyped))
    if (subject.value.id) options.loaded?.(stored)
  })

  const { btnLoading, save } = useSaving(model, { ...options, reload: offer.reload })
  function submit(send: (model: T) => Promise<Answer<unknown>>) {
    function done(answer: Answer<unknown>) {
      const data = asRecord<Offer>(answer.data)
      if (!options.returnsStored || !asRecord(data.model).id) return
      take({ [options.holder]: subject.value, ...data })
    }
    return requireMember(() => save({ isEdit: false, send, done }))
  }

  const isLocked = computed(() => !isOpen(model.value))
  return { offer, subject, model, isLocked, btnLoading, submit }
}
