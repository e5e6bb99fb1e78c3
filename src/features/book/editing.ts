import type { Labels } from '@/composables'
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

/** What the book's settings are called in the question about a field that two people changed. */
const labels: Labels = {
  title: '名称',
  sort: '序号',
  start_at: ['接单时间'],
  end_at: ['接单时间'],
  unit: ['订单时长'],
  gap: ['订单之间的间隔时间'],
  max_order_count: '订单数量每天不能超过',
  limit: '同时间段不能超过',
  disable_date: '不接单日期',
  ampms: '时间段',
  cate: '档期状态',
  location: '场布名称',
  hold_min: '最少容纳',
  hold_max: '最多容纳',
  'multi_table.*': '多桌设置',
}

/** The texts and checks that the editors for books share. */
export const BOOK_FORM = {
  labels,
  titles: ['添加', '编辑'] as [string, string],
  saved: ['保存成功！', '修改成功！'] as [string, string],
  checks: ({ title }: { title: string }) => [!title?.trim() && '请填写档期本名称'],
}
