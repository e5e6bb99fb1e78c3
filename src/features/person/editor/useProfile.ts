import { computed, onUnmounted, reactive, ref, shallowReactive, watch } from 'vue'
import { mergeAsking, readPictures, useRecord } from '@/composables'
import { withQuery } from '@/kit'
import { $http, $mHelper, $mStore, asRecord, passOver, sameId, withEdits } from '@/utils'
import { baseOf, type Settle } from '@/utils/edits'
import { profileSaves } from '../saves'
import type { Mode, Profile, ProfileAnswer } from '../types'
import { LABELS } from './rows'
import { answered, hasAgreed } from './rules'

/** How many milliseconds a save waits for further changes. */
const SAVE_DELAY = 500

export interface ProfileSource {
  /** the endpoint; reading uses `query`, and writing the record's `id` and `mode` */
  url: string
  query?: object
  /** the mode of the person's own profile */
  own: 1 | 3
  /** the agreement that must be accepted before that profile can be saved */
  agreement: string
}

/**
 * A person's records, edited without a save button. Saves run one at a time. Each reads the record
 * again and sends it whole with what was changed here, because the person and their matchmaker may
 * both be editing. A reload never replaces a record that has unsaved changes.
 */
export function useProfile({ url, query, own, agreement }: ProfileSource) {
  const loaded = useRecord<ProfileAnswer>({
    async load() {
      const answer = await $http.get(url, query)
      return { ...answer, data: asRecord<ProfileAnswer>(answer.data) }
    },
    // A person named in the page's link must exist. The member's own profile may not exist yet.
    needs: Object.values(query ?? {}).some(Boolean) ? 'model' : undefined,
  })
  const records = shallowReactive<Record<Mode, Profile>>({ 1: {}, 2: {}, 3: {} })
  /** the records with changes that are not stored yet */
  const unsaved = reactive(new Set<Mode>())
  /**
   * The last known stored version of each record. The differences from `records` are the unsaved
   * edits.
   */
  const stored: Record<Mode, Profile> = { 1: {}, 2: {}, 3: {} }
  /** What was sent last. It may have been stored although its response was lost. */
  const sent: Partial<Record<Mode, Profile>> = {}
  /**
   * the unsaved records that will be sent next; the others have failed or wait for the agreement
   */
  const due = reactive(new Set<Mode>())
  const saving = ref(false)
  const agreeShow = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined
  /** The member who loaded the records. They are never sent with another member's token. */
  let reader: unknown
  const isReader = () => sameId(reader, $mStore.userInfo.id)
  let isLeft = false
  /** The album when the page was left, plus the uploads that have finished since. */
  let knownCovers: string[] = []

  function take(mode: Mode, record?: Profile | null) {
    if (unsaved.has(mode)) return
    stored[mode] = asRecord(record)
    records[mode] = stored[mode]
  }

  watch(
    loaded.record,
    (answer) => {
      reader = $mStore.userInfo.id
      // A response that arrives during a save is outdated, and a reload follows the save anyway.
      if (saving.value) return
      take(own, answer?.model)
      take(2, answer?.model2)
    },
    { flush: 'sync' },
  )

  const maySend = (mode: Mode) => mode === 2 || hasAgreed(records[mode], agreement)

  /**
   * Moves a changed record onto the one that is stored now. That also finds a record which an earlier
   * save has created, even one whose response was lost.
   * our choice: the page's own query finds the record once it has been created.
   */
  async function catchUp(mode: Mode) {
    const { data } = await $http.get<ProfileAnswer | null>(url, query)
    const fresh = asRecord<Profile>(mode === own ? data?.model : data?.model2)
    if (!fresh.id || !isReader()) return
    const opened = baseOf(fresh, stored[mode], sent[mode])
    const merge = (settle?: Settle) => withEdits(fresh, opened, records[mode], settle)
    records[mode] = isLeft ? merge() : await mergeAsking(merge, LABELS)
    stored[mode] = fresh
  }

  async function send(mode: Mode) {
    try {
      if (isReader()) await catchUp(mode)
      if (!isReader()) return false
      const record = records[mode]
      sent[mode] = record
      await $http.put(withQuery(url, { id: record.id ?? '', mode }), record)
      stored[mode] = record
      if (records[mode] === record) unsaved.delete(mode)
      return true
    } catch (failure) {
      return passOver(failure)
    }
  }

  async function save() {
    clearTimeout(timer)
    if (saving.value) return
    saving.value = true
    const results = []
    // The loop also visits records that become due while it runs.
    for (const mode of due) {
      due.delete(mode)
      if (maySend(mode)) results.push(await send(mode))
      else agreeShow.value = true
    }
    saving.value = false
    if (results.length && results.every(Boolean)) $mHelper.toast('修改成功!')
    if (results.some(Boolean)) profileSaves.value++
  }
  // This also catches a save that an earlier visit to this page finished late.
  watch(profileSaves, () => loaded.reload())

  function mark(mode: Mode, fields: Profile) {
    records[mode] = { ...records[mode], ...fields }
    unsaved.add(mode)
    due.add(mode)
    for (const failed of unsaved) if (maySend(failed)) due.add(failed)
  }

  /** The closed page's album is outdated, so only its new uploads are added to the stored one. */
  function withArrived({ covers, ...fields }: Profile): Profile {
    if (!covers) return fields
    const shown = readPictures(covers)
    const arrived = shown.filter((picture) => !knownCovers.includes(picture))
    knownCovers = shown
    return { ...fields, covers: [...readPictures(records[own].covers), ...arrived] }
  }

  function change(mode: Mode, fields: Profile, { atOnce = false } = {}) {
    mark(mode, isLeft ? withArrived(fields) : fields)
    clearTimeout(timer)
    if (atOnce || isLeft) save()
    else timer = setTimeout(save, SAVE_DELAY)
  }

  function agreeConfirm({ confirm }: { confirm: 0 | 1 }) {
    const fields = answered(records[own], agreement, confirm)
    if (confirm) change(own, fields, { atOnce: true })
    else records[own] = { ...records[own], ...fields }
  }

  function retry() {
    for (const mode of unsaved) due.add(mode)
    save()
  }

  onUnmounted(() => {
    isLeft = true
    knownCovers = readPictures(records[own].covers)
    retry()
  })

  return {
    loaded,
    records,
    own,
    agreement,
    options: computed(() => loaded.record.value?.options ?? {}),
    /** There are unsaved changes, and no save is scheduled for them. */
    isStuck: computed(() => unsaved.size > 0 && !due.size && !saving.value && !agreeShow.value),
    agreeShow,
    change,
    agreeConfirm,
    retry,
  }
}

export type ProfileEditing = ReturnType<typeof useProfile>
