/** The light, middle and shaded colour of one flower. */
export type Bloom = readonly [light: string, middle: string, shade: string]

/** The matching colours of one event. */
export interface Palette {
  /** the lightest background */
  paper: string
  /** walls and fabrics */
  wall: string
  /**
   * ribbons, ties and other strong touches; the gift boxes compare against this exact string to
   * choose a ribbon
   */
  accent: string
  /** text and dark shadows */
  ink: string
  /**
   * metal, frames and lettering
   */
  gold: string
  /**
   * The order counts: the first bloom also colours the petals on the aisle and the flecks on the
   * lake's shore.
   */
  blooms: readonly [Bloom, Bloom, Bloom]
  /**
   * Uses the same order from light to shade as a flower, and tree crowns read it by position.
   */
  leaf: Bloom
}

/**
 * The blooms are shared between palettes, so changing one recolours several events; `ivory`
 * appears in six of the seven.
 */
const ivory: Bloom = ['#fffdf8', '#f6e7d4', '#cfb08c']
const blush: Bloom = ['#fff1ee', '#f7cfca', '#d98f92']
const rose: Bloom = ['#fbd3d3', '#e8969f', '#b35468']
const peach: Bloom = ['#fff0df', '#fbc7a2', '#dd8a66']
const coral: Bloom = ['#ffd0bd', '#f2906f', '#bd4f3f']
const lilac: Bloom = ['#f6eefc', '#d8c0e8', '#9a79b8']
const plum: Bloom = ['#e9c4dd', '#b9709f', '#773961']
const sky: Bloom = ['#f1f7fc', '#bcd3e8', '#7697bd']
const butter: Bloom = ['#fffbe6', '#fbe2a0', '#d9ab58']
const red: Bloom = ['#f7a194', '#d5323a', '#8c1220']

/**
 * The three greens are shared too: `sage` by three palettes, `olive` and `pine` by two each.
 */
const sage: Bloom = ['#c9d6bd', '#8fa888', '#56715a']
const olive: Bloom = ['#cbd0a0', '#8d9a62', '#55633c']
const pine: Bloom = ['#9dbfa6', '#4f8268', '#285443']

/**
 * In each entry `paper` is lighter than `wall`, and `ink` is the darkest of the five single
 * colours; night halls mix their walls from it.
 */
export const palettes: readonly Palette[] = [
  {
    paper: '#fdf4f0',
    wall: '#f1d8d1',
    accent: '#d98a94',
    ink: '#6d3f48',
    gold: '#d2a56b',
    blooms: [blush, ivory, rose],
    leaf: sage,
  },
  {
    paper: '#fbf6ec',
    wall: '#eadcc4',
    accent: '#c79a5f',
    ink: '#5f4630',
    gold: '#cfa45c',
    blooms: [ivory, peach, butter],
    leaf: olive,
  },
  {
    paper: '#f3f6fb',
    wall: '#cfdcea',
    accent: '#6f92bb',
    ink: '#33486a',
    gold: '#cbb07c',
    blooms: [sky, ivory, lilac],
    leaf: sage,
  },
  {
    paper: '#fdf0e6',
    wall: '#eec3a9',
    accent: '#c8323a',
    ink: '#7c1823',
    gold: '#dfae57',
    blooms: [red, coral, butter],
    leaf: pine,
  },
  {
    paper: '#f4f7ef',
    wall: '#d3dfca',
    accent: '#7d9c74',
    ink: '#37503f',
    gold: '#c9ab6a',
    blooms: [ivory, butter, blush],
    leaf: pine,
  },
  {
    paper: '#f8f3fc',
    wall: '#dfd0ec',
    accent: '#a07cc0',
    ink: '#4d3568',
    gold: '#d3b07a',
    blooms: [lilac, plum, ivory],
    leaf: sage,
  },
  {
    paper: '#fff4e9',
    wall: '#fad7bd',
    accent: '#e58a68',
    ink: '#7a4035',
    gold: '#dcab62',
    blooms: [peach, coral, ivory],
    leaf: olive,
  },
]
