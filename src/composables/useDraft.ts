import { computed, type Ref, ref } from 'vue'
import { holdTaps } from '@/kit'
import { failureOf, HttpError } from '@/utils/http'
import { copyOf } from '@/utils/values'
import { type SavingOptions, type Stored, useSaving } from './useSaving'

export interface DraftOptions<T extends object, Came extends object = Partial<T>>
  extends SavingOptions<T, Came> {
  /**
   * Reads a stored record again when it is opened and before it is saved, since the list may be old
   * and its rows may lack fields. Where no request gives one record, use the list's `findAgain`.
   */
  load?: (came: Came) => Promise<Came | null | undefined>
  /** The rows lack fields, which a save would erase. Nothing is sent until `load` has succeeded. */
  rowsLackFields?: boolean
  /** `outgoing` is the request body: all of a new record, or the `withEdits` result of a stored one. */
  save: (model: T, outgoing: Came & Partial<T>) => Promise<unknown>
  /** Reloads the list or record on the page, after a save and after a lost response. */
  reload?: () => unknown
  /** Runs after a successful save, before `reload`. */
  done?: (answer: unknown) => unknown
  /** Identifies a record, and is empty for a new one. The default is its `id`. */
  keyOf?: (record: Came) => unknown
}

/**
 * A record that is edited as a copy in a panel or beside its list, so that only a save changes the
 * list. Closing the panel or opening another record drops the edits of a stored record. What was
 * typed into a new record is kept until it is saved or discarded.
 */
export function useDraft<T extends object, Came extends object = Partial<T>>(
  options: DraftOptions<T, Came>,
) {
  const { blank, load, keyOf = (record: Came) => (record as { id?: unknown }).id } = options
  const model = ref(blank()) as Ref<T>
  const isOpen = ref(false)
  const key = ref('')
  /** Changes with each record that is opened, so that fields with state of their own are rebuilt. */
  const turn = ref(0)
  /** What was typed into a new record. */
  let typed = model.value
  let stored: Stored<T, Came> | undefined
  const saving = useSaving(model, options)
  const { btnLoading, awaited, isSending, openStored, fill, refresh, save } = saving

  function takeStored(record: Came) {
    const came = copyOf(record)
    const isStillOpen = isOpen.value && key.value === String(keyOf(came))
    const isCurrent = load || JSON.stringify(stored?.came) === JSON.stringify(came)
    if (!isStillOpen || !isCurrent) {
      stored = openStored(came, load && (() => load(came)))
      stored.isPart = options.rowsLackFields
      fill(stored)
    }
    const form = model.value
    if (stored) refresh(stored, form).catch((failure) => giveUp(failure, form))
  }

  /** A row whose record is gone cannot be edited. Any other failure is left for the save. */
  function giveUp(failure: unknown, form: T) {
    const isGone = failure instanceof HttpError && failure.isGone
    if (!isGone || form !== model.value) return failureOf(failure)
    discard()
    return options.reload?.()
  }

  function takeNew(fields?: Partial<T>) {
    stored = undefined
    model.value = typed
    typed = Object.assign(model.value, copyOf(fields))
  }

  function take(record?: Partial<T> | Came) {
    const before = model.value
    const id = String((record && keyOf(record as Came)) || '')
    if (id) takeStored(record as Came)
    else takeNew(record as Partial<T>)
    key.value = id
    if (model.value !== before) turn.value++
  }

  /** Opens a record. One without a key is new, and its fields are merged into what was already typed. */
  function open(record?: Partial<T> | Came) {
    take(record)
    isOpen.value = true
  }

  function forgetTyped() {
    typed = blank()
  }

  /** Closes the panel and forgets what was typed in it. */
  function discard() {
    isOpen.value = false
    if (!key.value) forgetTyped()
    take()
  }

  function submit() {
    const sent = model.value
    return save({
      isEdit: !!key.value,
      key: key.value,
      stored,
      send: options.save,
      async done(answer) {
        if (sent === model.value) discard()
        else if (sent === typed) forgetTyped()
        holdTaps()
        await options.done?.(answer)
        await options.reload?.()
      },
    })
  }

  const isEdit = computed(() => !!key.value)
  return { model, isOpen, isEdit, turn, btnLoading, awaited, isSending, open, discard, submit }
}

export type Draft<T extends object> = ReturnType<typeof useDraft<T>>
