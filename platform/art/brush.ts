import { type Palette, palettes } from './palettes'

type Piece = string | number | false | undefined | readonly string[]

/** Joins SVG text. Lists are concatenated, and numbers are rounded to keep the pictures small. */
export function svg(parts: TemplateStringsArray, ...pieces: Piece[]): string {
  return parts.reduce((text, part, index) => text + show(pieces[index - 1]) + part)
}

function show(piece: Piece): string {
  if (piece === false || piece === undefined) return ''
  if (typeof piece === 'number') return short(Math.round(piece * 10) / 10)
  return typeof piece === 'string' ? piece : piece.join('')
}

const short = (number: number) => String(number).replace(/^(-?)0\./, '$1.')

/** Escapes text for a picture, and removes characters that XML does not allow. */
export const escapeText = (text: string) =>
  text.replace(/[\p{Cc}\p{Cs}]/gu, '').replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

export const times = <T>(count: number, draw: (index: number) => T): T[] =>
  Array.from({ length: count }, (_, index) => draw(index))

/** Mixes two `#rrggbb` colours. */
export function mix(from: string, to: string, share = 0.5): string {
  const part = (color: string, at: number) => Number.parseInt(color.slice(at, at + 2), 16)
  const parts = [1, 3, 5].map((at) =>
    Math.round(part(from, at) * (1 - share) + part(to, at) * share)
      .toString(16)
      .padStart(2, '0'),
  )
  return `#${parts.join('')}`
}

export const lighter = (color: string, share = 0.3) => mix(color, '#ffffff', share)
export const darker = (color: string, share = 0.3) => mix(color, '#1d1020', share)

function hash(text: string): number {
  let value = 2166136261
  for (const sign of text) value = Math.imul(value ^ (sign.codePointAt(0) ?? 0), 16777619)
  return value >>> 0
}

/**
 * The tools for drawing a scene: random numbers that are always the same for a seed, matching
 * colours, and gradients and shapes that are defined once and reused. Every scene is 800 high with
 * its centre at x = 400; `left` and `right` are its edges.
 */
export class Brush {
  readonly number: number
  readonly palette: Palette
  private state: number
  private readonly shared: string[] = []
  private readonly made = new Map<string, unknown>()

  constructor(
    kind: string,
    readonly seed: string,
    readonly text = '',
    readonly left = 0,
    readonly right = 800,
    /** the picture is requested in a small size, so tiny details are left out */
    readonly isSmall = false,
  ) {
    this.state = hash(`${kind}/${seed}`)
    // Seeds such as "12-1" and "12-2" show the same thing with the same colours from different
    // views.
    const numbers = (seed.match(/\d{1,9}/g) ?? [this.state]).map(Number)
    this.number = numbers.reduce((sum, each) => sum + each)
    this.palette = palettes[numbers[0] % palettes.length]
  }

  get width() {
    return this.right - this.left
  }

  chance(): number {
    this.state = (this.state + 0x6d2b79f5) | 0
    let value = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state)
    value = (value + Math.imul(value ^ (value >>> 7), 61 | value)) ^ value
    return ((value ^ (value >>> 14)) >>> 0) / 4294967296
  }

  between(low: number, high: number): number {
    return low + this.chance() * (high - low)
  }

  pick<T>(choices: readonly T[]): T {
    return choices[Math.floor(this.chance() * choices.length)]
  }

  /** Whether the seed contains this word, such as "lawn" in "lawn-2". */
  named(word: string): boolean {
    return this.seed.split('-').includes(word)
  }

  /** The scene that the seed names, or one chosen by the seed's number. */
  scene<T>(choices: Record<string, T>): T {
    const name = Object.keys(choices).find((each) => this.named(each))
    return name ? choices[name] : this.turn(Object.values(choices))
  }

  /**
   * Chooses by the seed's number. Neighbouring numbers differ, so that a list of pictures looks
   * varied.
   */
  turn<T>(choices: readonly T[]): T {
    return choices[this.number % choices.length]
  }

  /** Creates a random part at the first call, and returns the same one afterwards. */
  once<T>(name: string, make: () => T): T {
    if (!this.made.has(name)) this.made.set(name, make())
    return this.made.get(name) as T
  }

  private share(content: string, wrap: (id: string) => string): string {
    return this.once(content, () => {
      const id = `s${this.shared.length.toString(36)}`
      this.shared.push(wrap(id))
      return id
    })
  }

  private gradient(tag: string, place: string, colors: string[]): string {
    const stops = colors.map((color, index) => {
      const [tone, at] = color.split(' ')
      const share = at ? Number.parseInt(at, 10) / 100 : index / (colors.length - 1)
      const offset = share ? ` offset="${short(Math.round(share * 100) / 100)}"` : ''
      return `<stop${offset} stop-color="${tone}"/>`
    })
    const content = `${place}>${stops.join('')}</${tag}>`
    return `url(#${this.share(content, (id) => `<${tag} id="${id}"${content}`)})`
  }

  /** A gradient from top to bottom. A colour can include its position, such as "#fff 30%". */
  down(...colors: string[]): string {
    return this.gradient('linearGradient', ' x2="0" y2="1"', colors)
  }

  across(...colors: string[]): string {
    return this.gradient('linearGradient', '', colors)
  }

  slant(...colors: string[]): string {
    return this.gradient('linearGradient', ' x2="1" y2="1"', colors)
  }

  /** A gradient from the centre outwards. */
  glow(...colors: string[]): string {
    return this.gradient('radialGradient', '', colors)
  }

  /** A gradient that makes a circle look like a ball lit from the upper left. */
  ball(...colors: string[]): string {
    return this.gradient('radialGradient', ' cx=".36" cy=".3" r=".75"', colors)
  }

  /**
   * Defines a shape around 0/0 for `stamp`. A shape of a single element is copied instead of
   * referenced, because browsers draw copies much faster.
   */
  shape(content: string): string {
    if (/^<[^>]*\/>$/.test(content)) return content
    return this.share(content, (id) => `<g id="${id}">${content}</g>`)
  }

  stamp(shape: string, x: number, y: number, scale = 1, turn = 0): string {
    const size = Math.round(scale * 100) / 100
    const moves = [
      (x || y) && `translate(${Math.round(x)} ${Math.round(y)})`,
      turn && `rotate(${Math.round(turn)})`,
      size !== 1 && `scale(${short(size)})`,
    ].filter(Boolean)
    const end = `${moves.length ? ` transform="${moves.join('')}"` : ''}/>`
    return shape.startsWith('<') ? shape.replace('/>', end) : `<use href="#${shape}"${end}`
  }

  /** Fills the scene's whole width. */
  ground(fill: string, top = 0, height = 800): string {
    return svg`<path fill="${fill}" d="M${this.left} ${top}h${this.width}v${height}h${-this.width}z"/>`
  }

  definitions(): string {
    return `<defs>${this.shared.join('')}</defs>`
  }
}
