import { int, isOne } from '@/utils/values'
import type { Course, CourseCate, Reading, ReadingConfig, Slide } from './types'

export type ReaderKind = 'article' | 'single' | 'course'

/** Where the title stands above the text: over the cover, in a line of its own, or nowhere. */
export function titlePlace(
  kind: ReaderKind,
  { cover, video }: Reading,
  { paragraph }: ReadingConfig,
) {
  if (kind === 'course') return cover ? 'cover' : 'line'
  if (!cover === !video) return 'line'
  // Articles tell that they have no lessons by an empty list, single pages by none.
  const isPlain = kind === 'single' ? !paragraph : paragraph?.length === 0
  return cover && isPlain ? 'cover' : undefined
}

export type BarButton = 'index' | 'buy' | 'order' | 'list'

/** The buttons of the bar at the foot, in their order. */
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

/** A category's adverts, else its pictures. */
export const slidesOf = ({ advs, covers }: CourseCate): Slide[] =>
  advs?.length ? advs : (covers ?? []).map((cover) => ({ cover }))
