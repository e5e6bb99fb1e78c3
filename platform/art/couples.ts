/*
 * Draws a wedding couple in one of five settings. couples picks a scene, whose function paints the
 * background and, except for faces, calls pair to set two figures on top. pair chooses the
 * colours, opens one scaled group and fills it with groom and bride or with robed. The figures are
 * drawn around x 0 with their feet at y 0, so pair alone decides their place and size. faces has
 * its own two outlines and needs no figures.
 */
import { type Brush, darker, lighter, mix, svg, times } from './brush'
import { hedge, posies, rose } from './flowers'
import { coast, garden, lake } from './nature'
import { archLine, archPoints, shadow, shine, sparkles } from './props'

/**
 * groom and bride each pick from this list, so the two may differ; robed picks once for both.
 */
const hairs = ['#2b2024', '#3a2823', '#241d28', '#4b3228'] as const

/** From behind, 420 high, standing on 0/0. */
function groom(b: Brush, cloth: string, skin: string): string {
  const hair = b.pick(hairs)
  const suit = b.across(lighter(cloth, 0.16), cloth, darker(cloth, 0.4))
  // Pieces are painted from the ground up and from back to front. The hand comes before the sleeve
  // so that the cuff covers it, and the jacket comes after the trousers and hides their waist. The
  // ears lie under the hair. One sleeve is drawn, on the left, where the bride stands.
  return svg`
<path fill="#1d1920" d="M-38-10h30l2 12h-36zM8-10h30l4 12H6z"/>
<path fill="${b.across(cloth, darker(cloth, 0.2), cloth, darker(cloth, 0.45))}" d="M-45-196L-38-8H-7L0-150L7-8H38L45-196z"/>
<circle cx="-72" cy="-164" r="10" fill="${skin}"/>
<path fill="${suit}" d="M-52-330C-82-316-88-236-82-172H-62C-60-220-52-262-44-290z"/>
<path fill="${suit}" d="M-14-350C-40-342-60-338-66-320C-70-280-52-252-50-214L-53-168Q0-156 53-168L50-214C52-252 70-280 66-320C60-338 40-342 14-350z"/>
<path d="M0-236V-162M-64-312C-58-290-50-270-49-250M64-312C58-290 50-270 49-250" stroke="#000" stroke-opacity=".25" stroke-width="2.5" fill="none"/>
<path fill="${darker(skin, 0.08)}" d="M-14-384h28l2 38h-32z"/><path fill="#fff" d="M-18-355Q0-344 18-355V-346Q0-336-18-346z"/>
<ellipse cx="-25" cy="-392" rx="5" ry="8" fill="${skin}"/><ellipse cx="25" cy="-392" rx="5" ry="8" fill="${skin}"/>
<path fill="${b.ball(lighter(hair, 0.3), hair, darker(hair, 0.3))}" d="M-25-394C-30-428-14-436 2-436C20-436 30-424 25-394C24-382 20-376 16-372Q0-366-16-372C-20-376-24-382-25-394z"/><path d="M-12-430C-4-420 10-418 20-412" stroke="${lighter(hair, 0.4)}" stroke-opacity=".4" stroke-width="2.5" fill="none"/>`
}

