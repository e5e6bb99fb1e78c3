import { computed, type Ref, ref } from 'vue'
import { holdTaps } from '@/kit'
import { copyOf, withEdits } from '@/utils/values'
import { type SavingOptions, useSaving } from './useSaving'

export interface DraftOptions<T extends object> extends SavingOptions<T> {
  /** `outgoing` is the request body: all of a new record, or the `withEdits` result of a stored one. */
  save: (model: T, outgoing: Partial<T>) => Promise<unknown>
  /** Reloads the list or record on the page, after a save and after a lost response. */
  reload?: () => unknown
  /** Runs after a successful save, before `reload`. */
  done?: (answer: unknown) => unknown
  /** Identifies a record, and is empty for a new one. The default is its `id`. */
  keyOf?: (record: T) => unknown
  /** Unsaved edits of a stored record survive closing the panel. The panel must then show them all. */
  keepsEdits?: boolean
}

/**
 * A record that is edited as a copy in a panel or beside its list, so that only a save changes the
 * list. Closing the panel or opening another record drops the edits of a stored record. What was
 * typed into a new record is kept until it is saved or discarded.
 */
export function useDraft<T extends object>(options: DraftOptions<T>) {
  const { blank, keyOf = (record: T) => (record as { id?: unknown }).id } = options
  const model = ref(blank()) as Ref<T>
  const isOpen = ref(false)
  const key = ref('')
  /** Changes with each record that is opened, so that fields with state of their own are rebuilt. */
  const turn = ref(0)
  /** For each key, the record as the server sent it and the copy that is being edited. */
  const drafts = new Map([['', { came: {} as Partial<T>, copy: model.value }]])
  const { btnLoading, awaited, save } = useSaving(model, options)

  function take(record: Partial<T> = {}) {
    const came = copyOf(record)
    const fresh = { ...blank(), ...copyOf(record) }
    const before = model.value
    key.value = String(keyOf(fresh) || '')
    const kept = drafts.get(key.value)
    const isStillOpen = isOpen.value && kept?.copy === before
    // Edits made to an older version of the record would undo what has changed since.
    const isCurrent = JSON.stringify(kept?.came) === JSON.stringify(came)
    const resumes = !key.value || (isCurrent && (isStillOpen || options.keepsEdits))
    model.value = kept && resumes ? kept.copy : fresh
    if (!key.value) Object.assign(model.value, copyOf(record))
    if (model.value !== before) turn.value++
    drafts.set(key.value, { came, copy: model.value })
  }

  /** Opens a record. One without a key is new, and its fields are merged into what was already typed. */
  function open(record?: Partial<T>) {
    take(record)
    isOpen.value = true
  }

  /** Closes the panel and forgets what was typed in it. */
  function discard() {
    isOpen.value = false
    drafts.delete(key.value)
    take()
  }

  function submit() {
    const [sentKey, sent] = [key.value, model.value]
    const came = drafts.get(sentKey)?.came ?? {}
    return save({
      isEdit: !!sentKey,
      key: sentKey,
      send: (record) =>
        options.save(record, sentKey ? withEdits(came, { ...blank(), ...came }, record) : record),
      async done(answer) {
        drafts.delete(sentKey)
        if (key.value === sentKey && (sentKey || model.value === sent)) discard()
        holdTaps()
        await options.done?.(answer)
        await options.reload?.()
      },
    })
  }

  const isEdit = computed(() => !!key.value)
  return { model, isOpen, isEdit, turn, btnLoading, awaited, open, discard, submit }
}

export type Draft<T extends object> = ReturnType<typeof useDraft<T>>
