/*
 * Draws a wedding car on a road, either from the side or from the front. cars chooses paint and
 * view, puts street behind and moves the car into place; both views are drawn around x 0 with the
 * ground at y 0, so they can be scaled and turned without touching their paths. The side view is
 * one routine, side, fed with a Body record of path strings and anchor points, while front carries
 * its own shapes. Flowers, ribbons and bows are added last, over the paintwork.
 */
import { type Brush, darker, lighter, mix, svg, times } from './brush'
import { hedge, rose } from './flowers'
import { skies, trees } from './nature'
import { bow, shadow, sparkles } from './props'

/**
 * The wheel is centred on 0/0 and handed to b.shape, so that one drawing can be stamped twice. Ten
 * spokes stand 36 degrees apart. White colours just the ring between radius 35 and 44, leaving the
 * dark tread outside it.
 */
function wheel(b: Brush, white: boolean): string {
  const spokes = times(10, (index) => {
    const angle = (index * Math.PI) / 5
    return svg`M0 0L${Math.cos(angle) * 31} ${Math.sin(angle) * 31}`
  })
  return b.shape(
    svg`<circle r="50" fill="#23212a"/><circle r="44" fill="${white ? '#f5f1ea' : '#34323c'}"/><circle r="35" fill="${b.slant('#fbfbfd', '#a9adb8', '#e9ebf0')}"/><path d="${spokes}" stroke="#6d717e" stroke-width="5"/><circle r="9" fill="${b.ball('#ffffff', '#8f94a3')}"/>`,
  )
}

interface Body {
  /** where the wheels stand */
  wheels: readonly [number, number]
  /**
   * The wheel arches are half circles cut into the lower edge and must be centred on the wheels.
   * In the sedan the rear arch runs from 248 to 124, whose middle is 186, the second wheel. Move a
   * wheel and its arch has to move too.
   */
  outline: string
  /** the panes of glass */
  glass: string
  /** seams, belt line */
  lines: string
  /**
   * The x of each door handle; side ties a bow there at the fixed height of -122.
   */
  handles: readonly number[]
  /**
   * Details of one model, painted over body, glass and seams but under the wheels, so a wing may
   * reach into the wheel's place.
   */
  extra?: (b: Brush, tone: string) => string
  /** the flowers lie along these lines */
  bonnet: readonly (readonly [number, number])[]
  /**
   * The ribbon runs from the second bonnet point to the first boot point, so bonnet needs at least
   * two points and boot at least one. The hedges then hide both ends of it.
   */
  boot: readonly (readonly [number, number])[]
  classic?: boolean
}

