import type { Browser, Page } from 'playwright-core'
import { afterAll, inject } from 'vitest'
import { launch } from '../scripts/chromium'
import { newVisitor, type VisitOptions } from '../scripts/visitor'

export { DESK, PHONE } from '../scripts/visitor'

const browsers: { phone?: Promise<Browser>; desktop?: Promise<Browser> } = {}
afterAll(async () => {
  for (const browser of Object.values(browsers)) await (await browser).close()
})

/** A new visitor's browser, or a signed-in member's, on a page of the app. */
export async function visit(route = '/', options: VisitOptions = {}): Promise<Page> {
  const kind = options.mouse ? 'desktop' : 'phone'
  browsers[kind] ??= launch({ scrollBars: options.mouse })
  const context = await newVisitor(await browsers[kind], inject('site'), options)
  const page = await context.newPage()
  // A page that slides out would be found together with the one below it.
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto(route)
  return page
}
