/** What the first block of a decorated page says about the header. */
export interface HeaderStyle {
  headerStyle?: string
  headerBgType?: string
  headerBgColor?: string
  cover?: string
  color?: string
}

/** The band that lies behind the header and the page's first lines; '' for a page without one. */
export function headerBand({ headerStyle, headerBgType, headerBgColor, cover }: HeaderStyle) {
  if (headerStyle !== 'circle') return ''
  if (headerBgType === 'color') return headerBgColor ?? ''
  return headerBgType === 'theme' || !cover ? 'var(--accent)' : picture(cover)
}

/** A picture under white words: shaded, since it may be bright anywhere. */
export const shadedPicture = (url: string) =>
  `linear-gradient(rgba(0, 0, 0, 0.45), rgba(0, 0, 0, 0.45)), ${picture(url)}`

export const picture = (url: string) => `url(${JSON.stringify(url)}) center top / cover`
