import type { Declaration, Plugin } from 'postcss'

/** `24rpx` is 24/750 of the screen's width; the size of one rpx stands in the variable `--rpx`. */
export const resolveRpx = (value: string) =>
  value.replace(/(-?\d*\.?\d+)rpx\b/g, (_, length) =>
    +length ? `calc(${length} * var(--rpx))` : '0',
  )

/** Turns rpx into lengths that browsers know, also the control library's, drawn for 375 px. */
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
