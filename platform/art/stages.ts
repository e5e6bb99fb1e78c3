/*
 * Draws a stage seen from the audience: an LED wall with a picture on it, the stage floor and its
 * steps, lamps above and a crowd in front. `stages` picks a dark `tone` and a bright `glow` once
 * and hands them to the helpers, which keeps the scene in one colour range. The layers run from
 * back to front, and their order is what makes nearer things cover farther ones. Sideways
 * positions follow the brush's edges, while heights are fixed.
 */
import { type Brush, darker, lighter, mix, svg, times } from './brush'
import { hedge } from './flowers'
import { archLine, shine, sparkles } from './props'

/**
 * The line where the LED wall meets the stage floor. The hedges, microphone and piano use their
 * own fixed heights, so they must be moved by hand if this changes.
 */
const floor = 560

/** The pictures on the LED wall behind the stage. */
const screens = [
  // a moon over hills
  (b: Brush, tone: string, glow: string) => {
    // Four pairs of curves, each curve an eighth of the wall's width, end exactly at its right
    // side. `t` mirrors the control point before it, so a dip follows each rise, and the -10 and
    // 10 cancel out.
    const hills = (top: number, color: string) =>
      svg`<path fill="${b.down(color, `${color}55`)}" d="M${b.left + 60} ${floor}V${top}${times(4, () => svg`q${(b.width - 120) / 16} ${-b.between(40, 110)} ${(b.width - 120) / 8}-10t${(b.width - 120) / 8} 10`)}V${floor}z"/>`
    return [
      shine(b, 400, 290, 260, glow),
      svg`<circle cx="400" cy="290" r="120" fill="${b.ball('#fffdf2', lighter(glow, 0.5), glow)}"/>`,
      hills(430, mix(tone, glow, 0.45)),
      hills(490, mix(tone, glow, 0.2)),
    ].join('')
  },
  // rings of light
  (b: Brush, _tone: string, glow: string) =>
    times(
      6,
      (index) =>
        svg`<path d="${archLine(400, floor, 70 + index * 44, 190 + index * 46)}" fill="none" stroke="${b.down(lighter(glow, 0.6), glow)}" stroke-width="${9 - index}" stroke-opacity="${1 - index * 0.14}"/>`,
    ).join('') + shine(b, 400, 420, 230, glow),
  // a starry sky with a wide band of light
  (b: Brush, tone: string, glow: string) =>
    [
      svg`<path fill="${b.across(`${tone}00`, `${glow}aa`, `${lighter(glow, 0.4)}cc`, `${tone}00`)}" d="M${b.left + 60} 440C250 470 330 190 ${b.right - 60} 180V290C480 280 330 560 ${b.left + 60} 520z"/>`,
      sparkles(b, 60, [b.left + 70, 150, b.right - 70, floor - 20], '#ffffff', 4),
      sparkles(b, 16, [b.left + 70, 150, b.right - 70, floor - 60], lighter(glow, 0.6), 9),
    ].join(''),
  // hanging strips
  (b: Brush, tone: string, glow: string) =>
    times(Math.floor((b.width - 130) / 32), (index) => {
      // Lengths swing between 200 and 350, so strips hung from 130 end at 480 at the lowest, above
      // the floor. The picture's number shifts the wave.
      const long = 200 + 150 * Math.abs(Math.sin(index * 0.55 + b.number))
      return svg`<path fill="${b.down(`${mix(tone, glow)}00`, glow, lighter(glow, 0.7))}" d="M${b.left + 74 + index * 32} 130h16v${long}h-16z"/>`
    }).join(''),
]

function beams(b: Brush, glow: string): string {
  const lamps = Math.ceil(b.width / 115)
  // Needs a third bloom in the palette with at least two colours.
  const second = lighter(b.palette.blooms[2][1], 0.2)
  return times(lamps, (index) => {
    const x = b.left + 40 + index * 115
    // Turns the beam 10 to 90 percent of the way towards the centre at 400, then up to 90 either
    // way. A lamp at x = 40 turned halfway aims at 220 before that last shift.
    const aim = x + (400 - x) * b.between(0.1, 0.9) + b.between(-90, 90)
    const color = index % 2 ? lighter(glow, 0.4) : second
    return svg`<path fill="${b.down(`${color}bb`, `${color}00`)}" fill-opacity=".7" d="M${x - 6} 78L${aim - 80} 640H${aim + 80}L${x + 6} 78z"/><path fill="#17141f" d="M${x - 14} 50h28l-5 30h-18z"/><ellipse cx="${x}" cy="80" rx="11" ry="5" fill="#fffdf0"/>`
  }).join('')
}

