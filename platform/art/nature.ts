/*
 * Paints outdoor backdrops, namely a garden, a sea coast and a lake, together with the trees and
 * clouds they are made from. Each backdrop takes `edge`, the height at which its foreground
 * begins, and derives its other lines from it. Layers are joined from the sky forwards, and water
 * runs on beneath the shore so that no gap shows along a curved border.
 */
import { type Brush, lighter, mix, svg, times } from './brush'
import type { Bloom } from './palettes'
import { sparkles } from './props'

/** A tree's crown, 200 across, standing on 0/0. */
export function crown(b: Brush, [light, middle, deep]: Bloom): string {
  // Nine overlapping circles round the point 0/-84. Each is a single arc that ends 1 below its
  // start, because an arc whose two ends coincide draws nothing.
  const puffs = times(9, (index) => {
    const angle = index * 0.7
    const [x, y, r] = [Math.cos(angle) * 58, -84 + Math.sin(angle) * 50, b.between(30, 46)]
    return svg`M${x - r} ${y}a${r} ${r} 0 1 1 0 1z`
  })
  // The extra circle in the path fills the middle between the puffs. Light flecks lie towards the
  // upper left and dark ones towards the lower right, which makes the crown look round.
  return b.shape(
    svg`<path d="M-5 0L-3-70H4L6 0z" fill="${mix(deep, '#4b3a2c')}"/><path fill="${b.ball(light, middle, deep)}" d="${puffs}M-50-84a50 50 0 1 1 0 1z"/>${sparkles(b, 26, [-66, -140, 40, -70], light, 9)}${sparkles(b, 20, [-50, -80, 70, -36], mix(middle, deep), 8)}`,
  )
}

/**
 * Mixing towards the colour of the air makes trees look farther away. `map` is typed as a plain
 * array, hence the cast; the three entries keep their order.
 */
const hazy = (bloom: Bloom, air: string, share: number) =>
  bloom.map((color) => mix(color, air, share)) as unknown as Bloom

/** Trees standing side by side on `foot`. */
export function trees(b: Brush, foot: number, size: number, air: string, share: number): string {
  const crowns = [crown(b, hazy(b.palette.leaf, air, share))]
  const step = size * 0.62
  // The first tree stands at the left edge, so one more is needed to span the width: size 130
  // gives steps of 80.6, and a width of 800 takes 11 trees. `size` must be above 0. Trunks are set
  // 0.16 of the size below `foot`, so callers paint the ground afterwards to cover their ends.
  return times(Math.ceil(b.width / step) + 1, (index) =>
    b.stamp(
      b.pick(crowns),
      b.left + index * step + b.between(-0.2, 0.2) * size,
      foot + size * 0.16,
      (size / 200) * b.between(0.8, 1.3),
    ),
  ).join('')
}

export const skies = [
  ['#bfdcf0', '#fdf3e3'],
  ['#f6c9b4', '#fff0d4'],
  ['#cbd8f4', '#fbe4ec'],
] as const

/** Sky, far trees and a lawn that begins at `edge`. */
export function garden(b: Brush, edge: number): string {
  const [light, middle, deep] = b.palette.leaf
  const [sky, haze] = b.pick(skies)
  // The far trees are strongly hazed and the smaller row before them only a little. The lawn is
  // 800 - edge high, so `edge` must stay below 800.
  return [
    b.ground(b.down(sky, haze), 0, edge),
    svg`<circle cx="${b.between(180, 620)}" cy="${edge - 190}" r="330" fill="${b.glow('#fffdf0', '#fffdf000')}"/>`,
    trees(b, edge, 250, haze, 0.62),
    trees(b, edge + 4, 130, haze, 0.25),
    b.ground(b.down(mix(light, '#f6f2c4', 0.5), middle, mix(middle, deep)), edge, 800 - edge),
    sparkles(b, 40, [b.left, edge + 20, b.right, 800], lighter(light, 0.3), 5),
  ].join('')
}

/**
 * Listed from the top of the sky down to the horizon.
 */
const dusks = [
  ['#6f7fb5', '#f2a7a0', '#ffe3b0'],
  ['#e58f7c', '#fbc79a', '#fff2d0'],
  ['#8fb6dc', '#d9e5f0', '#fff1dc'],
  ['#7d6fa8', '#dda0bb', '#ffdcc0'],
] as const

