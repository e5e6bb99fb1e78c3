/*
 * Builds the SVG of a room with a tiered cake, a hedge of flowers at the left and a pair of extras
 * beside the cake. The scenery goes down first, then cake works upwards from its stand, the top of
 * one tier becoming the bottom of the next. The front of a tier is decorated by a Finish, a
 * function that draws in page coordinates around x 400. The results are strings joined in painting
 * order, so later pieces cover earlier ones.
 */
import { type Brush, darker, lighter, mix, svg, times } from './brush'
import { hedge, posies } from './flowers'
import { bokeh, candle, room, shadow, sparkles } from './props'

/**
 * Half is half the tier's width and top the y of its upper edge, with height running down from
 * there. The result is painted over the tier's body but under its lid, so a finish may run a
 * little past the upper edge.
 */
type Finish = (b: Brush, half: number, top: number, height: number, tone: string) => string

/** The line around the front of a round tier at this height. */
const around = (half: number, y: number) =>
  svg`M${400 - half} ${y}a${half} ${half * 0.17} 0 0 0 ${half * 2} 0`

/**
 * A dash of length 0 with round caps paints a dot as wide as the stroke, so 12-wide pearls sit
 * 13.5 apart with a gap of 1.5. The second path, 3 units higher, adds a small glint to the pearls.
 */
const pearls: Finish = (_b, half, top, height) =>
  svg`<path d="${around(half, top + height - 5)}" fill="none" stroke="#fffdf8" stroke-width="12" stroke-linecap="round" stroke-dasharray="0 13.5"/><path d="${around(half, top + height - 8)}" fill="none" stroke="#fff" stroke-width="3" stroke-linecap="round" stroke-dasharray="0 13.5"/>`

/**
 * Rows go from the bottom up, so an upper frill overlaps the one below: they are 22 high but 20
 * apart. A tier of 150 gets 7 rows, the last ending 142 above the foot, which leaves 8 units bare.
 */
const ruffles: Finish = (b, half, top, height, tone) =>
  times(Math.floor(height / 20), (index) => {
    const y = top + height - 20 * index
    // Twelve waves of half / 6 add up to 2 * half, the full width. Change the count and the wave
    // width together, or the frill misses the right edge.
    const waves = times(12, (wave) => svg`q${half / 24} ${wave % 2 ? -7 : 9} ${half / 6} 0`)
    return svg`<path fill="${b.down(lighter(tone, 0.55), darker(tone, 0.1))}" d="M${400 - half} ${y - 22}v22${waves}v-22a${half} ${half * 0.17} 0 0 1 ${-half * 2} 0z"/>`
  }).join('')

const flutes: Finish = (_b, half, top, height) => {
  const lines = times(17, (index) => {
    // Equal steps of angle, not of x, crowd the lines towards the edges as on a real cylinder.
    // Index 8 gives the cosine of a right angle, so the middle line falls on x 400.
    const x = -Math.cos(((index + 0.5) * Math.PI) / 17)
    return svg`M${400 + x * half} ${top + Math.sqrt(1 - x * x) * half * 0.17}v${height}`
  })
  return svg`<path d="${lines}" stroke="#fff" stroke-width="4" stroke-opacity=".6"/><path transform="translate(4)" d="${lines}" stroke="#7a5a50" stroke-width="2" stroke-opacity=".14"/>`
}

const drip: Finish = (b, half, top) => {
  const { gold } = b.palette
  // A run is a drop of half / 11 followed by a gap of the same width, so 11 of them span 2 * half
  // exactly. Long is used down and then up again, which brings the path back to the rim whatever
  // length was drawn.
  const runs = times(11, () => {
    const long = b.between(18, 58)
    return svg`v${long}a${half / 22} ${half / 22} 0 0 0 ${half / 11} 0v${-long}q${half / 22} -10 ${half / 11} 0`
  })
  return svg`<path transform="translate(0 ${half * 0.08})" fill="${b.across(gold, lighter(gold, 0.6), gold, darker(gold, 0.15))}" d="M${400 - half} ${top}${runs}a${half} ${half * 0.17} 0 0 0 ${-half * 2} 0z"/>`
}

