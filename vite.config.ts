import { existsSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import UnoCSS from 'unocss/vite'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import app from './package.json' with { type: 'json' }
import { localPlatform } from './platform/vite.ts'
import { appLinks } from './scripts/app-links.ts'
import { declareComponents, ownComponent } from './scripts/components.ts'
import { homeOutline } from './scripts/home-outline.ts'
import { iconFont } from './scripts/icon-font.ts'
import { iconModules } from './scripts/icon-modules.ts'
import { withoutSettings } from './scripts/local-build.ts'
import { ownKeys } from './scripts/own-keys.ts'
import { plainStart } from './scripts/plain-start.ts'
import { rpx } from './scripts/rpx.ts'

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url))
const port = Number(process.env.PORT) || 5173

declareComponents()

/**
 * The first screen has no form. Marking these modules as free of side effects keeps the index of
 * `composables/` from adding them to the first script. They load with the pages that use them.
 */
const formComposables =
  /composables[\\/](clashes|use(Deletion|Draft|EditForm|FormSettings|Pictures|ResendGuard|Saving))\.ts$/

export default defineConfig({
  ...(process.env.VITEST && withoutSettings()),
  resolve: { alias: { '@': at('./src'), '@platform': at('./platform') } },
  plugins: [
    vue({
      features: { optionsAPI: false },
      template: { compilerOptions: { nodeTransforms: [ownKeys] } },
    }),
    UnoCSS({ inspector: false }),
    Components({ dirs: [], resolvers: [VantResolver(), ownComponent], dts: false }),
    iconModules(),
    appLinks(),
    homeOutline(),
    plainStart(),
    localPlatform(),
  ],
  // Bundle the dependencies of later pages at startup. Vite would otherwise reload the page each
  // time it finds a new one.
  optimizeDeps: {
    // The native projects contain built copies of index.html.
    entries: ['index.html'],
    include: [
      ...Object.keys(app.dependencies),
      'vant/es',
      ...readdirSync(at('./node_modules/vant/es'))
        .filter((name) => existsSync(at(`./node_modules/vant/es/${name}/style/index.mjs`)))
        .flatMap((name) => [
          `vant/es/${name}`,
          `vant/es/${name}/style`,
          `vant/es/${name}/style/index`,
        ]),
    ],
  },
  css: { postcss: { plugins: [iconFont(), rpx()] } },
  build: {
    target: ['chrome87', 'safari14'],
    chunkSizeWarningLimit: 800,
    // The libraries' licences ask for their texts. Android packs no file whose name begins with a dot.
    license: { fileName: 'licenses.md' },
    rolldownOptions: {
      // The home tab is imported dynamically like every page, but is also part of the first script.
      checks: { ineffectiveDynamicImport: false, pluginTimings: false },
      // Writes each endpoint where it is used. The first screen would otherwise load whole catalogues.
      optimization: { inlineConst: { mode: 'all' } },
      treeshake: { moduleSideEffects: [{ test: formComposables, sideEffects: false }] },
    },
  },
  server: { port },
  preview: { port },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'pages',
          environment: 'happy-dom',
          setupFiles: ['./tests/setup.ts'],
          include: ['tests/**/*.test.ts'],
          testTimeout: 60_000,
          // Loading the control library's 600 modules again for each test file is slow, so use its
          // bundle.
          alias: [
            { find: /^vant\/es\/.+\/style.*/, replacement: 'vant/lib/style/base.css' },
            { find: /^vant(\/es.*)?$/, replacement: 'vant/lib/vant.cjs.js' },
          ],
        },
      },
      {
        extends: true,
        test: {
          name: 'journeys',
          environment: 'node',
          globalSetup: ['./e2e/setup.ts'],
          include: ['e2e/**/*.test.ts'],
          testTimeout: 60_000,
          expect: { poll: { timeout: 15_000 } },
        },
      },
    ],
  },
})
