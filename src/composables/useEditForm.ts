import { type InjectionKey, inject, onUnmounted, provide, type Ref, ref } from 'vue'
import { usePage, usePageShown, useQuery, withQuery } from '@/kit'
import { $mHelper } from '@/utils/helper'
import { $http, type Answer, reasonOf } from '@/utils/http'
import { handBack } from './handBack'
import { onMemberChange } from './onMemberChange'
import { useBusy } from './useBusy'

export interface EditFormOptions<T extends object> {
  /** a new record */
  blank: () => T
  /** reads the record to change; it is edited as a copy */
  load?: (id: string) => Promise<Answer<T>>
  /** the form's endpoint, or one for each: POST creates, PUT with `?id=` updates */
  url?: string | [create: string, update: string]
  /** in place of `url`, where saving needs more than one request */
  save?: (model: T, id: string) => Promise<unknown>
  /** in order; the first text is shown and nothing is sent */
  checks?: (model: T) => (string | false | null | undefined)[]
  /** what is sent, where it is not the record as it is */
  body?: (model: T) => object
  /** the page's titles for a new and for an existing record */
  titles?: [add: string, edit: string]
  /** told after saving, or one text for each; null says nothing */
  saved?: string | [add: string, edit: string] | null
  /** what the page below gets of the stored record when the form goes back to it */
  hand?: (stored: T) => Record<string, unknown>
  /** after saving; goes back when left out */
  done?: (answer: unknown) => void
}

const UPLOADS: InjectionKey<Set<() => Promise<boolean>>> = Symbol('uploads')

/** What `<edit-form>` needs of the page's form. */
export interface EditFormFrame {
  loading: Ref<boolean>
  error: Ref<string>
  btnLoading: Ref<boolean>
  reload: () => unknown
  submit: () => unknown
}
export const EDIT_FORM: InjectionKey<EditFormFrame> = Symbol('edit form')

/** What sends files joins the form around it: `arrived` waits for them and answers whether all came. */
export function joinForm(arrived: () => Promise<boolean>) {
  const form = inject(UPLOADS, null)
  form?.add(arrived)
  onUnmounted(() => form?.delete(arrived))
}

/**
 * A form that adds or changes one record, as the page's query says (`type=edit&id=`). A record that
 * could not be loaded cannot be saved, so that defaults never overwrite it. What is sent while
 * pictures are on their way waits for them.
 */
export function useEditForm<T extends object>(options: EditFormOptions<T>) {
  const { saved = '保存成功' } = options
  const { id = '', type } = useQuery<{ id: string; type: string }>()
  const isShown = usePageShown()
  const isEdit = !!options.load && !!id && type !== 'add'
  if (options.titles) usePage().title.value = options.titles[isEdit ? 1 : 0]

  const model = ref(options.blank()) as Ref<T>
  const loading = ref(isEdit)
  const error = ref('')
  const { btnLoading, run } = useBusy()

  const uploads = new Set<() => Promise<boolean>>()
  provide(UPLOADS, uploads)
  let left = false
  onUnmounted(() => {
    left = true
  })

  async function reload() {
    if (!isEdit || !options.load) return
    loading.value = true
    error.value = ''
    try {
      const { data } = await options.load(id)
      model.value = { ...options.blank(), ...JSON.parse(JSON.stringify(data)) }
    } catch (failure) {
      error.value = reasonOf(failure)
    }
    loading.value = false
  }
  reload()
  onMemberChange(() => error.value && reload())

  function send(): Promise<unknown> {
    if (options.save) return options.save(model.value, isEdit ? id : '')
    const { url = '', body = (record: T) => record } = options
    const [create, update = create] = [url].flat()
    return isEdit
      ? $http.put(withQuery(update, { id }), body(model.value))
      : $http.post(create, body(model.value))
  }

  async function submit() {
    if (loading.value || error.value) return
    await run(async () => {
      for (const arrived of uploads) if (!(await arrived())) return
      const refusal = options.checks?.(model.value).find(Boolean)
      if (refusal) $mHelper.toast(refusal)
      if (refusal || left) return
      const answer = await send()
      const told = Array.isArray(saved) ? saved[isEdit ? 1 : 0] : saved
      if (told) $mHelper.toast(told)
      // Who has left meanwhile must not be led away from another page.
      if (left) return
      if (options.done) options.done(answer)
      else if (isShown.value) handBack(options.hand?.((answer as Answer<T>).data) ?? {})
    })
  }

  provide(EDIT_FORM, { loading, error, btnLoading, reload, submit })
  return { model, isEdit, loading, error, btnLoading, reload, submit }
}