/** The sea with a low sun; the beach begins at `edge`. */
export function coast(b: Brush, edge: number): string {
  const [high, middle, low] = b.pick(dusks)
  const horizon = edge - 130
  const sun = b.between(300, 500)
  // The streaks lie from 6 to 121 below the horizon, so they end 9 above `edge`. The upper limit
  // of their half width grows from 20 to 95, which widens the reflection towards the viewer.
  const glints = times(26, (index) => {
    const y = horizon + 6 + index * 4.6
    const half = b.between(8, 20 + index * 3)
    return svg`M${sun + b.between(-30, 30) - half} ${y}h${half * 2}`
  })
  // Clouds follow the sun and drift before it. The water runs 10 past `edge`, beneath foam and
  // sand. Each wave piece moves 160 across and returns to its starting height (+4, then -4), so
  // rounding width / 160 up reaches the right side.
  return [
    b.ground(b.down(high, middle, low), 0, horizon),
    svg`<circle cx="${sun}" cy="${horizon - 60}" r="300" fill="${b.glow('#fffbe0', '#fff2c066 30%', '#fff2c000')}"/><circle cx="${sun}" cy="${horizon - 60}" r="50" fill="#fffdf0"/>`,
    clouds(b, horizon - 40),
    b.ground(
      b.down(mix(middle, high), mix(high, '#4a6a8a', 0.4), mix(low, high, 0.3)),
      horizon,
      edge - horizon + 10,
    ),
    svg`<path d="${glints}" stroke="#fff8dc" stroke-width="3" stroke-linecap="round" stroke-opacity=".8"/>`,
    svg`<path fill="#fff" fill-opacity=".75" d="M${b.left} ${edge - 6}${times(Math.ceil(b.width / 160), () => svg`q40 ${b.between(6, 18)} 80 4t80 -4`)}V${edge + 20}H${b.left}z"/>`,
    svg`<path fill="${b.down('#f6dfc0', '#d9b48e')}" d="M${b.left} ${edge + 6}${times(Math.ceil(b.width / 160), () => svg`q40 ${b.between(6, 18)} 80 4t80 -4`)}V800H${b.left}z"/>`,
  ].join('')
}

/** Thin clouds, lit from below. */
export function clouds(b: Brush, below: number): string {
  const puff = b.shape(`<ellipse rx="100" ry="13" fill="${b.glow('#ffffffcc', '#ffffff00')}"/>`)
  return times(5, () => {
    // `below` should exceed 110, or the two bounds for y change places.
    const [x, y] = [b.between(b.left, b.right), b.between(50, below - 60)]
    const size = b.between(0.9, 2.2)
    return b.stamp(puff, x, y, size) + b.stamp(puff, x + 60 * size, y + 11, size * 0.7)
  }).join('')
}

/** A lake under mountains; the near shore begins at `edge`. */
export function lake(b: Brush, edge: number): string {
  const [high, middle, low] = b.pick(dusks)
  const [light, green, deep] = b.palette.leaf
  const shore = edge - 150
  const ridge = (top: number, tall: number, color: string) => {
    // Starts 60 left of the picture. Each mountain moves x on by at least 170, so the loop ends,
    // and the last slope comes down at or beyond the right side.
    let [x, line] = [b.left - 60, '']
    while (x < b.right) {
      const [climb, fall] = [b.between(90, 260), b.between(80, 240)]
      // Smaller y is higher: with top 400 and tall 190, a factor of 0.5 puts the peak at 305.
      const peak = top - b.between(0.2, 1) * tall
      line += svg`L${x + climb * 0.5} ${(peak + top) / 2 + b.between(0, 26)}L${x + climb} ${peak}L${x + climb + fall * 0.45} ${(peak + top) / 2 + b.between(0, 30)}L${x + climb + fall} ${top}`
      x += climb + fall
    }
    return svg`<path fill="${b.down(color, mix(color, low, 0.7))}" d="M${b.left - 60} ${shore}V${top}${line}V${shore}z"/>`
  }
  // The water runs 20 past `edge` because the near shore's curve starts 16 below it on the left.
  return [
    b.ground(b.down(high, middle, low), 0, shore),
    clouds(b, shore - 140),
    ridge(shore - 130, 190, mix(high, middle, 0.35)),
    ridge(shore - 60, 120, mix(mix(high, deep, 0.4), middle, 0.2)),
    trees(b, shore + 2, 70, mix(high, deep), 0.4),
    b.ground(
      b.down(mix(high, middle, 0.4), mix(middle, low), mix(high, middle, 0.3)),
      shore,
      edge - shore + 20,
    ),
    svg`<path d="${times(22, () => svg`M${b.between(b.left, b.right)} ${b.between(shore + 12, edge)}h${b.between(20, 90)}`)}" stroke="#fff" stroke-width="2.5" stroke-linecap="round" stroke-opacity=".45"/>`,
    svg`<path fill="${b.down(mix(light, low), green, deep)}" d="M${b.left} ${edge + 16}Q400 ${edge - 26} ${b.right} ${edge + 10}V800H${b.left}z"/>`,
    sparkles(b, 40, [b.left, edge + 30, b.right, 800], b.palette.blooms[0][0], 7),
  ].join('')
}