const lace: Finish = (b, half, top, height) => {
  const count = 7
  // The ends of the swags lie on the tier's curved front. Bend is the change in that curve's depth
  // from one end to the next, and the bends cancel out over the width; for index 3, the middle
  // swag, it is 0.
  const swags = (drop: number) =>
    svg`M${400 - half} ${top + height * 0.25}${times(count, (index) => {
      const [from, to] = [index, index + 1].map((at) => -Math.cos((at * Math.PI) / count) * half)
      const bend =
        (Math.sin(((index + 1) * Math.PI) / count) - Math.sin((index * Math.PI) / count)) *
        half *
        0.17
      return svg`q${(to - from) / 2} ${drop + bend} ${to - from} ${bend}`
    })}`
  return svg`<path d="${swags(50)}" fill="none" stroke="${b.palette.gold}" stroke-width="3.5"/><path d="${swags(34)}" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" stroke-dasharray="0 9"/>${pearls(b, half, top, height, '')}`
}

const leafGold: Finish = (b, half, top, height) =>
  sparkles(b, 26, [400 - half * 0.8, top + 30, 400 + half * 0.8, top + height], b.palette.gold, 6) +
  pearls(b, half, top, height, '')

/** A tiered cake on its stand, which stands at 400/690. */
export function cake(b: Brush): string {
  const { wall, accent, paper, gold } = b.palette
  const white = mix(paper, '#ffffff', 0.6)
  // Multiples of 4 get four tiers, other numbers with remainder 1 after division by 3 get three,
  // and the rest two: 8 gives 4, 7 gives 3, 5 gives 2. The height shrinks as the count grows, so
  // four tiers reach 392 and two reach 300.
  const count = 2 + (b.number % 4 === 0 ? 2 : (b.number % 3) % 2)
  const height = [0, 0, 150, 122, 98][count]
  const finishes = [pearls, ruffles, lace, flutes, leafGold]
  const first = Math.floor(b.chance() * finishes.length)
  const tones = b.pick([
    [white, white, white, white],
    [white, lighter(accent, 0.55), white, lighter(accent, 0.7)],
    [lighter(accent, 0.35), lighter(accent, 0.55), lighter(accent, 0.72), white],
    [wall, white, white, wall],
  ])
  const parts = [
    shadow(b, 400, 700, 300, 30),
    svg`<path fill="${b.across(darker(gold, 0.1), lighter(gold, 0.6), gold, darker(gold, 0.25))}" d="M370 640h60q-6 36 46 52q-76 20-152 0q52-16 46-52z"/><ellipse cx="400" cy="632" rx="${count > 2 ? 236 : 226}" ry="36" fill="${darker(gold, 0.2)}"/><ellipse cx="400" cy="625" rx="${count > 2 ? 236 : 226}" ry="36" fill="${b.across(gold, lighter(gold, 0.65), lighter(gold, 0.2))}"/>`,
  ]
  const joints: [number, number, number][] = []
  let bottom = 622
  for (let tier = 0; tier < count; tier++) {
    // Four tiers narrow by 38 instead of 46, giving 178, 140, 102 and 64, so that the top one
    // stays wide enough to decorate.
    const half = 178 - tier * (count > 3 ? 38 : 46)
    const top = bottom - height
    const tone = tones[tier]
    // Neighbouring tiers differ because at most four are taken in turn from five finishes. The
    // drip is kept for the top tier.
    const finish =
      tier === count - 1 && b.number % 5 === 1 ? drip : finishes[(first + tier) % finishes.length]
    parts.push(
      svg`<path fill="${b.across(darker(tone, 0.1), lighter(tone, 0.5), tone, darker(tone, 0.2))}" d="M${400 - half} ${top}v${height}a${half} ${half * 0.17} 0 0 0 ${half * 2} 0v${-height}z"/>`,
      finish(b, half, top, height, tone),
      svg`<ellipse cx="400" cy="${top}" rx="${half}" ry="${half * 0.17}" fill="${b.down(darker(tone, 0.04), lighter(tone, 0.6))}"/>`,
    )
    joints.push([half, top, bottom])
    bottom = top
  }
  const way = b.pick([-1, 1])
  // Flowers change sides from tier to tier. The square root places them on the front rim, while
  // the factor 0 on the top tier keeps them level with the centre of its lid.
  const cascade = joints.flatMap(([half, top], tier) => {
    const sway = way * (tier % 2 ? -1 : 1)
    return [0.15, 0.5, 0.82].map((at) =>
      b.stamp(
        b.pick(posies(b)),
        400 + sway * half * at,
        top + half * 0.17 * Math.sqrt(1 - at * at) * (tier === count - 1 ? 0 : 1),
        0.95 - tier * 0.12,
        b.between(0, 360),
      ),
    )
  })
  const topper =
    b.number % 3
      ? ''
      : svg`<path d="M400 ${bottom}V${bottom - 60}" stroke="${gold}" stroke-width="4"/><circle cx="400" cy="${bottom - 92}" r="44" fill="none" stroke="${gold}" stroke-width="5"/><text x="400" y="${bottom - 74}" font-size="52" font-family="'Songti SC','Noto Serif CJK SC',serif" font-weight="700" text-anchor="middle" fill="${gold}">囍</text>`
  return [...parts, topper, ...cascade].join('')
}