/** From behind, 390 high, standing on 0/0, with her train to the left. */
function bride(b: Brush, cloth: string, skin: string, veiled: boolean): string {
  const hair = b.pick(hairs)
  const { blooms, accent } = b.palette
  // A touch of accent in the shadow ties the white dress to the palette; the same shade serves the
  // edges of skirt and bodice and the folds.
  const shade = darker(mix(cloth, accent, 0.2), 0.12)
  // The folds start close together at the waist, from -20 to 20, and fan out to between -118 and
  // 74 at the hem. The middle one ends at -22, not 0, because the skirt spreads further to the
  // left, into the train.
  const folds = times(9, (index) => {
    const end = -118 + index * 24
    return svg`M${-20 + index * 5}-218C${-34 + index * 8}-150 ${end * 0.7}-70 ${end} 4`
  })
  // The veil falls over hair and dress, and the roses come last so that they hold it in front.
  // Taking 0.2 of the distance from the middle lowers the outer roses a little, following the
  // curve of the head. The fourth rose returns to the first colour. The arm on the groom's side is
  // left to pair.
  return svg`
<path fill="${b.across(skin, darker(skin, 0.12))}" d="M-10-342C-11-322-38-320-45-304C-50-282-37-262-32-232H32C37-262 50-282 45-304C38-320 11-322 10-342z"/>
<path d="M-42-298C-58-270-58-232-46-196" stroke="${skin}" stroke-width="13" stroke-linecap="round" fill="none"/>
<path fill="${b.across(shade, lighter(cloth, 0.6), cloth, shade)}" d="M-27-226C-58-188-92-90-142 2Q-40 30 66 12Q100 4 92-8C72-88 52-188 27-226z"/>
<path d="${folds}" stroke="${shade}" stroke-width="4" fill="none" stroke-opacity=".55"/>
<path fill="${b.across(shade, lighter(cloth, 0.5), shade)}" d="M-40-286Q-20-262 0-244Q20-262 40-286C40-262 30-244 28-220H-28C-30-244-40-262-40-286z"/>
<path d="M0-244V-216" stroke="#fff" stroke-width="5" stroke-linecap="round" stroke-dasharray="0 8"/>
<path fill="${b.ball(lighter(hair, 0.3), hair, darker(hair, 0.3))}" d="M-24-366C-26-404 26-404 24-366C24-350 16-338 0-338S-24-350-24-366z"/><circle cy="-350" r="17" fill="${b.ball(lighter(hair, 0.35), hair)}"/>
${veiled && svg`<path fill="${b.down('#ffffffbb', '#ffffff66', '#ffffff99')}" d="M-17-364C-50-250-104-110-158 4Q-60 36 46 18C44-120 36-270 17-364Q0-354-17-364z"/>`}
${[-18, -7, 5, 17].map((x, index) => b.stamp(rose(b, blooms[index % 3]), x, -368 + Math.abs(x) * 0.2, 0.18, index * 70))}`
}

/** The two in red robes, as they greet their families. */
function robed(b: Brush, skin: string): string {
  const gold = '#e6b85e'
  const hair = b.pick(hairs)
  const cloth = b.across('#8f1420', '#d2323a', '#b81f2b', '#8a1320')
  // This is the fill for the hair of both figures, not a headdress; hers is made of the gold
  // strokes at the end of her drawing.
  const crown = b.ball(lighter(hair, 0.3), hair, darker(hair, 0.3))
  // Eight hooks go from radius 9 to 26, inside the ring of 32. Turning the control point 0.9
  // radians ahead bends them all the same way, like a whirl.
  const round = times(8, (index) => {
    const angle = (index * Math.PI) / 4
    return svg`M${Math.cos(angle) * 9} ${Math.sin(angle) * 9}q${Math.cos(angle + 0.9) * 16} ${Math.sin(angle + 0.9) * 16} ${Math.cos(angle) * 17} ${Math.sin(angle) * 17}`
  })
  // Made once as a shape and stamped on both robes, at 0.84 of its size on hers.
  const emblem = b.shape(
    svg`<g fill="none" stroke="${gold}" stroke-width="4" stroke-linecap="round"><circle r="32"/><circle r="7"/><path stroke-width="3.5" d="${round}M-54 62q9-14 18 0t18 0t18 0t18 0t18 0t18 0M-50 74q9-14 18 0t18 0t18 0t18 0t18 0"/></g>`,
  )
  // The hair has the same outline as in groom, so a change to the head there has to be repeated
  // here. The wide sleeves belong to the robe's own path and reach out to 112 on either side.
  const him = svg`<path fill="#1d1920" d="M-44-8h34v12h-40zM10-8h34l6 12H10z"/><path fill="${b.across('#3a1520', '#5c1a26', '#2f1019')}" d="M-58-170L-54-4H54L58-170z"/><path fill="${cloth}" d="M-16-352C-50-342-66-336-74-316C-96-280-108-220-112-176L-72-164L-62-240L-62-120Q0-108 62-120V-240L72-164L112-176C108-220 96-280 74-316C66-336 50-342 16-352z"/><path d="M-112-180L-73-168M112-180L73-168M-62-126Q0-114 62-126" stroke="${gold}" stroke-width="7"/>${b.stamp(emblem, 0, -248)}<path fill="${darker(skin, 0.08)}" d="M-14-384h28l2 34h-32z"/><path fill="${gold}" d="M-18-358Q0-348 18-358V-348Q0-338-18-348z"/><path fill="${crown}" d="M-25-394C-30-428-14-436 2-436C20-436 30-424 25-394C24-382 20-376 16-372Q0-366-16-372C-20-376-24-382-25-394z"/>`
  // The hair has the same outline as in bride. The red beads are paths of length 0 (h0), which
  // show up as dots only because of their round caps; with another cap they would disappear.
  const her = svg`<path fill="${cloth}" d="M-46-190C-66-120-84-50-100 2Q0 26 100 2C84-50 66-120 46-190z"/><path d="${times(7, (index) => svg`M${-36 + index * 12}-180L${-78 + index * 26} 8`)}" stroke="#6d0b16" stroke-opacity=".5" stroke-width="3"/><path d="M-92-24Q0 0 92-24M-96-10Q0 14 96-10" stroke="${gold}" stroke-width="5" fill="none"/><path fill="${cloth}" d="M-14-324C-40-316-54-310-62-294C-84-260-98-212-104-170L-66-158L-52-228L-54-160Q0-148 54-160L52-228L66-158L104-170C98-212 84-260 62-294C54-310 40-316 14-324z"/><path d="M-104-174L-67-162M104-174L67-162M-54-166Q0-154 54-166" stroke="${gold}" stroke-width="7"/>${b.stamp(emblem, 0, -252, 0.84)}<path fill="${darker(skin, 0.05)}" d="M-11-346h22l2 26h-26z"/><path fill="${crown}" d="M-24-366C-26-404 26-404 24-366C24-350 16-338 0-338S-24-350-24-366z"/><circle cy="-352" r="19" fill="${crown}"/><path d="M-30-384Q0-412 30-384M-34-376v34M34-376v34M-24-388v-8M0-398v-10M24-388v-8" stroke="${gold}" stroke-width="5" stroke-linecap="round" fill="none"/><path d="M-34-336h0M34-336h0M0-372h0" stroke="#e8443c" stroke-width="9" stroke-linecap="round"/>`
  // The two stand 176 apart, yet his sleeve reaches left to -24 and hers right to 16. She is
  // painted second, so her sleeve lies over his.
  return svg`<g transform="translate(88 0)">${him}</g><g transform="translate(-88 6)">${her}</g>`
}

