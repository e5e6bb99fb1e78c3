import { type Ref, ref } from 'vue'
import { useEditForm } from '@/composables'
import { member } from '@/features/member/member'
import { withQuery } from '@/kit'
import { $http } from '@/utils'

interface OfferFormOptions<T, Options> {
  url: string
  /** how a change travels */
  update: 'put' | 'post'
  blank: () => T
  checks: (model: T, options: Partial<Options>) => (string | false)[]
  body: (model: T, options: Partial<Options>) => object
  /** the fields of the record that the server sends among its options */
  taken?: (options: Partial<Options>) => Partial<T>
  created?: () => unknown
}

/** The editor of what a shop gives away. The server sends the record, also a new one, with its choices. */
export function useOfferForm<T extends object, Options extends object>({
  url,
  update,
  taken,
  created,
  blank,
  checks,
  body,
}: OfferFormOptions<T, Options>) {
  const options = ref({}) as Ref<Partial<Options>>
  const shop = () => ({ merchant_id: member.value.merchant?.id })

  const form = useEditForm<T>({
    blank,
    checks: (model) => checks(model, options.value),
    titles: ['添加', '编辑'],
    saved: ['保存成功！', '修改成功！'],
    loadsAlways: true,
    async load(id) {
      const answer = await $http.get<{ model: T; options?: Options }>(url, {
        id: id || 0,
        ...shop(),
      })
      options.value = answer.data.options ?? {}
      return { ...answer, data: { ...answer.data.model, ...taken?.(options.value) } }
    },
    async save(model, id) {
      const sent = body(model, options.value)
      if (id) return $http[update](withQuery(url, { id, ...shop() }), sent)
      const answer = await $http.post(withQuery(url, shop()), sent)
      created?.()
      return answer
    },
  })
  return { ...form, options }
}

/** Nothing was typed; a 0 is something. */
export const isBlank = (value: unknown) => !String(value ?? '').trim()
