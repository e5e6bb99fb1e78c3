import { computed, type Ref, ref, shallowRef, watch } from 'vue'
import { type Labels, type SavingOptions, useRecord, useSaving } from '@/composables'
import { requireMember } from '@/features/signIn/requireMember'
import { $http, asRecord, copyOf, int, isEmptyRecord, withEdits } from '@/utils'
import { type Answer, failureOf } from '@/utils/http'
import type { Employer } from './entry'

/** The response for a link: what can be applied for, and the member's earlier application. */
type Offer = Record<string, unknown>

export interface ApplicationOptions<T> extends SavingOptions<T> {
  url: string
  labels: Labels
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
  const load = () => $http.get<Offer | null>(url, { ...link })
  const offer = useRecord({ load, reloadOn: 'never' })
  if (link) offer.reload()

  const model = ref(blank()) as Ref<T>
  const subject = shallowRef<Employer>({})
  const { btnLoading, openStored, save } = useSaving<T>(model, {
    ...options,
    toForm: (came) => ({ ...blank(), ...copyOf(came) }),
    reload: offer.reload,
  })

  function earlierIn(data: Offer | null) {
    const came = asRecord<Partial<T>>(data?.model)
    return isEarlier(came as T) ? came : {}
  }
  /** Reads the application again. If the server sends none, nobody has changed it. */
  async function read() {
    const came = earlierIn((await load()).data)
    return isEmptyRecord(came) ? stored.came : came
  }
  let stored = openStored({})
  /**
   * Reads what the server has made of a submission. The form stays as it is, because the server may
   * store the consent elsewhere, or not return the application at all.
   */
  async function learn() {
    stored = openStored(await read(), read)
  }

  function take(data: Offer) {
    subject.value = asRecord(data[options.holder])
    const { opened } = stored
    stored = openStored(earlierIn(data), read)
    const fresh = copyOf(stored.opened)
    model.value = isOpen(fresh) ? withEdits(fresh, opened, model.value) : fresh
  }
  watch(offer.record, (data) => {
    take(data ?? {})
    if (subject.value.id) options.loaded?.(stored.opened)
  })

  function submit(send: (model: T) => Promise<Answer<unknown>>) {
    function done(answer: Answer<unknown>) {
      // The next submission keeps what the shop corrects until then, even if the request below fails.
      stored = openStored(copyOf(model.value), read)
      const data = asRecord<Offer>(answer.data)
      if (!options.returnsStored) learn().catch(failureOf)
      else if (asRecord(data.model).id) take({ [options.holder]: subject.value, ...data })
    }
    // The shop may have corrected or closed the application since it was loaded.
    const earlier = isEmptyRecord(stored.came) ? undefined : stored
    const passes = () => !earlier || isOpen(model.value)
    // Without an id, the response held only the defaults of a new application.
    const isEdit = !!int(asRecord(stored.came).id)
    return requireMember(() => save({ isEdit, stored: earlier, passes, send, done }))
  }

  const isLocked = computed(() => !isOpen(model.value))
  return { offer, subject, model, isLocked, btnLoading, submit }
}
