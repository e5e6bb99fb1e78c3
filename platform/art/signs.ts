/*
 * Draws pictures that carry the customer's text: broad banners with a headline, and logos made
 * from a name. `banners` and `logos` both let `b.turn` choose one design and then run it on the
 * same brush. Banner text is split and sized by `lines` and `headline`, while logo text is
 * shortened by `mark`. Text stays raw while its characters are counted, and is escaped only when
 * it is written into the SVG.
 */
import { type Brush, darker, escapeText, lighter, mix, svg, times } from './brush'
import { cake } from './cakes'
import { couples } from './couples'
import { gown, stand } from './dresses'
import { wrapped } from './flower-scenes'
import { blade, hedge, posies, twig } from './flowers'
import { hatbox } from './gifts'
import { halls } from './halls'
import { archLine, bokeh, isEvening, room, windowLight } from './props'

/**
 * Put inside a `<text>` tag as attributes. The font names need single quotes because the attribute
 * itself uses double ones.
 */
const serif = `font-family="'Songti SC','Noto Serif CJK SC',serif" font-weight="700"`

/** Splits text into at most two lines, at a space or punctuation mark. */
function lines(text: string): string[] {
  // Spreading splits by code point, so a character stored as a surrogate pair counts once and is
  // not cut in half.
  const signs = [...text]
  if (signs.length < 9) return [text]
  const middle = signs.length / 2
  // The cut falls after the mark, so punctuation stays on the first line and a space is trimmed
  // off below.
  const pauses = signs.flatMap((sign, index) => (/[\s，。！、·]/.test(sign) ? [index + 1] : []))
  // Takes the pause nearest the middle; on a tie the earlier one wins. A pause at the very end is
  // dropped, as it would leave the second line empty. With 11 characters and cuts possible at 4
  // and 9, the middle is 5.5 and 4 wins. A result of 0 means no pause, and then the cut is at 6.
  const cut = pauses
    .filter((at) => at < signs.length)
    .reduce((best, at) => (Math.abs(at - middle) < Math.abs(best - middle) ? at : best), 0)
  const at = cut || Math.ceil(middle)
  return [signs.slice(0, at), signs.slice(at)].map((part) => part.join('').trim())
}

/**
 * `room` is the width the text may fill, and hides the imported function of that name here.
 */
function headline(b: Brush, x: number, color: string, anchor: 'start' | 'middle', room: number) {
  const { gold } = b.palette
  const rows = lines(b.text || b.pick(['遇见花开 遇见你', '一生一次 用心以待', '把今天交给我们']))
  // Counts a character as one font size wide, as Chinese ones are. Six in a single row with 900 to
  // fill get 150; two rows of five would allow 180 but stop at 138.
  const size = Math.min(
    rows.length > 1 ? 138 : 168,
    room / Math.max(...rows.map((row) => [...row].length)),
  )
  const note = b.pick(['婚礼 · 宴会 · 庆典', '用心办好每一场喜事', '好日子，从这里开始'])
  // Moves the first baseline up by about half the line pitch of 1.25, so two rows lie evenly
  // around y = 400.
  const first = 400 - (rows.length - 1) * size * 0.62
  const from = anchor === 'start' ? x : x - 60
  return [
    ...rows.map(
      (row, index) =>
        svg`<text x="${x}" y="${first + index * size * 1.25}" font-size="${size}" ${serif} text-anchor="${anchor}" fill="${color}">${escapeText(row)}</text>`,
    ),
    svg`<path d="M${from} ${first + (rows.length - 1) * size * 1.25 + 62}h120" stroke="${gold}" stroke-width="7"/>`,
    svg`<text x="${x}" y="${first + (rows.length - 1) * size * 1.25 + 142}" font-size="48" letter-spacing="6" font-family="'PingFang SC','Noto Sans CJK SC',sans-serif" text-anchor="${anchor}" fill="${color}" opacity=".82">${note}</text>`,
  ].join('')
}

