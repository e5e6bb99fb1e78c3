import type { Browser, Page } from 'playwright-core'
import { afterAll, inject } from 'vitest'
import { launch } from '../scripts/chromium'
import { newVisitor, type VisitOptions } from '../scripts/visitor'

export { DESK, PHONE } from '../scripts/visitor'

const browsers: { phone?: Promise<Browser>; desktop?: Promise<Browser> } = {}
afterAll(async () => {
  for (const browser of Object.values(browsers)) await (await browser).close()
})

/** Opens a page of the app in a new browser, as a visitor or a signed-in member. */
export async function visit(route = '/', options: VisitOptions = {}): Promise<Page> {
  const kind = options.mouse ? 'desktop' : 'phone'
  browsers[kind] ??= launch({ scrollBars: options.mouse })
  const context = await newVisitor(await browsers[kind], inject('site'), options)
  const page = await context.newPage()
  // During a transition two pages are visible, and a locator could find elements of both.
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto(route)
  return page
}
