import { confirm, withQuery } from '@/kit'
import { $mHelper } from '@/utils/helper'
import { $http } from '@/utils/http'
import type { Id } from '@/utils/values'
import { useBusy } from './useBusy'

export interface DeletionOptions<Row> {
  /** The endpoint that deletes a record by its `id`. */
  url: string
  /** The confirmation to ask for. A row that was swiped open needs none. */
  question?: string
  /** The toast after a successful delete. */
  deleted?: string
  done?: (row: Row) => unknown
}

/** Returns a function that deletes one record at a time and resolves to true if it was deleted. */
export function useDeletion<Row extends { id: Id }>(options: DeletionOptions<Row>) {
  const { url, question, deleted, done } = options
  const { run } = useBusy()
  return async (row: Row) => {
    if (question && !(await confirm(question))) return false
    return run(async () => {
      await $http.delete(withQuery(url, { id: row.id }))
      $mHelper.toast(deleted)
      await done?.(row)
      return true
    })
  }
}
