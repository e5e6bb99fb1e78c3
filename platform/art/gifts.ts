/*
 * Draws presents as SVG markup: a pile of wrapped boxes, rows of sweet cartons or an open round
 * box of flowers, chosen through `b.scene` and set before a shared room. The helpers take the same
 * brush and return strings joined in paint order, so later parts cover earlier ones. Wrapped boxes
 * are drawn straight at picture coordinates, while cartons and candies are made around 0/0 and
 * stamped where they are needed.
 */
import { type Brush, darker, lighter, mix, svg, times } from './brush'
import { arrangement, bunch, posies } from './flowers'
import { bokeh, bow, room, shadow, sparkles } from './props'

/**
 * Wrappings for a box front: plain, striped or sparkling. The stripe count is rounded down, so a
 * front 190 wide gets floor(190 / 26) = 7 stripes, and the last is centred 169 from the left,
 * inside the edge. Sparkles follow the area: 190 by 250 gives round(47500 / 1400) = 34.
 */
const patterns = [
  () => '',
  (_b: Brush, x: number, y: number, width: number, height: number) =>
    svg`<path d="${times(Math.floor(width / 26), (index) => svg`M${x + 13 + index * 26} ${y}v${height}`)}" stroke="#fff" stroke-width="7" stroke-opacity=".35"/>`,
  (b: Brush, x: number, y: number, width: number, height: number) =>
    svg`<g opacity=".75">${sparkles(b, Math.round((width * height) / 1400), [x + 12, y + 30, x + width - 12, y + height - 10], lighter(b.palette.gold, 0.3), 8)}</g>`,
]

/** A ribboned box whose front stands on `foot`. */
function box(
  b: Brush,
  x: number,
  foot: number,
  width: number,
  height: number,
  tone: string,
  band: string,
) {
  // `x` is the middle of the front, so x 560, foot 690, width 190 and height 250 give left 465 and
  // top 440.
  const left = x - width / 2
  const top = foot - height
  // How far the lid's back edge rises above its front edge: 38 for a width of 190.
  const deep = width * 0.2
  const lip = height * 0.22
  const ribbon = width * 0.13
  const pattern = b.pick(patterns)
  // The slanted sides take 0.13 of the width each and the back edge 0.74 plus 14, so the outline
  // ends exactly at the lip, which overhangs the front by 7 on both sides.
  const lid = svg`M${left - 7} ${top}l${width * 0.13} ${-deep}h${width * 0.74 + 14}l${width * 0.13} ${deep}z`
  // Paint order carries the depth: the ribbon hides the middle of the pattern, the lid's shadow
  // falls on both, and the lid gets its own piece of ribbon at the end. That piece narrows by 8
  // towards the back, so the ribbon must stay wider than 8.
  return [
    svg`<path fill="${b.across(lighter(tone, 0.12), tone, darker(tone, 0.22))}" d="M${left} ${top}h${width}v${height}h${-width}z"/>`,
    pattern(b, left, top, width, height),
    svg`<path fill="${b.across(lighter(band, 0.3), band, darker(band, 0.2))}" d="M${x - ribbon / 2} ${top}h${ribbon}v${height}h${-ribbon}z"/>`,
    svg`<path fill="${b.down('#2b1a2455', '#2b1a2400')}" d="M${left} ${top + lip}h${width}v14h${-width}z"/>`,
    svg`<path fill="${b.across(lighter(tone, 0.3), tone, darker(tone, 0.15))}" d="M${left - 7} ${top}h${width + 14}v${lip}h${-width - 14}z"/><path fill="${b.down(lighter(tone, 0.25), lighter(tone, 0.5))}" d="${lid}"/>`,
    svg`<path fill="${b.across(lighter(band, 0.4), band, darker(band, 0.1))}" d="M${x - ribbon / 2} ${top}h${ribbon}v${lip}h${-ribbon}zM${x - ribbon / 2} ${top}l4 ${-deep}h${ribbon - 8}l4 ${deep}z"/>`,
  ].join('')
}

/**
 * The scale is 1 at a width of 190. Lifting the bow by 0.11 of the width puts it near the middle
 * of the lid's top, which is 0.2 of the width deep.
 */
const tied = (b: Brush, x: number, top: number, width: number, band: string) =>
  b.stamp(bow(b, band), x, top - width * 0.11, width / 190)

