/*
 * Builds the flowers and leaves as reusable shapes and works out where to place them. Single
 * flowers, twigs and blades are drawn around or upwards from the origin, so a stamp can scale and
 * turn them freely. bunch and garland only compute spots; arrangement turns spots into detailed
 * flowers with leaves beneath, while hedge stamps the ready-made groups from posies. Those groups
 * are kept on the brush under one key, so repeated calls reuse them.
 */
import { type Brush, mix, svg, times } from './brush'
import type { Bloom } from './palettes'

/** A ring of petals. It has no colour of its own, so that all flowers can share it. */
function ring(b: Brush, petal: string, count: number): string {
  // The petal has no fill attribute and takes its colour from the group around the stamp. Adding a
  // fill here would override the gradients of rose and daisy.
  const shape = b.shape(`<path d="${petal}"/>`)
  return b.shape(times(count, (index) => b.stamp(shape, 0, 0, 1, (index * 360) / count)).join(''))
}

/**
 * The radius of 60 reaches 10 beyond a flower of 100 across, so the shade also falls on the
 * neighbours and separates overlapping blossoms.
 */
const dark = (b: Brush) => `<circle r="60" fill="${b.glow('#3a24304d 60%', '#3a243000')}"/>`

/** A full rose, 100 across. */
export function rose(b: Brush, [light, middle, shade]: Bloom): string {
  const petals = ring(
    b,
    'M0 6C-26 2-37-26-24-42C-15-52-5-48 2-50C16-52 31-44 30-26C29-8 16 4 0 6Z',
    5,
  )
  const heart = b.shape('<path d="M-9 2C-9-9 9-11 10 0C10 9-4 10-5 2C-5-3 4-4 5 0"/>')
  // Five petals stand 72 degrees apart, so turning the second ring by 38 puts its petals over the
  // gaps of the first.
  return b.shape(
    [
      dark(b),
      `<g fill="${b.down(light, `${middle} 45%`, shade)}">`,
      b.stamp(petals, 0, 0),
      b.stamp(petals, 0, 0, 0.78, 38),
      b.stamp(petals, 0, 0, 0.56, 5),
      `</g><circle r="14" fill="${mix(middle, shade)}"/>`,
      `<g fill="none" stroke="${light}" stroke-width="2.4" opacity=".75">${b.stamp(heart, 0, 0)}</g>`,
    ].join(''),
  )
}

/** An open flower with a yellow heart, 100 across. */
export function daisy(b: Brush, [light, middle, shade]: Bloom): string {
  const petals = ring(
    b,
    'M0 0C-14-12-18-36-9-48C-5-52 0-46 1-46C4-52 12-50 14-42C17-28 10-8 0 0Z',
    6,
  )
  return b.shape(
    [
      dark(b),
      `<g fill="${b.down(light, `${middle} 60%`, shade)}">`,
      b.stamp(petals, 0, 0),
      b.stamp(petals, 0, 0, 0.7, 28),
      `</g><circle r="10" fill="${b.ball('#ffe9a8', '#d79a3c')}"/>`,
    ].join(''),
  )
}

/** A simple small flower, 100 across, for the background. */
function floret(b: Brush, [light, middle, shade]: Bloom): string {
  // The six arcs run between the corners of a hexagon with radius 32 and bulge outwards. Each
  // offset is relative: the first goes from 32/0 to 16/27.7, which is -16/27.7, and together they
  // return to the start.
  const rim = times(6, (index) => {
    const [from, to] = [index, index + 1].map((at) => (at * Math.PI) / 3)
    return svg`a19 19 0 0 1 ${32 * (Math.cos(to) - Math.cos(from))} ${32 * (Math.sin(to) - Math.sin(from))}`
  })
  const heart = mix(middle, shade, 0.7)
  // Small drawings get a single path. The narrow step from 20% to 24% in the gradient paints the
  // heart, which replaces the second layer of petals and the circle.
  if (b.isSmall) {
    const fill = b.glow(heart, `${heart} 20%`, `${shade} 24%`, `${middle} 60%`, light)
    return b.shape(`<path fill="${fill}" d="M32 0${rim.join('')}z"/>`)
  }
  const fill = b.glow(shade, `${middle} 55%`, light)
  // This is a plain template literal, so the arcs have to be joined by hand; an array would put
  // commas between the path commands.
  const petals = b.shape(`<path fill="${fill}" d="M32 0${rim.join('')}z"/>`)
  return b.shape(`${petals}${b.stamp(petals, 0, 0, 0.66, 30)}<circle r="10" fill="${heart}"/>`)
}

