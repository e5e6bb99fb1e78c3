/*
 * Draws a gown or an embroidered robe on a dress stand in a room and returns it as one SVG string.
 * The stand, bodices and skirts share fixed coordinates, with the middle at x = 400 and the waist
 * near y = 356, so they fit together without being measured. Painting order matters, because later
 * SVG covers earlier SVG: the room comes first, then the props at the side, the stand, and the
 * clothes on top.
 */
import { type Brush, darker, lighter, mix, svg, times } from './brush'
import { posies } from './flowers'
import { candle, room, shadow, sparkles } from './props'

interface Cut {
  /** the skirt's half width at hip, knee and hem */
  hip: number
  knee: number
  hem: number
  layers: number
}
/**
 * In the third cut the knee is narrower than the hip, 58 against 60, before the hem opens to 178,
 * so that skirt clings to the knee and then flares.
 */
const cuts: readonly Cut[] = [
  { hip: 96, knee: 170, hem: 236, layers: 3 },
  { hip: 66, knee: 112, hem: 172, layers: 2 },
  { hip: 60, knee: 58, hem: 178, layers: 2 },
  { hip: 120, knee: 212, hem: 262, layers: 4 },
]

/** One veil of the skirt, from the waist to the floor. */
const fall = ({ hip, knee, hem }: Cut, share: number, foot: number) =>
  svg`M${400 - 43} 352C${400 - hip * share} 400 ${400 - knee * share} 490 ${400 - hem * share} ${foot}Q400 ${foot + 34} ${400 + hem * share} ${foot}C${400 + knee * share} 490 ${400 + hip * share} 400 443 352Z`

/**
 * Each outline has to end with the waist line from 444 to 356 at y = 358. The skirt starts at y =
 * 352 between 357 and 443, so the bodice overlaps it by 6 and no gap shows at the seam.
 */
const tops = [
  // a heart-shaped neckline without straps
  'M330 262C346 234 384 236 400 258C416 236 454 234 470 262C468 300 448 330 444 358H356C352 330 332 300 330 262Z',
  // thin straps, deep neck
  'M342 176L350 176C352 220 372 250 400 268C428 250 448 220 450 176L458 176C462 220 476 250 470 276C462 310 448 330 444 358H356C352 330 338 310 330 276C324 250 338 220 342 176Z',
  // off the shoulder with wide sleeves
  'M286 226C310 210 350 236 400 240C450 236 490 210 514 226C526 262 512 296 492 308C482 290 474 282 470 276C462 310 448 330 444 358H356C352 330 338 310 330 276C326 282 318 290 308 308C288 296 274 262 286 226Z',
  // high neck with lace
  'M376 148Q400 158 424 148L428 172C452 180 470 190 478 214C472 240 474 260 470 276C462 310 448 330 444 358H356C352 330 338 310 330 276C326 260 328 240 322 214C330 190 348 180 372 172Z',
]

export function gown(b: Brush): string {
  const { accent, gold, ink, paper } = b.palette
  const tone = b.turn([
    '#fffdfa',
    lighter(accent, 0.62),
    mix(paper, '#ffffff'),
    mix(accent, ink, 0.15),
    '#fffaf2',
  ])
  const cut = b.pick(cuts)
  const top = b.pick(tops)
  const shade = darker(mix(tone, accent, 0.16), 0.1)
  // The divisor 10.6 keeps the 21 folds between -0.94 and 0.94 of the half width, so the outermost
  // ones stay inside the outline of the skirt.
  const folds = times(21, (index) => {
    const at = (index - 10) / 10.6
    const [hip, knee, hem] = [cut.hip * 0.92 * at, cut.knee * 0.95 * at, cut.hem * at]
    const wide = b.between(4, 9)
    // The hem drawn by fall is a quadratic curve that sags 17 in the middle, since its control
    // point lies 34 lower. The folds follow the same parabola with 15, so they end at most 2 above
    // the edge: 719 against 721 at the centre.
    const end = 704 + 15 * (1 - at * at)
    return svg`M${400 + at * 40} 362C${400 + hip} 410 ${400 + knee} 490 ${400 + hem - wide} ${end}h${wide * 2}C${404 + knee} 490 ${400 + hip} 410 ${400 + at * 40} 362z`
  })
  // The first veil is opaque and full size; the others lie over it at half opacity, each 12%
  // narrower. With more than two layers the feet rise in clear tiers, such as 704, 648 and 592;
  // with two layers the upper one is only 20 shorter.
  const veils = times(cut.layers, (index) => {
    const share = 1 - index * 0.12
    return svg`<path fill-opacity="${index ? 0.5 : 1}" fill="${b.across(shade, lighter(tone, 0.5), tone, lighter(tone, 0.4), shade)}" d="${fall(cut, share, 704 - index * (cut.layers > 2 ? 56 : 20))}"/>`
  })
  // A line of no length with round caps is painted as a dot, so one path can hold all 30 beads.
  const lace = times(30, () => {
    const y = b.between(376, 560)
    // The beads may spread further the lower they lie. With a knee of 170, a bead at y = 560 can
    // be about 121 from the middle, and one at 376 only about 49.
    const reach = 40 + ((y - 352) / 350) * cut.knee * 0.8
    return svg`M${400 + b.between(-reach, reach)} ${y}h0`
  })
  return [
    shadow(b, 400, 714, cut.hem + 70, 26),
    ...veils,
    svg`<path fill="${b.down(`${shade}00`, `${shade}cc`)}" d="${folds}"/><path fill="${b.down('#ffffff00', '#ffffffcc')}" transform="translate(7)" d="${folds}"/>`,
    svg`<path d="${lace}" stroke="${lighter(gold, 0.55)}" stroke-width="5" stroke-linecap="round"/><path d="${lace}" transform="translate(5 9)" stroke="#fff" stroke-width="9" stroke-linecap="round" stroke-opacity=".8"/>`,
    svg`<path fill="${b.across(shade, lighter(tone, 0.6), tone, shade)}" stroke="#fff" stroke-opacity=".7" stroke-width="2.5" d="${top}"/>`,
    svg`<path d="M372 262Q380 310 378 354M428 262Q420 310 422 354" stroke="${shade}" stroke-width="2.5" fill="none"/>`,
    sparkles(b, 34, [350, 262, 450, 345], '#ffffff', 5),
    svg`<path fill="${b.across(gold, lighter(gold, 0.7), gold)}" d="M355 346Q400 360 445 346V360Q400 374 355 360Z"/>`,
  ].join('')
}

