import { shallowRef, type WatchSource } from 'vue'
import type { Status } from '@/components/status-tag/status'
import { type DraftOptions, useDraft, usePagedList } from '@/composables'
import { usePage } from '@/kit'
import type { Id, Num } from '@/utils'

export interface Reviewed {
  id: Id
  /** 0: no longer valid */
  status?: Num
  create_at?: Num
  update_at?: Num
}

/** The data on an application's card. Each kind of application has other names for these fields. */
export interface Applicant {
  name?: string
  mobile?: string
  remark?: string
  tags: (Status | undefined)[]
  /** the heading above what was granted */
  termsTitle?: string
}

export interface ReviewOptions<Row extends Reviewed, Data>
  extends Pick<DraftOptions<Row>, 'blank' | 'toForm' | 'labels' | 'checks' | 'save'> {
  url: string
  query: () => object
  restartOn?: WatchSource
  /** reads the page's title from the response, if there is one */
  title: (data: Partial<Data>) => string | undefined
  applicant: (row: Row) => Applicant
  /** The query's fields that show all rows, also one that has left the list's filter. */
  unfiltered?: object
}

/** A list of applications, and the form for reviewing one of them. `<ReviewPage>` renders them. */
export function useReview<Row extends Reviewed, Data extends object>({
  url,
  query,
  restartOn,
  title,
  applicant,
  unfiltered,
  ...form
}: ReviewOptions<Row, Data>) {
  const page = usePage()
  /** the other fields of the responses; null before the first one */
  const answer = shallowRef<Partial<Data> | null>(null)
  const list = usePagedList<Row, Data & { plans?: Row[] }>({
    url,
    query,
    restartOn,
    keep(data) {
      // Later pages may come without the shop or the book, or with an empty one.
      const filled = Object.entries(data).filter(([, value]) => Object.keys(value ?? {}).length)
      answer.value = { ...answer.value, ...(Object.fromEntries(filled) as Partial<Data>) }
      page.title.value = title(answer.value) ?? page.title.value
    },
  })
  const draft = useDraft<Row>({
    ...form,
    load: (row) => list.findAgain(row as Row, unfiltered),
    saved: '保存成功！',
    reload: list.restart,
  })
  return { list, draft, answer, applicant }
}

export type Review<Row extends Reviewed> = ReturnType<typeof useReview<Row, object>>
