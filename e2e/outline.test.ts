/*
 * Compares the outline, which the home page shows before the app has started, with the page that
 * the app then draws. Requests for the app's code and for data are held back separately, so that
 * each stage stands still long enough to be measured.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { DESK, PHONE, visit } from './browser'

const APP = '**/assets/index-*.js'

/** Holds back the answers to some requests until the returned function is called. */
async function hold(page: Page, address: string) {
  let release = () => {}
  const released = new Promise<void>((resolve) => {
    release = resolve
  })
  // One promise serves all matching requests: once it is resolved, later ones pass without delay.
  await page.route(address, (route) => released.then(() => route.continue()))
  return release
}

/** The places and colours of the cards and tabs. */
const looks = (page: Page) =>
  page.$$eval('.app-window .card, .app-window .tab-item', (parts) =>
    parts.map((part) => [part.getBoundingClientRect().toJSON(), getComputedStyle(part).color]),
  )

test.each([{ size: PHONE }, { size: DESK, mouse: true }])(
  'the home tab appears where its outline was: %o',
  async (options) => {
    const page = await visit('/pages/set/set', options)
    // With another theme chosen, an outline that always used the default colours would be noticed.
    await page.getByText('选择主题').click()
    await page.getByText('海湖蓝').click()

    const loadApp = await hold(page, APP)
    const answer = await hold(page, '**/api/**')
    // The held script also delays the load event, for which goto would wait by default.
    await page.goto('/', { waitUntil: 'commit' })
    await page.locator('#outline').waitFor()
    const outline = await looks(page)
    // Two empty lists would be equal too, so the number is checked first.
    expect(outline).toHaveLength(10)

    loadApp()
    await page.getByLabel('全部分类').waitFor()
    expect(await looks(page)).toEqual(outline)
    answer()
    await page.getByText('立即领取').first().waitFor()
  },
)

test('no other page has an outline, and an app that cannot start leaves none', async () => {
  const page = await visit('/pages/set/set')
  await page.route(APP, (route) => route.abort())
  const outline = page.locator('#outline')
  await page.goto('/')
  expect(await outline.count()).toBe(0)
  // One that had been shown would have been removed here, too.
  await page.goto('/pages/category/category')
  expect([await outline.count(), await outline.isVisible()]).toEqual([1, false])
})
