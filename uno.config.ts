import { defineConfig, presetIcons, presetWind3, type Rule } from 'unocss'
import { resolveRpx } from './scripts/rpx'
import { themeList } from './src/utils/themes'

const themeColors = Object.fromEntries(themeList.map(({ name, color }) => [name, color]))

/** The six sizes of text, in rpx. */
const textSizes = { tiny: 20, small: 24, body: 28, large: 32, title: 36, figure: 48 }

export default defineConfig({
  presets: [
    // Every element would carry fifty variables, and its style take that much longer to compute.
    presetWind3({ preflight: 'on-demand' }),
    presetIcons({
      extraProperties: { display: 'inline-block', 'vertical-align': '-0.125em' },
      // The icons' sheet arrives last: what it set here would outweigh every `text-accent`.
      processor: (css) => {
        delete css.color
      },
    }),
  ],
  theme: {
    colors: {
      ...themeColors,
      /** the applied theme's colour */
      accent: 'rgba(var(--accent-rgb),%alpha)',
      ink: '#303133',
      soft: '#55575c',
      note: '#6b6e76',
      faint: '#c0c4cc',
      line: '#ebeef5',
      page: '#f8f6fc',
      success: '#17784a',
      warning: '#a85400',
      danger: '#c62f35',
    },
  },
  rules: [
    ...Object.entries(textSizes).map(
      ([name, size]): Rule => [`text-${name}`, { 'font-size': `${size}rpx` }],
    ),
    [/^icon-(\d+)$/, ([, size]) => ({ 'font-size': `${size}rpx` })],
    // White small print is readable on this darker accent, but not on `bg-accent` in every theme.
    [
      'bg-accent-deep',
      { background: 'linear-gradient(rgba(0,0,0,.15),rgba(0,0,0,.15)) rgb(var(--accent-rgb))' },
    ],
    // A row of a long list is laid out only near the screen; until then it is this many rpx high.
    // Browsers that cannot remember its real height would make the list jump, and are left out.
    [
      /^lazy-layout-(\d+)$/,
      ([, height], { symbols }) => ({
        [symbols.parent]: '@supports (contain-intrinsic-height: auto 1px)',
        'content-visibility': 'auto',
        'contain-intrinsic-height': `auto ${height}rpx`,
      }),
    ],
    // The places of what floats at the right edge, counted from below; the first clears a page's foot.
    [
      /^floating-([1-3])$/,
      ([, place]) => ({
        position: 'fixed',
        right: '24rpx',
        bottom: `calc(var(--floor) + ${32 + 112 * Number(place)}rpx)`,
        'z-index': 10,
      }),
    ],
  ],
  // Server data and stored settings name themes: their classes stand in no template.
  safelist: themeList.flatMap(({ name }) => [`bg-${name}`, `text-${name}`]),
  // Safari 14 has no gap between flex items: `space-x-` and margins serve there.
  blocklist: [/^(flex-)?gap-/, /^aspect-/, /^text-\d+r?px$/],
  shortcuts: {
    card: 'bg-white rounded-16rpx',
    'flex-center': 'flex items-center justify-center',
    'flex-between': 'flex items-center justify-between',
    'touch-area':
      'relative after:absolute after:left-1/2 after:top-1/2 after:h-full after:w-full after:min-h-44px after:min-w-44px after:content-empty after:translate--1/2',
    ellipsis: 'overflow-hidden text-ellipsis whitespace-nowrap',
  },
  postprocess: (util) => {
    for (const entry of util.entries)
      if (typeof entry[1] === 'string') entry[1] = resolveRpx(entry[1])
  },
  content: {
    pipeline: { include: [/\.(vue|ts)($|\?)/], exclude: [/node_modules/, /\/platform\//] },
  },
})
