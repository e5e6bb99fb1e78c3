/*
 * Paints a head-and-shoulders portrait of a man or a woman. The seed or number settles which, and
 * the brush then chooses age, skin, hair, clothes, mouth, glasses, beard and backdrop. Faces, cuts
 * and clothes are path data for one fixed head around x = 400, so they can be combined with each
 * other, but moving one part alone breaks the fit. `portraits` joins the layers from back to front
 * inside one scaling group and drops the optional ones that do not apply.
 */
import { type Brush, darker, lighter, mix, svg, times } from './brush'
import { coast, garden } from './nature'
import { bokeh, room } from './props'

/** Each cut of hair: what hangs behind the head and what lies over the forehead. */
interface Cut {
  /**
   * Painted before neck, clothes and face, which cover its middle; left out by cuts that have
   * nothing hanging behind.
   */
  back?: string
  /**
   * Painted twice: first as a faint shadow 12 lower on the forehead, then as the hair itself.
   */
  front: string
  /** lighter strands */
  strands?: string
}

/**
 * Two of the women's cuts share this outline, so a change shows in both. It is one closed shape
 * around the whole head, not two separate sides.
 */
const long =
  'M400 184C240 182 244 330 250 440C254 540 240 610 214 690Q300 720 400 700T586 690C560 610 546 540 550 440C556 330 560 182 400 184Z'
/**
 * Like `long`, a closed shape down to the shoulders, but with sides that swing in and out.
 */
const waves =
  'M400 184C236 180 250 320 240 400C232 450 262 480 240 540C222 590 262 620 236 690Q400 740 566 690C540 620 580 590 560 540C540 480 570 450 560 400C550 320 564 180 400 184Z'

/**
 * Every entry has a `back`. The fourth one holds two outlines in a single path: a knot above the
 * head and the hair below it. The knot's top at 118 is the highest point of these cuts, and at the
 * largest scale of 1.27 it lands at 816 - 1.27 * 632, about 13, so there is little room left for
 * anything taller.
 */
const womensCuts: readonly Cut[] = [
  {
    back: long,
    front:
      'M402 212C346 224 312 284 300 366C296 410 292 440 280 470C250 380 246 290 284 234C316 190 378 182 402 196C424 182 484 190 516 234C554 290 550 380 520 470C508 440 504 410 500 366C488 284 456 224 402 212Z',
    strands: 'M380 206C320 226 288 290 278 400M424 206C480 226 512 290 522 400',
  },
  {
    back: waves,
    front:
      'M456 208C430 280 342 300 298 388C262 330 258 246 318 206C360 180 430 182 456 208ZM456 208C484 240 506 300 506 392C544 330 542 240 492 204C474 190 444 192 456 208Z',
    strands: 'M440 208C400 260 320 280 284 350M470 210C506 240 520 290 522 350',
  },
  {
    back: 'M400 182C236 182 246 340 244 430C246 486 270 512 300 508H500C530 512 554 486 556 430C554 340 564 182 400 182Z',
    front:
      'M280 390C262 240 320 190 400 190C480 190 538 240 520 390C512 350 506 330 498 312Q450 300 400 304T302 312C294 330 288 350 280 390Z',
    strands: 'M340 216C326 250 322 280 322 306M400 204V302M460 216C474 250 478 280 478 306',
  },
  {
    back: 'M400 118a54 46 0 1 1 0 92a54 46 0 1 1 0-92zM400 182C270 182 272 300 280 420H520C528 300 530 182 400 182Z',
    front:
      'M287 352C270 230 330 190 400 190C470 190 530 230 513 352C504 290 474 252 412 236C350 248 300 290 287 352Z',
    strands:
      'M400 200C340 212 306 250 292 310M412 200C470 212 500 250 510 310M374 142Q400 126 428 144',
  },
  {
    back: 'M400 182C260 182 262 320 276 430H500C520 470 500 560 526 640C560 690 610 640 600 560C596 480 560 420 538 350C540 240 500 182 400 182Z',
    front:
      'M350 206C372 262 470 280 510 372C546 300 528 220 470 196C420 176 366 184 350 206ZM350 206C310 240 294 300 292 384C262 320 264 240 312 204C334 190 350 196 350 206Z',
    strands: 'M380 204C430 240 490 270 514 330M556 470C576 520 578 580 560 630',
  },
  {
    back: long,
    front:
      'M278 420C252 240 320 188 400 188C480 188 548 240 522 420C514 380 508 350 500 316C480 300 470 290 458 268C452 296 440 308 428 312C428 296 420 284 414 270C404 296 388 310 370 314C372 296 364 286 358 274C340 300 316 306 302 318C292 350 286 380 278 420Z',
    strands: 'M360 200C310 222 288 280 282 360M440 200C490 222 512 280 518 360',
  },
]

