import { computed, type Ref, ref, shallowRef, watch } from 'vue'
import { type SavingOptions, useRecord, useSaving } from '@/composables'
import { requireMember } from '@/features/signIn/requireMember'
import { $http, asRecord } from '@/utils'
import type { Answer } from '@/utils/http'
import type { Employer } from './entry'

/** What a link is answered with: what is applied for, and the member's earlier application. */
type Offer = Record<string, unknown>

export interface ApplicationOptions<T> extends SavingOptions<T> {
  url: string
  /** the link's values; null for a link that lacks some, which is not asked about */
  link: object | null
  /** where the answer holds what is applied for */
  holder: 'book' | 'tmpl' | 'merchant'
  /** whether an application in this state can still be changed */
  isOpen?: (model: T) => boolean
  /** whether the response's `model` is an earlier application, which then fills the form */
  isEarlier?: (model: T) => boolean
  /** the response to a submission holds the stored application; otherwise it is not read */
  returnsStored?: boolean
  /** after each load, with the application as it is stored */
  loaded?: (model: T) => void
}

/**
 * An application that a scanned link opens; `<ApplicationPage>` draws it. A visitor fills it in and
 * signs in to send it: what was typed outlasts that, and every reload.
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
