import { type InjectionKey, inject, onUnmounted, type Ref } from 'vue'
import { $mHelper } from '@/utils/helper'
import { useBusy } from './useBusy'
import { type ResendOptions, useResendGuard } from './useResendGuard'

/** Fields that are not ready yet: each answers, when it is done, whether all has come. */
export type AwaitedFields = Set<() => Promise<boolean>>
export const AWAITED: InjectionKey<AwaitedFields> = Symbol('awaited fields')

/** What sends files joins the form around it: `arrived` waits for them and answers whether all came. */
export function joinForm(arrived: () => Promise<boolean>) {
  const form = inject(AWAITED, null)
  form?.add(arrived)
  onUnmounted(() => form?.delete(arrived))
}

export interface SavingOptions<T> extends ResendOptions {
  /** a new record */
  blank: () => T
  /** in order; the first text is shown and nothing is sent */
  checks?: (model: T) => (string | false | null | undefined)[]
  /** told after saving, or one text for each; null says nothing */
  saved?: string | [add: string, edit: string] | null
  /** An edit must not be sent twice either, because it moves money or adds a version. */
  guardsEdits?: boolean
}

interface Steps<T, Sent> {
  isEdit: boolean
  /** Identifies the record, where one form serves several. */
  key?: string
  /** Further checks, which show their own messages. Nothing is sent unless it returns true. */
  passes?: () => boolean
  send: (model: T) => Promise<Sent>
  /** not called for who has left meanwhile: they must not be led away from another page */
  done: (answer: Sent) => unknown
}

/** How every form is sent, be it a page or a panel: once, after its fields are ready and checked. */
export function useSaving<T>(model: Ref<T>, options: Partial<SavingOptions<T>>) {
  const { checks, saved = '保存成功' } = options
  const { btnLoading, run } = useBusy()
  const guard = useResendGuard(options)
  const awaited: AwaitedFields = new Set()
  let isLeft = false
  onUnmounted(() => {
    isLeft = true
  })

  const save = <Sent>({ isEdit, key, passes, send, done }: Steps<T, Sent>) =>
    run(async () => {
      const record = model.value
      for (const arrived of awaited) if (!(await arrived())) return
      // Another record may have been opened while the pictures were on their way.
      if (isLeft || record !== model.value) return
      const refusal = checks?.(record).find(Boolean)
      if (refusal) return $mHelper.toast(refusal)
      if (passes && !passes()) return
      const isGuarded = !isEdit || options.guardsEdits
      const answer = await (isGuarded ? guard(() => send(record), key) : send(record))
      $mHelper.toast((Array.isArray(saved) ? saved[isEdit ? 1 : 0] : saved) ?? '')
      if (!isLeft) await done(answer)
    })

  return { btnLoading, awaited, save }
}
