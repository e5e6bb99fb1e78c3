/*
 * Lays a wedding card over an envelope on a tinted ground, with window light and flowers around
 * them. Cards and envelope are drawn around 0/0, and `invitations` shifts and turns them into
 * place. Each card starts with its shadow from `fall`, adds paper and ornaments, and tells `words`
 * how much room the names have.
 */
import { type Brush, darker, escapeText, lighter, mix, svg, times } from './brush'
import { arrangement, blade, bunch, hedge, posies, twig } from './flowers'
import { archLine, windowLight } from './props'

/**
 * The anchor is what centres the lines: the texts that use this set no x, so their middle hangs on
 * x = 0.
 */
const serif = `font-family="'Songti SC','Noto Serif CJK SC',serif" text-anchor="middle"`

/** The words on a card whose middle is 0/0; `half` is the room to each side. */
function words(b: Brush, color: string, half: number): string {
  const { gold } = b.palette
  // The names end up inside markup, so they are escaped; a `<` or `&` would otherwise be read as
  // part of the SVG.
  const names = escapeText(
    b.text || b.pick(['我们结婚啦', '诚邀您见证', '喜结良缘', '佳期如梦', '百年好合']),
  )
  // Counts the characters before escaping, by code point and not by UTF-16 unit. With half = 150,
  // five characters give 255 / 5 = 51 and twelve give 21.25, while up to four reach the cap of 52.
  // Without `b.text` the size is that for five characters, whichever phrase was picked.
  const size = Math.min(52, (half * 1.7) / Math.max(4, [...(b.text || '我们结婚啦')].length))
  return svg`<g ${serif} fill="${color}"><text y="-78" font-size="64" font-weight="700" fill="${gold}">囍</text><text y="0" font-size="${size}" font-weight="700" letter-spacing="3">${names}</text><text y="44" font-size="19" letter-spacing="7">诚挚邀请您的光临</text><text y="116" font-size="17" letter-spacing="4" opacity=".75">SAVE THE DATE</text></g><path d="M-70 74H-14M14 74H70" stroke="${gold}" stroke-width="2"/><path fill="${gold}" d="M0 66l8 8l-8 8l-8-8z"/>`
}

/**
 * Two faint copies of the sheet, shifted right and down, so only their right and lower rims show.
 * They have to be painted before the sheet.
 */
const fall = (width: number, height: number) =>
  svg`<rect x="${-width / 2 + 8}" y="${-height / 2 + 16}" width="${width}" height="${height}" rx="8" fill="#3a2430" fill-opacity=".16"/><rect x="${-width / 2 + 3}" y="${-height / 2 + 6}" width="${width}" height="${height}" rx="6" fill="#3a2430" fill-opacity=".14"/>`

function envelope(b: Brush, tone: string): string {
  const { gold } = b.palette
  // The seal covers the flap's tip at y = 30. The dark circle just before it, shifted by 3, is the
  // seal's shadow.
  return svg`${fall(460, 320)}<rect x="-230" y="-160" width="460" height="320" rx="6" fill="${b.slant(lighter(tone, 0.25), tone, darker(tone, 0.1))}"/><path fill="${darker(tone, 0.12)}" fill-opacity=".5" d="M-230 160L-20-6H20L230 160z"/><path fill="${b.down(lighter(tone, 0.1), lighter(tone, 0.4))}" stroke="${darker(tone, 0.15)}" stroke-width="2" d="M-230-158L0 30L230-158z"/><circle cy="22" r="38" fill="${darker(tone, 0.4)}" fill-opacity=".3" cx="3"/><path fill="${b.ball(lighter(gold, 0.5), gold, darker(gold, 0.25))}" d="M0-20q20-6 28 10q18 10 8 28q2 22-18 24q-14 14-30 2q-22 0-22-20q-12-18 6-28q8-18 28-16z"/><text y="36" font-size="36" font-weight="700" ${serif} fill="${darker(gold, 0.35)}">囍</text>`
}

/**
 * Each entry paints a whole card with its middle on 0/0, the point that `words` and `fall` are
 * built around.
 */
