import { asList } from '@/utils'
import type { BookSettings } from './types'

export const blankBook = (): BookSettings => ({
  title: '',
  status: 0,
  disable_date_id: [],
  disable_date: [],
  max_order_count: 1,
  limit: 1,
  is_open_custom_ampm: 0,
  ampms_id: [],
  ampms: [],
  cate_id: [],
  cate: [],
  is_location: 0,
  multi_table: [],
})

/** A stored book for the editor, in which missing lists are replaced with empty ones. */
export const editable = (book: BookSettings): BookSettings => ({
  ...blankBook(),
  ...book,
  disable_date_id: asList(book.disable_date_id),
  disable_date: asList(book.disable_date),
  ampms_id: asList(book.ampms_id),
  ampms: asList(book.ampms),
  cate_id: asList(book.cate_id),
  cate: asList(book.cate),
  multi_table: asList(book.multi_table),
})

/** The texts of the editors for books. */
export const BOOK_FORM = {
  titles: ['添加', '编辑'] as [string, string],
  saved: ['保存成功！', '修改成功！'] as [string, string],
  checks: ({ title }: { title: string }) => [!title?.trim() && '请填写档期本名称'],
}