function flute(b: Brush, x: number, y: number): string {
  const { gold } = b.palette
  return svg`<path fill="#fff" fill-opacity=".5" d="M${x - 20} ${y - 170}h40q4 70-17 96v62q24 2 26 12h-58q2-10 26-12v-62q-21-26-17-96z"/><path fill="${b.down(lighter(gold, 0.6), gold)}" fill-opacity=".85" d="M${x - 19} ${y - 140}h38q0 44-19 62q-19-18-19-62z"/><path d="M${x - 12} ${y - 160}v50" stroke="#fff" stroke-width="4" stroke-linecap="round" stroke-opacity=".8"/>`
}

function macarons(b: Brush, x: number, y: number): string {
  const tones = b.palette.blooms.map(([, middle]) => middle)
  // The three are 30 apart and 29 high, so they stack almost touching. Tones are read by index, so
  // the palette needs at least three blooms.
  return times(3, (index) => {
    const top = y - index * 30
    const tone = tones[index]
    return svg`<rect x="${x - 32}" y="${top - 28}" width="64" height="14" rx="9" fill="${b.across(lighter(tone), tone, darker(tone, 0.2))}"/><rect x="${x - 29}" y="${top - 17}" width="58" height="8" fill="#fffaf0"/><rect x="${x - 32}" y="${top - 12}" width="64" height="13" rx="8" fill="${b.across(lighter(tone), tone, darker(tone, 0.25))}"/>`
  }).join('')
}

export function cakes(b: Brush): string {
  // The entries are functions, so the extras that were not chosen are not drawn at all. The chosen
  // one runs after cake and is painted over it.
  const aside = b.turn([
    () => flute(b, 650, 716) + flute(b, 700, 728),
    () => candle(b, 140, 716, 120, 36) + candle(b, 94, 730, 74, 36),
    () => macarons(b, 668, 726) + macarons(b, 118, 722),
  ])
  return [
    room(b, 610),
    bokeh(b, 10, 40, 560),
    hedge(
      b,
      [
        [b.left, 610],
        [b.left + 70, 640],
      ],
      120,
    ),
    cake(b),
    aside(),
  ].join('')
}
