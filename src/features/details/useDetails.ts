import type { RegionValue } from '@/components/qv-pick-regions/useRegion'
import { type Labels, mergeAsking, useDraft, useRecord } from '@/composables'
import { loadMember } from '@/features/member/member'
import { useMemberPage } from '@/features/signIn/requireMember'
import { usePageShown, withQuery } from '@/kit'
import {
  $http,
  $mHelper,
  brokenRule,
  failWithToast,
  type Id,
  passOver,
  sameId,
  withEdits,
} from '@/utils'
import type { Settle } from '@/utils/edits'
import type { RuleSet } from '@/utils/formRule'

export const DETAILS_SAVED = '恭喜您, 资料修改成功!'

/** The field that the open dialog edits. */
interface DetailEdit {
  key: string
  kind: 'line' | 'text' | 'region'
  value: string
  region: RegionValue
}

export interface DetailRow<T> {
  key: keyof T & string
  label: string
  /** The default is `line`. A `fixed` row cannot be edited. */
  kind?: DetailEdit['kind'] | 'fixed'
}

export type DetailsRecord = { id?: Id } & RegionValue
export type Details<T extends DetailsRecord> = ReturnType<typeof useDetails<T>>

interface DetailsOptions<T> {
  url: string
  /** The endpoint that takes the whole record by PUT with `?id=`. */
  update: string
  rule: RuleSet
  /** The labels are also used to ask about a field that somebody else has changed. */
  rows: readonly DetailRow<T>[]
  /** Unsaved changes outside the rows. They are sent with every save. */
  pending?: () => Partial<T>
}

const regionOf = ({ province_id, city_id, area_id }: RegionValue) => ({
  province_id,
  city_id,
  area_id,
})

/** A record whose changes are saved one by one. The page shows a change once it is stored. */
export function useDetails<T extends DetailsRecord>(options: DetailsOptions<T>) {
  useMemberPage()
  const profile = useRecord<T>({ load: () => $http.get(options.url), reloadOn: 'show' })
  const { record } = profile

  const refusalOf = (fields: Partial<T>) => brokenRule({ ...record.value, ...fields }, options.rule)

  const isShown = usePageShown()
  let last: Promise<unknown> = Promise.resolve()
  const labels: Labels = {}
  for (const { key, label, kind } of options.rows) {
    if (kind === 'region') for (const id of Object.keys(regionOf({}))) labels[id] = [label]
    else labels[key] = label
  }
  /**
   * Each save reads the record and sends it back whole, so the saves run one after the other. A
   * portrait may finish uploading long after the page was closed.
   */
  function store(fields: Partial<T> = {}) {
    const stored = last.then(async () => {
      const { data } = await $http.get<T>(options.url)
      // Another member may have signed in since.
      if (!data?.id || !sameId(data.id, record.value?.id)) failWithToast('资料没有保存', 409)
      const opened = record.value as T
      const edited = { ...opened, ...options.pending?.(), ...fields }
      const merge = (settle?: Settle) => withEdits(data, opened, edited, settle)
      const changed = isShown.value ? await mergeAsking(merge, labels) : merge()
      await $http.put(withQuery(options.update, { id: data.id }), changed)
      record.value = changed
      if (isShown.value) profile.reload()
      // If the user has left, the current page loaded the member's record before this change.
      else loadMember().catch(passOver)
    })
    last = stored.catch(() => {})
    return stored
  }

  /** Saves a value that was picked. */
  function change(fields: Partial<T>) {
    const refusal = refusalOf(fields)
    if (refusal) $mHelper.toast(refusal)
    else return store(fields).then(() => $mHelper.toast(DETAILS_SAVED), passOver)
  }

  const fieldsOf = ({ key, kind, value, region }: DetailEdit) =>
    (kind === 'region' ? regionOf(region) : { [key]: value }) as Partial<T>

  const dialog = useDraft<DetailEdit>({
    blank: () => ({ key: '', kind: 'line', value: '', region: {} }),
    keyOf: ({ key }) => key,
    checks: (edit) => [refusalOf(fieldsOf(edit))],
    save: (edit) => store(fieldsOf(edit)),
    saved: DETAILS_SAVED,
  })

  function openModal(key: keyof T & string, kind: DetailEdit['kind'] = 'line') {
    const held = record.value
    if (held) dialog.open({ key, kind, value: String(held[key] ?? ''), region: regionOf(held) })
  }

  return { profile, dialog, openModal, change, store }
}
