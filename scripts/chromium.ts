import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { createRequire } from 'node:module'
import { delimiter, dirname, join } from 'node:path'
import { chromium } from 'playwright-core'

const onPath = (name: string) =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .map((folder) => join(folder, name))
    .find(existsSync)

/** Ubuntu's package is only a stub, and a download may lack libraries, so the file is tried out. */
const starts = (file?: string) =>
  !!file &&
  (process.platform === 'win32' ? existsSync(file) : spawnSync(file, ['--version']).status === 0)

const installed = () =>
  ['chromium', 'chromium-browser', 'google-chrome'].map(onPath).find(starts) ??
  [chromium.executablePath()].find(starts)

/** Runs a command without input, and returns whether it succeeded. */
const run = (...[command, ...words]: string[]) =>
  spawnSync(command, words, { stdio: ['ignore', 'inherit', 'inherit'] }).status === 0

/** The prefix for a command that needs root, or undefined if sudo would ask for a password. */
function asRoot(): string[] | undefined {
  if (process.getuid?.() === 0) return []
  if (spawnSync('sudo', ['-n', 'true']).status === 0) return ['sudo', '-n']
}

function installByApt() {
  const root = onPath('apt-get') && asRoot()
  if (!root) return
  console.log('No Chromium found: installing it with apt')
  const apt = [...root, 'env', 'DEBIAN_FRONTEND=noninteractive', 'apt-get', '-qq']
  // The result is ignored: one unreachable source fails the update, though the others may do.
  run(...apt, 'update')
  run(...apt, 'install', '-y', '--no-install-recommends', 'chromium', 'fonts-noto-cjk')
}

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
  for (const install of [installByApt, download]) {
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
