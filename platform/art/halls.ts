/*
 * Paints a festive room in perspective, or a lawn with rows of chairs. A `Look` bundles colours
 * with the functions for lamps and altar, and `halls` derives its looks from a daytime one before
 * `scene` chooses a setting. `indoors` layers shell, altar, aisle, tables and lamps, while
 * `outdoors` reuses the aisle on a garden. `seen` turns room units into picture coordinates, and
 * repeated things shrink with the same distance `z`. Nothing but paint order hides what lies
 * behind, so rows run from far to near.
 */
import { type Brush, darker, lighter, mix, svg, times } from './brush'
import { hedge, posies } from './flowers'
import { garden, skies } from './nature'
import { archLine, archPoints, shadow, shine, sparkles } from './props'

type Point = readonly [number, number]

/**
 * Projects a point of the room: `x` from the middle, `y` from the floor, `z` away from the viewer.
 */
const seen = (x: number, y: number, z: number): Point => [
  400 + (x * 470) / z,
  330 + ((1 - y) * 470) / z,
]
/**
 * Joins the points in the order given and closes the outline, so the corners must run round the
 * edge; swapping two neighbours would make the sides cross.
 */
const shape = (fill: string, ...points: Point[]) =>
  svg`<path fill="${fill}" d="M${points.map(([x, y]) => svg`${x} ${y}`).join('L')}z"/>`

/**
 * Distance of the back wall in the units of `seen`. That function divides by `z`, so a point at z
 * = 0 has no place in the picture; the near ends of walls and floor stop at 0.8.
 */
const far = 5.6
/**
 * Half the room's width: the side walls stand at -2.9 and 2.9. At the back wall they land on 400 ±
 * 2.9 * 470 / 5.6, about 157 and 643.
 */
const side = 2.9
/**
 * Height of the ceiling. Eye level is y = 1, which falls on 330 at any distance, so the ceiling
 * sinks towards that line with distance and the floor rises to it.
 */
const high = 3.3

/**
 * What differs between the settings. Looks are spread from one another, so a field left out of a
 * derived look keeps the value of its base.
 */
interface Look {
  wall: string
  ceiling: string
  floor: string
  /**
   * tablecloths, and the flower stands along the aisle
   */
  cloth: string
  aisle: string
  /**
   * the glow of candles and altar, also blended into the ceiling panels
   */
  light: string
  /** the colours of the view through the windows, from top to bottom */
  view: readonly string[]
  /**
   * painted last, so the lamps hang in front of the tables
   */
  lamps: (b: Brush) => string
  /**
   * gets the look it belongs to, so one altar can serve several looks
   */
  altar: (b: Brush, look: Look) => string
  /** dark, with visible lights */
  night?: boolean
}

function chandeliers(b: Brush): string {
  const { gold } = b.palette
  // One ring of lamps, hung by five threads from a point `drop` above it. The bulbs are a dash
  // pattern of length 0 with round caps, which leaves dots as wide as the stroke, 9.
  const tier = (y: number, r: number, drop: number) =>
    svg`<path d="M0 ${y - drop}L${-r} ${y}M0 ${y - drop}L${-r / 2} ${y + 4}M0 ${y - drop}V${y + 6}M0 ${y - drop}L${r / 2} ${y + 4}M0 ${y - drop}L${r} ${y}" stroke="#fffaf0" stroke-width="1.6" stroke-opacity=".75"/><ellipse cy="${y}" rx="${r}" ry="${r * 0.2}" fill="none" stroke="${b.across(gold, lighter(gold, 0.7), gold)}" stroke-width="5"/><ellipse cy="${y + 8}" rx="${r - 4}" ry="${r * 0.2}" fill="none" stroke="#fffdf4" stroke-width="9" stroke-linecap="round" stroke-dasharray="0 13"/>`
  const lamp = b.shape(
    `${shine(b, 0, 10, 190)}<path d="M0-300V-70" stroke="${gold}" stroke-width="3"/>${tier(-24, 48, 50)}${tier(18, 92, 70)}${tier(48, 54, 20)}`,
  )
  // The two far lamps come before the near one, which is larger. `seen` supplies the first two
  // numbers of each stamp, the scale follows.
  return [
    b.stamp(lamp, ...seen(-1.15, 2.6, 3.4), 0.62),
    b.stamp(lamp, ...seen(1.15, 2.6, 3.4), 0.62),
    b.stamp(lamp, ...seen(0, 2.5, 2.3), 1.05),
  ].join('')
}

