import { expect, test } from 'vitest'
import { registry } from '../src/pages'
import { visit } from './browser'

test('every registered page opens by its address, under a title and without an error', async () => {
  const waiting = [...registry.pages]
  const problems: string[] = []

  async function openThem() {
    const page = await visit('/', { as: '13800000001' })
    let route = ''
    const note = (problem: string) => problems.push(`${route}: ${problem}`)
    page.on('pageerror', (error) => note(error.message))
    page.on('console', (message) => {
      // A page opened without the id that it needs is refused by the platform, and says so.
      if (message.type() === 'error' && !message.text().includes('Failed to load resource'))
        note(message.text())
    })
    for (let next = waiting.shift(); next; next = waiting.shift()) {
      const { path, window } = next
      route = path
      await page.goto(path)
      const drawn = page.locator('.page:visible .page-content > *').first()
      await drawn.waitFor({ state: 'attached', timeout: 15_000 }).catch(() => note('stays empty'))
      const hasBar = !window.navigationStyle && window.titleNView !== false
      const bar = page.locator(`[data-page="${path}"] .nav-title`)
      if (
        hasBar &&
        window.navigationBarTitleText &&
        (await bar.count()) &&
        !(await bar.innerText())
      )
        note('has no title')
    }
  }

  await Promise.all(Array.from({ length: 4 }, openThem))
  expect(problems).toEqual([])
}, 600_000)
