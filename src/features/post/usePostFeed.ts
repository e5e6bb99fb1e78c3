import { type MaybeRefOrGetter, reactive, ref, shallowRef, toValue, watch } from 'vue'
import { articles } from '@/api/content'
import { usePagedList } from '@/composables'
import { storage, usePage, useQuery } from '@/kit'
import { $http, isEmptyRecord, rowsOf } from '@/utils'
import { HEADLINE, type Post, type PostSurroundings, readPost, TO_PRODUCT } from './post'

interface PostAnswer extends PostSurroundings {
  data: Post[]
}

interface FeedOptions {
  url?: string
  /** false for pages without filters, which send none */
  filtered?: boolean
  reloadOn?: 'load' | 'show' | 'never'
  moreOn?: 'bottom' | 'call'
}

/**
 * A list of posts with the additional data in the response. `asked` contains the request parameters
 * that select the author.
 */
export function usePostFeed(
  asked: MaybeRefOrGetter<object> = {},
  { url = articles, filtered = true, reloadOn, moreOn }: FeedOptions = {},
) {
  const page = usePage()
  const filter = ref('all')
  const around = shallowRef<PostSurroundings>({ title: HEADLINE, toProduct: TO_PRODUCT })

  const list = usePagedList<Post, PostAnswer>({
    query: () => (filtered ? { filter: filter.value } : {}),
    load: (page, query) => $http.get(url, { ...toValue(asked), ...query, page }),
    // The numbers of likes and views are updated in place.
    rows: (data) => reactive(rowsOf<Post>(data).map(readPost)),
    keep: ({ data: _, menuDisplay, ...told }) => {
      const news = Object.entries(told).filter(([, value]) =>
        typeof value === 'object' ? !isEmptyRecord(value) : value,
      )
      around.value = { ...around.value, ...Object.fromEntries(news), menuDisplay }
    },
    reloadOn,
    moreOn,
  })

  function restart() {
    page.scrollTo(0, false)
    return list.restart()
  }
  watch(filter, restart)

  return { ...list, filter, around, restart }
}

export type PostFeed = ReturnType<typeof usePostFeed>

/**
 * The query of a page with an author's posts, and the author's three possible ids, which are 0 if
 * missing.
 */
export function useAuthorQuery() {
  const query = useQuery<Record<'amid' | 'bmid' | 'mmid' | 'merchant_id' | 'tag', string>>()
  if (query.amid) storage.set('amid', query.amid)
  return { query, amid: query.amid || 0, bmid: query.bmid || 0, mmid: query.mmid || 0 }
}