function stack(b: Brush): string {
  const { accent, gold, ink, wall, paper } = b.palette
  const tones = [accent, mix(paper, '#ffffff'), lighter(accent, 0.45), wall, ink]
  // One starting point rotates the whole list, so the five boxes take five different entries. With
  // first = 3, tone(0) is `wall` and tone(3) wraps round to entry 1.
  const first = Math.floor(b.chance() * tones.length)
  const tone = (index: number) => tones[(first + index) % tones.length]
  // An accent ribbon would vanish on an accent box, so that one and the `ink` box get gold. The
  // test compares the colour strings themselves.
  const band = (index: number) => (tone(index) === accent || tone(index) === ink ? gold : accent)
  // Each upper box stands on the lid below it: the large one has its top at 704 - 180 = 524 and
  // its lid reaches back to 458, so the next foot, 510, falls between the two.
  return [
    shadow(b, 400, 706, 330, 30),
    box(b, 560, 690, 190, 250, tone(3), band(3)),
    tied(b, 560, 440, 190, band(3)),
    box(b, 330, 704, 330, 180, tone(0), band(0)),
    shadow(b, 322, 512, 140, 14),
    box(b, 322, 510, 250, 130, tone(1), band(1)),
    shadow(b, 330, 372, 96, 10),
    box(b, 330, 370, 168, 96, tone(2), band(2)),
    tied(b, 330, 274, 190, band(2)),
    box(b, 610, 726, 140, 96, tone(4), band(4)),
    tied(b, 610, 630, 140, band(4)),
    b.stamp(posies(b)[0], 132, 700, 1.1),
  ].join('')
}

/** Sweet boxes that the couple hands its guests. */
function sweets(b: Brush): string {
  const { accent, gold, paper, ink } = b.palette
  // The base stands on 0/0, so the stamps below give the point on which a carton rests.
  const carton = (tone: string, band: string) =>
    b.shape(
      svg`${shadow(b, 0, 4, 92, 14)}<path fill="${b.across(lighter(tone, 0.2), tone, darker(tone, 0.2))}" d="M-72-120h144V0h-144z"/><path fill="${b.down(lighter(tone, 0.5), tone)}" d="M-72-120q8-66 72-84q64 18 72 84z"/><path d="M-72-120H72" stroke="${darker(tone, 0.3)}" stroke-opacity=".35" stroke-width="3"/><circle cy="-62" r="36" fill="${b.ball(lighter(band, 0.6), band)}"/><circle cy="-62" r="31" fill="none" stroke="${tone}" stroke-width="2"/><text y="-47" font-size="42" font-weight="700" font-family="'Songti SC','Noto Serif CJK SC',serif" text-anchor="middle" fill="${darker(band, 0.55)}">囍</text>${b.stamp(bow(b, band), 0, -200, 0.62)}`,
    )
  const rich = carton(accent, gold)
  const pale = carton(mix(paper, '#ffffff'), lighter(accent, 0.1))
  const candy = (tone: string) =>
    b.shape(
      svg`<path fill="${lighter(tone, 0.2)}" d="M-20 0L-42-14L-38 0L-42 14ZM20 0L42-14L38 0L42 14Z"/><ellipse rx="25" ry="18" fill="${b.ball(lighter(tone, 0.6), tone, darker(tone, 0.25))}"/>`,
    )
  // The loop below picks with `index % 3`, so this list has to keep three entries.
  const candies = [candy(accent), candy(gold), candy(lighter(ink, 0.5))]
  // The smaller back row comes first and the larger front row overlaps it; the candies come last
  // and lie before both.
  return [
    b.stamp(rich, 250, 560, 1.1),
    b.stamp(pale, 430, 540, 1.15),
    b.stamp(rich, 606, 560, 1.1),
    b.stamp(pale, 310, 684, 1.3),
    b.stamp(rich, 516, 690, 1.3),
    ...times(7, (index) =>
      b.stamp(
        candies[index % 3],
        130 + index * 92,
        736 + b.between(-18, 26),
        0.9,
        b.between(-50, 50),
      ),
    ),
  ].join('')
}

/** A round box whose lid leans beside it, full of flowers. */
export function hatbox(b: Brush): string {
  const { accent, gold, wall, paper } = b.palette
  const tone = b.pick([lighter(accent, 0.4), accent, mix(wall, paper)])
  const side = b.across(lighter(tone, 0.3), tone, darker(tone, 0.28))
  // The lid goes first because it leans behind the box; its two ellipses, 16 apart, give it a rim.
  // The bow at 606 sits near the lowest point of the gold band, whose arc drops 44 from 560.
  return [
    shadow(b, 420, 700, 300, 34),
    svg`<g transform="rotate(-16 600 600)"><ellipse cx="606" cy="560" rx="96" ry="150" fill="${darker(tone, 0.25)}"/><ellipse cx="590" cy="560" rx="96" ry="150" fill="${b.slant(lighter(tone, 0.5), tone)}"/><ellipse cx="590" cy="560" rx="80" ry="132" fill="none" stroke="${gold}" stroke-width="4"/></g>`,
    svg`<path fill="${side}" d="M178 470V660a182 44 0 0 0 364 0V470z"/><path d="M178 560a182 44 0 0 0 364 0" fill="none" stroke="${b.across(gold, lighter(gold, 0.6), gold)}" stroke-width="26"/>`,
    arrangement(b, bunch(b, 360, 412, 176, 116), 0.7),
    b.stamp(bow(b, gold), 360, 606, 1.2),
  ].join('')
}

export function gifts(b: Brush): string {
  // `scene` hands back a drawing function, which still has to be called with the brush.
  return room(b, 580) + bokeh(b, 9, 40, 520) + b.scene({ stack, hatbox, sweets })(b)
}