function crowd(b: Brush, color: string): string {
  const row = (y: number, size: number, tone: string) => {
    // Shoulders are 2.3 sizes wide but stand 2.1 apart, so neighbours overlap before the random
    // shift. At size 32 that is 73.6 against 67.2. The extra figure fills the right edge, and
    // bodies run to 810 to hide their lower edge below the picture.
    const heads = times(Math.ceil(b.width / (size * 2.1)) + 1, (index) => {
      const x = b.left + index * size * 2.1 + b.between(-8, 8)
      const top = y + b.between(-12, 12)
      return svg`M${x - size * 0.55} ${top}a${size * 0.55} ${size * 0.66} 0 0 1 ${size * 1.1} 0q0 ${size * 0.5}-${size * 0.2} ${size * 0.62}q${size * 0.8} ${size * 0.2} ${size * 0.8} ${size}V810h${-size * 2.3}V${top + size * 1.6}q0-${size * 0.8} ${size * 0.8}-${size}q-${size * 0.2}-${size * 0.12}-${size * 0.2}-${size * 0.62}z`
    })
    return svg`<path fill="${b.down(tone, darker(tone, 0.5))}" d="${heads}"/>`
  }
  // The back row goes first, so the larger and lower front row covers it.
  return row(708, 32, mix(color, '#1a1524', 0.4)) + row(756, 44, mix(color, '#120e1a', 0.75))
}

const microphone = (b: Brush, x: number) =>
  svg`<path d="M${x} 470V632M${x - 22} 636q22-14 44 0" stroke="#d9dce6" stroke-width="5" fill="none" stroke-linecap="round"/><rect x="${x - 8}" y="438" width="16" height="36" rx="8" fill="${b.ball('#ffffff', '#8d92a3')}"/>`

/**
 * Has fixed coordinates and ends at x = 326, which is why the microphone beside it stands at 470
 * instead of 400.
 */
const piano = svg`<path fill="#14111a" d="M130 540C130 500 190 500 220 512C260 526 280 500 320 506V560H130zM140 556h12l-4 78h-6zM296 556h12l-2 78h-6zM210 556h10l-2 70h-6zM128 520L190 420Q260 430 300 500z"/><path d="M262 546h58" stroke="#fff" stroke-width="8"/>`

export function stages(b: Brush): string {
  const { accent, ink, gold } = b.palette
  const tone = mix(ink, '#171226', b.pick([0.35, 0.55]))
  const glow = b.pick([lighter(accent, 0.15), lighter(gold, 0.2), accent])
  // One step, centred on 400, with a lit upper edge. The line sits at `y + 2` so that its width of
  // 4 stays inside the step. The calls below stack without gaps: 640 + 34 = 674, and 674 + 20 =
  // 694.
  const edge = (y: number, half: number, high: number) =>
    svg`<path fill="${b.down(lighter(tone, 0.3), tone)}" d="M${400 - half} ${y}h${half * 2}v${high}h${-half * 2}z"/><path d="M${400 - half} ${y + 2}h${half * 2}" stroke="${lighter(glow, 0.6)}" stroke-width="4"/>`
  const half = b.width / 2
  // The floor is painted after the screen picture and covers any glow that spills below the wall.
  // The remainder by 3 picks hedges, a microphone, or a piano with a microphone; the filter
  // removes the `false` entries of the others.
  return [
    b.ground(b.down(darker(tone, 0.5), tone)),
    svg`<path fill="${b.down(mix(tone, glow, 0.25), mix(tone, glow, 0.6))}" stroke="${mix(tone, glow, 0.5)}" stroke-width="5" d="M${b.left + 60} 130H${b.right - 60}V${floor}H${b.left + 60}z"/>`,
    b.turn(screens)(b, tone, glow),
    svg`<path d="M${b.left} 34H${b.right}M${b.left} 60H${b.right}M${b.left} 60${times(Math.ceil(b.width / 52), () => 'l26-26l26 26')}" stroke="#4a4556" stroke-width="5" fill="none"/>`,
    svg`<path fill="${b.down(mix(tone, glow, 0.55), mix(tone, glow, 0.25))}" d="M${b.left + 60} ${floor}H${b.right - 60}L${b.right} 640H${b.left}z"/>`,
    b.number % 3 === 0 &&
      hedge(
        b,
        [
          [b.left + 80, 566],
          [b.left + 250, 572],
        ],
        70,
      ),
    b.number % 3 === 0 &&
      hedge(
        b,
        [
          [b.right - 250, 572],
          [b.right - 60, 566],
        ],
        70,
      ),
    b.number % 3 === 1 && microphone(b, 400),
    b.number % 3 === 2 && piano + microphone(b, 470),
    edge(640, half, 34),
    edge(674, half * 0.42, 20),
    edge(694, half * 0.48, 22),
    beams(b, glow),
    crowd(b, tone),
  ]
    .filter(Boolean)
    .join('')
}
