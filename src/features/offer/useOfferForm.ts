import { type Ref, ref } from 'vue'
import { type Labels, useEditForm } from '@/composables'
import { member } from '@/features/member/member'
import { useQuery, withQuery } from '@/kit'
import { $http, $mRouter, asRecord, isEmptyRecord } from '@/utils'
import { answerWith } from '@/utils/http'

interface OfferFormOptions<T, Options> {
  url: string
  /** The method that updates a stored record. */
  update: 'put' | 'post'
  /** The `id` that requests the defaults of a new record. */
  newId: 0 | ''
  blank: () => T
  /** The fields' names for the question about one that somebody else has changed, too. */
  labels: Labels
  checks: (model: T, options: Partial<Options>) => (string | false)[]
  /** Creates the request's body. `outgoing` is a new record, or a stored one with its edits. */
  body: (outgoing: Partial<T>, options: Partial<Options>) => object
  /** Picks the record's fields that the server sends among its options. */
  taken?: (options: Partial<Options>) => Partial<T>
  /** The list in which a new record would show, if the response to its save is lost. */
  list: string
  /** For a record whose edit must not be sent twice: the fields that show whether it was stored. */
  proof?: (stored: Partial<T>) => Partial<T>
  /** Runs after a create that succeeded or may have. */
  created?: () => unknown
}

/**
 * The editor of a coupon type or a red packet. The response contains the record, even for a new
 * one, and the available options.
 */
export function useOfferForm<T extends object, Options extends object>({
  url,
  update,
  newId,
  taken,
  list,
  proof,
  created,
  blank,
  labels,
  checks,
  body,
}: OfferFormOptions<T, Options>) {
  const options = ref({}) as Ref<Partial<Options>>
  const shop = () => ({ merchant_id: member.value.merchant?.id })
  const query = useQuery<{ id: string; type: string }>()
  const isNew = query.type === 'add' || !query.id

  async function fetchOffer(id?: string) {
    const { data } = await $http.get<{ model?: T; options?: Options } | null>(url, {
      id: id || newId,
      ...shop(),
    })
    const choices = asRecord<Partial<Options>>(data?.options)
    const record: Partial<T> = isEmptyRecord(data?.model)
      ? {}
      : { ...data?.model, ...taken?.(choices) }
    return { record, choices }
  }

  const form = useEditForm<T>({
    blank,
    checks: (model) => checks(model, options.value),
    titles: ['添加', '编辑'],
    saved: ['保存成功！', '修改成功！'],
    loadsAlways: true,
    picked: { options },
    labels,
    async load(id) {
      const { record, choices } = await fetchOffer(id)
      options.value = choices
      return answerWith(record)
    },
    async save(_, id, outgoing) {
      const sent = body(outgoing, options.value)
      if (id) return $http[update](withQuery(url, { id, ...shop() }), sent)
      const answer = await $http.post(withQuery(url, shop()), sent)
      created?.()
      return answer
    },
    guardsEdits: !!proof,
    // The form may be opened again before the response comes, and a red packet's budget is paid at once.
    draftKey: isNew ? `offer ${url}` : undefined,
    showsStored: true,
    lookUp: isNew ? { text: '查看列表', open: () => $mRouter.push({ route: list }) } : undefined,
    async reload(): Promise<unknown> {
      if (isNew) return created?.()
      const { record } = await fetchOffer(query.id)
      return Object.assign(form.model.value, proof?.(record))
    },
  })
  return { ...form, options }
}

/** Whether a field is empty. A 0 is not. */
export const isBlank = (value: unknown) => !String(value ?? '').trim()