/** Strings of small lamps from wall to wall, with green between them. */
function festoons(b: Brush): string {
  // The middle of a quadratic curve lies halfway between its chord and its control point, so a
  // control point at low * 2 - top makes the string sag exactly to `low`. For z = 2.8, top is
  // about 11 and low about 112, which puts the control point at 212.5. Line width and lamp spacing
  // are divided by z as well.
  const strings = [4.6, 3.6, 2.8, 2.2].map((z) => {
    const [left, top] = seen(-side, 2.9, z)
    const [, low] = seen(0, 2.3, z)
    const line = svg`M${left} ${top}Q400 ${low * 2 - top} ${800 - left} ${top}`
    return svg`<path d="${line}" fill="none" stroke="${b.palette.leaf[2]}" stroke-width="${9 / z}"/><path d="${line}" fill="none" stroke="#fff0b8" stroke-width="${34 / z}" stroke-linecap="round" stroke-dasharray="0 ${110 / z}"/>`
  })
  const [x, y] = seen(0, 2.75, 2.6)
  return [
    ...strings,
    hedge(
      b,
      [
        [x - 150, y + 8],
        [x, y + 22],
        [x + 170, y + 8],
      ],
      66,
    ),
  ].join('')
}

function lanterns(b: Brush): string {
  const lantern = b.shape(
    svg`${shine(b, 0, 0, 120, '#ffb46a', 0.6)}<path d="M0-300V-52M0 46V96M-7 60V104M7 60V104" stroke="#e7b65a" stroke-width="4"/><ellipse rx="62" ry="46" fill="${b.ball('#ff9d6a', '#e0342c', '#a01420')}"/><path d="M-34-38Q-60 0-34 38M0-46V46M34-38Q60 0 34 38" stroke="#ffb978" stroke-width="2.5" fill="none" stroke-opacity=".7"/><path fill="#e7b65a" d="M-24-52h48v11h-48zM-24 40h48v11h-48z"/>`,
  )
  // Pairs from far to near. The scale 2 / z shrinks like the positions in `seen`: 4.4 gives 0.45
  // and 2.5 gives 0.8.
  return [4.4, 3.3, 2.5]
    .flatMap((z) => [-1.25, 1.25].map((x) => b.stamp(lantern, ...seen(x, 2.45, z), 2 / z)))
    .join('')
}

/**
 * 0/0 is the middle of the seat's upper edge, and the legs reach 44 below it; `table` places its
 * chairs by that point.
 */
function chair(b: Brush, color: string): string {
  return b.shape(
    svg`<path d="M-15 44V-34Q0-44 15-34V44M-7 2V-37M0 2V-39M7 2V-37M-15-24H15" fill="none" stroke="${color}" stroke-width="4"/><rect x="-17" width="34" height="11" rx="5" fill="${lighter(color, 0.7)}"/>`,
  )
}

/** A laid round table, 200 across; 0/0 is the middle of its top. */
function table(b: Brush, look: Look): string {
  const { gold } = b.palette
  const seat = chair(b, look.night ? lighter(gold, 0.2) : gold)
  const [bright, dim] = [lighter(look.cloth, 0.35), darker(look.cloth, 0.14)]
  // The whole room shares this choice, since `indoors` builds one table and stamps it repeatedly.
  const tall = b.number % 2 === 0
  // Far chairs go in before the cloth, near ones after it. Their offsets follow the round edge:
  // behind, a chair at 70 stands at -9.6 and one at 26 at -14.9; in front, 104 gives 45.2 and 46
  // gives 56.8. When `tall` is false the stem's entry is false too, and the filter keeps that word
  // out of the markup.
  return b.shape(
    [
      shadow(b, 0, 84, 150, 30),
      ...[-70, -26, 26, 70].map((x) => b.stamp(seat, x, -18 + Math.abs(x) * 0.12, 0.9)),
      svg`<path fill="${b.across(dim, bright, dim, bright, dim, bright, dim)}" d="M-100 0L-106 80Q-53 104 0 102T106 80L100 0z"/><ellipse rx="100" ry="25" fill="${b.down(darker(look.cloth, 0.06), lighter(look.cloth, 0.6))}"/><path d="M-66-4h0M-44 11h0M0 16h0M44 11h0M66-4h0" stroke="#fff" stroke-width="17" stroke-linecap="round" stroke-opacity=".9"/>`,
      tall && svg`<path d="M-3 0L-2-84H2L3 0z" fill="${gold}"/>`,
      b.stamp(posies(b)[0], 0, tall ? -100 : -20, tall ? 0.95 : 0.75),
      shine(b, 0, -8, 62, look.light, look.night ? 0.9 : 0.5),
      ...[-104, -46, 46, 104].map((x) => b.stamp(seat, x, 66 - Math.abs(x) * 0.2, 1.25)),
    ]
      .filter(Boolean)
      .join(''),
  )
}

