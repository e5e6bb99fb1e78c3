import { type InjectionKey, inject, onUnmounted, type Ref } from 'vue'
import { $mHelper } from '@/utils/helper'
import { useBusy } from './useBusy'
import { type ResendOptions, useResendGuard } from './useResendGuard'

/** One callback for each field that uploads. It resolves when the field is done, to true on success. */
export type AwaitedFields = Set<() => Promise<boolean>>
export const AWAITED: InjectionKey<AwaitedFields> = Symbol('awaited fields')

/** Makes the surrounding form wait for `arrived` before it saves, and stop if that resolves to false. */
export function joinForm(arrived: () => Promise<boolean>) {
  const form = inject(AWAITED, null)
  form?.add(arrived)
  onUnmounted(() => form?.delete(arrived))
}

export interface SavingOptions<T> extends ResendOptions {
  /** Creates an empty record. */
  blank: () => T
  /** Returns validation messages. The first one is shown as a toast and stops the save. */
  checks?: (model: T) => (string | false | null | undefined)[]
  /** The toast after saving, or one each for create and edit. Null shows none. */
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
  /** Skipped if the user has left the page, because it could navigate away from another one. */
  done: (answer: Sent) => unknown
}

/** The save steps that pages and panels share: wait for uploads, validate, send once, show a toast. */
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
      // Another record may have been opened while the pictures were uploading.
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