/** A twig of round leaves, 100 long, growing upwards. */
export function twig(b: Brush, [light, middle, shade]: Bloom): string {
  // way is -1 for the left side and 1 for the right. The leaves start at -8, -28, -48 and -68 and
  // shrink from 33 to 21 towards the tip.
  const leaf = (way: number) =>
    times(4, (index) => {
      const [y, long] = [-8 - index * 20, 33 - index * 4]
      return svg`M2 ${y}q${way * long * 0.1} ${-long * 0.75} ${way * long} ${-long * 0.5}q${-way * long * 0.25} ${long * 0.8} ${-way * long} ${long * 0.5}z`
    })
  if (b.isSmall)
    return b.shape(
      svg`<path fill="${b.across(light, middle, shade)}" d="${leaf(-1)}${leaf(1)}M1-78q-16-12 0-28q14 14 0 28z"/>`,
    )
  return b.shape(
    svg`<path d="M0 0Q5-50 0-92" fill="none" stroke="${shade}" stroke-width="2"/><path fill="${b.across(light, middle)}" d="${leaf(-1)}M1-78q-16-12 0-28q14 14 0 28z"/><path fill="${b.across(middle, shade)}" d="${leaf(1)}"/>`,
  )
}

/** A long pointed leaf, 100 long, growing upwards. */
export function blade(b: Brush, [light, middle, shade]: Bloom): string {
  const rib = svg`<path d="M0 0V-88" stroke="${light}" stroke-width="1.6" stroke-opacity=".5"/>`
  // For small drawings the last expression is false, so this line depends on the svg tag leaving
  // false out; an ordinary template literal would print the word.
  return b.shape(
    svg`<path d="M0 0C-26-24-22-66 0-100C22-66 26-24 0 0Z" fill="${b.across(mix(light, middle), middle, shade)}"/>${!b.isSmall && rib}`,
  )
}

/** Small white filler flowers on thin stems. */
export function mist(b: Brush, color: string): string {
  // Pairs of x and y, most of them the ends of the stems drawn below. The 14 in times has to match
  // the number of pairs, or the path would contain undefined.
  const dots = [
    -26, -60, -4, -86, 20, -66, -14, -44, 30, -40, 8, -34, -34, -84, 26, -92, -20, -72, 12, -78, 34,
    -58, -38, -58, 4, -58, -8, -98,
  ]
  return b.shape(
    svg`<path d="M0 0L-26-60M0 0L-4-86M0 0L20-66M-12-30L-34-84M10-32L26-92M6-18L30-40M-22-58L-38-58M18-62L12-78M20-50L34-58M-4-80L-8-98" stroke="#9db08f" stroke-width="1.4" fill="none"/><path d="${times(14, (index) => svg`M${dots[index * 2]} ${dots[index * 2 + 1]}h0`)}" stroke="${color}" stroke-width="8" stroke-linecap="round"/>`,
  )
}

/**
 * size is the diameter of the flower, as arrangement divides it by the 100 that a flower shape
 * measures. A spot without turn gets leaves in a random direction.
 */
export interface Spot {
  x: number
  y: number
  size: number
  /** where the leaves point, in degrees from straight up */
  turn?: number
}

/** Flowers at the given spots, with leaves between them. */
export function arrangement(b: Brush, spots: readonly Spot[], green = 1): string {
  const { blooms, leaf } = b.palette
  const flowers = [rose(b, blooms[0]), rose(b, blooms[1]), daisy(b, blooms[2]), rose(b, blooms[2])]
  const greens = [twig(b, leaf), blade(b, leaf), mist(b, blooms[1][0])]
  // Leaves grow from the centre of the flower, so dividing by 62 instead of 100 makes them long
  // enough to show beyond the petals. A green of 0.8 leaves about one spot in five without any.
  const behind = spots
    .filter(() => b.chance() < green)
    .map(({ x, y, size, turn = b.between(0, 360) }) =>
      b.stamp(b.pick(greens), x, y, (size / 62) * b.between(0.8, 1.15), turn + b.between(-35, 35)),
    )
  const front = spots.map(({ x, y, size }) =>
    b.stamp(b.pick(flowers), x, y, size / 100, b.between(0, 360)),
  )
  // All leaves go beneath all flowers. Among the flowers, later spots cover earlier ones, which is
  // why bunch lists its middle last.
  return [...behind, ...front].join('')
}