/** The shell of a hall: ceiling, walls with windows, floor. */
function shell(b: Brush, look: Look): string {
  const { wall, ceiling, floor } = look
  const view = b.down(...look.view)
  const window = (way: number, z: number) => {
    // A window covers the stretch from z to 0.9 * z, so far windows come out narrower by
    // themselves.
    const near = z * 0.9
    const [[a, low], [, top], [c, low2], [, top2]] = [
      seen(way * side, 0.3, z),
      seen(way * side, 2.3, z),
      seen(way * side, 0.3, near),
      seen(way * side, 2.3, near),
    ]
    // Height of the control point, not of the arch's tip; the curve gets only halfway there.
    const crown = seen(0, 3.05, (z + near) / 2)[1]
    return svg`M${a} ${low}V${top}Q${(a + c) / 2} ${crown} ${c} ${top2}V${low2}z`
  }
  const walls = [-1, 1].map((way) => {
    const dim = darker(wall, 0.25)
    // The gradient is reversed on the right wall, so the two walls mirror each other.
    const face = shape(
      way < 0 ? b.across(dim, wall) : b.across(wall, dim),
      seen(way * side, 0, far),
      seen(way * side, high, far),
      seen(way * side, high, 0.8),
      seen(way * side, 0, 0.8),
    )
    // Each distance is less than 0.9 times the one before, which leaves a strip of wall between
    // windows: the first ends at 4.68 and the next begins at 4.45. If the picture does not extend
    // left of 0, the last two are dropped; the fifth would begin near x = -90.
    const panes = [5.2, 4.45, 3.8, 3.25, 2.78, 2.38].map((z) => window(way, z))
    return svg`${face}<path fill="${view}" stroke="${lighter(wall, 0.5)}" stroke-width="2.5" d="${b.left < 0 ? panes : panes.slice(0, 4)}"/>`
  })
  // A flat panel in the ceiling. The lit one is laid first and a smaller one over it, which leaves
  // a glowing border 0.2 wide along the sides.
  const cove = (inset: number, near: number, back: number, fill: string) =>
    shape(
      fill,
      seen(-side + inset, high, back),
      seen(side - inset, high, back),
      seen(side - inset, high, near),
      seen(-side + inset, high, near),
    )
  // The ceiling is the ground under everything. The walls and the floor are laid over it and must
  // come after the panels.
  return [
    b.ground(b.down(ceiling, mix(ceiling, wall))),
    cove(0.5, 0.8, 5, b.down(darker(ceiling, 0.12), lighter(look.light, 0.3))),
    cove(0.7, 0.8, 4.8, b.down(ceiling, mix(ceiling, look.light, 0.4))),
    shape(
      b.down(lighter(wall, 0.15), wall),
      seen(-side, 0, far),
      seen(-side, high, far),
      seen(side, high, far),
      seen(side, 0, far),
    ),
    ...walls,
    shape(
      b.down(lighter(floor, 0.35), floor, darker(floor, 0.25)),
      seen(-side, 0, far),
      seen(side, 0, far),
      seen(side, 0, 0.8),
      seen(-side, 0, 0.8),
    ),
  ].join('')
}

/**
 * Picture height on which altar, steps and beds stand. The floor meets the back wall at 330 + 470
 * / 5.6, about 414, so a change to `far` or `seen` calls for a new value here.
 */
const foot = 412

/**
 * The lower step begins where the upper one ends and is wider, which makes it look nearer.
 */
const steps = (b: Brush, look: Look) =>
  svg`<path fill="${b.down('#ffffff', look.floor)}" d="M235 ${foot}H565L580 ${foot + 12}H220z"/><path fill="${b.down('#ffffff', darker(look.floor, 0.1))}" d="M216 ${foot + 12}H584L600 ${foot + 26}H200z"/>`

/**
 * Leaves 340 to 470 free, so the middle of the steps stays in view.
 */
const beds = (b: Brush) =>
  hedge(
    b,
    [
      [250, foot],
      [340, foot + 2],
    ],
    40,
  ) +
  hedge(
    b,
    [
      [470, foot + 2],
      [560, foot],
    ],
    40,
  )