const cards = [
  // an arch of gold with flowers in two corners
  (b: Brush) => {
    const { paper, gold, ink } = b.palette
    // The names get 150 to each side, which keeps them within the inner arch's 162.
    return svg`${fall(400, 580)}<rect x="-200" y="-290" width="400" height="580" rx="5" fill="${b.slant('#ffffff', mix(paper, '#ffffff'), paper)}"/><path d="${archLine(0, 262, 172, 526)}z" fill="none" stroke="${gold}" stroke-width="3"/><path d="${archLine(0, 252, 162, 506)}z" fill="none" stroke="${gold}" stroke-width="1.5"/>${words(b, ink, 150)}${hedge(
      b,
      [
        [-196, -210],
        [-150, -276],
        [-60, -296],
      ],
      74,
    )}${hedge(
      b,
      [
        [196, 200],
        [150, 268],
        [50, 292],
      ],
      74,
    )}`
  },
  // a full card in the feast's colour
  (b: Brush) => {
    const { accent, gold, ink } = b.palette
    const tone = mix(accent, ink, 0.35)
    // The words take a fixed pale colour, because `ink` is already mixed into the card itself.
    return svg`${fall(410, 570)}<rect x="-205" y="-285" width="410" height="570" rx="6" fill="${b.slant(lighter(tone, 0.15), tone, darker(tone, 0.2))}"/><rect x="-188" y="-268" width="376" height="536" fill="none" stroke="${gold}" stroke-width="3"/><path d="M-188-220h20v-48M188-220h-20v-48M-188 220h20v48M188 220h-20v48" fill="none" stroke="${gold}" stroke-width="3"/>${words(b, '#fff4e0', 160)}<g opacity=".95">${hedge(
      b,
      [
        [-120, 250],
        [0, 272],
        [130, 250],
      ],
      84,
    )}</g>`
  },
  // a wreath around the names
  (b: Brush) => {
    const { paper, ink, leaf } = b.palette
    const twigs = [twig(b, leaf), blade(b, leaf)]
    // An even number of pieces keeps the two kinds alternating where the circle closes. The turn
    // is converted from radians to degrees: the first piece sits at 186/-10, turned by 160.
    const ring = times(26, (index) => {
      const angle = (index / 26) * Math.PI * 2
      return b.stamp(
        twigs[index % 2],
        Math.cos(angle) * 186,
        Math.sin(angle) * 186 - 10,
        index % 2 ? 0.5 : 0.72,
        (angle * 180) / Math.PI + 160,
      )
    })
    // Seven points from -2.6 to -0.68 radians. Negative angles point up here, as y grows
    // downwards, so the flowers lie on the upper arc of the ring.
    const top = times(7, (index) => {
      const angle = -2.6 + index * 0.32
      return [Math.cos(angle) * 186, Math.sin(angle) * 186 - 10] as const
    })
    return svg`${fall(520, 520)}<rect x="-260" y="-260" width="520" height="520" rx="6" fill="${b.slant('#ffffff', paper)}"/>${ring}${hedge(b, top, 66)}${hedge(
      b,
      [
        [90, 164],
        [150, 110],
      ],
      60,
    )}${words(b, ink, 130)}`
  },
]

export function invitations(b: Brush): string {
  const { paper, wall, accent, leaf } = b.palette
  // The envelope comes before the card, which therefore overlaps it; the flowers lie over both.
  return [
    b.ground(b.slant(mix(paper, wall, 0.3), wall, darker(wall, 0.06))),
    windowLight(b, b.left + 60, 70, 1.8),
    svg`<g transform="translate(520 560) rotate(14)">${envelope(b, b.pick([lighter(accent, 0.35), mix(accent, wall), lighter(leaf[1], 0.2)]))}</g>`,
    svg`<g transform="translate(360 376) rotate(${b.between(-7, -2)})">${b.turn(cards)(b)}</g>`,
    arrangement(b, bunch(b, 700, 130, 60, 70), 0.8),
    b.stamp(posies(b)[1], 86, 720, 1.5),
  ].join('')
}