/**
 * Foot is the y of the ground under the couple and scale works around that point, so the figures
 * grow upwards. With scale 1.22 and foot 735 the groom's hair, 436 high, ends near y 203.
 */
function pair(b: Brush, scale: number, foot: number, red = false): string {
  const { ink } = b.palette
  const skin = b.pick(['#f3cfb6', '#eec3a6', '#f6d8c2'])
  const suit = b.pick(['#2c2b3a', mix(ink, '#20202c', 0.5), '#4a5268', '#7a6c62'])
  const white = b.pick(['#fffdfa', '#fbf3ea'])
  // The group is opened and closed by separate entries, so whatever is put between them is scaled
  // too. The bride's inner arm is added after her veil to lie in front of it. It ends at x 54 - 62
  // = -8, and the groom's hand is at -72 + 66 = -6, so they seem to hold hands. She wears the veil
  // when b.chance() is below 0.75.
  return [
    svg`<g transform="translate(400 ${foot}) scale(${scale})">`,
    shadow(b, 0, 4, 240, 18),
    red
      ? robed(b, skin)
      : svg`<g transform="translate(66 0)">${groom(b, suit, skin)}</g><g transform="translate(-62 6)">${bride(b, white, skin, b.chance() < 0.75)}<path d="M42-298C54-268 56-226 54-178" stroke="${skin}" stroke-width="13" stroke-linecap="round" fill="none"/></g>`,
    '</g>',
  ].join('')
}

