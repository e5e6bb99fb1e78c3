/*
 * Builds SVG strings for light effects, room backgrounds and small props that larger scenes join
 * together. Pieces are painted in the order they are joined, so later ones cover earlier ones. The
 * Brush supplies gradients, varied values, the palette and the picture's left and right edges. Its
 * number alone decides the room style, so `room` and `isEvening` agree for the same brush, and a
 * caller can choose its text colour without asking `room`.
 */
import { type Brush, darker, lighter, mix, svg, times } from './brush'

/** The soft shadow under a thing that stands at this place. */
export const shadow = (b: Brush, x: number, y: number, width: number, height = width * 0.12) =>
  svg`<ellipse cx="${x}" cy="${y}" rx="${width}" ry="${height}" fill="${b.glow('#2b1a24', '#2b1a2400')}" fill-opacity=".38"/>`

/** A lamp's or candle's light on what is around it. */
export const shine = (
  b: Brush,
  x: number,
  y: number,
  radius: number,
  color = '#fff1c9',
  strength = 0.8,
) =>
  svg`<circle cx="${x}" cy="${y}" r="${radius}" fill="${b.glow(color, `${color}66 35%`, `${color}00`)}" fill-opacity="${strength}"/>`

/** Far lights, out of focus. */
export function bokeh(b: Brush, count: number, top: number, bottom: number, color = '#ffffff') {
  const spot = b.shape(
    `<circle r="50" fill="${b.glow(`${color}4d 55%`, `${color}40 80%`, `${color}00`)}"/>`,
  )
  return times(count, () =>
    b.stamp(spot, b.between(b.left, b.right), b.between(top, bottom), b.between(0.3, 1.7)),
  ).join('')
}

/** Small bright points, drawn as a single path. */
export function sparkles(
  b: Brush,
  count: number,
  [left, top, right, bottom]: readonly [number, number, number, number],
  color = '#fff6d8',
  size = 4,
) {
  // A zero-length stroke shows up only through its round cap, so `stroke-linecap="round"` below is
  // what turns these into dots `size` across.
  const dots = times(count, () => svg`M${b.between(left, right)} ${b.between(top, bottom)}h0`)
  return svg`<path d="${dots}" stroke="${color}" stroke-width="${size}" stroke-linecap="round"/>`
}

/** Sunlight that falls through a window onto the wall. */
export function windowLight(b: Brush, x: number, y: number, scale = 1) {
  const fill = b.down('#ffffffaa', '#ffffff22')
  return svg`<g transform="translate(${x} ${y}) scale(${scale}) skewY(14)"><path fill="${fill}" d="M0 0h120v170H0zM136 0h120v170H136zM0 186h120v190H0zM136 186h120v190H136z"/></g>`
}

/**
 * `roomStyle` takes its remainder by 4, the length of this list, so a fifth style would also need
 * a change there.
 */
const roomStyles = ['panels', 'sun', 'curtains', 'evening'] as const

/**
 * Adding a quarter of the number shifts the cycle after four pictures: 3 gives 'evening', but 7
 * gives (7 + 1) % 4 = 0, 'panels'. The number must be whole and not negative, or the index can
 * fall outside the list.
 */
const roomStyle = ({ number }: Brush) => roomStyles[(number + Math.floor(number / 4)) % 4]

/** Whether `room` draws a dark wall, on which text must be light. */
export const isEvening = (b: Brush) => roomStyle(b) === 'evening'

/** A room's wall, by day or in the evening, and the table or floor before it from `edge` down. */
export function room(b: Brush, edge: number): string {
  const { paper, ink, accent } = b.palette
  const style = roomStyle(b)
  const evening = style === 'evening'
  const wall = evening ? mix(ink, accent, 0.3) : b.palette.wall
  // 105 is half the panel's width of 210, which rounds its ends fully.
  const round = b.number % 8 > 3 ? 105 : 4
  const panels = times(Math.ceil(b.width / 260) + 1, (index) => {
    // Keeps the panels on one grid through x = 35, however wide the picture is. With `left` at
    // -400 the shift is 2, so the first panel starts at -485, beyond the left edge.
    const x = 35 + 260 * (index - (b.left < 0 ? Math.ceil(-b.left / 260) : 0))
    const panel = (far: number, color: string, width: number) =>
      svg`<rect x="${x + far}" y="${60 + far}" width="210" height="${edge - 130}" rx="${round}" fill="none" stroke="${color}" stroke-width="${width}"/>`
    return panel(0, lighter(wall, evening ? 0.22 : 0.55), 5) + panel(4, darker(wall, 0.12), 2)
  })
  // Order matters: wall, decoration, then the floor over its lower edge, and last a short shadow
  // along `edge`. The filter must stay, because `join` would write a skipped entry as the text
  // "false".
  return [
    b.ground(
      evening
        ? b.down(darker(wall, 0.35), wall, lighter(wall, 0.15))
        : b.slant(paper, mix(paper, wall, 0.6), wall),
      0,
      edge,
    ),
    (style === 'panels' || evening) && panels.join(''),
    evening && shine(b, 400, edge - 190, 460, '#ffdfa8', 0.5),
    (style === 'panels' || style === 'sun') && windowLight(b, 40 + b.between(0, 60), 30, 1.2),
    style === 'curtains' &&
      curtain(b, b.left - 20, 190, edge) + curtain(b, b.right - 150, 190, edge),
    b.ground(
      evening
        ? b.down(lighter(wall, 0.32), wall, darker(wall, 0.35))
        : b.down(lighter(wall, 0.75), mix(wall, paper, 0.3), darker(wall, 0.1)),
      edge,
      800 - edge,
    ),
    b.ground(b.down('#3a243044', '#3a243000'), edge, 26),
  ]
    .filter(Boolean)
    .join('')
}

