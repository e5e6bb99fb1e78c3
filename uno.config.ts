import { defineConfig, presetIcons, presetWind3, type Rule } from 'unocss'
import { resolveRpx } from './scripts/rpx'
import { themeList } from './src/utils/themes'

const themeColors = Object.fromEntries(themeList.map(({ name, color }) => [name, color]))

/** The six sizes of text, in rpx. */
const textSizes = { tiny: 20, small: 24, body: 28, large: 32, title: 36, figure: 48 }

export default defineConfig({
  presets: [
    presetWind3(),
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
      soft: '#606266',
      note: '#909399',
      faint: '#c0c4cc',
      line: '#ebeef5',
      page: '#f8f6fc',
    },
  },
  rules: [
    ...Object.entries(textSizes).map(
      ([name, size]): Rule => [`text-${name}`, { 'font-size': `${size}rpx` }],
    ),
    [/^icon-(\d+)$/, ([, size]) => ({ 'font-size': `${size}rpx` })],
  ],
  // Server data and stored settings name themes: their classes stand in no template.
  safelist: themeList.flatMap(({ name }) => [`bg-${name}`, `text-${name}`]),
  // Safari 14 has no gap between flex items: `space-x-` and margins serve there.
  blocklist: [/^(flex-)?gap-/, /^aspect-/, /^text-\d+r?px$/],
  shortcuts: {
    card: 'bg-white rounded-16rpx',
    'flex-center': 'flex items-center justify-center',
    'flex-between': 'flex items-center justify-between',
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
