const MOST_BYTES = 45_000_000

/** The error message for a video that is too large, or an empty string. */
export const tooLarge = (size: number) =>
  size > MOST_BYTES ? `选择的视频${(size / 1024 / 1024).toFixed(2)}mb，有点大不能超过42mb` : ''
