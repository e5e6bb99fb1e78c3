/*
 * Composes five flower pictures, from a wrapped bunch to an arch in a garden, and puts a fitting
 * background behind them. flowers chooses a scene function and calls it after the background; the
 * arch is the exception, because it paints its own garden. The bouquets get their blossoms by
 * passing the spots from bunch to arrangement, while the arch sets groups of flowers along its
 * frame with hedge. Within a scene the order of the list is the order of painting, so paper or a
 * container goes in before the flowers that should cover it.
 */
import { type Brush, darker, lighter, mix, svg, times } from './brush'
import { arrangement, bunch, hedge, rose } from './flowers'
import { garden } from './nature'
import { archLine, archPoints, bow, candle, curtain, room, shadow, windowLight } from './props'

/** A bunch in wrapping paper, tied below; its middle lies at 400/400. */
export function wrapped(b: Brush): string {
  const { paper, wall, accent, leaf } = b.palette
  const tone = b.pick([wall, lighter(accent, 0.55), mix(paper, '#ffffff')])
  // The tip of the sheet lies at the origin, so stamping it at 400/620 with different angles fans
  // the copies out around the point where the bunch is tied.
  const sheet = b.shape(
    svg`<path fill="${b.slant(lighter(tone, 0.5), tone, darker(tone, 0.12))}" d="M0 0C-120-110-200-290-160-430Q-60-480 0-500Q90-490 160-420C200-290 120-110 0 0Z"/>`,
  )
  const front = b.shape(
    svg`<path fill="${b.across(lighter(tone, 0.6), tone, darker(tone, 0.16))}" d="M-14 8C-80-50-176-150-196-262C-120-236-10-160 62-40L20 14Z"/>`,
  )
  // The stems start together at y = 600 and spread to x = 340 to 460. The middle one ends at y =
  // 722 and the outer ones at 702, which rounds off the bunch.
  const stems = times(
    9,
    (index) =>
      svg`<path d="M400 600Q${396 + index} 650 ${340 + index * 15} ${722 - Math.abs(index - 4) * 5}" stroke="${index % 2 ? leaf[1] : leaf[2]}" stroke-width="7" fill="none" stroke-linecap="round"/>`,
  )
  // Back sheets, flowers and front flaps have to keep this order for the blossoms to sit inside
  // the paper. The matrix maps x to 800 - x, a mirror around x = 400, so one flap shape serves
  // both sides. The bow comes last and hides where the sheets meet.
  return [
    ...stems,
    b.stamp(sheet, 400, 620, 0.88, -31),
    b.stamp(sheet, 400, 620, 0.88, 31),
    b.stamp(sheet, 400, 620, 0.98, -9),
    b.stamp(sheet, 400, 620, 0.98, 10),
    arrangement(b, bunch(b, 400, 300, 178, 112), 0.8),
    b.stamp(front, 400, 622, 1, 4),
    svg`<g transform="matrix(-1 0 0 1 800 0)">${b.stamp(front, 400, 622, 1, 0)}</g>`,
    b.stamp(bow(b, accent), 400, 606, 1.15),
  ].join('')
}

/** A bride's round bouquet with a satin grip. */
function bridal(b: Brush): string {
  const { paper, accent } = b.palette
  const satin = lighter(accent, 0.6)
  // The sign of bend chooses the side. The second control point swings back to a fifth of bend
  // before the end runs out to 1.6 times, which gives the ribbon its S shape; a bend of -46 ends
  // at x = 326.4.
  const tail = (bend: number) =>
    svg`<path d="M400 560C${400 + bend} 620 ${400 + bend * 0.2} 680 ${400 + bend * 1.6} 770" stroke="${b.down(satin, paper, satin)}" stroke-width="15" fill="none"/>`
  // times returns an array, so flat is needed before join. A nested array would be turned into
  // text with commas between its elements.
  return [
    svg`<path fill="${b.across(lighter(satin, 0.6), satin, darker(satin, 0.2))}" d="M366 470h68l-14 210q-20 12-40 0z"/>`,
    times(
      7,
      (index) =>
        svg`<path d="M367 ${530 + index * 20}q34 16 66-4" stroke="#fff" stroke-opacity=".5" stroke-width="3" fill="none"/>`,
    ),
    tail(-46),
    tail(38),
    tail(-14),
    arrangement(b, bunch(b, 400, 330, 205, 124)),
  ]
    .flat()
    .join('')
}

