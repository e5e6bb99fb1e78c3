/*
 * Paints a laid table from above: a surface, a plate with one of six dishes, chopsticks and some
 * flowers. The dishes draw around the origin without knowing their place, and plated moves and
 * scales each one together with its plate. On drawings that extend to the left of x = 0, two
 * smaller plates with other dishes fill the sides. The surface has to be painted first and the
 * main plate last, so that nothing covers the dish.
 */
import { type Brush, darker, lighter, mix, svg, times } from './brush'
import { posies, twig } from './flowers'

/**
 * Places count items evenly on a circle, starting on the right and going clockwise on the screen.
 * from is in radians, but draw receives the angle in degrees, as stamp expects it.
 */
const around = (
  count: number,
  radius: number,
  draw: (x: number, y: number, angle: number, index: number) => string,
  from = 0,
) =>
  times(count, (index) => {
    const angle = from + (index / count) * Math.PI * 2
    return draw(Math.cos(angle) * radius, Math.sin(angle) * radius, (angle * 180) / Math.PI, index)
  }).join('')

/**
 * The distance is drawn evenly from 0 to reach, not corrected for area, so the bits lie denser
 * towards the middle. Each bit can run up to 14 further in both directions, which reach has to
 * allow for.
 */
const scallion = (b: Brush, count: number, reach: number) =>
  svg`<path d="${times(count, () => {
    const [angle, far] = [b.between(0, 6.3), b.between(0, reach)]
    return svg`M${Math.cos(angle) * far} ${Math.sin(angle) * far}l${b.between(-14, 14)} ${b.between(-14, 14)}`
  })}" stroke="#7fb04e" stroke-width="6" stroke-linecap="round"/>`

