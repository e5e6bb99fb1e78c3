import type { Page, Request } from 'playwright-core'
import { test, vi } from 'vitest'
import type { App } from 'vue'
import { registry } from '../src/pages'
import { visit } from './browser'

/** The member that each page is meant for, by the beginning of its path. The first match counts. */
const AUDIENCES: [who: string, mobile: string, paths: RegExp][] = [
  ["a shop's owner", '13800000003', /^\/pages\/merchant\//],
  ["a shop's staff", '13800000004', /^\/(pages|own)\/staff\//],
  ['a matchmaker', '13800000005', /^\/pages\/dating\//],
  ['a single', '13800000006', /^\/pages\/bedate\//],
  ['a promoter', '13800000007', /^\/pages\/distribution\//],
  ['a service provider', '13800000008', /^\/pages\/supplier\//],
  ['a shopper', '13800000001', /^/],
]
const audienceOf = (path: string) => AUDIENCES.find(([, , paths]) => paths.test(path))?.[1]

/** Texts that appear when a value is missing. */
const DEBRIS = /undefined|NaN|\[object Object\]|Invalid Date/

/** Milliseconds for which a busy machine may load a page's code. */
const PATIENCE = 60_000

/** Closes all pages and opens this one as a link would, without reloading the app. */
const reLaunch = (page: Page, route: string) =>
  page.evaluate((route) => {
    for (const old of document.querySelectorAll('.page')) old.setAttribute('data-old', '')
    const { __vue_app__: app } = document.querySelector('#app') as Element & { __vue_app__: App }
    app.config.globalProperties.$mRouter.reLaunch({ route })
  }, route)

/** Returns a function that waits until all requests for data and code have finished. */
function watchRequests(page: Page) {
  const running = new Set<Request>()
  page.on('request', (request) => {
    if (['xhr', 'fetch', 'script'].includes(request.resourceType())) running.add(request)
  })
  page.on('requestfinished', (request) => running.delete(request))
  page.on('requestfailed', (request) => running.delete(request))
  const nextFrame = () => page.evaluate(() => new Promise(requestAnimationFrame))
  return () =>
    vi.waitUntil(async () => !running.size && (await nextFrame()) && !running.size, {
      timeout: PATIENCE,
      interval: 10,
    })
}

test.concurrent.for(AUDIENCES)(
  'every page for %s opens under a title and without an error',
  { timeout: 300_000 },
  async ([, mobile], { expect }) => {
    const page = await visit('/', { as: mobile })
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await page.waitForSelector('.page-content > *')
    const answered = watchRequests(page)
    const problems: string[] = []
    let route = ''
    const note = (problem: string) => problems.push(`${route}: ${problem}`)
    page.on('pageerror', (error) => note(error.message))
    page.on('response', (answer) => answer.status() >= 500 && note(`${answer.url()} breaks`))
    page.on('console', (message) => {
      // A page opened without a required id gets an error response, which the browser logs. Ignore
      // that.
      if (message.type() === 'error' && !message.text().includes('Failed to load resource'))
        note(message.text())
    })

    for (const { path, window } of registry.pages) {
      if (audienceOf(path) !== mobile) continue
      route = path
      await reLaunch(page, path)
      const opened = page.locator('.page:not([data-old])').last()
      const drawn = opened.locator('.page-content > *').first()
      await drawn.waitFor({ state: 'attached', timeout: PATIENCE }).catch(() => note('stays empty'))
      await answered().catch(() => note('never stops asking'))

      const debris = DEBRIS.exec((await opened.allInnerTexts()).join())
      if (debris) note(`shows "${debris[0]}"`)
      const hasBar = !window.navigationStyle && window.titleNView !== false
      const titles = await page.locator(`[data-page="${path}"] .nav-title`).allTextContents()
      if (hasBar && window.navigationBarTitleText && titles.some((title) => !title.trim()))
        note('has no title')
    }
    expect(problems).toEqual([])
  },
)
