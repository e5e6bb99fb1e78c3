import { defineConfig, presetIcons, presetWind3, type Rule } from 'unocss'
import { resolveRpx } from './scripts/rpx'
import { themeList } from './src/utils/themes'

const themeColors = Object.fromEntries(themeList.map(({ name, color }) => [name, color]))

/** The six text sizes, in rpx. */
const textSizes = { tiny: 20, small: 24, body: 28, large: 32, title: 36, figure: 48 }

export default defineConfig({
  presets: [
    // By default, every element would get fifty CSS variables, which slows down the style
    // calculation.
    presetWind3({ preflight: 'on-demand' }),
    presetIcons({
      extraProperties: { display: 'inline-block', 'vertical-align': '-0.125em' },
      // The icons' style sheet loads last, so a colour in it would override every `text-accent`.
      processor: (css) => {
        delete css.color
      },
    }),
  ],
  theme: {
    colors: {
      ...themeColors,
      /** the current theme's colour */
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
    // Small white text is readable on this darker accent, but not on `bg-accent` in every theme.
    [
      'bg-accent-deep',
      { background: 'linear-gradient(rgba(0,0,0,.15),rgba(0,0,0,.15)) rgb(var(--accent-rgb))' },
    ],
    // Rows of a long list are laid out only near the screen. Until then they have this height in
    // rpx. Browsers that cannot remember the real height are excluded, because the list would jump.
    [
      /^lazy-layout-(\d+)$/,
      ([, height], { symbols }) => ({
        [symbols.parent]: '@supports (contain-intrinsic-height: auto 1px)',
        'content-visibility': 'auto',
        'contain-intrinsic-height': `auto ${height}rpx`,
      }),
    ],
    // The positions of floating buttons at the right edge, counted from the bottom. The first one
    // stays clear of a page's footer.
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
  // Themes are named by server data and stored settings, so their classes appear in no template.
  safelist: themeList.flatMap(({ name }) => [`bg-${name}`, `text-${name}`]),
  // Safari 14 does not support `gap` between flex items. Use `space-x-` and margins.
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
