// Draws the pictures that come from icon sets and fonts: the tabs' icons in each theme's colour, the
// emoji and the app icon. Run by hand after a change: npx tsx scripts/draw-icons.ts
// It needs pngquant, the font "Noto Color Emoji", and Chromium on PATH or in CHROMIUM_PATH.
import { execFileSync } from 'node:child_process'
import { mkdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { emojiTable } from '../src/utils/chat/emoji'
import { themeList } from '../src/utils/themes'
import { launch } from './chromium'

const { icons } = createRequire(import.meta.url)('@iconify-json/tabler/icons.json')
const tabs = [
  ['home', 'home'],
  ['cate', 'layout-grid'],
  ['discover', 'compass'],
  ['notify', 'message-circle'],
  ['my', 'user'],
]

const browser = await launch()
const page = await browser.newPage()
const drawn: string[] = []

async function draw(file: string, size: number, markup: string) {
  const path = join('public', file)
  mkdirSync(dirname(path), { recursive: true })
  await page.setViewportSize({ width: size, height: size })
  await page.setContent(
    `<style>body{margin:0}svg{display:block;width:100%;height:100%}</style>${markup}`,
  )
  await page.screenshot({ path, omitBackground: true })
  drawn.push(path)
}

const icon = (name: string, color: string) =>
  `<svg viewBox="1 1 22 22" color="${color}">${icons[name].body}</svg>`

for (const [i, [tab, name]] of tabs.entries()) {
  await draw(`static/tab-${tab}.png`, 96, icon(name, '#C0C4CC'))
  for (const { color, tabList } of themeList)
    await draw(tabList[i], 96, icon(`${name}-filled`, color))
}

for (const [i, entry] of emojiTable.entries()) {
  const style = "font:52px/64px 'Noto Color Emoji';text-align:center;white-space:nowrap"
  const character = entry.replace(/\p{Script=Han}/gu, '')
  await draw(`static/emoji/${i}.png`, 64, `<div style="${style}">${character}</div>`)
}

execFileSync('pngquant', ['64', '--force', '--ext', '.png', '--speed', '1', ...drawn])

// its gradient needs more than 64 colours
await draw('static/app-icon.png', 512, readFileSync('public/favicon.svg', 'utf8'))

await browser.close()
