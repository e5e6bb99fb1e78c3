import { confirm, withQuery } from '@/kit'
import { $mHelper } from '@/utils/helper'
import { $http } from '@/utils/http'
import type { Id } from '@/utils/values'
import { useBusy } from './useBusy'

export interface DeletionOptions<Row> {
  /** the endpoint that deletes a record by its `id` */
  url: string
  /** asked first; a swiped row needs none */
  question?: string
  /** told afterwards */
  deleted?: string
  done?: (row: Row) => unknown
}

/** Deletes one record at a time, and answers whether it is gone. */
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
