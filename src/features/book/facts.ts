import type { Status } from '@/components/status-tag/status'
import { asList, isOne, type Num } from '@/utils/values'
import type { Book, DayBook } from './types'

/** A setting of a book, as a label with tags. */
export interface BookFact {
  label: string
  tags: string[]
}

const tag = (value: Num | null | undefined, unit = '') =>
  value === undefined || value === null || value === '' ? [] : [`${value}${unit}`]

/** The opening hours and order limits of a book. It uses the server's texts if there are any. */
export function limitFacts(book: Omit<DayBook, 'ampms'>): BookFact[] {
  const { start_at, end_at, unit, gap } = { ...book, ...book.alter }
  return [
    { label: '每日接单时间：', tags: [...tag(start_at, '开始'), ...tag(end_at, '结束')] },
    { label: '不接单日期：', tags: asList(book.disable_date) },
    { label: '订单时长：', tags: tag(unit) },
    { label: '每日最多接单数量：', tags: tag(book.max_order_count) },
    { label: '订单间隔时间：', tags: tag(gap) },
  ]
}

const ifAny = (label: string, tags: string[]): BookFact[] => (tags.length ? [{ label, tags }] : [])

export const statusFacts = (book: Pick<Book, 'cate'>) => ifAny('状态设置：', asList(book.cate))

export const timeFacts = ({ ampms }: Book) =>
  ifAny(
    '时段设置：',
    asList<string | { value: string }>(ampms).map((part) =>
      typeof part === 'string' ? part : part.value,
    ),
  )

/** The status of a book or a time part. */
export const inUse = (status: Num): Status =>
  isOne(status) ? { text: '使用中', tone: 'active' } : { text: '已禁用', tone: 'off' }
