import type { CSSProperties } from 'vue'
import { rpx } from '@/kit'

/** What an operator has set for a block. */
// biome-ignore lint/suspicious/noExplicitAny: each kind of block reads its own
export type Info = Record<string, any>

const number = (value: unknown) => Number(value) || 0

/** Operators give lengths in halves of the screen's units. */
export const double = (length: unknown) => rpx(number(length) * 2)
export const single = (length: unknown) => rpx(number(length))

/** The room around a block. */
export const margins = ({ topMargin, bottomMargin, leftRightMargin }: Info): CSSProperties => ({
  margin: `${double(topMargin)} ${double(leftRightMargin)} ${double(bottomMargin)}`,
})

/** The frame that most blocks stand in; `corner` says how a block takes its radius. */
export const frame = (info: Info, corner?: typeof double | typeof single): CSSProperties => ({
  ...margins(info),
  padding: `${double(info.tbPadding)} ${double(info.lrPadding)}`,
  background: info.bgColor,
  borderRadius: corner?.(info.radius),
})

/** A text's size and colour, each under the name that its block gives it. */
export const font = (size: unknown, color: unknown): CSSProperties => ({
  fontSize: number(size) ? double(size) : undefined,
  color: String(color || '') || undefined,
})
