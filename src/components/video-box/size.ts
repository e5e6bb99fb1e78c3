const MOST_BYTES = 45_000_000

/** Why a video of this many bytes is not sent; empty when it is. */
export const tooLarge = (size: number) =>
  size > MOST_BYTES ? `选择的视频${(size / 1024 / 1024).toFixed(2)}mb，有点大不能超过42mb` : ''