/** Dishes seen from above, about 240 around the middle of the plate. */
const dishes = {
  // foods calls these methods detached from the object, so none of them may use this.
  prawns(b: Brush) {
    const prawn = b.shape(
      svg`<path fill="${b.slant('#ffc9a2', '#f2804c', '#c9472a')}" d="M-58 20C-60-34-10-62 36-44C62-32 66-2 48 18L70 34L44 40L34 24C48 2 40-16 18-18C-10-20-26 4-22 30Q-40 42-58 20z"/><path d="M-52-4L-24 8M-38-28L-16-8M-14-42L-4-18M14-46L12-18M38-36L28-14" stroke="#ffe3cd" stroke-width="5" stroke-linecap="round"/><path d="M-56 24q-20 20-14 46M-50 30q-6 22 8 40" stroke="#e0683c" stroke-width="3" fill="none"/>`,
    )
    // Turning by the angle plus 100 lays each prawn along the ring. Neighbours are only about 81
    // apart and a prawn is longer than that, so each one overlaps the one before. The bowl of
    // sauce goes into the free middle.
    return [
      around(11, 142, (x, y, angle) => b.stamp(prawn, x, y, 1, angle + 100)),
      svg`<circle r="66" fill="${b.ball('#fff', '#e7e2dc')}"/><circle r="52" fill="${b.ball('#d7693a', '#a32d1c')}"/>`,
      scallion(b, 8, 36),
    ].join('')
  },
  fish(b: Brush) {
    // Only the fish is rotated. The sauce beneath and the garnish above stay outside that group
    // and keep the axes of the plate.
    return [
      svg`<ellipse rx="212" ry="150" fill="#9b5a2c" fill-opacity=".35"/><g transform="rotate(-24)"><path fill="${b.down('#f6efe4', '#d9c3a4', '#a8845f')}" d="M-206 0C-170-66-80-92 30-66C80-54 118-30 146-14L210-62Q196 0 212 60L146 16C110 46 40 78-50 74C-130 70-186 40-206 0z"/><circle cx="-160" cy="-14" r="9" fill="#fff"/><circle cx="-160" cy="-14" r="5" fill="#2b2224"/><path d="M-128-50Q-104 0-128 50M-70-60L-40 56M-16-64L14 54M40-56L66 44" stroke="#8c6443" stroke-width="5" fill="none" stroke-linecap="round" stroke-opacity=".7"/></g>`,
      svg`<path d="${times(26, () => svg`M${b.between(-130, 110)} ${b.between(-60, 50)}q${b.between(-30, 30)} ${b.between(-30, 10)} ${b.between(-50, 50)} ${b.between(-26, 26)}`)}" fill="none" stroke="#8fbd5c" stroke-width="5" stroke-linecap="round"/><path d="${times(10, () => svg`M${b.between(-120, 100)} ${b.between(-50, 40)}q16-12 34 ${b.between(-12, 12)}`)}" fill="none" stroke="#d8403a" stroke-width="5" stroke-linecap="round"/>`,
    ].join('')
  },
  dumplings(b: Brush) {
    // Each of the 12 pleats runs from radius 9 to 44 while its angle moves on by 0.3 radians,
    // which twists them into a swirl around the filling.
    const dumpling = b.shape(
      svg`<circle r="57" fill="#8a5a30" fill-opacity=".25" cy="6"/><circle r="54" fill="${b.ball('#ffffff', '#f8efe2', '#d9c4a6')}"/><path d="${times(
        12,
        (index) => {
          const angle = (index * Math.PI) / 6
          return svg`M${Math.cos(angle) * 9} ${Math.sin(angle) * 9}Q${Math.cos(angle + 0.35) * 26} ${Math.sin(angle + 0.35) * 26} ${Math.cos(angle + 0.3) * 44} ${Math.sin(angle + 0.3) * 44}`
        },
      )}" stroke="#cdb391" stroke-width="3.5" fill="none" stroke-linecap="round"/><circle r="9" fill="#e58a3c"/>`,
    )
    // The slats lie from y = -196 to 196, and reach is half the chord of a circle of 220 at that
    // height: 220 in the middle and about 100 at the ends. A slat beyond 220 would make the square
    // root NaN.
    return [
      svg`<circle r="252" fill="${b.ball('#e3b678', '#b97f42')}"/><circle r="222" fill="${b.ball('#f0d29c', '#dcb277')}"/><path d="${times(
        15,
        (index) => {
          const y = -196 + index * 28
          const reach = Math.sqrt(220 ** 2 - y ** 2)
          return svg`M${-reach} ${y}H${reach}`
        },
      )}" stroke="#c0935a" stroke-width="4" stroke-opacity=".4"/><circle r="236" fill="none" stroke="#8f5e2d" stroke-width="4" stroke-opacity=".6"/>`,
      b.stamp(dumpling, 0, 0),
      around(6, 136, (x, y, angle) => b.stamp(dumpling, x, y, 1, angle)),
    ].join('')
  },
  pork(b: Brush) {
    const cube = b.shape(
      svg`<rect x="-34" y="-30" width="72" height="66" rx="12" fill="#4a1710" fill-opacity=".4"/><rect x="-36" y="-36" width="70" height="64" rx="12" fill="${b.down('#d0653a', '#9c3418', '#f0c49c 60%', '#a23c1e 74%', '#6e2010')}"/><path d="M-24-26h34" stroke="#ffe0c4" stroke-width="7" stroke-linecap="round" stroke-opacity=".75"/>`,
    )
    const leaf = b.shape(
      svg`<path fill="${b.down('#5f9c4a', '#a7cf7e', '#eef3da')}" d="M0 40C-18 10-40-20-28-56Q0-84 28-56C40-20 18 10 0 40z"/><path d="M0 36V-56" stroke="#e9f2d4" stroke-width="5"/>`,
    )
    // The leaves point outwards, and their lower ends at radius 138 disappear beneath the sauce of
    // radius 150. The cubes turn by only 0.3 of their angle, 13.5 degrees from one to the next, so
    // they look piled up by hand instead of arranged like spokes.
    return [
      around(14, 178, (x, y, angle) => b.stamp(leaf, x, y, 1, angle + 90)),
      svg`<circle r="150" fill="${b.glow('#a2421f', '#7c2a12')}"/>`,
      around(8, 98, (x, y, angle) => b.stamp(cube, x, y, 1, angle * 0.3)),
      b.stamp(cube, -34, 2, 1, 10),
      b.stamp(cube, 36, -4, 1, -8),
      svg`<path d="${times(26, () => svg`M${b.between(-110, 110)} ${b.between(-110, 110)}h0`)}" stroke="#fff3d4" stroke-width="7" stroke-linecap="round"/>`,
      scallion(b, 9, 100),
    ].join('')
  },
  soup(b: Brush) {
    // The berries are scattered over a square, not a circle. Even from its corner, 120/120, a
    // berry ends about 179 from the middle, or 185 with its stroke, and stays within the broth of
    // radius 190. A larger range would put berries on the rim.
    const wolfberry = times(14, () => svg`M${b.between(-120, 120)} ${b.between(-120, 120)}l8 5`)
    const mushroom = b.shape(
      svg`<ellipse rx="38" ry="32" fill="${b.ball('#c08a5c', '#7c4a2a')}"/><path d="M-20-4L20 4M-4-20L4 20" stroke="#f0d9b8" stroke-width="7" stroke-linecap="round"/>`,
    )
    // The bowl of radius 226 hides the inner circle of the plate at 214, so the broth seems to
    // stand in a dish of its own.
    return [
      svg`<circle r="226" fill="${b.ball('#ffffff', '#f1ece6', '#cfc5bb')}"/><circle r="190" fill="${b.glow('#fbe3a4', '#f0c46a', '#d79f48')}"/>`,
      svg`<path d="M-120-60Q-60-120 20-90T130-20M-100 60Q-20 20 50 70T120 70" stroke="#fff1c8" stroke-width="16" stroke-linecap="round" fill="none" stroke-opacity=".6"/>`,
      svg`<path fill="${b.slant('#fffaf0', '#f3d9b0', '#d6a76e')}" d="M-90-20C-80-80 0-90 30-50C80-50 90 10 50 40C20 80-50 80-76 40C-96 30-100 0-90-20z"/>`,
      b.stamp(mushroom, 100, -70, 1, 20),
      b.stamp(mushroom, -116, 74, 0.9, 70),
      b.stamp(mushroom, 66, 112, 0.85, 40),
      svg`<path d="${wolfberry}" stroke="#d8412f" stroke-width="12" stroke-linecap="round"/>`,
      scallion(b, 12, 150),
    ].join('')
  },
  dessert(b: Brush) {
    const berry = b.shape(
      svg`<path fill="${b.ball('#ff9d8c', '#dd2f3c', '#96142a')}" d="M0 44C-34 24-42-20-22-32Q0-42 22-32C42-20 34 24 0 44z"/><path d="M-14-8h0M12-12h0M0 8h0M-12 14h0M14 12h0" stroke="#ffe3a8" stroke-width="5" stroke-linecap="round"/><path fill="#6ba04c" d="M0-26L-24-44L-8-40L0-56L8-40L24-44z"/>`,
    )
    const blue = b.shape(
      svg`<circle r="19" fill="${b.ball('#a5b4e4', '#4a5a9c', '#2a3164')}"/><circle r="6" fill="#27305e"/>`,
    )
    // Dashes of length 0 with round caps become dots, so the dashed circle paints a ring of cream
    // dabs 22 across, one every 27. The two fruits at the end lie outside the cake, beside the
    // streak of sauce.
    return [
      svg`<circle r="136" cy="8" fill="#6b4a3c" fill-opacity=".25"/><circle r="132" fill="${b.ball('#fffdf8', '#fbeedd', '#e2c9a8')}"/><circle r="104" fill="none" stroke="#fff" stroke-width="22" stroke-linecap="round" stroke-dasharray="0 27"/>`,
      b.stamp(berry, -34, -18, 1.1, -20),
      b.stamp(berry, 34, -26, 1.1, 24),
      b.stamp(berry, 0, 40, 1.1, 180),
      b.stamp(blue, -54, 44),
      b.stamp(blue, 60, 36),
      b.stamp(blue, 0, -66),
      svg`<path d="M-186 40Q-150 150-30 182" stroke="#b32a3c" stroke-width="15" fill="none" stroke-linecap="round"/><path d="M-6 188h0M26 188h0M58 182h0M88 170h0" stroke="#b32a3c" stroke-width="16" stroke-linecap="round"/>`,
      b.stamp(blue, 168, 66, 0.9),
      b.stamp(berry, 156, 110, 0.8, 60),
    ].join('')
  },
}