/** Arched panels with a flowered arch before them. */
function arches(b: Brush, look: Look): string {
  const { gold, accent, paper } = b.palette
  const panel = (x: number, half: number, height: number, fill: string) =>
    svg`<path fill="${fill}" stroke="${gold}" stroke-width="2.5" d="${archLine(x, foot, half, height)}z"/>`
  const back = look.night ? mix(accent, look.wall) : lighter(accent, 0.55)
  // The middle panel 72 to each side is painted before the one of 56, which leaves a border of 16
  // around it. Cutting the list of arch points after 9 or 11 limits how far the flowers follow the
  // arch.
  return [
    shine(b, 400, 330, 300, look.light, 0.85),
    panel(302, 44, 168, b.down(back, lighter(back))),
    panel(498, 44, 168, b.down(back, lighter(back))),
    panel(400, 72, 232, b.down(lighter(back, 0.3), paper)),
    panel(400, 56, 204, b.down(paper, '#ffffff')),
    steps(b, look),
    hedge(b, archPoints(400, foot, 70, 232).slice(0, b.pick([9, 11])), 40),
    beds(b),
  ].join('')
}

/** A round gate. */
function moon(b: Brush, look: Look): string {
  const { gold, accent } = b.palette
  // A view whose first two colours are equal selects the golden disc with the character; any other
  // view gives a pale, empty gate.
  const sign = look.view[0] === look.view[1]
  // The angles run from 2.2 to 5.84 radians. As y grows downwards, that starts at the lower left,
  // about 339/384, and passes over the top to the right. Under the character only the first five
  // points get flowers, so it is not covered.
  const ring = times(14, (index) => {
    const angle = 2.2 + index * 0.28
    return [400 + Math.cos(angle) * 104, 300 + Math.sin(angle) * 104] as const
  })
  return [
    shine(b, 400, 300, 280, look.light, 0.9),
    svg`<circle cx="400" cy="300" r="108" fill="${sign ? b.ball('#f7d58b', '#e0a94e') : b.down('#ffffff', lighter(accent, 0.5))}" stroke="${gold}" stroke-width="7"/>`,
    sign &&
      svg`<text x="400" y="352" font-size="146" font-weight="700" font-family="'Songti SC','Noto Serif CJK SC',serif" text-anchor="middle" fill="#a5141f">囍</text>`,
    steps(b, look),
    hedge(b, sign ? ring.slice(0, 5) : ring, 44),
    beds(b),
  ]
    .filter(Boolean)
    .join('')
}

function aisle(b: Brush, look: Look): string {
  const stand = b.shape(
    svg`${shadow(b, 0, 0, 34, 8)}<path fill="${b.across('#ffffff', look.cloth, darker(look.cloth, 0.25))}" d="M-11 0L-8-58H8L11 0z"/>${b.stamp(posies(b)[1], 0, -78, 0.8)}<path d="M25 0v-16" stroke="#fff7e6" stroke-width="7"/><path d="M25-19v-3" stroke="#ffc566" stroke-width="4" stroke-linecap="round"/>${shine(b, 25, -20, 24)}`,
  )
  const petal = b.palette.blooms[0][1]
  // The carpet ends at z = 0.9, where the floor lies at 330 + 470 / 0.9, about 852, so its front
  // edge falls below a picture 800 high. The stands at 0.52 keep just outside the carpet's 0.42.
  return [
    shape(
      b.down(look.aisle, lighter(look.aisle, 0.6), look.aisle),
      seen(-0.42, 0, 5),
      seen(0.42, 0, 5),
      seen(0.42, 0, 0.9),
      seen(-0.42, 0, 0.9),
    ),
    sparkles(b, 18, [330, 600, 470, 800], petal, 9),
    sparkles(b, 16, [365, 480, 435, 620], petal, 5),
    ...[4.1, 3.2, 2.55, 2.05, 1.66, 1.32].flatMap((z) =>
      [-0.52, 0.52].map((x) => b.stamp(stand, ...seen(x, 0, z), 3 / z)),
    ),
  ].join('')
}

function indoors(b: Brush, look: Look): string {
  // 0/0 of this shape is the table top, which is why it is stamped at a height of 0.37 and not on
  // the floor.
  const laid = table(b, look)
  const spots = b.left < 0 ? [-3.5, -2.4, -1.32, 1.32, 2.4, 3.5] : [-2.4, -1.32, 1.32, 2.4]
  const rows = [3.9, 2.85, 2.1].flatMap((z) =>
    spots
      .filter((x) => Math.abs(x) < side)
      .map((x) => b.stamp(laid, ...seen(x, 0.37, z), 2.05 / z)),
  )
  // The two tables at z = 1.5 are nearest and follow the rows; their scale of 1.36 continues the
  // rows' 2.05 / z.
  return [
    shell(b, look),
    look.altar(b, look),
    aisle(b, look),
    ...rows,
    b.stamp(laid, ...seen(-1.42, 0.37, 1.5), 1.36),
    b.stamp(laid, ...seen(1.42, 0.37, 1.5), 1.36),
    look.lamps(b),
  ].join('')
}

