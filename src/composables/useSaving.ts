import {
  computed,
  type InjectionKey,
  inject,
  nextTick,
  onUnmounted,
  type Ref,
  shallowReactive,
  shallowRef,
  watch,
} from 'vue'
import { confirm, PAGE, rememberPage, usePageFrame } from '@/kit'
import {
  baseOf,
  follow,
  isSameValue,
  type Settle,
  takeTheirs,
  type UnitOf,
  withEdits,
} from '@/utils/edits'
import { $mHelper } from '@/utils/helper'
import { failureOf, failWithToast, HttpError, isLost, passOver } from '@/utils/http'
import { rememberMember } from '@/utils/store'
import { copyOf, isEmptyRecord, withoutDefaults } from '@/utils/values'
import { keepsMine, type Labels, withClashes } from './clashes'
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

export interface SavingOptions<T, Came extends object = Partial<T>> extends ResendOptions {
  /** Creates an empty record. */
  blank: () => T
  /**
   * Fills the form from a stored record. The default takes what came, and leaves the other fields
   * empty (`withoutDefaults`).
   */
  toForm?: (came: Came) => T
  /** Returns validation messages. The first one is shown as a toast and stops the save. */
  checks?: (model: T) => (string | false | null | undefined)[]
  /** The toast after saving, or one each for create and edit. Null shows none. */
  saved?: string | [add: string, edit: string] | null
  /** An edit must not be sent twice either, because it moves money or adds a version. */
  guardsEdits?: boolean
  /**
   * Used to ask about a field that has been changed elsewhere, too. Name every field of the form but
   * switches: two people who have both changed one agree.
   */
  labels?: Labels
  /** Tells which fields of these versions are merged only together, if other than `unitOf` does. */
  units?: (fresh: T, opened: T, edited: T) => UnitOf
  /**
   * Returns the opened and the edited form as they would be on top of `fresh`, for sums to which both
   * sides add, and the labels that explain them.
   */
  rebase?: (fresh: T, opened: T, edited: T) => [opened: T, edited: T, labels?: Labels]
  /**
   * For a list with one line for each item: the field that names the item. If both sides have added the
   * same one, the user is asked.
   */
  lineKey?: string
  /**
   * Replaces the merge with a version that somebody else has stored meanwhile, for records that must
   * not change unseen. A `refusal` is shown and stops the save, and so does a missing result.
   */
  takeOver?: Merge<T>
}

/** Returns the form's new content, or nothing to leave the form as it is. */
export type Merge<T> = (
  fresh: T,
  opened: T,
  edited: T,
  settle: Settle,
) => { form: T; refusal?: string; labels?: Labels } | undefined

/** A stored record while a form holds it. */
export interface Stored<T, Came> {
  /** The record as the server sent it. */
  came: Came
  /** The form as it was filled from it. */
  opened: T
  /** Reads the record again. Without it the save sends the record as it was opened. */
  read?: () => Promise<Came | null | undefined>
  /** The form at its last save. */
  sent?: T
  /** That save was stored, although its response was lost. */
  hasArrived?: boolean
  /** `came` is a list's row, which lacks fields. It must not be sent before the record was read. */
  isPart?: boolean
}

interface Steps<T, Came, Sent> {
  isEdit: boolean
  /** The record that is being edited. */
  stored?: Stored<T, Came>
  /** Identifies the record, where one form serves several. */
  key?: string
  /** Called when the form has taken the values that somebody else has stored. */
  adopted?: () => unknown
  /** Further checks, which show their own messages. Nothing is sent unless it returns true. */
  passes?: () => boolean
  /** `outgoing` is the request body: all of a new record, or the `withEdits` result of a stored one. */
  send: (model: T, outgoing: Came & Partial<T>) => Promise<Sent>
  /** Runs when the user sees the page again. It is skipped if they have left it. */
  done: (answer: Sent) => unknown
}

/** Milliseconds after which the user decides whether to save without the latest version. */
const READ_TIME = 6000
const NOT_READ = '暂时无法读取这条记录的最新内容。现在保存，可能会覆盖刚刚在别处的修改。'
const NOT_LOADED = '暂时无法读取这条记录，请稍后再保存'

/** The value of `readonly` in fields that are read-only only during a save. */
const HELD = 'held'

/**
 * The save steps that pages and panels share: wait for uploads, validate, read the stored record
 * again and merge, send once, show a toast.
 */