/** A table seen from above: cloth, wood or stone. */
function surface(b: Brush): string {
  const { paper, wall, accent } = b.palette
  // The list holds functions, and only the chosen one is called at the end, so the other surfaces
  // cost no work and leave nothing behind on the brush. The column counts are rounded up to reach
  // the right edge: a width of 800 needs 6 boards of 134, together 804.
  return b.turn([
    () =>
      b.ground(b.slant(paper, wall, darker(wall, 0.08))) +
      svg`<path d="${times(Math.ceil(b.width / 40), (index) => svg`M${b.left + index * 40} 0V800`)}${times(20, (index) => svg`M${b.left} ${index * 40}H${b.right}`)}" stroke="#fff" stroke-width="3" stroke-opacity=".3"/>`,
    () =>
      times(Math.ceil(b.width / 134), (index) => {
        const tone = mix('#8a5a3c', '#b98a60', b.chance())
        // The strip of 3 on the left is the dark gap between two boards. The second line of the
        // grain starts at the bottom, where the first one ended, and runs back up.
        return svg`<path fill="${b.down(lighter(tone, 0.12), tone, darker(tone, 0.15))}" d="M${b.left + index * 134} 0h134v800h-134z"/><path fill="#3a2018" fill-opacity=".5" d="M${b.left + index * 134} 0h3v800h-3z"/><path d="M${b.left + index * 134 + b.between(20, 50)} 0q${b.between(-20, 30)} 400 6 800m${b.between(24, 50)} 0q${b.between(-20, 20)}-400 0-800" stroke="#5a3420" stroke-width="2.5" fill="none" stroke-opacity=".3"/>`
      }).join(''),
    () =>
      b.ground(b.slant('#fbfaf8', '#ebe7e4', '#dedad8')) +
      svg`<path d="${times(7, () => svg`M${b.between(b.left, b.right)} 0q${b.between(-160, 160)} 200 ${b.between(-60, 60)} 400t${b.between(-90, 90)} 400`)}" stroke="#b9b2b0" stroke-width="4" fill="none" stroke-opacity=".35"/>`,
    () => b.ground(b.slant(lighter(accent, 0.15), darker(accent, 0.25))),
  ])()
}

