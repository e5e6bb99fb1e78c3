import { type InjectionKey, provide, type Ref, ref, shallowRef, watch } from 'vue'
import { usePage, usePageShown, useQuery, withQuery } from '@/kit'
import { $http, type Answer, failureOf, HttpError } from '@/utils/http'
import { asRecord, copyOf, isEmptyRecord, withEdits } from '@/utils/values'
import { handBack } from './handBack'
import { onMemberChange } from './onMemberChange'
import { AWAITED, type SavingOptions, useSaving } from './useSaving'

export interface EditFormOptions<T extends object> extends SavingOptions<T> {
  /** the record's id, where the query does not call it `id` */
  id?: string
  /** reads the record to change; it is edited as a copy */
  load?: (id: string) => Promise<Answer<Partial<T> | null>>
  /** `load` is asked without an id, too: for a new record's defaults, or the member's only one */
  loadsAlways?: boolean
  /** the form's endpoint, or one for each: POST creates, PUT with `?id=` updates */
  url?: string | [create: string, update: string]
  /** in place of `url`, where saving is another request or more than one */
  save?: (model: T, id: string, outgoing: Partial<T>) => Promise<unknown>
  /** The request body, where it is not `outgoing`: a new record whole, a stored one `withEdits`. */
  body?: (model: T, outgoing: Partial<T>) => object
  /** the page's titles for a new and for an existing record */
  titles?: [add: string, edit: string]
  /** what the page below gets of the stored record when the form goes back to it */
  hand?: (stored: T) => Record<string, unknown>
  /** after saving; goes back when left out */
  done?: (answer: unknown) => unknown
}

/** What `<edit-form>` needs of the page's form. */
export interface EditFormFrame {
  loading: Ref<boolean>
  error: Ref<HttpError | null>
  btnLoading: Ref<boolean>
  reload: () => unknown
  submit: () => unknown
}
export const EDIT_FORM: InjectionKey<EditFormFrame> = Symbol('edit form')

/**
 * A form that adds or changes one record, as the page's query says (`type=edit&id=`). A record that
 * could not be loaded cannot be saved, so that defaults never overwrite it. What is sent while
 * pictures are on their way waits for them.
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

  /** A form that was covered while it saved leads on when it is back in view. */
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