/** Seen from the side, driving to the left; the ground is 0, the middle 0. */
const bodies: Record<string, Body> = {
  sedan: {
    wheels: [-192, 186],
    outline:
      'M-326-44C-336-62-334-92-322-104C-290-128-214-142-148-148C-104-188-62-216-6-220C72-226 132-214 184-172C200-160 216-156 240-156L302-150C322-146 330-112 326-66L318-40H248A62 62 0 0 0 124-40H-130A62 62 0 0 0-254-40z',
    glass:
      'M-122-148C-88-182-54-202-10-206L6-207L10-148ZM24-148L19-207C76-210 122-202 166-170L180-150Z',
    lines:
      'M-146-142H214M16-146L22-44M-116-142C-122-100-118-70-104-44M196-146C200-120 180-104 150-100',
    handles: [-16, 150],
    // The car drives to the left, so the pale lamp sits at the low x end and the red one at the
    // high end.
    extra: (b) =>
      svg`<path fill="${b.across('#fffdf2', '#cfdcec')}" d="M-324-100C-306-112-280-118-262-118C-270-100-300-92-324-90z"/><path fill="#b3202c" d="M319-122C308-127 296-127 284-125L290-111L321-103z"/>`,
    bonnet: [
      [-290, -128],
      [-168, -150],
    ],
    boot: [
      [226, -162],
      [292, -156],
    ],
  },
  vintage: {
    wheels: [-196, 196],
    outline:
      'M-318-52C-320-112-282-130-262-132L-250-156H-110C-96-206-70-238-24-242C54-248 116-244 150-222C186-198 196-150 204-134C270-134 318-104 322-48H262A66 66 0 0 0 130-48H-130A66 66 0 0 0-262-48z',
    glass:
      'M-94-158C-82-200-62-222-26-226H12V-158ZM28-158V-226C76-228 112-224 134-208C156-190 164-170 168-158Z',
    lines: 'M-248-150H190M20-154V-50M-104-154V-56',
    handles: [-20, 150],
    // The wings are painted over the outline and repeat its wheel arches with radius 68 instead of
    // 66. They have to follow any change to the wheels, as does the running board between them.
    extra: (b, tone) =>
      svg`<path fill="${b.down(lighter(tone, 0.3), tone, darker(tone, 0.3))}" d="M-330-46C-336-112-280-134-214-130C-150-126-126-70-96-36H-128A68 68 0 0 0-262-46zM120-46C124-104 160-132 210-130C276-126 322-96 332-42L318-38H264A68 68 0 0 0 130-46z"/><path d="M-110-32H128" stroke="${b.across('#f7f7fa', '#9599a6')}" stroke-width="9" stroke-linecap="round"/><circle cx="-286" cy="-142" r="20" fill="${b.ball('#fffef4', '#c9ccd6')}"/><path d="M-262-152V-122" stroke="#c4c7d2" stroke-width="9"/>`,
    bonnet: [
      [-236, -164],
      [-130, -166],
    ],
    boot: [
      [206, -146],
      [270, -122],
    ],
    classic: true,
  },
  open: {
    wheels: [-196, 190],
    outline:
      'M-326-46C-334-70-330-98-316-108C-270-130-200-140-140-146L-104-150H196C250-152 300-146 322-120C332-96 328-64 320-40H252A62 62 0 0 0 128-40H-134A62 62 0 0 0-258-40z',
    glass: 'M-134-146C-112-178-90-200-62-214L-48-208C-66-190-76-170-82-148Z',
    lines: 'M-134-138H300M20-142L24-44M-112-142C-118-100-114-70-100-44',
    handles: [-6],
    // This outline has no roof, so the seats and the folded hood rise from the belt line at -150
    // and stand free against the background.
    extra: (b, tone) =>
      svg`<path fill="#8c5a44" d="M-8-150C-12-176 0-186 16-186C32-186 34-170 36-150zM84-150C82-176 94-184 110-184C126-184 130-168 132-150z"/><path fill="${b.down(lighter(tone, 0.6), '#e4d8c8')}" d="M140-150C150-184 210-186 250-150z"/><path fill="${b.across('#fffdf2', '#cfdcec')}" d="M-320-104C-300-116-276-120-258-120C-268-102-296-94-324-92z"/>`,
    bonnet: [
      [-288, -130],
      [-168, -148],
    ],
    boot: [
      [236, -166],
      [304, -146],
    ],
  },
}

function side(b: Brush, tone: string, body: Body): string {
  const { accent } = b.palette
  // A pale ribbon would vanish on white paint, so white cars get one from the accent colour. Pure
  // white is found because mixing it with white changes nothing; '#fbfaf8' is close to white but
  // would change, so it is named on its own.
  const ribbon =
    mix(tone, '#ffffff') === tone || tone === '#fbfaf8' ? lighter(accent, 0.2) : '#fff6ee'
  // One stamp serves both wheels. Boolean turns a missing classic into false, which gives the dark
  // ring.
  const tyre = wheel(b, Boolean(body.classic))
  // The order runs from back to front, with the wheels after the body so that they fill its
  // arches. A body without extra leaves undefined in the list, which join turns into nothing. The
  // ribbon's control point at -88 makes it sag to the height of the bows: for the sedan, halfway
  // along, (-150 - 2 * 88 - 162) / 4 = -122.
  return [
    shadow(b, 0, 6, 370, 24),
    svg`<path d="M-262-46H262L250-20H-250z" fill="#1d1b24"/>`,
    svg`<path fill="${b.down(lighter(tone, 0.55), tone, darker(tone, 0.12), darker(tone, 0.45))}" d="${body.outline}"/>`,
    svg`<path fill="${b.slant('#5c6d80', '#dfeaf3', '#7d8fa3', '#39434f')}" d="${body.glass}"/>`,
    svg`<path d="${body.lines}" fill="none" stroke="${darker(tone, 0.5)}" stroke-width="2.5" stroke-opacity=".45"/><path d="M-250-104C-120-122 120-124 290-112" stroke="#fff" stroke-width="8" stroke-linecap="round" fill="none" stroke-opacity=".4"/>`,
    body.extra?.(b, tone),
    ...body.wheels.map((x) => b.stamp(tyre, x, -44)),
    ...body.handles.map((x) => b.stamp(bow(b, ribbon), x, -122, 0.42)),
    svg`<path d="M${body.bonnet[1][0]} ${body.bonnet[1][1]}Q-40-88 ${body.boot[0][0]} ${body.boot[0][1]}" fill="none" stroke="${ribbon}" stroke-width="7"/>`,
    hedge(b, body.bonnet, 62),
    hedge(b, body.boot, 54),
  ].join('')
}