/** A broad picture with a headline. */
export function banners(b: Brush): string {
  const { ink, paper, accent, wall } = b.palette
  const start = b.left + 130
  const veil = (color: string) =>
    b.ground(b.across(color, `${color} 30%`, `${color}b3 50%`, `${color}00 72%`))
  // Returns a function, so nothing is drawn until that scene is chosen. The translation pins the
  // point 400,740 of `thing` to 900,760 at any scale, which keeps it centred under the arch. A
  // scale of 1.04 gives a shift of 484 and -9.6.
  const still =
    (thing: (b: Brush) => string, scale = 1) =>
    () =>
      [
        room(b, 640),
        bokeh(b, 10, 60, 600),
        svg`<path fill="${isEvening(b) ? b.down(accent, lighter(accent, 0.2)) : b.down(lighter(accent, 0.45), lighter(wall, 0.3))}" d="${archLine(900, 640, 320, 570)}z"/>`,
        svg`<g transform="translate(${900 - 400 * scale} ${760 - 740 * scale}) scale(${scale})">${thing(b)}</g>`,
        headline(b, start, isEvening(b) ? '#fffaf2' : ink, 'start', 900),
      ].join('')
  // The call at the end draws the chosen scene only. In the scenes with a veil, it must come after
  // the picture and before the headline to keep the text readable.
  return b.turn([
    still(wrapped, 1.02),
    () =>
      svg`<g transform="translate(380 0)">${halls(b)}</g>${veil(darker(ink, 0.3))}${headline(b, start, '#fffaf2', 'start', 1000)}`,
    still(cake, 1.04),
    () =>
      [
        b.ground(b.slant(paper, lighter(accent, 0.55), wall)),
        windowLight(b, b.left + 100, 20, 2),
        hedge(
          b,
          [
            [b.left, 90],
            [b.left + 60, 400],
            [b.left + 40, 800],
          ],
          190,
        ),
        hedge(
          b,
          [
            [b.right, 30],
            [b.right - 70, 400],
            [b.right - 30, 800],
          ],
          190,
        ),
        headline(b, 400, ink, 'middle', 1150),
      ].join(''),
    still((brush) => stand(brush) + gown(brush), 1.04),
    () =>
      svg`<g transform="translate(480 0)">${couples(b)}</g>${veil(mix(ink, accent, 0.2))}${headline(b, start, '#fffaf2', 'start', 1000)}`,
    still(hatbox, 1.04),
  ])()
}

/** The first characters of a name, or the initials of a Latin one. */
function mark(text: string, length: number): string {
  const name = text.trim() || '囍'
  // Printable ASCII names give one initial per word, so "rose and lily" with length 2 becomes "RA"
  // and a single word gives one letter. Other names keep their first characters. The trim above
  // matters: a leading space would make an empty first word, and `word[0]` would fail.
  const initials =
    /^[\x20-\x7e]+$/.test(name) && name.split(/\s+/).map((word) => word[0].toUpperCase())
  return [...(initials || name)].slice(0, length).join('')
}

/**
 * Designs for a square centred on 400,400. `logos` joins their lists without a filter, so an
 * optional piece must be an empty string, not `false`.
 */