/** A red robe with gold embroidery, as brides wear it at home. */
function robe(b: Brush): string {
  const gold = '#e3b45c'
  const cloth = b.across('#8f1420', '#d2323a', '#b81f2b', '#d53a40', '#7f101b')
  // Eight humps, each a quarter of half wide, add up to twice half and so cross the whole skirt.
  // The calls below pass 132 at y = 640 and 146 at y = 676 because the robe widens towards the
  // floor.
  const waves = (y: number, half: number) =>
    svg`<path d="M${400 - half} ${y}${times(8, () => svg`q${half / 8} -26 ${half / 4} 0`)}" fill="none" stroke="${gold}" stroke-width="5"/><path d="M${400 - half} ${y + 14}${times(8, () => svg`q${half / 8} -26 ${half / 4} 0`)}" fill="none" stroke="#f2d79a" stroke-width="3"/>`
  // The skirt is painted before the jacket, whose lower edge hides the skirt's top at y = 430. The
  // embroidery is written once for the right side; scale(-1 1) after the move to x = 400 mirrors
  // it to the left.
  return [
    shadow(b, 400, 714, 250, 24),
    svg`<path fill="${cloth}" d="M330 430L246 704Q400 736 554 704L470 430Z"/>`,
    ...times(
      9,
      (index) =>
        svg`<path d="M${345 + index * 14} 440L${262 + index * 34.5} 712" stroke="#6d0b16" stroke-width="3" stroke-opacity=".45"/>`,
    ),
    waves(640, 132),
    waves(676, 146),
    svg`<path fill="${cloth}" d="M368 172Q400 186 432 172C470 184 512 196 530 220L596 420L520 446L484 330L490 470Q400 492 310 470L316 330L280 446L204 420L270 220C288 196 330 184 368 172Z"/>`,
    svg`<path d="M400 186V480M312 458Q400 480 488 458M210 404L284 430M590 404L516 430M368 174Q400 206 432 174" fill="none" stroke="${gold}" stroke-width="8"/>`,
    ...[-1, 1].map(
      (way) =>
        svg`<g transform="translate(400 0) scale(${way} 1)" fill="none" stroke="${gold}" stroke-width="4.5" stroke-linecap="round"><path d="M28 420C20 370 74 366 72 320C70 286 26 290 30 256C34 228 70 236 66 214M30 330q26-12 20-34M74 380q-20 6-28 30M96 250q26 16 30 60M112 240q28 40 40 96"/><circle cx="52" cy="250" r="9" fill="#f2d79a"/><circle cx="52" cy="392" r="8" fill="#f2d79a"/></g>`,
    ),
    ...times(
      4,
      (index) =>
        svg`<path d="M384 ${238 + index * 56}h32" stroke="#f2d79a" stroke-width="7" stroke-linecap="round"/>`,
    ),
  ].join('')
}

export function stand(b: Brush): string {
  const { gold, wall } = b.palette
  const skin = mix(wall, '#f3e3d2')
  return svg`<path d="M400 90V690" stroke="${gold}" stroke-width="8"/><ellipse cx="400" cy="700" rx="70" ry="11" fill="${gold}"/><path fill="${b.across(darker(skin, 0.08), lighter(skin, 0.4), darker(skin, 0.2))}" d="M378 118Q400 106 422 118L426 164C452 176 478 184 486 214C470 250 474 300 444 356H356C326 300 330 250 314 214C322 184 348 176 374 164Z"/><ellipse cx="400" cy="116" rx="22" ry="7" fill="${gold}"/><circle cx="400" cy="92" r="10" fill="${b.ball(lighter(gold, 0.6), gold)}"/>`
}

export function dresses(b: Brush): string {
  // A name takes precedence over the number. Without one, number 8 gives a robe, since 8 % 5 is 3,
  // and 10 gives a gown. The props depend on parity alone, so 8 has flowers beside the robe and 13
  // has candles.
  const robed = b.named('robe') || (b.number % 5 === 3 && !b.named('gown'))
  return [
    room(b, 590),
    b.number % 2
      ? candle(b, 116, 720, 130, 40) + candle(b, 168, 736, 80, 40)
      : b.stamp(posies(b)[0], 660, 700, 1.7) + b.stamp(posies(b)[1], 740, 730, 1.6),
    stand(b),
    robed ? robe(b) : gown(b),
  ].join('')
}