export function useSaving<T extends object, Came extends object = Partial<T>>(
  model: Ref<T>,
  options: Partial<SavingOptions<T, Came>>,
) {
  const {
    blank,
    checks,
    saved = '保存成功',
    labels = {},
    units,
    lineKey,
    rebase,
    takeOver,
  } = options
  const toForm =
    options.toForm ??
    ((came: Came) => ({ ...withoutDefaults(blank?.() ?? {}), ...copyOf(came) }) as unknown as T)
  const { btnLoading, run } = useBusy()
  const guard = useResendGuard(options)
  const awaited: AwaitedFields = new Set()
  /** The form that was submitted last. While its list reloads, another one may be open. */
  let saving: T | undefined
  /** The form that is on its way to the server. */
  const sending = shallowRef<T>()
  let isLeft = false
  /** Set while a save waits for the form. It tells whether the form's member is still signed in. */
  let waitsFor: (() => boolean) | undefined
  function tellLost() {
    if (waitsFor?.()) $mHelper.toast('您已离开，刚才的内容没有保存')
    waitsFor = undefined
  }
  watch(model, tellLost, { flush: 'sync' })
  onUnmounted(() => {
    isLeft = true
    tellLost()
  })
  const page = inject(PAGE, undefined)
  const frame = usePageFrame()

  /** Remembers a record as it was loaded, for the merge before its save. */
  const openStored = (came: Came, read?: Stored<T, Came>['read']): Stored<T, Came> =>
    shallowReactive({ came, opened: toForm(came), read })

  const isHeld = (form: T) => !isLeft && form === model.value

  /**
   * Waits until the fields have been drawn. Some rewrite their values then: a field for whole numbers
   * turns 2.5 into 2. Nobody has edited that, so it becomes part of the opened form. What was typed
   * before stays an edit.
   */
  async function drawn(stored: Stored<T, Came>, form: T) {
    const before = copyOf(form)
    // A draft's panel opens only after this call.
    await Promise.resolve()
    await nextTick()
    if (isHeld(form)) stored.opened = withEdits(stored.opened, before, form, takeTheirs)
  }

  /** Fills the form from its record. Resolves once its fields have been drawn. */
  function fill(stored: Stored<T, Came>) {
    model.value = copyOf(stored.opened)
    return drawn(stored, model.value)
  }

  const merge: Merge<T> = (fresh, opened, edited, settle) => {
    const [before, mine, labels] = rebase?.(fresh, opened, edited) ?? [opened, edited]
    const form = withEdits(fresh, before, mine, settle, units?.(fresh, before, mine), lineKey)
    return { form, labels }
  }

  /**
   * Moves a form onto a newer version of its record, and returns whether a save may go on. Only a save
   * `asks` about fields that both sides have changed. Otherwise the form then stays as it is, and the
   * next save asks.
   */
  async function meet(
    came: Came | undefined,
    stored: Stored<T, Came>,
    form: T,
    { asks = false, adopted }: { asks?: boolean; adopted?: () => unknown } = {},
  ) {
    if (!came || JSON.stringify(came) === JSON.stringify(stored.came)) return true
    const fresh = toForm(came)
    const opened = takeOver ? stored.opened : baseOf(fresh, stored.opened, stored.sent)
    const edited = copyOf(form)
    const mergeBy = (settle: Settle) => (takeOver ?? merge)(fresh, opened, edited, settle)
    const { result, clashes } = withClashes(mergeBy)
    if (!result || (clashes.length && !asks)) return false
    const isMine = await keepsMine(clashes, { ...labels, ...result.labels })
    const { form: next, refusal } = (!isMine && mergeBy(takeTheirs)) || result
    // Once found stored, a save stays so, also when somebody else changes the record again.
    const hasArrived = stored.hasArrived || opened === stored.sent
    const sent = hasArrived ? undefined : stored.sent
    Object.assign(stored, { came, opened: fresh, isPart: false, hasArrived, sent })
    follow(form, next)
    if (!isMine) adopted?.()
    await drawn(stored, form)
    $mHelper.toast(refusal ?? (isMine ? '' : '已换成最新内容，请核对后再保存'))
    return isMine && !refusal
  }

  /** Updates an open form with what has changed since its record was read. */
  async function refresh(stored: Stored<T, Came>, form: T) {
    const before = stored.came
    const came = await stored.read?.()
    // If a save of this form has started since, it has read the newest version itself.
    const isSaving = btnLoading.value && saving === form
    if (!isHeld(form) || isSaving || before !== stored.came || isEmptyRecord(came)) return
    await meet(came as Came, stored, form)
  }

  /** Returns undefined if the record could not be read in time and the user saves it all the same. */
  async function readAgain({ read, isPart }: Stored<T, Came>): Promise<Came | undefined> {
    // What must not change unseen is never sent unread, however long that takes.
    const mustRead = isPart || !!takeOver
    let reason = ''
    let timer: ReturnType<typeof setTimeout> | undefined
    const late = new Promise<'late'>((resolve) => {
      if (!mustRead) timer = setTimeout(resolve, READ_TIME, 'late')
    })
    try {
      const came = await Promise.race([read?.(), late])
      if (came !== 'late') {
        if (isEmptyRecord(came)) failWithToast('内容不存在或已删除', 404)
        return came as Came
      }
    } catch (failure) {
      if (!(failure instanceof HttpError)) throw failure
      // The record is gone, or a colleague has closed it for changes.
      const isRefused = failure.isGone || failure.status === 409
      if (isRefused) Promise.resolve(options.reload?.()).catch(passOver)
      // Without a connection the save would fail, too.
      if (isRefused || failure.needsMember || !failure.status) throw failure
      // The question replaces the toast.
      failureOf(failure)
      if (!failure.isUnanswered) reason = `${failure.message}\n\n`
    } finally {
      clearTimeout(timer)
    }
    if (mustRead) failWithToast(NOT_LOADED)
    if (await confirm(reason + NOT_READ, { ok: '仍然保存', isOwed: true })) return undefined
    throw new HttpError('没有收到答复')
  }

  /** Waits for the uploads, and for a picker that was opened meanwhile. */
  async function isComplete() {
    const layers = page?.layers.length ?? 0
    waitsFor = rememberMember()
    try {
      // While one field uploads, another may be given a picture.
      for (const fields of awaited.size > 1 ? [awaited, awaited] : [awaited])
        for (const arrived of fields) if (!(await arrived())) return false
      while (page && page.layers.length > layers)
        await new Promise((resolve) => watch(() => page.layers.length, resolve, { once: true }))
      const { isShown, returned } = rememberPage(page)
      return isShown() || (await returned())
    } finally {
      waitsFor = undefined
    }
  }

  /**
   * Keeps the page's fields as they are while a form is being sent. Its success would lose what is
   * entered then. `inert` would also take the focus from the button.
   */
  function holdFields() {
    sending.value = model.value
    const forms = [...(frame.value?.querySelectorAll('form') ?? [])]
    const fields = forms.flatMap((form) => [
      ...form.querySelectorAll('input:not([readonly]), textarea:not([readonly])'),
    ])
    for (const { style } of forms) style.pointerEvents = 'none'
    for (const field of fields) field.setAttribute('readonly', HELD)
    return () => {
      sending.value = undefined
      for (const { style } of forms) style.pointerEvents = ''
      // What somebody else has locked meanwhile has become read-only by itself, and stays so.
      for (const field of fields)
        if (field.getAttribute('readonly') === HELD) field.removeAttribute('readonly')
    }
  }

  const save = <Sent>({ isEdit, stored, key, adopted, passes, send, done }: Steps<T, Came, Sent>) =>
    run(async (returned) => {
      const form = model.value
      saving = form
      const isTheirs = rememberMember()
      function isRefused() {
        const refusal = checks?.(form).find(Boolean)
        if (refusal) $mHelper.toast(refusal)
        return !!refusal || (passes && !passes())
      }

      /** Resolves to the answer in a list, or to undefined if nothing was sent. */
      async function deliver(): Promise<[Sent] | undefined> {
        if (stored?.read) {
          const before = stored.came
          if (!(await meet(await readAgain(stored), stored, form, { asks: true, adopted }))) return
          if (before !== stored.came && isRefused()) return
          // Another member may have signed in since.
          if (!isTheirs()) return
        }
        const outgoing = stored
          ? withEdits(stored.came, stored.opened, form)
          : (form as unknown as Came & Partial<T>)
        // Edits made since an earlier save that has arrived do not repeat it.
        const isNew = stored?.hasArrived && !isSameValue(form, stored.opened)
        async function transmit() {
          const earlier = stored?.sent
          if (stored) Object.assign(stored, { sent: copyOf(form), hasArrived: false })
          try {
            return await send(form, outgoing)
          } catch (failure) {
            // What was refused is not taken for stored, even if somebody else has stored the same.
            if (stored && !isLost(failure)) stored.sent = earlier
            throw failure
          }
        }
        const isGuarded = !isEdit || options.guardsEdits
        return [await (isGuarded ? guard(transmit, key, isNew) : transmit())]
      }

      // Another record may have been opened while the pictures were uploading.
      if (!(await isComplete()) || !isHeld(form) || isRefused()) return
      const delivered = await deliver().finally(holdFields())
      if (!delivered) return
      $mHelper.toast((Array.isArray(saved) ? saved[isEdit ? 1 : 0] : saved) ?? '')
      if (await returned(saved ? '' : '提交成功')) await done(delivered[0])
    })

  return {
    btnLoading,
    awaited,
    /** Whether the open form is being sent. What stands beside it must not change it then, either. */
    isSending: computed(() => !!sending.value && sending.value === model.value),
    openStored,
    fill,
    refresh,
    save,
  }
}
