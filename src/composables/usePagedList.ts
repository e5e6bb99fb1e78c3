import { computed, type Ref, ref, shallowRef, type WatchSource, watch } from 'vue'
import { holdTaps, onPullDown, onReachBottom, onRetry, onShow, usePage } from '@/kit'
import { $http, type Answer, failureOf, type HttpError } from '@/utils/http'
import { newestOnly } from '@/utils/newestOnly'
import { asList, copyOf, isEmptyRecord, rowsOf } from '@/utils/values'
import { onLateWrite } from './onLateWrite'
import { onMemberChange } from './onMemberChange'

export type LoadingType = 'more' | 'loading' | 'nomore'

type Source<Data> =
  /** The endpoint, which is requested with `query` and `page`. */
  | { url: string; load?: never }
  /** Replaces `url` when a page needs more than one plain request. Pages count from 1. */
  | { load: (page: number, query: object) => Promise<Answer<Data>>; url?: never }

export interface PagedListSettings<Row, Data> {
  /**
   * The request's parameters. They are read only at a restart, so a keyword that was typed but not
   * submitted does not affect later pages.
   */
  query?: () => object
  /** The list restarts when one of these changes, for example a tab or a chip. */
  restartOn?: WatchSource | WatchSource[]
  /** Extracts the rows from the response's `data`. The default is `rowsOf`. */
  rows?: (data: Data) => Row[] | null | undefined
  /**
   * The record that a row is about. Rows without it are left out: the server still lists a notice or
   * an offer after what it is about has been deleted.
   */
  needs?: keyof Row
  /** The page size: a shorter page is the last. Use `Infinity` if one response holds all rows. */
  size?: number
  /** Receives each response, to keep what came besides the rows, such as rights or totals. */
  keep?: (data: Data, page: number) => void
  /** Whether the list loads by itself once, every time the page is shown, or never. */
  reloadOn?: 'load' | 'show' | 'never'
  /** Whether the next page loads at the bottom of the page, or only when `more` is called. */
  moreOn?: 'bottom' | 'call'
  /** Whether pull-to-refresh reloads the list from its first page. */
  pullDown?: boolean
  /** Guests and members get the same rows, so a sign-in does not reload the list. */
  sameForAll?: boolean
}

/** Identifies a row. The default is its `id`; rows without one must name another field. */
type Identity<Row> = Row extends { id?: unknown }
  ? { keyOf?: (row: Row) => unknown }
  : { keyOf: (row: Row) => unknown }

export type PagedListOptions<Row, Data> = Source<Data> &
  PagedListSettings<Row, Data> &
  Identity<Row>

const idOf = (row: unknown) => (row as { id?: unknown } | null)?.id

/**
 * A list that loads page by page. The page number advances only after a successful response,
 * responses to outdated requests are ignored, and a failure keeps the rows already loaded. After a
 * write whose response was lost, the list reloads.
 */
