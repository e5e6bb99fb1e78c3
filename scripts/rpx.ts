import type { Declaration, Plugin } from 'postcss'

/** `24rpx` is 24/750 of the screen's width. The variable `--rpx` holds the size of one rpx. */
export const resolveRpx = (value: string) =>
  value.replace(/(-?\d*\.?\d+)rpx\b/g, (_, length) =>
    +length ? `calc(${length} * var(--rpx))` : '0',
  )

/**
 * Converts rpx to CSS lengths. Vant's px, designed for a width of 375, are scaled in the same way.
 */
export function rpx(): Plugin {
  return {
    postcssPlugin: 'rpx',
    Declaration(node: Declaration) {
      const fromVant = node.source?.input.file?.includes('/node_modules/vant/')
      if (fromVant)
        node.value = node.value.replace(/(-?\d*\.?\d+)px\b/g, (text, length) =>
          Math.abs(+length) > 1 ? `${+length * 2}rpx` : text,
        )
      if (node.value.includes('rpx')) node.value = resolveRpx(node.value)
    },
  }
}
