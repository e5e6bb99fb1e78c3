import { shallowRef, type WatchSource } from 'vue'
import type { Status } from '@/components/status-tag/status'
import { type DraftOptions, useDraft, usePagedList } from '@/composables'
import { usePage } from '@/kit'
import type { Id, Num } from '@/utils'

export interface Reviewed {
  id: Id
  /** 0: it no longer counts */
  status?: Num
  create_at?: Num
  update_at?: Num
}

/** What a card tells of an application, whatever its kind calls these. */
export interface Applicant {
  name?: string
  mobile?: string
  remark?: string
  tags: (Status | undefined)[]
  /** heads what is granted, beside the time of the last change */
  termsTitle?: string
}

export interface ReviewOptions<Row extends Reviewed, Data>
  extends Pick<DraftOptions<Row>, 'blank' | 'checks' | 'save'> {
  url: string
  query: () => object
  restartOn?: WatchSource
  /** the page's title, where the answer tells one */
  title: (data: Data) => string | undefined
  applicant: (row: Row) => Applicant
}

/** Applications, and the form in which one of them is decided; `<ReviewPage>` draws them. */
export function useReview<Row extends Reviewed, Data extends object>({
  url,
  query,
  restartOn,
  title,
  applicant,
  ...form
}: ReviewOptions<Row, Data>) {
  const page = usePage()
  /** what the answers brought besides rows; null before the first */
  const answer = shallowRef<Partial<Data> | null>(null)
  const list = usePagedList<Row, Data & { plans?: Row[] }>({
    url,
    query,
    restartOn,
    rows: (data) => data.plans,
    keep(data, number) {
      answer.value = number === 1 ? data : { ...answer.value, ...data }
      page.title.value = title(data) ?? page.title.value
    },
  })
  const draft = useDraft<Row>({ ...form, saved: '保存成功！', reload: list.restart })
  return { list, draft, answer, applicant }
}

export type Review<Row extends Reviewed> = ReturnType<typeof useReview<Row, object>>
