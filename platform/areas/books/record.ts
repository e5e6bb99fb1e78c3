import type { DayBook } from '../../../src/features/book/types'
import { gapText, hourText, lengthText } from './dictionaries'
import type { Book } from './samples'

/** A book's settings as readable texts. */
export const settingTexts = (book: Book) => ({
  start_at: hourText(book.start_at),
  end_at: hourText(book.end_at),
  unit: lengthText(book.unit),
  gap: gapText(book.gap),
})

/** A book as it is sent with bookings. An endpoint for one day adds its slots as `ampms.plan`. */
export const dayBookRecord = ({ ampms: _, ...book }: Book) =>
  ({
    ...book,
    alter: settingTexts(book as Book),
    cateList: book.cate,
    cateListKv: Object.fromEntries(book.cate_id.map((key, at) => [key, book.cate[at]])),
  }) satisfies DayBook

/** A book as staff's lists show it, with a record for each of its own time parts. */
export const sharedBookRow = (book: Book) => ({
  ...book,
  ampms: book.is_open_custom_ampm ? book.ampms.map((value) => ({ value })) : [],
})
