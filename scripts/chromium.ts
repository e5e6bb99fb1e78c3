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

/** Ubuntu's package holds only a stub, and a download may lack its libraries: neither starts. */
const starts = (file?: string) =>
  !!file &&
  (process.platform === 'win32' ? existsSync(file) : spawnSync(file, ['--version']).status === 0)

const installed = () =>
  ['chromium', 'chromium-browser', 'google-chrome'].map(onPath).find(starts) ??
  [chromium.executablePath()].find(starts)

/** Runs a command that nobody is there to answer; true when it went well. */
const run = (...[command, ...words]: string[]) =>
  spawnSync(command, words, { stdio: ['ignore', 'inherit', 'inherit'] }).status === 0

/** What stands before a command that needs root; nothing where a password would be asked for. */
function asRoot(): string[] | undefined {
  if (process.getuid?.() === 0) return []
  if (spawnSync('sudo', ['-n', 'true']).status === 0) return ['sudo', '-n']
}

function installByApt() {
  const root = onPath('apt-get') && asRoot()
  if (!root) return
  console.log('No Chromium found: installing it with apt')
  const apt = [...root, 'env', 'DEBIAN_FRONTEND=noninteractive', 'apt-get', '-qq']
  // One source that cannot be reached fails the update, though the others may serve.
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

/** The browser that journeys and measurements run in; a machine that has none gets one. */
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
