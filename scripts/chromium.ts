import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { chromium } from 'playwright-core'

/** The browser that journeys and measurements run in: CHROMIUM_PATH, one on PATH, or a fresh one. */
export function findChromium(): string {
  const named = process.env.CHROMIUM_PATH
  if (named) return named
  const folders = (process.env.PATH ?? '').split(delimiter)
  for (const name of ['chromium', 'chromium-browser', 'google-chrome'])
    for (const folder of folders) if (existsSync(join(folder, name))) return join(folder, name)
  if (!existsSync(chromium.executablePath())) {
    console.log('No Chromium found: fetching one for the tests')
    spawnSync('npx', ['playwright-core', 'install', 'chromium'], { stdio: 'inherit' })
  }
  if (existsSync(chromium.executablePath())) return chromium.executablePath()
  throw new Error('The journeys need Chromium: install it or name it in CHROMIUM_PATH')
}

export const launch = () => chromium.launch({ executablePath: findChromium() })
