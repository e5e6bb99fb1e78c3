import { withQuery } from '@/kit'
import { asList, int, type Num } from '@/utils/values'

export interface PosterEntry {
  /** drawn only if this is the string "1" */
  status?: Num
  type?: string
  /** a picture's URL, or the text */
  value?: string
  size?: Num
  dx?: Num
  dy?: Num
  round?: Num | boolean
  color?: string
  weight?: Num
  align?: CanvasTextAlign | ''
  /** the width at which a text wraps */
  width?: Num
}

/** The operator's settings for the poster. */
export interface Poster {
  width?: Num
  height?: Num
  bg?: string
  config?: PosterEntry[]
  /** the page that the poster's link opens */
  skip_url?: string
}

export interface Referral {
  promo_code: string
  qr_code_skip_url?: string
}

interface Place {
  x: number
  y: number
  width: number
}
export interface PosterPicture extends Place {
  kind: 'picture'
  src: string
  height: number
  opacity?: number
  round?: boolean
}
export interface PosterText extends Place {
  kind: 'text'
  text: string
  size: number
  color: string
  weight: Num
  align: CanvasTextAlign
}
export interface PosterLayout {
  width: number
  height: number
  /** later items are drawn on top of earlier ones */
  items: (PosterPicture | PosterText)[]
}

/** The pictures that are not part of the poster's settings. */
interface Pictures {
  qrCode: string
  miniProgramUrl?: string
  appLogo: string
}

/** The route of the promoter's referral link. */
export function referralRoute(poster: Poster, referral: Referral, mode?: string) {
  const target = poster.skip_url || referral.qr_code_skip_url || 'pages/public/register'
  const fields = { promo_code: referral.promo_code, type: 1, mode: mode || 'shopping' }
  return withQuery(target.replace(/^\/?/, '/'), fields)
}

/** The number 0 means that a position is not set. The string "0" is a real position at the edge. */
const given = (value: Num | undefined, otherwise: number) =>
  value && Number.isFinite(Number(value)) ? Number(value) : otherwise

export function layoutPoster(poster: Poster, pictures: Pictures): PosterLayout {
  const width = int(poster.width) || 750
  const height = int(poster.height) || 1333
  const codeSlot = { size: 0.3 * width, x: 0.66 * width, y: height - 0.37 * width }
  const logoSlot = { size: 0.18 * width, x: 0.04 * width, y: 0.05 * width }

  function square(entry: PosterEntry, slot: typeof codeSlot, src: string): PosterPicture {
    const size = given(entry.size, slot.size)
    const [x, y] = [given(entry.dx, slot.x), given(entry.dy, slot.y)]
    return { kind: 'picture', src, x, y, width: size, height: size }
  }

  function itemOf(entry: PosterEntry, at: number): PosterPicture | PosterText | [] {
    if (entry.status !== '1') return []
    if (entry.type === 'qrcode') return square(entry, codeSlot, pictures.qrCode)
    if (entry.type === 'image') {
      // The first item is the member's mini-program code, if there is one.
      const src = (!at && pictures.miniProgramUrl) || entry.value || pictures.appLogo
      return { ...square(entry, at ? logoSlot : codeSlot, src), round: !!entry.round }
    }
    if (entry.type !== 'text') return []
    return {
      kind: 'text',
      text: String(entry.value ?? ''),
      x: given(entry.dx, 0.28 * width),
      y: given(entry.dy, 0.1 * width),
      width: given(entry.width, 0.8 * width),
      size: given(entry.size, 0.05 * width),
      color: entry.color || '#000',
      weight: entry.weight || 'bold',
      align: entry.align || 'left',
    }
  }

  const items = asList<PosterEntry>(poster.config).flatMap(itemOf)
  if (poster.bg)
    items.unshift({ kind: 'picture', src: poster.bg, x: 0, y: 0, width, height, opacity: 0.88 })
  return { width, height, items }
}

/**
 * Splits a text into at most two lines, using `fits` to test their width. The rest is replaced by
 * "…".
 */
export function twoLines(text: string, fits: (line: string) => boolean): string[] {
  const rest = [...text]
  function take(ending = '') {
    let count = 1
    while (count < rest.length && fits(rest.slice(0, count + 1).join('') + ending)) count++
    return rest.splice(0, count).join('') + ending
  }
  const first = take()
  if (!rest.length) return [first]
  return [first, fits(rest.join('')) ? rest.join('') : take('…')]
}