/** For grandmothers: a perm. */
const perm: Cut = {
  back: 'M400 176a60 60 0 0 1 84 24a56 56 0 0 1 54 66a54 54 0 0 1 14 84a52 52 0 0 1-22 84H270a52 52 0 0 1-22-84a54 54 0 0 1 14-84a56 56 0 0 1 54-66a60 60 0 0 1 84-24z',
  front:
    'M288 350a40 40 0 0 1-8-70a46 46 0 0 1 44-66a52 52 0 0 1 76-16a52 52 0 0 1 76 16a46 46 0 0 1 44 66a40 40 0 0 1-8 70a34 34 0 0 1-16-54a36 36 0 0 1-44-24a42 42 0 0 1-62-4a42 42 0 0 1-54 10a36 36 0 0 1-30 24a34 34 0 0 1-18 48z',
  strands: 'M330 236q14-18 34-10M392 218q16-12 32 2M452 232q20-4 28 16M296 290q2-18 18-20',
}

/** Hair seen above the forehead of every man. */
const cap = 'M288 350C262 240 310 190 400 190S538 240 512 350z'

/**
 * None of these has a `back`; men get `cap` behind the face instead, so a gap between `front` and
 * the head shows hair and not the backdrop. `strands` may be missing, as in the fourth entry.
 */
const mensCuts: readonly Cut[] = [
  {
    front:
      'M288 344C262 270 276 204 340 184C392 156 484 164 514 214C534 250 522 304 512 344C508 304 502 284 490 264C448 274 380 266 334 244C308 272 296 304 288 344Z',
    strands: 'M330 230C380 200 450 200 496 236M350 206C400 184 450 186 490 210',
  },
  {
    front:
      'M286 350C264 244 306 180 400 178C494 180 536 244 514 350C510 318 506 304 500 292C484 304 470 300 460 280C442 304 414 304 396 282C376 306 346 304 332 284C320 304 306 304 300 296C292 312 290 326 286 350Z',
    strands:
      'M330 280C336 240 360 210 390 200M396 280C400 240 420 214 440 206M460 280C466 250 470 236 480 230',
  },
  {
    front:
      'M404 206C352 220 318 262 300 330L288 350C262 256 290 196 350 182C376 174 396 178 404 188C412 178 440 172 464 184C516 204 536 262 512 350L500 330C484 262 452 220 404 206Z',
    strands: 'M386 196C336 212 304 250 290 300M420 196C468 212 498 250 508 300',
  },
  {
    front:
      'M288 342C272 238 326 196 400 196C474 196 528 238 512 342C508 296 494 264 470 254Q400 240 330 254C306 264 292 296 288 342Z',
  },
  {
    front:
      'M288 342C264 220 330 180 404 180C476 180 536 220 512 342C506 286 486 250 450 236C420 226 380 228 350 238C314 252 296 290 288 342Z',
    strands:
      'M340 240C350 212 370 196 396 190M400 230C404 210 416 198 430 192M456 238C460 220 466 210 474 206',
  },
]

/** For grandfathers: little left above the forehead. */
const thin: Cut = {
  front:
    'M290 356C258 300 268 244 318 224C300 254 306 304 290 356ZM510 356C542 300 532 244 482 224C500 254 494 304 510 356Z',
  strands: 'M342 232Q390 206 440 216M350 224Q400 200 456 222',
}

/**
 * Returns the markup for the shoulders only. `skin` is needed for the outfit that leaves them
 * bare.
 */
