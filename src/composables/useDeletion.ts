import { shallowRef, watch } from 'vue'
import { confirm, withQuery } from '@/kit'
import { delay } from '@/utils/delay'
import { $mHelper } from '@/utils/helper'
import { $http, isLost } from '@/utils/http'
import { type Id, sameId } from '@/utils/values'
import { useBusy } from './useBusy'
import type { PagedList } from './usePagedList'

export interface DeletionOptions<Row> {
  /** The endpoint that deletes a record by its `id`. */
  url: string
  list: PagedList<Row>
  /** The confirmation to ask for. A row that was swiped open needs none. */
  question?: string
  /** The toast after a successful delete. */
  deleted?: string
  /** Runs after the row has left the list. */
  done?: () => unknown
}

const latest = shallowRef<{ url: string; id: Id }>()

/** Returns a function that deletes one record of a list at a time. */
export function useDeletion<Row extends { id: Id }>(options: DeletionOptions<Row>) {
  const { url, list, question, deleted, done } = options
  const { run } = useBusy()

  /** After a lost response, the list itself tells whether the row was deleted. */
  async function isGone({ id }: Row) {
    const before = list.rows.value
    // By then the failure's toast is shown, and the list has begun to reload by itself. Either would
    // replace what follows here.
    await delay(0)
    await list.reload()
    const { value: rows } = list.rows
    return rows !== before && !rows.some((row) => sameId(row.id, id))
  }

  return async (row: Row) => {
    if (question && !(await confirm(question))) return
    await run(async () => {
      let told = deleted
      try {
        await $http.delete(withQuery(url, { id: row.id }))
      } catch (failure) {
        if (!isLost(failure) || !(await isGone(row))) throw failure
        // The last toast has advised a retry.
        told ??= '删除成功'
      }
      list.drop(row)
      latest.value = { url, id: row.id }
      $mHelper.toast(told)
      await done?.()
    })
  }
}

/** Tells a page that holds a picked record when that record is deleted on the picker's page. */
export const onDeleted = (url: string, forget: (id: Id) => unknown) =>
  watch(latest, (gone) => gone?.url === url && forget(gone.id))
