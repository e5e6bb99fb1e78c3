import { readonly, ref } from 'vue'

/** A CSS length of `length` 750ths of the app's width, for computed styles. Templates write `24rpx`. */
export function rpx(length: number): string {
  return `calc(${length} * var(--rpx))`
}

/** The windows in which phone pages are a column of 375 px. kit.css has the same media query. */
const COLUMN = '(min-width: 961px), (min-width: 500px) and (pointer: fine)'
export const isColumn = () => matchMedia(COLUMN).matches

const width = ref(globalThis.innerWidth || 375)
globalThis.addEventListener?.('resize', () => {
  width.value = globalThis.innerWidth
})

/** The window's width in pixels. It updates when the window is resized. */
export const windowWidth = readonly(width)

/** Converts rpx to pixels, for canvases and scroll positions. */
export function toPixels(length: number): number {
  // Read first, so that a computed caller follows a resize out of the column too.
  const fullWidth = width.value
  return (length * (isColumn() ? 375 : fullWidth)) / 750
}