export function foods(b: Brush): string {
  const { gold, accent, leaf } = b.palette
  // scene returns one of the functions in dishes itself, which is what lets the filter below leave
  // it out by identity.
  const dish = b.scene(dishes)
  const rim = b.pick([gold, lighter(accent, 0.2), '#c9d2dc'])
  const plate = svg`<ellipse cx="8" cy="22" rx="306" ry="300" fill="${b.glow('#20121a 80%', '#20121a00')}" fill-opacity=".4"/><circle r="284" fill="${b.ball('#ffffff', '#f8f5f1', '#dcd5cf')}"/><circle r="274" fill="none" stroke="${rim}" stroke-width="5"/><circle r="214" fill="${b.slant('#ebe5df', '#ffffff')}"/>`
  // The dark copy, moved by 8/8, is the shadow and has to come before the sticks. They begin at x
  // = 716, clear of the main plate, which ends at 670.
  const sticks = svg`<path d="M734 130L716 690M758 130L750 692" stroke="#2b1a18" stroke-width="11" stroke-linecap="round" stroke-opacity=".25" transform="translate(8 8)"/><path d="M734 130L716 690M758 130L750 692" stroke="${b.down(gold, '#5a2a20 20%', '#7c3a2c')}" stroke-width="10" stroke-linecap="round"/>`
  // The translation stands before the scale, so x and y remain positions in the drawing and are
  // not shrunk along with the plate.
  const plated = (content: string, x: number, y: number, scale = 1) =>
    svg`<g transform="translate(${x} ${y}) scale(${scale})">${plate}${content}</g>`
  const others = Object.values(dishes).filter((each) => each !== dish)
  // The side plates are centred 60 inside the edges and are cut off by them. With left at -200 the
  // left one ends at x = 87, just short of the main plate at 102. When left is not negative the
  // entry is false, and filter removes it because join would print the word.
  return [
    surface(b),
    b.left < 0 &&
      plated(b.turn(others)(b), b.left + 60, 250, 0.8) +
        plated(b.pick(others)(b), b.right - 60, 520, 0.8),
    b.stamp(twig(b, leaf), 40, 800, 1.9, 30),
    b.stamp(posies(b)[0], 84, 724, 1.5),
    sticks,
    plated(dish(b), 386, 396),
  ]
    .filter(Boolean)
    .join('')
}
