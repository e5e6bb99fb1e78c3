import { computed, type Ref, ref, shallowRef } from 'vue'
import { onPullDown, onReachBottom, onShow } from '@/kit'
import { type Answer, reasonOf } from '@/utils/http'
import { onMemberChange } from './onMemberChange'

export type LoadingType = 'more' | 'loading' | 'nomore'

export interface PagedListOptions<Row, Data> {
  /** asks the server for a page, from 1 */
  load: (page: number) => Promise<Answer<Data>>
  /** where the rows stand in the answer's `data`; `data` itself when left out */
  rows?: (data: Data) => Row[] | null | undefined
  /** an answer with fewer rows ends the list */
  size?: number
  /** keeps what else an answer brings: marks, chips, rights, totals */
  keep?: (data: Data, page: number) => void
  /** when the list loads by itself: once, at every show, or only when `reload` is called */
  reloadOn?: 'load' | 'show' | 'never'
  /** who asks for the next page: the page's bottom, or the caller through `more` */
  moreOn?: 'bottom' | 'call'
  /** whether pulling the page down starts the list anew */
  pullDown?: boolean
  /** a visitor's rows serve the member, too: whoever signs in on the way keeps the place */
  sameForAll?: boolean
}

/**
 * A list that the server hands out page by page. One request runs at a time; the page number rises
 * only when its rows have come; an answer that a newer question has overtaken is dropped; a failure
 * keeps the rows.
 */
export function usePagedList<Row, Data = Row[]>(options: PagedListOptions<Row, Data>) {
  const { load, size = 10, keep, reloadOn = 'load', moreOn = 'bottom', pullDown = true } = options
  const takeRows = options.rows ?? ((data: Data) => data as unknown as Row[])

  const rows = shallowRef<Row[]>([]) as Ref<Row[]>
  const loadingType = ref<LoadingType>('more')
  /** nothing has been answered yet */
  const loading = ref(reloadOn !== 'never')
  const error = ref('')
  let page = 0
  /** rows taken out of these pages: the server's next page has moved up by as many */
  let gone = 0
  let question = 0

  /** Asks for a page, of which the first `held` rows are there already. */
  async function ask(next: number, held = 0) {
    const asked = ++question
    loadingType.value = 'loading'
    try {
      const { data } = await load(next)
      if (asked !== question) return
      const fresh = takeRows(data) ?? []
      rows.value = next === 1 ? fresh : [...rows.value, ...fresh.slice(held)]
      page = next
      gone = 0
      error.value = ''
      loadingType.value = fresh.length < size ? 'nomore' : 'more'
      keep?.(data, next)
    } catch (failure) {
      if (asked !== question) return
      error.value = reasonOf(failure)
      loadingType.value = 'more'
      // What a filter has replaced must not look like its answer.
      if (loading.value) rows.value = []
    }
    loading.value = false
  }

  /** Starts anew from the first page. `overlay` covers the page while a filter's rows are awaited. */
  function reload({ overlay = false } = {}) {
    if (overlay) loading.value = true
    return ask(1)
  }

  /** Asks for the next page; a tap on the footer tries again after a failure. */
  async function more() {
    if (loadingType.value !== 'more' || !page) return
    const held = page * size - gone
    await ask(Math.floor(held / size) + 1, held % size)
  }

  if (!options.sameForAll)
    onMemberChange((isOther) => {
      if (isOther) rows.value = []
      if (question && reloadOn !== 'show') reload()
    })
  if (reloadOn === 'load') reload()
  if (reloadOn === 'show') onShow(() => reload())
  if (pullDown) onPullDown(() => reload())
  if (moreOn === 'bottom') onReachBottom(more)

  return {
    rows,
    loadingType,
    loading,
    error,
    /** there is nothing to show, and nothing is on its way */
    empty: computed(() => !rows.value.length && !loading.value && loadingType.value !== 'loading'),
    reload,
    more,
    /** takes a row out that the server no longer holds */
    drop: (row: Row) => {
      const left = rows.value.filter((each) => each !== row)
      gone += rows.value.length - left.length
      rows.value = left
    },
  }
}

export type PagedList<Row> = ReturnType<typeof usePagedList<Row>>
