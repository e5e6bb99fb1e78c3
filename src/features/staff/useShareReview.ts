import { computed } from 'vue'
import { useQuery, withQuery } from '@/kit'
import { $http, copyOf, dayBounds, type Id, type Num, withFlags, withoutDefaults } from '@/utils'
import { type Reviewed, type ReviewOptions, useReview } from './useReview'

export interface Sharing {
  /** the shared record; the field has this name even for a commission rule */
  book?: { title?: string; merchant_id?: Id; create_at?: Num }
}

export interface ShareRequest extends Reviewed {
  /** the date, if the application was entered by hand */
  date_time?: number
}

interface ShareOptions<Row extends ShareRequest, Data>
  extends Pick<ReviewOptions<Row, Data>, 'url' | 'title' | 'checks' | 'labels' | 'applicant'> {
  saveUrl: string
  blank: (sharedId: Id) => Row
  /** the fields that must be sent as 1 or 0, even if they came in another form */
  flags: (keyof Row)[]
}

/** The applications for the book or rule named in the page's query. `<SharePage>` renders them. */
export function useShareReview<Row extends ShareRequest, Data extends Sharing = Sharing>({
  saveUrl,
  blank,
  flags,
  ...options
}: ShareOptions<Row, Data>) {
  const { id = '', mid, ct } = useQuery<{ id: string; mid: string; ct: string }>()
  const today = () => dayBounds(new Date())
  const review = useReview<Row, Data>({
    ...options,
    query: () => ({ id, ...today() }),
    blank: () => blank(id),
    // A missing flag of a stored application means 0, not the default of a new one.
    toForm: (row) => withFlags({ ...withoutDefaults(blank(id)), ...copyOf(row) }, flags),
    save(application, outgoing) {
      const sent = Object.fromEntries(flags.map((flag) => [flag, application[flag]]))
      const url = withQuery(saveUrl, { id: application.id })
      return $http.put(url, withFlags<Partial<Row>>({ ...outgoing, ...sent }, flags))
    },
  })

  /** the values for the application link, available after the first response */
  const link = computed(() => {
    const answer = review.answer.value
    const { merchant_id = mid, create_at = ct } = answer?.book ?? {}
    return answer && merchant_id && create_at ? { id, mid: merchant_id, ct: create_at } : undefined
  })
  const add = () => review.draft.open({ date_time: today().start_time } as Partial<Row>)
  return { ...review, id, link, add }
}

export type ShareReview<Row extends ShareRequest> = ReturnType<typeof useShareReview<Row>>