/** The spots of a round bouquet, with the largest flowers in the middle. */
export function bunch(b: Brush, x: number, y: number, radius: number, size: number): Spot[] {
  // The count grows with the area: a radius of 178 and a size of 112 give 12.6, rounded to 13
  // spots.
  const count = Math.round(((radius * 2) / size) ** 2 * 1.25)
  return times(count, (index) => {
    // The square root spreads the spots evenly over the disc, and a step of 2.4 radians, about the
    // golden angle, keeps them from lining up. Index 0 lies at the rim; for 13 spots far falls
    // from 0.98 to 0.20 while the size factor grows from 0.81 to 1.16.
    const far = Math.sqrt((count - index - 0.5) / count)
    const angle = index * 2.4 + b.between(-0.2, 0.2)
    return {
      x: x + Math.cos(angle) * radius * far,
      y: y + Math.sin(angle) * radius * far * 0.92,
      size: size * (1.25 - far * 0.45),
      turn: (angle * 180) / Math.PI + 90,
    }
  })
}

/** Spots along a line through the given points. */
export function garland(
  b: Brush,
  points: readonly (readonly [number, number])[],
  size: number,
  spread = size * 0.35,
): Spot[] {
  return points.flatMap(([x, y], index) => {
    // Each stretch leaves out its end, because the next one starts there. The last point is paired
    // with itself, and Math.max gives it one spot despite its length of 0. With a size of 100, a
    // stretch of 140 gets two spots, 70 apart.
    const [toX, toY] = points[index + 1] ?? [x, y]
    const steps = Math.max(1, Math.round(Math.hypot(toX - x, toY - y) / (size * 0.62)))
    return times(steps, (step) => ({
      x: x + ((toX - x) * step) / steps + b.between(-spread, spread),
      y: y + ((toY - y) * step) / steps + b.between(-spread, spread),
      size: size * b.between(0.7, 1.15),
    }))
  })
}

/** Two small groups of flowers, each 100 across, for the background or for large numbers. */
export function posies(b: Brush): readonly string[] {
  // hedge asks for the groups at every spot, so without once the same shapes would be built again
  // each time.
  return b.once('posies', () => {
    const { blooms, leaf } = b.palette
    const flowers = blooms.map((bloom) => floret(b, bloom))
    const greens = [twig(b, leaf), blade(b, leaf), mist(b, blooms[1][0])]
    return [0, 1].map((first) =>
      b.shape(
        [
          ...times(4, (index) =>
            b.stamp(
              greens[(first + index) % 3],
              0,
              0,
              b.between(0.6, 0.85),
              index * 90 + b.between(-30, 30),
            ),
          ),
          `<circle r="50" fill="${b.glow('#3a243038 50%', '#3a243000')}"/>`,
          ...times(6, (index) => {
            // Five florets go round in steps of 1.26 radians, nearly a fifth of a turn, and the
            // sixth fills the middle. The remainder by 3 relies on the palette having at least
            // three blooms.
            const angle = index * 1.26 + b.between(-0.2, 0.2)
            const reach = index === 5 ? 4 : 27
            return b.stamp(
              flowers[(first + index) % 3],
              Math.cos(angle) * reach,
              Math.sin(angle) * reach,
              b.between(0.36, 0.5),
              index * 25,
            )
          }),
        ].join(''),
      ),
    )
  })
}

/** Groups of flowers along a line, which are faster to draw than single flowers. */
export function hedge(
  b: Brush,
  points: readonly (readonly [number, number])[],
  size: number,
): string {
  // Only the positions are used; the size that garland adds is ignored. With a size of 100 the
  // groups stand about 69 apart but are scaled to between 105 and 145, so they overlap into a
  // closed row.
  return garland(b, points, size * 1.12, size * 0.12)
    .map(({ x, y }) =>
      b.stamp(b.pick(posies(b)), x, y, (size / 76) * b.between(0.8, 1.1), b.between(0, 360)),
    )
    .join('')
}
