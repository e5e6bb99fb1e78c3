import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { chromium } from 'playwright-core'
import { asRoot, installByApt, onPath, run } from './apt'

/** Ubuntu's package is only a stub, and a download may lack libraries, so the file is tried out. */
const starts = (file?: string) =>
  !!file &&
  (process.platform === 'win32' ? existsSync(file) : spawnSync(file, ['--version']).status === 0)

const installed = () =>
  ['chromium', 'chromium-browser', 'google-chrome'].map(onPath).find(starts) ??
  [chromium.executablePath()].find(starts)

function download() {
  console.log("No Chromium found: fetching Playwright's")
  const folder = dirname(createRequire(import.meta.url).resolve('playwright-core/package.json'))
  const playwright = [process.execPath, join(folder, 'cli.js')]
  if (!run(...playwright, 'install', '--no-shell', 'chromium') || installed()) return
  const root = asRoot()
  if (root) run(...root, ...playwright, 'install-deps', 'chromium')
}

/** Finds the Chromium for journeys and benchmarks, and installs one if there is none. */
export function findChromium(): string {
  let found = process.env.CHROMIUM_PATH || installed()
  const byApt = () => installByApt('Chromium', ['chromium', 'fonts-noto-cjk'])
  for (const install of [byApt, download]) {
    if (found) break
    install()
    found = installed()
  }
  if (found) return found
  throw new Error('Install Chromium (sudo apt-get install chromium) or name it in CHROMIUM_PATH')
}

/** Playwright hides scroll bars. That suits a phone, but a visitor with a mouse sees them. */
export const launch = ({ scrollBars = false } = {}) =>
  chromium.launch({
    executablePath: findChromium(),
    ignoreDefaultArgs: scrollBars ? ['--hide-scrollbars'] : [],
  })
