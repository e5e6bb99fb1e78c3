import { type PagedList, useBusy } from '@/composables'
import { withQuery } from '@/kit'
import { $http, $mHelper, type Id } from '@/utils'

/** What the delete button of a swiped row does. */
export function useRemoval<Row extends { id: Id }>(
  list: PagedList<Row>,
  url: string,
  done: string,
) {
  const { run } = useBusy()
  return (row: Row) =>
    run(async () => {
      await $http.delete(withQuery(url, { id: row.id }))
      $mHelper.toast(done)
      list.drop(row)
      if (!list.rows.value.length) await list.restart()
    })
}
