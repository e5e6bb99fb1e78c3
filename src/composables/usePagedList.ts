import { computed, type Ref, ref, shallowRef, type WatchSource, watch } from 'vue'
import { holdTaps, onPullDown, onReachBottom, onRetry, onShow, usePage } from '@/kit'
import { $http, type Answer, failureOf, type HttpError } from '@/utils/http'
import { copyOf } from '@/utils/values'
import { onMemberChange } from './onMemberChange'

export type LoadingType = 'more' | 'loading' | 'nomore'

type Source<Data> =
  /** the endpoint: it is asked with `query` and `page` */
  | { url: string; load?: never }
  /** in place of `url`, where a page is more than one plain request; pages count from 1 */
  | { load: (page: number, query: object) => Promise<Answer<Data>>; url?: never }

export interface PagedListSettings<Row, Data> {
  /** what is asked for; read at each restart, so that a word typed but not sent changes no later page */
  query?: () => object
  /** tabs and chips: the list restarts when one of them changes */
  restartOn?: WatchSource | WatchSource[]
  /** where the rows stand in the answer's `data`; `data` itself when left out */
  rows?: (data: Data) => Row[] | null | undefined
  /** an answer with fewer rows ends the list; `Infinity` where one answer brings all */
  size?: number
  /** keeps what else an answer brings: marks, chips, rights, totals */
  keep?: (data: Data, page: number) => void
  /** when the list loads by itself: once, at every show, or only when it is told to */
  reloadOn?: 'load' | 'show' | 'never'
  /** who asks for the next page: the page's bottom, or the caller through `more` */
  moreOn?: 'bottom' | 'call'
  /** whether pulling the page down starts the list anew */
  pullDown?: boolean
  /** a visitor's rows serve the member, too: whoever signs in on the way keeps the place */
  sameForAll?: boolean
}

export type PagedListOptions<Row, Data> = Source<Data> & PagedListSettings<Row, Data>

const idOf = (row: unknown) => (row as { id?: unknown } | null)?.id
/** A reload may have replaced a row since it was tapped. */
const isSame = (one: unknown, other: unknown) =>
  one === other || (!!idOf(one) && idOf(one) === idOf(other))

/**
 * A list that the server hands out page by page. The page number rises only when its rows have come;
 * an answer that a newer question has overtaken is dropped; a failure keeps the rows.
 */
export function usePagedList<Row, Data = Row[]>(options: PagedListOptions<Row, Data>) {
  const { size = 10, keep, reloadOn = 'load', moreOn = 'bottom', pullDown = true } = options
  const takeRows = options.rows ?? ((data: Data) => data as unknown as Row[])
  const load = (page: number) =>
    options.load ? options.load(page, query) : $http.get<Data>(options.url, { ...query, page })
  const frame = usePage()

  const rows = shallowRef<Row[]>([]) as Ref<Row[]>
  const loadingType = ref<LoadingType>('more')
  /** what was last asked for has not been answered yet */
  const loading = ref(reloadOn !== 'never')
  /** why there is nothing to show */
  const error = shallowRef<HttpError | null>(null)
  let query: object = {}
  /** how many pages the rows are; 0 while they do not answer `query` */
  let pages = 0
  /** rows taken out of these pages: the server's next page has moved up by as many */
  let gone = 0
  let question = 0

  /** Asks for the pages `first` to `last` side by side; `place` is given all their rows at once. */
  async function ask(first: number, last: number, place: (fresh: Row[]) => Row[]) {
    const asked = ++question
    loadingType.value = 'loading'
    try {
      const numbers = Array.from({ length: last - first + 1 }, (_, at) => first + at)
      const answers = await Promise.all(numbers.map(load))
      if (asked !== question) return
      const parts = answers.map(({ data }) => takeRows(data) ?? [])
      const end = parts.findIndex((part) => part.length < size)
      if (end >= 0) parts.length = end + 1
      rows.value = place(parts.flat() as Row[])
      pages = first + parts.length - 1
      gone = 0
      error.value = null
      loadingType.value = end >= 0 ? 'nomore' : 'more'
      for (const at of parts.keys()) keep?.(answers[at].data, first + at)
    } catch (failure) {
      if (asked !== question) return
      // What a filter has replaced must not look like its answer.
      if (!pages) rows.value = []
      error.value = failureOf(failure, { isDrawn: !rows.value.length })
      loadingType.value = 'more'
    }
    loading.value = false
  }

  /** Asks a new question: reads `query` and begins with the first page. */
  function restart() {
    if (pages > 1 && moreOn === 'bottom') frame.scrollTo?.(0, false)
    query = copyOf(options.query?.() ?? {})
    pages = 0
    loading.value = true
    return ask(1, 1, (fresh) => fresh)
  }

  function renew(last: number) {
    if (!pages) return restart()
    return ask(1, last, (fresh) => {
      if (rows.value.some((row, at) => idOf(row) !== idOf(fresh[at]))) holdTaps()
      return fresh
    })
  }

  /** Asks the same question again, for all pages that are held: the reader keeps the place. */
  const reload = () => renew(pages)

  /** Asks for the next page; a tap on the footer tries again after a failure. */
  async function more() {
    if (loadingType.value !== 'more' || !pages || size === Infinity) return
    const held = pages * size - gone
    const next = Math.floor(held / size) + 1
    // A row comes again when a newer one has moved the server's pages on.
    const isNew = (row: Row) => !rows.value.some((each) => isSame(each, row))
    await ask(next, next, (fresh) => [...rows.value, ...fresh.slice(held % size).filter(isNew)])
  }

  if (!options.sameForAll) onMemberChange(() => question && reloadOn !== 'show' && reload())
  if (options.restartOn) watch([options.restartOn].flat(), () => restart())
  if (reloadOn === 'load') restart()
  if (reloadOn === 'show') onShow(reload)
  if (pullDown) onPullDown(() => renew(1))
  if (moreOn === 'bottom') onReachBottom(more)
  onRetry(() => error.value && !loading.value && restart())

  return {
    rows,
    loadingType,
    loading,
    error,
    /** there is nothing to show, and nothing is on its way */
    empty: computed(() => !rows.value.length && !loading.value),
    restart,
    reload,
    more,
    /** takes a row out that the server no longer holds */
    drop: (row: Row) => {
      const left = rows.value.filter((each) => !isSame(each, row))
      gone += rows.value.length - left.length
      rows.value = left
      holdTaps()
    },
    /** changes a row as the server has changed it */
    patch: (row: Row, fields: Partial<Row>) => {
      rows.value = rows.value.map((each) => (isSame(each, row) ? { ...each, ...fields } : each))
    },
  }
}

export type PagedList<Row> = ReturnType<typeof usePagedList<Row>>
