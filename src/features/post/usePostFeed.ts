import { reactive, ref, shallowRef, watch } from 'vue'
import { articles } from '@/api/content'
import { usePagedList } from '@/composables'
import { usePage } from '@/kit'
import { HEADLINE, type Post, type PostSurroundings, TO_PRODUCT } from './post'

interface PostAnswer extends PostSurroundings {
  data: Post[]
}

/** Posts as the server hands them out, with what it tells of their page. `asked` says whose. */
export function usePostFeed(asked: object = {}) {
  const page = usePage()
  const filter = ref<'all' | 'pic' | 'video'>('all')
  const around = shallowRef<PostSurroundings>({ title: HEADLINE, toProduct: TO_PRODUCT })

  const list = usePagedList<Post, PostAnswer>({
    url: articles,
    query: () => ({ ...asked, filter: filter.value }),
    // Likes and views change in place.
    rows: ({ data }) => reactive(data ?? []),
    keep: ({ title, toProduct, share, menuDisplay }) => {
      const last = around.value
      around.value = {
        title: title || last.title,
        toProduct: toProduct || last.toProduct,
        share: share ?? last.share,
        menuDisplay,
      }
    },
    sameForAll: true,
  })

  /** From the top, as another filter or an impatient reader wants it. */
  function restart() {
    page.scrollTo(0, false)
    return list.restart()
  }
  watch(filter, restart)

  return { ...list, filter, around, restart }
}