/** Seen from the front, with a heart of roses on the bonnet. */
function front(b: Brush, tone: string): string {
  const { accent, blooms } = b.palette
  const dark = darker(tone, 0.45)
  // Eighteen roses follow the well-known heart curve. Its y points up while SVG's points down,
  // hence the minus: index 0 gives y 5 and lands at -189.5, the notch, and index 9 gives -17 and
  // lands at about -130, the tip. The factors 4.7 and 2.7 flatten the heart as if it lay on the
  // sloping bonnet.
  const heart = times(18, (index) => {
    const at = (index / 18) * Math.PI * 2
    const x = 16 * Math.sin(at) ** 3
    const y = 13 * Math.cos(at) - 5 * Math.cos(2 * at) - 2 * Math.cos(3 * at) - Math.cos(4 * at)
    return b.stamp(
      rose(b, index % 3 ? blooms[2] : blooms[0]),
      x * 4.7,
      -176 - y * 2.7,
      0.34,
      index * 50,
    )
  })
  // The lamp is not symmetrical, so the right one is the same stamp inside a mirrored group: -168
  // becomes 168 and the shape turns round with it.
  const lamp = b.shape(
    svg`<path fill="${b.slant('#ffffff', '#c2d1e2', '#f4f8fc')}" d="M-44-14Q0-26 42-8Q44 20 12 24Q-36 18-44-14z"/><circle r="10" cx="6" cy="2" fill="${b.ball('#ffffff', '#8ba0b8')}"/>`,
  )
  // The tyres come first because the bonnet and bumper must hide their upper parts. The grille's
  // 11 bars lean inwards, from -85 to 85 at the top and from -76 to 76 at the bottom, to follow
  // its frame. The leaves go under the roses, and the roses over the point where the white ribbon
  // meets.
  return [
    shadow(b, 0, 6, 290, 24),
    svg`<path fill="#211f28" d="M-222-60h66V6q-33 12-66 0zM156-60h66V6q-33 12-66 0z"/>`,
    svg`<path fill="${b.down(lighter(tone, 0.4), tone)}" d="M-178-238C-160-322-138-350-110-356Q0-372 110-356C138-350 160-322 178-238z"/><path fill="${b.slant('#4d5c6d', '#d7e4ef', '#728498', '#39434f')}" d="M-158-240C-144-306-126-334-102-340Q0-354 102-340C126-334 144-306 158-240z"/>`,
    svg`<path fill="${tone}" d="M-196-262q-34-10-38 14q16 12 40 6zM196-262q34-10 38 14q-16 12-40 6z"/>`,
    svg`<path fill="${b.down(lighter(tone, 0.5), tone, darker(tone, 0.15), dark)}" d="M-178-240Q0-262 178-240C222-214 240-170 240-110L234-40Q226-20 196-18H-196Q-226-20-234-40L-240-110C-240-170-222-214-178-240z"/><path d="M-150-236C-166-190-156-150-130-122M150-236C166-190 156-150 130-122" stroke="${dark}" stroke-width="3" fill="none" stroke-opacity=".4"/>`,
    svg`<path fill="#2a2833" d="M-104-116Q0-128 104-116L92-58Q0-50-92-58z"/><path d="${times(11, (index) => svg`M${-85 + index * 17}-116L${-76 + index * 15.2}-58`)}" stroke="#dfe2ea" stroke-width="4"/><path d="M-104-116Q0-128 104-116L92-58Q0-50-92-58z" fill="none" stroke="#eef0f5" stroke-width="6"/>`,
    b.stamp(lamp, -168, -112),
    svg`<g transform="scale(-1 1)">${b.stamp(lamp, -168, -112)}</g>`,
    svg`<path fill="${dark}" fill-opacity=".6" d="M-200-44H200L184-26H-184z"/><rect x="-58" y="-50" width="116" height="28" rx="4" fill="${accent}"/><text y="-28" font-size="22" font-family="'Songti SC','Noto Serif CJK SC',serif" font-weight="700" text-anchor="middle" fill="#fff">百年好合</text>`,
    svg`<path d="M-176-238L0-128L176-238" fill="none" stroke="#fff" stroke-width="9" stroke-opacity=".9"/>`,
    svg`<ellipse cy="-184" rx="66" ry="36" fill="${b.palette.leaf[1]}" fill-opacity=".8"/>`,
    ...heart,
    b.stamp(bow(b, '#fff6ee'), -216, -150, 0.4),
    b.stamp(bow(b, '#fff6ee'), 216, -150, 0.4),
  ].join('')
}