/** Two faces turned to each other before the sinking sun. */
function faces(b: Brush): string {
  const { ink, accent } = b.palette
  const dark = mix(ink, '#1c1420', 0.6)
  // One gradient, a little warmer at the top, fills both heads so that they read as silhouettes
  // against the light.
  const fill = b.down(mix(dark, accent, 0.3), dark)
  // He looks to the right and she to the left. Both outlines run down to y 800, where the hedges
  // cover the cut edge.
  const man =
    'M-260 800C-250 640-190 590-96 556C-66 544-62 520-66 488C-112 440-132 366-112 300C-92 236-28 194 40 204C84 194 134 196 146 224C138 242 126 248 122 268C130 280 130 300 128 318C128 332 134 342 146 364C150 374 142 380 134 382C136 392 140 396 136 404C138 410 136 414 133 418C136 430 132 444 118 448C96 454 70 452 52 462C44 490 50 520 66 546C110 580 120 640 124 800z'
  const woman =
    'M250 800C236 670 190 620 118 590C82 576 70 556 66 520C64 504 70 486 82 470C96 476 112 474 126 468C150 496 196 476 190 438C186 420 176 412 164 410C176 350 158 284 100 262C50 246-8 262-24 304C-30 322-30 336-30 350C-32 362-42 374-50 386C-54 394-48 398-42 400C-44 408-48 412-44 420C-46 426-44 430-40 432C-42 446-36 460-20 462C0 464 16 464 26 474C32 500 24 540 8 570C-30 610-46 680-50 800z'
  // Each head is first tilted around 0/560, near the neck, and then moved. The tips of the noses
  // land at about 376/399 and 412/400, which leaves a gap of some 36 units; a small change to
  // either transform can close it or set the faces at different heights.
  return [
    coast(b, 770),
    svg`<g transform="translate(222 40) scale(.95) rotate(5 0 560)"><path fill="${fill}" d="${man}"/></g>`,
    svg`<g transform="translate(474 10) rotate(-4 0 560)"><path fill="${fill}" d="${woman}"/><path fill="${b.down('#ffffffaa', '#ffffff22')}" d="M112 268C190 300 236 420 262 800H150C176 640 190 420 112 268z"/></g>`,
    hedge(
      b,
      [
        [b.left, 770],
        [330, 800],
      ],
      130,
    ),
    hedge(
      b,
      [
        [500, 800],
        [b.right + 60, 760],
      ],
      130,
    ),
  ].join('')
}

/** Red curtains and the sign of double joy. */
function home(b: Brush): string {
  const gold = '#e6b85e'
  const folds = b.across('#7d101b', '#c3242f', '#8d1420')
  // The curtain panels are 81 wide but 80 apart, so no line of background shows between them, and
  // rounding up covers the full width. They end at 640, where the floor begins. The carpet widens
  // from 320 to 560 units towards the viewer around x 400, the middle of the couple.
  return [
    b.ground('#a51a25'),
    ...times(
      Math.ceil(b.width / 80),
      (index) => svg`<path fill="${folds}" d="M${b.left + index * 80} 0h81v640h-81z"/>`,
    ),
    shine(b, 400, 300, 420, '#ffcf8a', 0.7),
    svg`<circle cx="400" cy="290" r="226" fill="${b.ball('#f9dc9a', '#dfa84c')}"/><circle cx="400" cy="290" r="208" fill="none" stroke="#a5141f" stroke-width="5"/><text x="400" y="392" font-size="290" font-weight="700" font-family="'Songti SC','Noto Serif CJK SC',serif" text-anchor="middle" fill="#b01c27">囍</text>`,
    b.ground(b.down('#d8b184', '#a9744a'), 640, 160),
    svg`<path fill="${b.down('#c22a34', '#8f1420')}" d="M240 640H560L680 800H120z"/><path d="M240 640L120 800M560 640L680 800" stroke="${gold}" stroke-width="8"/>`,
    hedge(
      b,
      [
        [b.left, 650],
        [b.left + 130, 660],
      ],
      110,
    ),
    hedge(
      b,
      [
        [b.right - 130, 660],
        [b.right, 650],
      ],
      110,
    ),
  ].join('')
}

export function couples(b: Brush): string {
  const { gold, blooms } = b.palette
  // The scenes are functions and the call at the end runs just the chosen one. In the garden,
  // flowers cover the first 12 points of the arch, and a short hedge marks its right foot at 400 +
  // 235 = 635. They are painted before the couple, who therefore stand in front.
  return b.scene({
    beach: () => coast(b, 600) + pair(b, 1.22, 735),
    garden: () =>
      [
        garden(b, 560),
        svg`<path d="${archLine(400, 690, 235, 610)}" fill="none" stroke="${gold}" stroke-width="9"/>`,
        hedge(b, archPoints(400, 690, 235, 610).slice(0, 12), 96),
        hedge(
          b,
          [
            [635, 690],
            [640, 610],
          ],
          96,
        ),
        pair(b, 1.12, 740),
        sparkles(b, 30, [b.left, 60, b.right, 780], blooms[0][1], 8),
      ].join(''),
    // The two bunches are placed from b.left and b.right, so they stay in the corners when the
    // picture is wider, and they are painted over the couple.
    lake: () =>
      lake(b, 600) +
      pair(b, 1.2, 735) +
      b.stamp(posies(b)[0], b.left + 80, 760, 2) +
      b.stamp(posies(b)[1], b.right - 70, 770, 2.2),
    // True swaps groom and bride for the robed figures; the suit, dress and veil play no part
    // here.
    robes: () => home(b) + pair(b, 1.2, 745, true),
    faces: () => faces(b),
  })()
}
