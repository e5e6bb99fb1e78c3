import { int, isOne } from '@/utils/values'
import type { Course, CourseCate, Reading, ReadingConfig, Slide } from './types'

export type ReaderKind = 'article' | 'single' | 'course'

/** Where the title is shown: on the cover, on its own line, or nowhere. */
export function titlePlace(
  kind: ReaderKind,
  { cover, video }: Reading,
  { paragraph }: ReadingConfig,
) {
  if (kind === 'course') return cover ? 'cover' : 'line'
  if (!cover === !video) return 'line'
  // If there are no lessons, articles have an empty list and single pages have no field.
  const isPlain = kind === 'single' ? !paragraph : paragraph?.length === 0
  return cover && isPlain ? 'cover' : undefined
}

export type BarButton = 'index' | 'buy' | 'order' | 'list'

/** The buttons in the footer, in their order. */
export function barButtons(config: ReadingConfig) {
  const hasLessons = !!config.paragraph?.length
  const isPaid = int(config.order_pay_time) > 0
  const captions: [BarButton, string | false | undefined][] = [
    ['index', hasLessons && config.bottomIndex],
    ['buy', isOne(config.payable) && !isPaid && config.payableTitle],
    ['order', isPaid && config.nopayableTitle],
    ['list', hasLessons && config.bottomList],
  ]
  return captions.flatMap(([code, text]) => (text ? [{ code, text }] : []))
}

export const isBarred = ({ video, is_visible }: Course) =>
  !!video && Number.parseInt(String(is_visible), 10) < 1

/** The carousel of a category: its adverts or, without any, its pictures. */
export const slidesOf = ({ advs, covers }: CourseCate): Slide[] =>
  advs?.length ? advs : (covers ?? []).map((cover) => ({ cover }))