function womensClothes(b: Brush, tone: string, skin: string, old: boolean): string {
  const cloth = b.slant(lighter(tone, 0.25), tone, darker(tone, 0.25))
  // For the finer lines and folds, which are laid over the cloth with low opacity.
  const dark = darker(tone, 0.3)
  // The entries are functions, so only the picked outfit is built. Their outlines run down to 800,
  // which `portraits` moves below the picture's lower edge; an outfit that ends higher would show
  // its hem.
  const choices = [
    // a round neckline and a fine chain
    () =>
      svg`<path fill="${cloth}" d="M130 800C140 660 200 620 306 588Q350 668 400 668T494 588C600 620 660 660 670 800z"/><path d="M340 590Q400 676 460 590" fill="none" stroke="${b.palette.gold}" stroke-width="3.5"/><circle cx="400" cy="637" r="7" fill="${b.palette.gold}"/>`,
    // a knitted rollneck
    () =>
      svg`<path fill="${cloth}" d="M116 800C130 660 210 622 290 590L330 566V530Q400 560 470 530V566L510 590C590 622 670 660 684 800z"/><path d="M330 556Q400 588 470 556M330 580Q400 614 470 580" fill="none" stroke="${dark}" stroke-width="3" stroke-opacity=".35"/><path d="${times(10, (index) => svg`M${190 + index * 47} 800V${690 - (index % 2) * 20}`)}" stroke="${dark}" stroke-width="4" stroke-opacity=".14"/>`,
    // a standing collar with knots
    () =>
      svg`<path fill="${cloth}" d="M130 800C140 664 210 622 290 590L326 576L334 546Q400 590 466 546L474 576L510 590C590 622 660 664 670 800z"/><path d="M334 550Q400 594 466 550M400 580Q420 640 500 690" fill="none" stroke="${b.palette.gold}" stroke-width="5"/><path d="M410 612h24M436 650h26" stroke="${b.palette.gold}" stroke-width="8" stroke-linecap="round"/>`,
    // a blazer over a top
    () =>
      svg`<path fill="#fffaf5" d="M300 800V620L350 596Q400 650 450 596L500 620V800z"/><path fill="${cloth}" d="M110 800C126 660 200 624 320 586L396 800zM690 800C674 660 600 624 480 586L404 800z"/><path fill="${dark}" fill-opacity=".45" d="M320 586L284 650L322 668L396 800L340 640zM480 586L516 650L478 668L404 800L460 640z"/>`,
    // bare shoulders
    () =>
      svg`<path fill="${b.across(lighter(skin, 0.2), skin, darker(skin, 0.1))}" d="M150 800C150 670 220 620 330 594H470C580 620 650 670 650 800z"/><path fill="${cloth}" d="M136 720Q240 690 300 700Q400 760 500 700Q560 690 664 720L672 800H128z"/><path d="M136 722Q240 692 300 702Q400 762 500 702Q560 692 664 722" fill="none" stroke="#fff" stroke-width="7" stroke-opacity=".45"/>`,
  ]
  // The order of the list matters: an old woman gets one of the first three, so the blazer and the
  // bare shoulders must stay behind them.
  return b.pick(old ? choices.slice(0, 3) : choices)()
}

/**
 * Works like `womensClothes`, but needs no skin colour, as each outfit here covers the shoulders.
 */
