import { type InjectionKey, provide, type Ref, ref, shallowRef, watch } from 'vue'
import { usePage, usePageShown, useQuery, withQuery } from '@/kit'
import { $http, type Answer, failureOf, HttpError } from '@/utils/http'
import { asRecord, copyOf, isEmptyRecord, withEdits } from '@/utils/values'
import { handBack } from './handBack'
import { onMemberChange } from './onMemberChange'
import { AWAITED, type SavingOptions, useSaving } from './useSaving'

export interface EditFormOptions<T extends object> extends SavingOptions<T> {
  /** The record's id, if the page's query does not call it `id`. */
  id?: string
  /** Loads the record to edit. The form works on a copy. */
  load?: (id: string) => Promise<Answer<Partial<T> | null>>
  /** Calls `load` even without an id, to get a new record's defaults or the member's only record. */
  loadsAlways?: boolean
  /** One endpoint, or one each for create (POST) and update (PUT with `?id=`). */
  url?: string | [create: string, update: string]
  /** Replaces `url` when saving needs a different request, or several. */
  save?: (model: T, id: string, outgoing: Partial<T>) => Promise<unknown>
  /**
   * Builds the request body. The default is `outgoing`: all of a new record, or the `withEdits`
   * result of a stored one.
   */
  body?: (model: T, outgoing: Partial<T>) => object
  titles?: [add: string, edit: string]
  /** Maps the saved record to the values that `handBack` writes into the page below. */
  hand?: (stored: T) => Record<string, unknown>
  /** Runs after a successful save. The default is to navigate back. */
  done?: (answer: unknown) => unknown
}

/** The state that `<edit-form>` injects from its page. */
export interface EditFormFrame {
  loading: Ref<boolean>
  error: Ref<HttpError | null>
  btnLoading: Ref<boolean>
  reload: () => unknown
  submit: () => unknown
}
export const EDIT_FORM: InjectionKey<EditFormFrame> = Symbol('edit form')

/**
 * A form page that creates a record, or edits the one in its query (`type=edit&id=`). If the record
 * failed to load, it cannot be saved, so defaults never overwrite it. A submit waits for running
 * uploads.
 */
export function useEditForm<T extends object>(options: EditFormOptions<T>) {
  const query = useQuery<{ id: string; type: string }>()
  const id = options.load && query.type !== 'add' ? (options.id ?? query.id ?? '') : ''
  const isEdit = !!id
  const isShown = usePageShown()
  if (options.titles) usePage().title.value = options.titles[isEdit ? 1 : 0]

  const model = ref(options.blank()) as Ref<T>
  const loading = ref(false)
  const error = shallowRef<HttpError | null>(null)
  const { btnLoading, awaited, save } = useSaving(model, options)

  /** The record as the server sent it, and the form as it was filled from it. */
  let loaded: { came: Partial<T>; opened: T } | undefined
  let question = 0
  async function reload() {
    if (!options.load || !(isEdit || options.loadsAlways)) return
    const asked = ++question
    loading.value = true
    error.value = null
    try {
      const { data } = await options.load(id)
      if (asked !== question) return
      if (isEdit && isEmptyRecord(data)) throw new HttpError('内容不存在或已删除', 404)
      const came = asRecord<Partial<T>>(data)
      loaded = { came, opened: { ...options.blank(), ...came } }
      model.value = copyOf(loaded.opened)
    } catch (failure) {
      if (asked !== question) return
      error.value = failureOf(failure)
    }
    loading.value = false
  }
  reload()
  onMemberChange(() => error.value && reload())

  function send(record: T): Promise<unknown> {
    const outgoing = isEdit && loaded ? withEdits(loaded.came, loaded.opened, record) : record
    if (options.save) return options.save(record, id, outgoing)
    const [create, update = create] = [options.url ?? ''].flat()
    const body = options.body?.(record, outgoing) ?? outgoing
    return isEdit ? $http.put(withQuery(update, { id }), body) : $http.post(create, body)
  }

  /**
   * The save's response. If another page covers the form by then, it navigates back once it is
   * shown again.
   */
  const stored = shallowRef<Answer<T>>()
  watch(
    () => isShown.value && stored.value,
    (answer) => answer && handBack(options.hand?.(answer.data) ?? {}),
  )
  function leadOn(answer: unknown) {
    stored.value = (answer ?? {}) as Answer<T>
  }

  async function submit() {
    if (loading.value || error.value || stored.value) return
    await save({ isEdit, send, done: options.done ?? leadOn })
  }

  provide(AWAITED, awaited)
  provide(EDIT_FORM, { loading, error, btnLoading, reload, submit })
  return { model, isEdit, loading, error, btnLoading, reload, submit }
}
