import { watch } from 'vue'
import type { RegionValue } from '@/components/qv-pick-regions/useRegion'
import { useDraft, useRecord } from '@/composables'
import { useMemberPage } from '@/features/signIn/requireMember'
import { withQuery } from '@/kit'
import { $http, $mHelper, brokenRule, type Id, passOver } from '@/utils'
import type { RuleSet } from '@/utils/formRule'

export const DETAILS_SAVED = '恭喜您, 资料修改成功!'

/** One field of the record while its dialog is open. */
interface DetailEdit {
  key: string
  kind: 'line' | 'text' | 'region'
  value: string
  region: RegionValue
}

export interface DetailRow<T> {
  key: keyof T & string
  label: string
  /** a line where left out; `fixed` is only shown */
  kind?: DetailEdit['kind'] | 'fixed'
}

export type DetailsRecord = { id?: Id } & RegionValue
export type Details<T extends DetailsRecord> = ReturnType<typeof useDetails<T>>

interface DetailsOptions<T> {
  url: string
  /** takes the whole record by PUT with `?id=` */
  update: string
  rule: RuleSet
  /** what the page has changed beside its rows: it travels with every save */
  pending?: () => Partial<T>
}

/** A record whose every change is saved at once. The page shows a change only when it is stored. */
export function useDetails<T extends DetailsRecord>(options: DetailsOptions<T>) {
  useMemberPage()
  const profile = useRecord<T>({ load: () => $http.get(options.url), reloadOn: 'show' })
  const { record } = profile

  const refusalOf = (fields: Partial<T>) => brokenRule({ ...record.value, ...fields }, options.rule)

  let last: Promise<unknown> = Promise.resolve()
  /** One save after the other: each carries the whole record, and would undo the one beside it. */
  function store(fields: Partial<T> = {}) {
    const id = record.value?.id
    const stored = last.then(async () => {
      if (!record.value || record.value.id !== id) return
      const changed = { ...record.value, ...options.pending?.(), ...fields }
      await $http.put(withQuery(options.update, { id }), changed)
      if (record.value?.id === id) record.value = changed
      profile.reload()
    })
    last = stored.catch(() => {})
    return stored
  }

  /** Saves what was picked. */
  function change(fields: Partial<T>) {
    const refusal = refusalOf(fields)
    if (refusal) $mHelper.toast(refusal)
    else store(fields).then(() => $mHelper.toast(DETAILS_SAVED), passOver)
  }

  const regionOf = ({ province_id, city_id, area_id }: RegionValue) => ({
    province_id,
    city_id,
    area_id,
  })
  const fieldsOf = ({ key, kind, value, region }: DetailEdit) =>
    (kind === 'region' ? regionOf(region) : { [key]: value }) as Partial<T>

  const dialog = useDraft<DetailEdit>({
    blank: () => ({ key: '', kind: 'line', value: '', region: {} }),
    keyOf: ({ key }) => key,
    checks: (edit) => [refusalOf(fieldsOf(edit))],
    save: (edit) => store(fieldsOf(edit)),
    saved: DETAILS_SAVED,
  })
  watch(dialog.isOpen, (isOpen) => isOpen || dialog.discard())

  function openModal(key: keyof T & string, kind: DetailEdit['kind'] = 'line') {
    const held = record.value
    if (held) dialog.open({ key, kind, value: String(held[key] ?? ''), region: regionOf(held) })
  }

  return { profile, dialog, openModal, change, store }
}