function mensClothes(b: Brush, tone: string, old: boolean): string {
  const cloth = b.slant(lighter(tone, 0.25), tone, darker(tone, 0.3))
  // Lapels, the rollneck's fold, the bow and the hood; it is darker than the women's counterpart.
  const dark = darker(tone, 0.4)
  const { accent } = b.palette
  // Used by the suit with a tie, the open shirt and the hooded top. The suit with a bow tie has
  // its own fixed white.
  const shirt = b.pick(['#fdfcfa', '#e9eff6', '#f5ece2'])
  const choices = [
    // a suit with a tie
    () =>
      svg`<path fill="${shirt}" d="M290 800V620L340 584H460L510 620V800z"/><path fill="${accent}" d="M384 628h32l-6 26l24 146h-68l24-146z"/><path fill="${cloth}" d="M80 800C94 664 180 626 322 584L390 800zM720 800C706 664 620 626 478 584L410 800z"/><path fill="${dark}" fill-opacity=".6" d="M322 584L266 660L306 682L390 800L334 650zM478 584L534 660L494 682L410 800L466 650z"/><path fill="#fff" d="M338 570L326 592L366 656L398 628zM462 570L474 592L434 656L402 628z"/>`,
    // a rollneck
    () =>
      svg`<path fill="${cloth}" d="M80 800C94 668 180 624 286 590L328 566V530Q400 560 472 530V566L514 590C620 624 706 668 720 800z"/><path d="M328 560Q400 592 472 560" fill="none" stroke="${dark}" stroke-width="4" stroke-opacity=".4"/>`,
    // a suit with a bow tie
    () =>
      svg`<path fill="#fdfcfa" d="M290 800V620L340 584H460L510 620V800z"/><path fill="${cloth}" d="M80 800C94 664 180 626 322 584L388 800zM720 800C706 664 620 626 478 584L412 800z"/><path fill="${dark}" d="M322 584Q260 660 380 800L334 650zM478 584Q540 660 420 800L466 650z"/><path fill="#fff" d="M338 570L330 592L370 640L398 624zM462 570L470 592L430 640L402 624z"/><path fill="${dark}" d="M400 632L346 610V662zM400 632L454 610V662z"/><circle cx="400" cy="635" r="10" fill="${tone}"/>`,
    // a round neck under an open shirt
    () =>
      svg`<path fill="${shirt}" d="M250 800V630L334 590Q400 640 466 590L550 630V800z"/><path fill="${cloth}" d="M80 800C94 664 180 630 316 588L336 800zM720 800C706 664 620 630 484 588L464 800z"/><path fill="${lighter(tone, 0.25)}" d="M316 588L276 640L330 676L344 610zM484 588L524 640L470 676L456 610z"/>`,
    // a hooded top
    () =>
      svg`<path fill="${dark}" d="M280 640C260 560 320 520 400 520S540 560 520 640z"/><path fill="${cloth}" d="M80 800C94 668 170 636 290 600Q400 720 510 600C630 636 706 668 720 800z"/><path fill="${shirt}" d="M334 592Q400 640 466 592L452 640Q400 676 348 640z"/><path d="M362 660V740M438 660V740" stroke="#fff" stroke-width="6" stroke-linecap="round" stroke-opacity=".8"/>`,
  ]
  // An old man wears a suit or the rollneck. The open shirt and the hooded top are kept from him
  // only by their place at the end of the list.
  return b.pick(old ? choices.slice(0, 3) : choices)()
}

