import { computed, type Ref, ref } from 'vue'
import { holdTaps } from '@/kit'
import { copyOf } from '@/utils/values'
import { type SavingOptions, useSaving } from './useSaving'

export interface DraftOptions<T extends object> extends SavingOptions<T> {
  save: (model: T) => Promise<unknown>
  /** after saving: mostly the list's `reload` */
  done?: (answer: unknown) => unknown
  /** whose draft a record is; its `id` when left out, and empty for a new one */
  keyOf?: (record: T) => unknown
}

/**
 * A record that is edited as a copy in a panel, or beside its list: the list changes only by a save.
 * What was typed waits for its record when the panel is closed or another record is opened.
 */
export function useDraft<T extends object>(options: DraftOptions<T>) {
  const { blank, keyOf = (record: T) => (record as { id?: unknown }).id } = options
  const model = ref(blank()) as Ref<T>
  const isOpen = ref(false)
  const key = ref('')
  /** counts the records that were opened: fields that hold something themselves begin anew with each */
  const turn = ref(0)
  /** for each key: the record as it was opened, and its copy */
  const drafts = new Map([['', { source: JSON.stringify(model.value), copy: model.value }]])
  const { btnLoading, awaited, save } = useSaving(model, options)

  function take(record: Partial<T> = {}) {
    const fresh = { ...blank(), ...copyOf(record) }
    const source = JSON.stringify(fresh)
    key.value = String(keyOf(fresh) || '')
    const kept = drafts.get(key.value)
    const before = model.value
    // What was typed over an older state of the record would undo what has changed since.
    model.value = kept && (!key.value || kept.source === source) ? kept.copy : fresh
    if (!key.value) Object.assign(model.value, copyOf(record))
    if (model.value !== before) turn.value++
    drafts.set(key.value, { source, copy: model.value })
  }

  /** Opens a record. Without a key it is a new one, and its fields are laid over what was typed. */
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
    return save({
      isEdit: !!sentKey,
      send: options.save,
      done(answer) {
        drafts.delete(sentKey)
        if (model.value === sent) discard()
        holdTaps()
        return options.done?.(answer)
      },
    })
  }

  const isEdit = computed(() => !!key.value)
  return { model, isOpen, isEdit, turn, btnLoading, awaited, open, discard, submit }
}

export type Draft<T extends object> = ReturnType<typeof useDraft<T>>