/** Vows on a lawn: rows of chairs before an arch. */
function outdoors(b: Brush, look: Look): string {
  const { gold, accent } = b.palette
  const seat = b.shape(
    svg`<path d="M-15 0V46M15 0V46" stroke="${gold}" stroke-width="4"/><path fill="${b.across('#ffffff', '#e9e2dc')}" d="M-18 14V-34Q0-48 18-34V14z"/><path fill="${lighter(accent, 0.35)}" d="M-18-12h36v9H-18zM0-8l-11 24h22z"/>`,
  )
  // Chairs that would land 40 or more beyond the picture's side are left out. At a width of 800
  // the limit is 440: in the row at z = 1.75, chairs at 1.45 land 389 from the middle and stay,
  // while those at 1.9 land 510 away and go.
  const rows = [3.9, 3, 2.3, 1.75].flatMap((z) =>
    [1, 1.45, 1.9, 2.35]
      .flatMap((x) => [-x, x])
      .filter((x) => Math.abs((x * 470) / z) < b.width / 2 + 40)
      .map((x) => b.stamp(seat, ...seen(x, 0.25, z), 4 / z)),
  )
  // The lawn begins 6 below `foot` and the arch stands 4 lower still, so its feet are on the
  // grass.
  return [
    garden(b, foot + 6),
    svg`<path d="${archLine(400, foot + 10, 84, 270)}" fill="none" stroke="${gold}" stroke-width="5"/><path fill="#fff" fill-opacity=".8" d="M400 146C370 220 330 280 318 ${foot + 8}H342C346 330 370 250 400 146C430 250 454 330 458 ${foot + 8}H482C470 280 430 220 400 146z"/>`,
    hedge(b, archPoints(400, foot + 10, 84, 270), 50),
    aisle(b, look),
    ...rows,
  ].join('')
}

export function halls(b: Brush): string {
  const { paper, wall, accent, ink, leaf } = b.palette
  // Serves the ceiling and the window views below; the lawn gets its sky inside `garden`.
  const [sky, haze] = b.pick(skies)
  const day: Look = {
    wall: mix(paper, wall, 0.7),
    ceiling: paper,
    floor: mix(wall, '#cdb39a', 0.6),
    cloth: mix(paper, '#ffffff'),
    aisle: '#fffaf4',
    light: '#fff0cc',
    view: [lighter(sky, 0.2), haze, lighter(haze)],
    lamps: chandeliers,
    altar: arches,
  }
  // Only `lamps` is kept from `day`; the other fields are replaced.
  const night: Look = {
    ...day,
    wall: mix(ink, accent, 0.25),
    ceiling: darker(ink, 0.45),
    floor: mix(ink, accent, 0.2),
    cloth: lighter(accent, 0.6),
    aisle: lighter(accent, 0.45),
    light: '#ffe3a6',
    view: [mix(ink, '#f5c77c', 0.25), mix(ink, '#f5c77c', 0.7)],
    night: true,
    altar: moon,
  }
  const greenhouse: Look = {
    ...day,
    wall: '#f4f1ea',
    ceiling: lighter(sky, 0.35),
    floor: '#c9ad8d',
    view: [sky, haze, leaf[0], leaf[1]],
    lamps: festoons,
    altar: moon,
  }
  // Built on `night`, so it keeps the round gate, the warm light and the `night` flag. The two
  // equal view colours make `moon` paint its character; changing just one of them would remove it.
  const red: Look = {
    ...night,
    wall: '#a51c26',
    ceiling: '#5d0e18',
    floor: '#8a1822',
    cloth: '#f3d3a6',
    aisle: '#d8343a',
    view: ['#e9b765', '#e9b765'],
    lamps: lanterns,
  }
  // Each entry is a function that already holds its look, so a hall is painted only when its entry
  // is called, and the call needs no argument.
  return b.scene({
    ballroom: () => indoors(b, day),
    evening: () => indoors(b, night),
    lawn: () => outdoors(b, day),
    greenhouse: () => indoors(b, greenhouse),
    red: () => indoors(b, red),
  })()
}
