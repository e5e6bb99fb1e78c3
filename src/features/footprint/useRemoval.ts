import { type PagedList, useDeletion } from '@/composables'
import type { Id } from '@/utils'

/** The handler for the delete button of a swiped row. */
export const useRemoval = <Row extends { id: Id }>(
  list: PagedList<Row>,
  url: string,
  deleted: string,
) =>
  useDeletion<Row>({
    url,
    list,
    deleted,
    done: () => list.rows.value.length || list.restart(),
  })
