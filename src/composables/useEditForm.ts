import { computed, type InjectionKey, provide, type Ref, ref, shallowRef } from 'vue'
import { usePage, useQuery, useStack, withQuery } from '@/kit'
import { withEdits } from '@/utils/edits'
import { $http, type Answer, failureOf, HttpError } from '@/utils/http'
import { newestOnly } from '@/utils/newestOnly'
import { asRecord, copyOf, int, isEmptyRecord } from '@/utils/values'
import { handBack } from './handBack'
import { onMemberChange } from './onMemberChange'
import { AWAITED, type SavingOptions, type Stored, useSaving } from './useSaving'

export interface EditFormOptions<T extends object, Came extends object = Partial<T>>
  extends SavingOptions<T, Came> {
  /** The record's id, if the page's query does not call it `id`. */
  id?: string
  /** Loads the record to edit. It is called again before every save, to keep what others have changed. */
  load?: (id: string) => Promise<Answer<Came | null | undefined>>
  /** Calls `load` even without an id, to get a new record's defaults or the member's only record. */
  loadsAlways?: boolean
  /**
   * Refs outside the form that `load` fills and pickers write, such as the name of a picked
   * category. A later `load` does not overwrite what was picked.
   */
  picked?: Record<string, Ref>
  /** One endpoint, or one each for create (POST) and update (PUT with `?id=`). */
  url?: string | [create: string, update: string]
  /** Replaces `url` when saving needs a different request, or several. */
  save?: (model: T, id: string, outgoing: Came & Partial<T>) => Promise<unknown>
  /**
   * Builds the request body. The default is `outgoing`: all of a new record, or the `withEdits`
   * result of a stored one.
   */
  body?: (model: T, outgoing: Came & Partial<T>) => object
  titles?: [add: string, edit: string]
  /** Maps the saved record to the values that `handBack` writes into the page below. */
  hand?: (stored: T) => Record<string, unknown>
  /** Runs after a successful save, once the user sees the page. The default is to navigate back. */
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
export function useEditForm<T extends object, Came extends object = Partial<T>>(
  options: EditFormOptions<T, Came>,
) {
  const { picked = {} } = options
  const query = useQuery<{ id: string; type: string }>()
  const id = options.load && query.type !== 'add' ? (options.id ?? query.id ?? '') : ''
  const isEdit = !!id
  if (options.titles) usePage().title.value = options.titles[isEdit ? 1 : 0]

  const model = ref(options.blank()) as Ref<T>
  const loading = ref(false)
  const error = shallowRef<HttpError | null>(null)
  const saving = useSaving(model, options)
  const { btnLoading, awaited } = saving

  const picks = () =>
    copyOf(Object.fromEntries(Object.entries(picked).map(([name, { value }]) => [name, value])))
  /** The picked values as they were loaded last. */
  let loadedPicks = picks()
  /** What to show if the user takes over what somebody else has picked. */
  let theirPicks = loadedPicks
  function showPicks(values: Record<string, unknown>) {
    const now = picks()
    for (const [name, shown] of Object.entries(picked))
      if (JSON.stringify(now[name]) !== JSON.stringify(values[name])) shown.value = values[name]
  }

  /** Loads the record again for a save. What was picked in the form stays. */
  async function readAgain() {
    const mine = picks()
    const { data } = await (options.load as NonNullable<typeof options.load>)(id)
    const fresh = picks()
    theirPicks = withEdits(fresh, loadedPicks, mine, ({ theirs }) => theirs)
    showPicks(withEdits(fresh, loadedPicks, mine))
    loadedPicks = fresh
    return data
  }

  const stored = shallowRef<Stored<T, Came>>()
  const requests = newestOnly()
  async function reload() {
    if (!options.load || !(isEdit || options.loadsAlways)) return
    const isOutdated = requests.begin()
    loading.value = true
    error.value = null
    try {
      const { data } = await options.load(id)
      if (isOutdated()) return
      if (isEdit && isEmptyRecord(data)) throw new HttpError('内容不存在或已删除', 404)
      const came = asRecord<Came>(data)
      // The member's only record has an id, though the page's query does not name it.
      const isStored = isEdit || int((came as { id?: unknown }).id)
      stored.value = isStored ? saving.openStored(came, readAgain) : undefined
      if (!stored.value)
        model.value = copyOf(options.toForm?.(came) ?? { ...options.blank(), ...came })
      loadedPicks = picks()
    } catch (failure) {
      if (isOutdated()) return
      error.value = failureOf(failure)
    }
    loading.value = false
    if (stored.value && !error.value) await saving.fill(stored.value)
  }
  reload()
  onMemberChange(() => error.value && reload())

  function send(record: T, outgoing: Came & Partial<T>): Promise<unknown> {
    if (options.save) return options.save(record, id, outgoing)
    const [create, update = create] = [options.url ?? ''].flat()
    const body = options.body?.(record, outgoing) ?? outgoing
    return isEdit ? $http.put(withQuery(update, { id }), body) : $http.post(create, body)
  }

  let isSaved = false
  function leadOn(answer: unknown) {
    isSaved = true
    // Without a page below, `handBack` would ask the user to pick again, though the record is saved.
    const hand = useStack().below.value ? options.hand : undefined
    handBack(hand?.(asRecord<Answer<T>>(answer).data) ?? {})
  }

  async function submit() {
    if (loading.value || error.value || isSaved) return
    await saving.save({
      isEdit,
      stored: stored.value,
      adopted: () => showPicks(theirPicks),
      send,
      done: options.done ?? leadOn,
    })
  }

  provide(AWAITED, awaited)
  provide(EDIT_FORM, { loading, error, btnLoading, reload, submit })
  return {
    model,
    isEdit,
    loading,
    error,
    btnLoading,
    reload,
    submit,
    /** The form as it was filled from the stored record. */
    opened: computed(() => stored.value?.opened),
    /** Reads the stored record again and shows what has changed in the form. */
    async refresh() {
      if (stored.value) await saving.refresh(stored.value, model.value)
    },
  }
}