/** A road along a garden or before a house. */
function street(b: Brush): string {
  const { paper, wall, gold } = b.palette
  const [sky, haze] = b.pick(skies)
  // Rounding up carries the row of windows to the right edge for any width: a width of 800 gives 5
  // bays, the last beginning at b.left + 780.
  const house = times(Math.ceil(b.width / 190), (index) => {
    const x = b.left + 20 + index * 190
    return svg`<path fill="${b.down('#fff3cf', lighter(wall, 0.4))}" d="M${x + 30} 500V300a55 55 0 0 1 110 0V500z"/><path fill="${b.across(paper, wall, darker(wall, 0.15))}" d="M${x - 14} 150h30v356h-30z"/><path d="M${x + 85} 246V500M${x + 30} 340h110" stroke="${gold}" stroke-width="4" stroke-opacity=".6"/>`
  })
  // The strips overlap a little so that no gap shows between them: the lawn ends at 566 while the
  // kerb starts at 560, and the kerb ends at 586 while the road starts at 584.
  return [
    b.ground(b.down(sky, haze), 0, 560),
    b.number % 3
      ? [
          b.ground(b.down(mix(paper, wall), lighter(wall, 0.2)), 130, 400),
          b.ground(b.down(paper, wall), 110, 44),
          ...house,
        ].join('')
      : [
          trees(b, 520, 360, haze, 0.55),
          trees(b, 530, 170, haze, 0.2),
          hedge(
            b,
            [
              [b.left, 120],
              [b.left + 50, 20],
              [b.left + 290, -10],
            ],
            130,
          ),
          hedge(
            b,
            [
              [b.right - 170, -10],
              [b.right, 40],
            ],
            130,
          ),
        ].join(''),
    b.ground(b.down(lighter(b.palette.leaf[0], 0.2), b.palette.leaf[1]), 506, 60),
    b.ground(b.down('#efe9e4', '#d9d2cf'), 560, 26),
    b.ground(b.down('#b9b3b6', '#8d888f', '#77727c'), 584, 216),
    svg`<path d="M${b.left + 30} 752H${b.right}" stroke="#fff" stroke-width="9" stroke-dasharray="120 90" stroke-opacity=".55"/>`,
    sparkles(b, 34, [b.left, 600, b.right, 790], b.palette.blooms[0][1], 9),
  ].join('')
}

export function cars(b: Brush): string {
  const { accent, ink } = b.palette
  // The first entry is compared letter for letter in side to choose the ribbon, so change it in
  // both places.
  const tone = b.turn([
    '#fbfaf8',
    mix(ink, '#15131c', 0.72),
    '#f3eee4',
    mix(accent, '#b01f2e', 0.55),
    '#dcd6cd',
  ])
  const { sedan, vintage, open } = bodies
  // Front has a key but no Body, so that it can be drawn like the others; an undefined result then
  // means the front view below.
  const body = b.scene({ sedan, front: undefined, vintage, open })
  // Even numbers mirror the car so that it drives to the right. This suits the side view because
  // it holds no lettering; the front view, with its number plate, is not mirrored.
  const away = b.number % 2 ? 1.1 : -1.1
  return (
    street(b) +
    (body
      ? svg`<g transform="translate(400 700) scale(${away} 1.1)">${side(b, tone, body)}</g>`
      : svg`<g transform="translate(400 716) scale(1.3)">${front(b, tone)}</g>`)
  )
}
