import { computed, onUnmounted, reactive, ref, shallowReactive, watch } from 'vue'
import { readPictures, useRecord } from '@/composables'
import { withQuery } from '@/kit'
import { $http, $mHelper, $mStore, asRecord, passOver, sameId } from '@/utils'
import { profileSaves } from '../saves'
import type { Mode, Profile, ProfileAnswer } from '../types'
import { answered, hasAgreed } from './rules'

/** Milliseconds for which a change waits for further ones. */
const SAVE_DELAY = 500

export interface ProfileSource {
  /** read with `query`; written with a record's `id` and `mode` */
  url: string
  query?: object
  /** the mode of the person's own record */
  own: 1 | 3
  /** the agreement without which that record is not saved */
  agreement: string
}

/**
 * A person's records, edited without a save button. A changed record is sent whole, one request at a
 * time, and a reload never replaces a record that has unsaved changes.
 */
export function useProfile({ url, query, own, agreement }: ProfileSource) {
  const loaded = useRecord<ProfileAnswer>({
    async load() {
      const answer = await $http.get(url, query)
      return { ...answer, data: asRecord<ProfileAnswer>(answer.data) }
    },
    // A person whom the page's link names must exist. A member's own record may be yet to come.
    needs: Object.values(query ?? {}).some(Boolean) ? 'model' : undefined,
  })
  const records = shallowReactive<Record<Mode, Profile>>({ 1: {}, 2: {}, 3: {} })
  /** the records with changes that the server has not got */
  const unsaved = reactive(new Set<Mode>())
  /** The fields that were changed on this page, by record. */
  const edits: Record<Mode, Profile> = { 1: {}, 2: {}, 3: {} }
  /** the unsaved records that are about to be sent; the others failed, or wait for the agreement */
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
  let lateChanges = Promise.resolve()

  watch(
    loaded.record,
    (answer) => {
      reader = $mStore.userInfo.id
      // A response that arrives during a save is outdated, and a reload follows the save anyway.
      if (saving.value) return
      if (!unsaved.has(own)) records[own] = asRecord(answer?.model)
      if (!unsaved.has(2)) records[2] = asRecord(answer?.model2)
    },
    { flush: 'sync' },
  )

  const maySend = (mode: Mode) => mode === 2 || hasAgreed(records[mode], agreement)

  async function loadStored(mode: Mode) {
    const { data } = await $http.get<ProfileAnswer | null>(url, query)
    return asRecord<Profile>(mode === own ? data?.model : data?.model2)
  }

  /**
   * Saving without an `id` creates a record. An earlier save may have done that already, even one
   * whose response was lost, and then the changes belong to that record.
   * our choice: the page's own query finds the record once it has been created.
   */
  async function findCreated(mode: Mode) {
    const stored = await loadStored(mode)
    if (stored.id && isReader()) records[mode] = { ...stored, ...edits[mode] }
  }

  async function send(mode: Mode) {
    try {
      if (isReader() && !records[mode].id) await findCreated(mode)
      if (!isReader()) return false
      const record = records[mode]
      await $http.put(withQuery(url, { id: record.id ?? '', mode }), record)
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
    Object.assign(edits[mode], fields)
    unsaved.add(mode)
    due.add(mode)
    for (const failed of unsaved) if (maySend(failed)) due.add(failed)
  }

  /** The closed page's album is outdated, so only its new uploads are added to the stored one. */
  function withArrived(covers: string[]): Profile {
    const arrived = covers.filter((picture) => !knownCovers.includes(picture))
    knownCovers = covers
    return { covers: [...readPictures(records[own].covers), ...arrived] }
  }

  /** Saves an upload that finished after the page was closed, without undoing later saves. */
  async function saveLate(mode: Mode, fields: Profile) {
    if (!isReader()) return
    if (!unsaved.has(mode)) records[mode] = await loadStored(mode)
    mark(mode, fields.covers ? withArrived(readPictures(fields.covers)) : fields)
    await save()
  }

  function change(mode: Mode, fields: Profile, { atOnce = false } = {}) {
    if (isLeft) {
      lateChanges = lateChanges.then(() => saveLate(mode, fields)).catch(passOver)
      return
    }
    mark(mode, fields)
    clearTimeout(timer)
    if (atOnce) save()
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
