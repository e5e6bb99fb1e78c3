/** The header's style, which is part of the settings of a layout's first block. */
export interface HeaderStyle {
  headerStyle?: string
  headerBgType?: string
  headerBgColor?: string
  cover?: string
  color?: string
}

/** The CSS background of the band behind the header and the first lines, or an empty string. */
export function headerBand({ headerStyle, headerBgType, headerBgColor, cover }: HeaderStyle) {
  if (headerStyle !== 'circle') return ''
  if (headerBgType === 'color') return headerBgColor ?? ''
  return headerBgType === 'theme' || !cover ? 'var(--accent)' : picture(cover)
}

/** A picture with a dark overlay, so that white text is readable on it. */
export const shadedPicture = (url: string) =>
  `linear-gradient(rgba(0, 0, 0, 0.45), rgba(0, 0, 0, 0.45)), ${picture(url)}`

export const picture = (url: string) => `url(${JSON.stringify(url)}) center top / cover`