const logoStyles = [
  // two characters in a ring on the house's colour
  (b: Brush) => {
    const { accent, ink, gold } = b.palette
    const tone = mix(accent, ink, 0.3)
    const name = [...mark(b.text, 2)]
    const sprig = twig(b, [lighter(gold, 0.6), lighter(gold, 0.3), gold])
    return [
      b.ground(b.slant(lighter(tone, 0.2), tone, darker(tone, 0.25))),
      svg`<circle cx="400" cy="400" r="310" fill="none" stroke="${gold}" stroke-width="9"/><circle cx="400" cy="400" r="288" fill="none" stroke="${gold}" stroke-width="3"/>`,
      svg`<text x="400" y="${name.length > 1 ? 465 : 490}" font-size="${name.length > 1 ? 210 : 280}" ${serif} text-anchor="middle" fill="#fffaf0">${escapeText(name.join(''))}</text>`,
      b.stamp(sprig, 404, 606, 1.25, -72),
      b.stamp(sprig, 396, 606, 1.25, 72),
    ]
  },
  // one character in a wreath
  (b: Brush) => {
    const { paper, ink, leaf } = b.palette
    const greens = [twig(b, leaf), blade(b, leaf)]
    return [
      b.ground(b.slant('#ffffff', paper)),
      ...times(18, (index) => {
        // 18 stamps lie 20 degrees apart. `index * 20` below is this same angle in degrees, so the
        // leaves keep a constant tilt to the ring.
        const angle = (index / 18) * Math.PI * 2
        return b.stamp(
          greens[index % 2],
          400 + Math.cos(angle) * 276,
          400 + Math.sin(angle) * 276,
          index % 2 ? 0.9 : 1.2,
          index * 20 + 165,
        )
      }),
      ...[-2.5, -2.1, -1.7, 0.7, 1.05].map((angle, index) =>
        b.stamp(
          posies(b)[index % 2],
          400 + Math.cos(angle) * 282,
          400 + Math.sin(angle) * 282,
          1.2,
          index * 80,
        ),
      ),
      svg`<text x="400" y="500" font-size="280" ${serif} text-anchor="middle" fill="${ink}">${escapeText(mark(b.text, 1))}</text>`,
    ]
  },
  // a seal
  (b: Brush) => {
    const { paper, accent, ink } = b.palette
    const tone = mix(accent, ink, 0.25)
    const name = [...mark(b.text, 4)]
    // Four characters are read down the right column, then down the left one. Shorter names leave
    // this empty and go on one line, at 430 / 2 = 215 for two characters.
    const places =
      name.length === 4
        ? [
            [500, 350],
            [500, 570],
            [300, 350],
            [300, 570],
          ]
        : []
    return [
      b.ground(b.slant(paper, mix(paper, b.palette.wall))),
      svg`<rect x="130" y="130" width="540" height="540" rx="76" fill="${b.slant(lighter(tone, 0.12), tone, darker(tone, 0.15))}"/><rect x="158" y="158" width="484" height="484" rx="54" fill="none" stroke="#fff" stroke-width="7" stroke-opacity=".75"/>`,
      svg`<g ${serif} text-anchor="middle" fill="#fffaf2">${
        places.length
          ? places.map(
              ([x, y], index) =>
                svg`<text x="${x}" y="${y + 22}" font-size="196">${escapeText(name[index])}</text>`,
            )
          : svg`<text x="400" y="${name.length > 1 ? 480 : 505}" font-size="${name.length > 1 ? 430 / name.length : 300}">${escapeText(name.join(''))}</text>`
      }</g>`,
    ]
  },
  // an arch of gold over the name
  (b: Brush) => {
    const { accent, ink, gold, paper } = b.palette
    const gilt = b.slant(lighter(gold, 0.4), gold, darker(gold, 0.15))
    // The hedge comes last so that it grows over the foot of the arch.
    return [
      b.ground(b.down(lighter(accent, 0.72), paper)),
      svg`<path d="${archLine(400, 640, 200, 510)}z" fill="${b.down('#ffffff', lighter(accent, 0.6))}" stroke="${gilt}" stroke-width="13"/>`,
      svg`<text x="400" y="460" font-size="250" ${serif} text-anchor="middle" fill="${mix(accent, ink, 0.45)}">${escapeText(mark(b.text, 1))}</text>`,
      hedge(
        b,
        [
          [216, 640],
          [300, 668],
          [420, 650],
        ],
        120,
      ),
    ]
  },
]

export const logos = (b: Brush): string => b.turn(logoStyles)(b).join('')
