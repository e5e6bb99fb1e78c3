import type { CSSProperties } from 'vue'
import { rpx } from '@/kit'

/** The operator's settings for a block. */
// biome-ignore lint/suspicious/noExplicitAny: each kind of block reads its own
export type Info = Record<string, any>

const number = (value: unknown) => Number(value) || 0

/** Lengths in the settings are half the size in rpx. */
export const double = (length: unknown) => rpx(number(length) * 2)
export const single = (length: unknown) => rpx(number(length))

/** The margins of a block. */
export const margins = ({ topMargin, bottomMargin, leftRightMargin }: Info): CSSProperties => ({
  margin: `${double(topMargin)} ${double(leftRightMargin)} ${double(bottomMargin)}`,
})

/**
 * The common style of most blocks. `corner` converts the radius, whose unit depends on the block.
 */
export const frame = (info: Info, corner?: typeof double | typeof single): CSSProperties => ({
  ...margins(info),
  padding: `${double(info.tbPadding)} ${double(info.lrPadding)}`,
  background: info.bgColor,
  borderRadius: corner?.(info.radius),
})

/** A text's size and colour. The settings have different names in each block. */
export const font = (size: unknown, color: unknown): CSSProperties => ({
  fontSize: number(size) ? double(size) : undefined,
  color: String(color || '') || undefined,
})
