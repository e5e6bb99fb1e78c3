import { readonly, ref } from 'vue'

/** A length of 1/750 of the screen's width, for styles that are computed; templates write `24rpx`. */
export function rpx(length: number): string {
  return `calc(${length} * var(--rpx))`
}

const width = ref(globalThis.innerWidth || 375)
globalThis.addEventListener?.('resize', () => {
  width.value = globalThis.innerWidth
})

/** The window's width in pixels, followed as it changes. */
export const windowWidth = readonly(width)

/** Pixels of `length` rpx, for canvases and measured scrolling. */
export function toPixels(length: number): number {
  return length * (width.value > 960 ? 0.5 : width.value / 750)
}