export function usePagedList<Row, Data = Row[]>(options: PagedListOptions<Row, Data>) {
  const { size = 10, needs, keep, reloadOn = 'load', moreOn = 'bottom', pullDown = true } = options
  const { keyOf = idOf } = options
  /** A reload may have replaced a row since it was tapped. */
  const isSame = (one: Row, other?: Row) =>
    one === other || (!!other && !!keyOf(one) && keyOf(one) === keyOf(other))
  const takeRows = (data: Data) => asList<Row>((options.rows ?? rowsOf)(data))
  const request = (page: number, fields = query) =>
    options.load ? options.load(page, fields) : $http.get<Data>(options.url, { ...fields, page })
  const whole = (fresh: Row[]) =>
    needs ? fresh.filter((row) => !isEmptyRecord(row[needs])) : fresh
  /** Rows that were dropped since the newest request began. Its response may still contain them. */
  let dropped: Row[] = []
  const isDropped = (row: Row) => dropped.some((each) => isSame(each, row))
  const frame = usePage()

  const rows = shallowRef<Row[]>([]) as Ref<Row[]>
  const loadingType = ref<LoadingType>('more')
  /** True until the first page of the current query has loaded or failed. */
  const loading = ref(reloadOn !== 'never')
  /** The failure to show when there are no rows. */
  const error = shallowRef<HttpError | null>(null)
  let query: object = {}
  /** The number of pages loaded for the current `query`. */
  let pages = 0
  /** The number of rows dropped since the last load. The server's later pages have shifted by as many. */
  let gone = 0
  const requests = newestOnly()

  /** Requests the pages `first` to `last` in parallel. `place` turns their rows into the new list. */
  async function ask(first: number, last: number, place: (fresh: Row[]) => Row[]) {
    const isOutdated = requests.begin()
    dropped = []
    loadingType.value = 'loading'
    try {
      const numbers = Array.from({ length: last - first + 1 }, (_, at) => first + at)
      const answers = await Promise.all(numbers.map((number) => request(number)))
      if (isOutdated()) return
      // A list without rows may come as null instead of an empty record.
      const sent = answers.map(({ data }) => data ?? ({} as Data))
      const parts = sent.map((data) => takeRows(data))
      const end = parts.findIndex((part) => part.length < size)
      if (end >= 0) parts.length = end + 1
      rows.value = place(parts.flat()).filter((row) => !isDropped(row))
      pages = first + parts.length - 1
      gone = dropped.length
      error.value = null
      loadingType.value = end >= 0 ? 'nomore' : 'more'
      for (const at of parts.keys()) keep?.(sent[at], first + at)
    } catch (failure) {
      if (isOutdated()) return
      // The previous filter's rows must not pass for the result of the new one.
      if (!pages) rows.value = []
      error.value = failureOf(failure, { isDrawn: !rows.value.length })
      loadingType.value = 'more'
    }
    loading.value = false
  }

  /** Reads `query` again and loads the first page. */
  function restart() {
    if (pages > 1 && moreOn === 'bottom') frame.scrollTo?.(0, false)
    query = copyOf(options.query?.() ?? {})
    pages = 0
    loading.value = true
    return ask(1, 1, whole)
  }

  function renew(last: number) {
    if (!pages) return restart()
    return ask(1, last, (answered) => {
      const fresh = whole(answered)
      if (rows.value.some((row, at) => !fresh[at] || keyOf(row) !== keyOf(fresh[at]))) holdTaps()
      return fresh
    })
  }

  /** Reloads all loaded pages with the same query, so that the scroll position is kept. */
  const reload = () => renew(pages)

  /** Loads the next page. After a failure, a tap on the list's footer calls it again. */
  async function more() {
    if (loadingType.value !== 'more' || !pages || size === Infinity) return
    const held = pages * size - gone
    const next = Math.floor(held / size) + 1
    // A row is sent twice when a newly created one has shifted the server's pages.
    const isNew = (row: Row) => !rows.value.some((each) => isSame(each, row))
    await ask(next, next, (fresh) => [
      ...rows.value,
      ...whole(fresh.slice(held % size)).filter(isNew),
    ])
  }

  /**
   * Requests a row as it is stored now, without changing the list: first the page it was on, then the
   * whole list, because the row may have moved. `unfiltered` holds the query's fields that show all
   * rows, since a changed one may have left the filter.
   */
  async function findAgain(row: Row, unfiltered: object = {}): Promise<Row | undefined> {
    const load = async (number: number, fields: object) =>
      takeRows((await request(number, fields)).data)
    const findIn = (part: Row[]) => part.find((one) => isSame(one, row))
    const at = rows.value.findIndex((each) => isSame(each, row))
    const page = size === Infinity ? 1 : Math.floor(Math.max(at, 0) / size) + 1
    let found = findIn(await load(page, query))
    let last: Row[] = []
    for (let number = 1; !found; number++) {
      const part = await load(number, { ...query, ...unfiltered })
      found = findIn(part)
      // A server that knows no pages sends the same one again.
      if (part.length < size || isSame(part[0], last[0])) break
      last = part
    }
    return found
  }

  if (!options.sameForAll)
    onMemberChange(() => requests.hasBegun() && reloadOn !== 'show' && reload())
  onLateWrite(() => requests.hasBegun() && reload())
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
    empty: computed(() => !rows.value.length && !loading.value),
    restart,
    reload,
    more,
    findAgain,
    /** Removes a row that was deleted on the server, without a reload. */
    drop: (row: Row) => {
      const left = rows.value.filter((each) => !isSame(each, row))
      dropped.push(row)
      gone += rows.value.length - left.length
      rows.value = left
      holdTaps()
    },
    /** Updates a row that was changed on the server, without a reload. */
    patch: (row: Row, fields: Partial<Row>) => {
      rows.value = rows.value.map((each) => (isSame(each, row) ? { ...each, ...fields } : each))
    },
  }
}

export type PagedList<Row> = ReturnType<typeof usePagedList<Row>>