export function portraits(b: Brush): string {
  // The seed's first letter wins over the number: `f` gives a woman and `m` a man, whatever the
  // number is. With any other start, an even number gives a woman and an odd one a man.
  const woman = b.seed.startsWith('f') || (!b.seed.startsWith('m') && b.number % 2 === 0)
  const { accent, ink, paper, wall, gold } = b.palette
  const age = b.chance()
  // This one result steers hair colour, cut, clothes, brows, wrinkles, glasses and beard, so the
  // signs of age appear together.
  const old = age > 0.88
  const skin = b.pick(['#f8d9c4', '#f4cdb2', '#efc2a3', '#f9dfce', '#e9b693'])
  // The cheeks fade out by appending `00` to this string as zero opacity, so `mix` has to return a
  // six-digit hex colour here.
  const blush = mix(skin, '#e0645c', 0.45)
  // For the nose, the crease above the eye and the wrinkles. Being mixed from the skin, it suits
  // each of the five tones.
  const line = mix(skin, '#7a3a2e', 0.5)
  // The grey list is the same for men and women. Among the young, two lighter browns are added for
  // women only.
  const hair = old
    ? b.pick(['#c9c6c8', '#aaa5a8', '#dcd9d8'])
    : b.pick(['#2a2022', '#33231f', '#241e26', '#4a2f25', ...(woman ? ['#6b4330', '#7b4f3a'] : [])])
  // Each sex has a single cut for old age, so `turn` is called only for young faces.
  const cut = woman ? (old ? perm : b.turn(womensCuts)) : old ? thin : b.turn(mensCuts)
  // Main colour of the garment; the clothes functions derive their lighter and darker shades from
  // it.
  const tone = b.pick([accent, ink, '#3c4357', lighter(accent, 0.3), '#e9e1d6', '#5c6b62', wall])
  const hairFill = b.ball(lighter(hair, 0.28), hair, darker(hair, 0.25))
  // Grey hair would leave the brows faint on the skin, so an old face gets them a shade darker
  // than the hair.
  const brow = old ? darker(hair, 0.25) : hair

  // Drawn around 0/0 as the eye on the picture's right, with the lash line running outwards. The
  // other eye is the same shape under matrix(-1 0 0 1 350 356), which maps x to 350 - x. A woman's
  // lash end at 30 thus lands at 480 on one side and 320 on the other, both 80 from the middle;
  // moving one eye means changing the other to match.
  const eye = b.shape(
    svg`<path fill="#fff" d="M-24 4C-15-15 13-19 25-2C15 14-12 15-24 4z"/><circle cy="-2" r="12" fill="${b.glow('#1d110e 45%', '#6b4330')}"/><circle cx="-4" cy="-6" r="4" fill="#fff"/><circle cx="5" cy="3" r="2" fill="#fff" fill-opacity=".6"/><path d="M-26 5C-16-17 12-22 ${woman ? '30-8' : '26-2'}" fill="none" stroke="#2a1a18" stroke-width="${woman ? 5.5 : 4.5}" stroke-linecap="round"/><path d="M-18-18Q0-29 20-18" fill="none" stroke="${line}" stroke-width="2" stroke-opacity=".5"/>`,
  )
  // Left side of the neck; the right side is 800 - neck. That makes it 96 across for a woman and
  // 124 for a man.
  const neck = woman ? 352 : 338
  // A woman's lips are mixed from the blush, a man's straight from the skin, so his stay closer to
  // the face.
  const lips = woman ? mix(blush, '#c23b4a', 0.6) : mix(skin, '#b5584c', 0.55)
  // Decides between the two mouths below; the rest of the face is the same for both.
  const laugh = b.chance() < 0.45
  // The laughing mouth is a dark shape with teeth over it and a stroke for the upper lip. The
  // closed one is filled with the lip colour and reaches down to 457 for a woman and 451 for a
  // man. Both have their corners at 360 and 440, so they fit the same face.
  const mouth = laugh
    ? svg`<path fill="#a4474a" d="M360 429Q400 440 440 429Q430 466 400 466T360 429z"/><path fill="#fff" d="M364 431Q400 441 436 431Q430 455 400 455T364 431z"/><path d="M356 427Q400 441 444 427" fill="none" stroke="${lips}" stroke-width="6" stroke-linecap="round"/>`
    : svg`<path fill="${lips}" d="M360 429Q384 422 400 429Q416 422 440 429Q422 ${woman ? 457 : 451} 400 ${woman ? 457 : 451}T360 429z"/><path d="M355 426Q372 436 400 438T445 426" fill="none" stroke="${darker(lips, 0.35)}" stroke-width="3" stroke-linecap="round"/>`

  // The threshold is three times as high for the old, 0.6 against 0.2.
  const glasses = b.chance() < (old ? 0.6 : 0.2)
  // The tests run from left to right, so `chance` is called only for young men.
  const beard = !woman && !old && b.chance() < 0.15
  // The entries are functions and the chosen one is called at once, so only one backdrop is built.
  // That happens after the features above are settled, although the backdrop is painted first.
  const place = b.turn([
    () => b.ground(b.slant(paper, lighter(accent, 0.45), lighter(accent, 0.1))),
    () => garden(b, 640),
    () => room(b, 760),
    () => b.ground(b.down(lighter(accent, 0.7), lighter(accent, 0.3))) + bokeh(b, 14, 0, 700),
    () => coast(b, 700),
  ])()

  // The group moves 400/750 to 400/816 and scales around that point. Clothes end at 800 and are
  // shifted up by 50, so their hem lands at 816 at any scale, below a picture 800 high. Order
  // hides the joins: back hair under the neck, ears and earrings under the face, the fringe over
  // its own shadow, glasses over everything. Layers that are false or undefined are filtered out,
  // or those words would appear in the markup. The group's opening and closing tags are separate
  // entries and must both stay.
  return [
    place,
    svg`<g transform="translate(400 816) scale(${b.between(1.2, 1.27)}) translate(-400 -750)">`,
    cut.back && svg`<path fill="${b.down(hair, darker(hair, 0.3))}" d="${cut.back}"/>`,
    !woman && svg`<path fill="${darker(hair, 0.1)}" d="${cap}"/>`,
    svg`<g transform="translate(0 -50)"><path fill="${b.down(darker(skin, 0.2), skin)}" d="M${neck} 430H${800 - neck}V560Q470 590 510 600Q460 690 400 690T290 600Q330 590 ${neck} 560z"/>${woman ? womensClothes(b, tone, skin, old) : mensClothes(b, tone, old)}</g>`,
    svg`<path fill="${mix(skin, '#a3543f', 0.35)}" fill-opacity=".55" d="M${neck} 452Q400 520 ${800 - neck} 452V486Q400 540 ${neck} 486z"/>`,
    svg`<ellipse cx="288" cy="356" rx="19" ry="29" fill="${skin}"/><ellipse cx="512" cy="356" rx="19" ry="29" fill="${darker(skin, 0.08)}"/>`,
    woman &&
      svg`<circle cx="284" cy="390" r="7" fill="${gold}"/><circle cx="516" cy="390" r="7" fill="${gold}"/>`,
    svg`<path fill="${b.slant(lighter(skin, 0.22), skin, darker(skin, 0.07))}" d="M290 310C286 200 514 200 510 310C512 380 ${woman ? '492 430 448 472C424 494 376 494 352 472C308 430' : '500 434 460 474C432 498 368 498 340 474C300 434'} 288 380 290 310z"/>`,
    beard &&
      svg`<path fill="${hair}" fill-opacity=".82" d="M292 360C300 400 330 420 352 414Q400 408 448 414C470 420 500 400 508 360C512 430 490 480 440 500Q400 512 360 500C310 480 288 430 292 360z"/>`,
    svg`<ellipse cx="334" cy="402" rx="34" ry="24" fill="${b.glow(blush, `${blush}00`)}" fill-opacity="${woman ? 0.75 : 0.4}"/><ellipse cx="466" cy="402" rx="34" ry="24" fill="${b.glow(blush, `${blush}00`)}" fill-opacity="${woman ? 0.75 : 0.4}"/>`,
    svg`<g transform="matrix(-1 0 0 1 350 356)">${b.stamp(eye, 0, 0)}</g>`,
    b.stamp(eye, 450, 356),
    svg`<path d="M322 312Q346 ${woman ? 294 : 299} 374 309M426 309Q454 ${woman ? 294 : 299} 478 312" fill="none" stroke="${brow}" stroke-width="${woman ? 6 : 10}" stroke-linecap="round" stroke-opacity=".85"/>`,
    svg`<path d="M402 366Q418 396 408 404Q398 410 388 403" fill="none" stroke="${line}" stroke-width="3.5" stroke-linecap="round" stroke-opacity=".75"/>`,
    mouth,
    old &&
      svg`<path d="M340 416Q336 436 344 452M460 416Q464 436 456 452M308 374l-12 8M492 374l12 8M360 272Q400 264 440 272" fill="none" stroke="${line}" stroke-width="3" stroke-linecap="round" stroke-opacity=".5"/>`,
    svg`<path fill="${mix(skin, '#8a4634', 0.5)}" fill-opacity=".28" transform="translate(0 12)" d="${cut.front}"/>`,
    svg`<path fill="${hairFill}" d="${cut.front}"/>`,
    cut.strands &&
      svg`<path d="${cut.strands}" fill="none" stroke="${lighter(hair, 0.4)}" stroke-width="5" stroke-linecap="round" stroke-opacity=".35"/>`,
    glasses &&
      svg`<g fill="#ffffff" fill-opacity=".14" stroke="${b.pick(['#3a2c2a', gold, '#54424c'])}" stroke-width="6"><rect x="304" y="324" width="84" height="66" rx="${b.pick([30, 20])}"/><rect x="412" y="324" width="84" height="66" rx="28"/><path d="M388 348Q400 340 412 348M304 346L288 340M496 346L512 340" fill="none"/></g>`,
    '</g>',
  ]
    .filter(Boolean)
    .join('')
}