function vase(b: Brush): string {
  const { wall, accent } = b.palette
  const glass = b.pick([lighter(accent, 0.5), mix(wall, '#ffffff', 0.4), '#e9eef0'])
  return [
    shadow(b, 420, 700, 190),
    svg`<path fill="${b.across(lighter(glass, 0.5), glass, darker(glass, 0.28))}" d="M352 455C340 500 300 540 300 610C300 670 340 700 400 700S500 670 500 610C500 540 460 500 448 455Z"/><path d="M330 590Q334 545 362 515" stroke="#fff" stroke-width="10" stroke-linecap="round" fill="none" stroke-opacity=".7"/>`,
    arrangement(b, bunch(b, 400, 300, 190, 118)),
    candle(b, 600, 706, 110, 34),
    candle(b, 652, 722, 70, 34),
    b.stamp(rose(b, b.palette.blooms[0]), 205, 716, 0.8, 30),
  ].join('')
}

/** Flowers in a round box. */
function box(b: Brush): string {
  const { accent, ink, gold } = b.palette
  const tone = b.pick([ink, accent, lighter(accent, 0.55)])
  // The lower edge and both edges of the gold band use control points 70 below their ends. Keep
  // the three equal, or the box no longer looks evenly round.
  return [
    shadow(b, 400, 712, 250),
    svg`<path fill="${b.across(lighter(tone, 0.25), tone, darker(tone, 0.35))}" d="M222 440V680Q400 750 578 680V440Z"/>`,
    svg`<path fill="${gold}" d="M222 552Q400 622 578 552V580Q400 650 222 580Z" fill-opacity=".9"/>`,
    arrangement(b, bunch(b, 400, 350, 215, 126), 0.8),
    b.stamp(bow(b, gold), 400, 606, 1.1),
  ].join('')
}

function arch(b: Brush): string {
  const { gold } = b.palette
  const frame = (half: number) => archLine(400, 690, half, 560)
  // The flowers follow a radius of 205, between the two frames at 215 and 190. slice keeps only
  // the first 10, 12 or 15 points, and the short second hedge covers the foot of the frame on the
  // right.
  return [
    garden(b, 560),
    svg`<path d="M330 690L250 800H550L470 690Z" fill="${b.down('#ffffff', '#fff6ee')}" fill-opacity=".85"/>`,
    shadow(b, 400, 694, 260, 20),
    svg`<path d="${frame(215)}" fill="none" stroke="${gold}" stroke-width="10"/><path d="${frame(190)}" fill="none" stroke="${lighter(gold, 0.4)}" stroke-width="5"/>`,
    svg`<path fill="${b.down('#ffffffee', '#ffffff88')}" d="M400 138C330 230 240 330 214 690H262C268 480 330 300 400 138C470 300 540 420 552 690H590C580 380 470 230 400 138Z"/>`,
    hedge(b, archPoints(400, 690, 205, 560).slice(0, b.pick([10, 12, 15])), 100),
    hedge(
      b,
      [
        [590, 690],
        [604, 600],
      ],
      100,
    ),
  ].join('')
}

export function flowers(b: Brush): string {
  // The chosen function is compared by identity below, so the object must hold the same functions.
  // A scene added here gets the room as its background unless the condition names it.
  const scene = b.scene({ wrapped, arch, vase, bridal, box })
  if (scene === arch) return arch(b)
  return (scene === wrapped || scene === bridal ? hung(b) : room(b, 600)) + scene(b)
}

/** A plain background for a bouquet that is held instead of standing on something. */
function hung(b: Brush): string {
  const { paper, wall } = b.palette
  return [
    b.ground(b.slant(paper, wall, darker(wall, 0.08))),
    windowLight(b, 60, 60, 1.7),
    b.number % 2 ? curtain(b, b.right - 130, 180, 800) : '',
  ].join('')
}
