import { expect, test } from 'vitest'
import { registry } from '../src/pages'
import { visit } from './browser'

test('every registered page opens by its address, under a title and without an error', async () => {
  const page = await visit('/', { as: '13800000001' })
  const problems: string[] = []
  let route = ''
  const note = (problem: string) => problems.push(`${route}: ${problem}`)
  page.on('pageerror', (error) => note(error.message))
  page.on('console', (message) => {
    // A page opened without the id that it needs is refused by the platform, and says so.
    if (message.type() === 'error' && !message.text().includes('Failed to load resource'))
      note(message.text())
  })
  for (const { path, window } of registry.pages) {
    route = path
    await page.goto(path)
    const drawn = page.locator('.page:visible .page-content > *').first()
    await drawn.waitFor({ state: 'attached', timeout: 5000 }).catch(() => note('stays empty'))
    const hasBar = !window.navigationStyle && window.titleNView !== false
    const bar = page.locator(`[data-page="${path}"] .nav-title`)
    if (
      hasBar &&
      window.navigationBarTitleText &&
      (await bar.count()) &&
      !(await bar.textContent())
    )
      note('has no title')
  }
  expect(problems).toEqual([])
}, 300_000)