export function curtain(b: Brush, x: number, width: number, height: number, color = '#ffffff') {
  const folds = 6
  const fold = width / folds
  // Two alpha digits are appended here, so `color` must be a six-digit hex value.
  const fill = b.across(`${color}dd`, `${darker(color, 0.16)}aa 60%`, `${color}cc`)
  return times(
    folds,
    (index) =>
      svg`<path fill="${fill}" d="M${x + index * fold} 0h${fold}q${b.between(-6, 10)} ${height / 2} 0 ${height}h${-fold}q${b.between(-6, 10)} ${-height / 2} 0 ${-height}z"/>`,
  ).join('')
}

/** A tied bow, about 130 across. */
export function bow(b: Brush, color: string): string {
  const light = lighter(color, 0.45)
  const dark = darker(color, 0.25)
  const loop = b.across(color, light, dark)
  // The knot comes last to hide where loops and tails meet at 0,0. The result is a shape for
  // `b.stamp`, not markup to join directly.
  return b.shape(
    svg`<path fill="${b.down(dark, color, light)}" d="M-3 2C-12 34-30 56-46 84L-27 79L-18 94C-8 62 0 34 5 4ZM3 2C10 34 26 52 40 84L22 80L14 92C4 60-2 34-4 4Z"/><path fill="${loop}" d="M0 0C-18-36-64-46-68-14C-70 16-28 16 0 0ZM0 0C18-36 64-46 68-14C70 16 28 16 0 0Z"/><path fill="${dark}" fill-opacity=".55" d="M-4-2C-20-18-46-24-54-11C-50 2-26 6-4-2ZM4-2C20-18 46-24 54-11C50 2 26 6 4-2Z"/><rect x="-11" y="-13" width="22" height="24" rx="8" fill="${b.ball(light, color, dark)}"/>`,
  )
}

/** A burning candle that stands at this place. */
export function candle(b: Brush, x: number, y: number, height: number, width = 20): string {
  // `y` is the foot. With y = 600 and height 120 the top is 480, the flame spans 454 to 478, and
  // the glow is centred on it at 466.
  const top = y - height
  return svg`${shine(b, x, top - 14, width * 4)}<path fill="${b.across('#fffaf0', '#f3e3cb', '#d9bf9f')}" d="M${x - width / 2} ${top}h${width}v${height}h${-width}z"/><ellipse cx="${x}" cy="${top}" rx="${width / 2}" ry="${width / 7}" fill="#fff3d6"/><path fill="${b.down('#fff7cf', '#ffc24d', '#f08a3c')}" d="M${x} ${top - 26}q9 15 0 24q-9-9 0-24z"/>`
}

/** The outline of a round-topped arch, open below. */
export const archLine = (x: number, foot: number, half: number, height: number) =>
  svg`M${x - half} ${foot}V${foot - height + half}a${half} ${half} 0 0 1 ${half * 2} 0V${foot}`

/** The points of a round-topped arch, from its left foot to its right one. */
export function archPoints(x: number, foot: number, half: number, height: number) {
  // Where the straight sides end and the curve begins, the same as in `archLine`. `height` should
  // be at least `half`, or this point falls below the foot.
  const spring = foot - height + half
  // Thirteen points, 15 degrees apart, run from the left over the crown at index 6 to the right.
  // The sine is subtracted because y grows downwards.
  const curve = times(13, (index) => {
    const angle = Math.PI - (index * Math.PI) / 12
    return [x + Math.cos(angle) * half, spring - Math.sin(angle) * half] as const
  })
  return [[x - half, foot] as const, ...curve, [x + half, foot] as const]
}
