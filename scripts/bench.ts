import type { AddressInfo } from 'node:net'
import { gzipSync } from 'node:zlib'
import type { CDPSession, Page } from 'playwright-core'
import { preview } from 'vite'
import { createPlatform } from '../platform'
import { sampleProduct } from '../platform/samples/products'
import { productList } from '../src/api/shop'
import { launch } from './chromium'

/** Measures the built app in Chromium, as a phone with a window of 375 x 812 sees it. */
const server = await preview({ preview: { port: 0, host: '127.0.0.1' }, logLevel: 'warn' })
const site = `http://127.0.0.1:${(server.httpServer.address() as AddressInfo).port}`
const browser = await launch()

const view = (route: string, what = '') => `[data-page="/pages/${route}"] ${what}`
const HOME_DATA = view('index/index', 'article, .van-swipe img')
const PRODUCT = '.product-card'

interface Phone {
  page: Page
  devtools: CDPSession
}

async function onPhone<T>(slowdown: number, use: (phone: Phone) => Promise<T>): Promise<T> {
  const context = await browser.newContext({ viewport: { width: 375, height: 812 }, baseURL: site })
  // The script's compiler names functions through this helper, also those that run in the page.
  await context.addInitScript('globalThis.__name = (each) => each')
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
  const result = await use({ page, devtools })
  await context.close()
  return result
}

const middle = (values: number[]) => [...values].sort((a, b) => a - b)[values.length >> 1]

async function repeat(times: number, measure: () => Promise<number>) {
  const values: number[] = []
  for (let i = 0; i < times; i++) values.push(await measure())
  return middle(values)
}

function print(what: string, unit: string, ...values: number[]) {
  const figures = values.map((value) => value.toFixed(value < 100 ? 1 : 0).padStart(8)).join('')
  console.log(`${what.padEnd(52)}${figures} ${unit}`)
}

/** Compressed bytes that the first screen loads. */
const firstScreen = () =>
  onPhone(1, async ({ page }) => {
    const bytes: Record<string, number> = { script: 0, stylesheet: 0 }
    const bodies: Promise<void>[] = []
    page.on('response', (response) => {
      const type = response.request().resourceType()
      if (!(type in bytes)) return
      const body = response.body().then((content) => {
        bytes[type] += gzipSync(content).length / 1000
      })
      bodies.push(body)
    })
    await page.goto('/')
    await page.waitForSelector(HOME_DATA)
    await page.waitForLoadState('networkidle')
    await Promise.all(bodies)
    return bytes
  })

/** From the navigation to the first data on the home page. */
const firstData = (slowdown: number) =>
  repeat(5, () =>
    onPhone(slowdown, async ({ page }) => {
      await page.goto('/', { waitUntil: 'commit' })
      await page.waitForSelector(HOME_DATA)
      return page.evaluate(() => performance.now())
    }),
  )

/** From a tap on `from` until the frame that draws `to`. */
const tap = (page: Page, from: string, to: string) =>
  page.evaluate(
    ([from, to]) =>
      new Promise<number>((resolve) => {
        const start = performance.now()
        const look = () => {
          const drawn = document.querySelector<HTMLElement>(to)?.offsetHeight
          if (drawn) requestAnimationFrame(() => resolve(performance.now() - start))
          else requestAnimationFrame(look)
        }
        document.querySelector<HTMLElement>(from)?.click()
        look()
      }),
    [from, to],
  )

/** Opens a page and closes it again; the first time, which loads its script, is not counted. */
const openProduct = (slowdown: number) =>
  onPhone(slowdown, async ({ page }) => {
    await page.goto('/pages/product/list')
    await page.waitForSelector(PRODUCT)
    const open = async () => {
      const time = await tap(page, PRODUCT, view('product/product', '.page-content > *'))
      await page.goBack()
      await page.waitForSelector(PRODUCT)
      await page.waitForLoadState('networkidle')
      return time
    }
    await open()
    return repeat(7, open)
  })

/** From a tap on a card's cart to the drawn option picker, its product's data included. */
const openPicker = (slowdown: number) =>
  onPhone(slowdown, async ({ page }) => {
    await page.goto('/pages/product/list')
    await page.waitForSelector(PRODUCT)
    const open = async () => {
      const time = await tap(
        page,
        `${PRODUCT} .i-tabler-shopping-cart-plus`,
        '[data-part="picker"]',
      )
      await page.goBack()
      await page.waitForSelector('[data-part="picker"]', { state: 'hidden' })
      return time
    }
    await open()
    return repeat(5, open)
  })

/** Times between frames while a list of 1,000 products is scrolled from end to end. */
const scroll = (slowdown: number) =>
  onPhone(slowdown, async ({ page }) => {
    const platform = createPlatform()
    platform.db.products.push(...Array.from({ length: 1000 }, (_, index) => sampleProduct(index)))
    const rows: unknown[] = []
    for (let asked = 1; rows.length < 1000; asked++) {
      const request = new Request(`${site}/api${productList}?page=${asked}`)
      rows.push(...(await (await platform.fetch(request)).json()).data)
    }
    const answer = { code: 200, message: '', data: rows.slice(0, 1000) }
    // The real platform serves photographs; the drawn samples take longer to paint than a list.
    await page.route('**/api/art/**', (route) =>
      route.fulfill({ path: 'public/static/app-icon.png' }),
    )
    await page.route(`**${productList}?*`, (route) => route.fulfill({ json: answer }))
    await page.goto('/pages/product/list')
    await page.waitForFunction(
      (selector) => document.querySelectorAll(selector).length >= 1000,
      PRODUCT,
    )
    return page.evaluate(
      (scroller) =>
        new Promise<number[]>((resolve) => {
          const list = document.querySelector(scroller) as HTMLElement
          const times: number[] = []
          let last = performance.now()
          const frame = (now: number) => {
            times.push(now - last)
            last = now
            list.scrollTop += 400
            if (times.length < 300) requestAnimationFrame(frame)
            else resolve(times.slice(1))
          }
          requestAnimationFrame(frame)
        }),
      view('product/list', '.page-scroller'),
    )
  })

/** Memory before and after a page was opened and closed 200 times. */
const memory = () =>
  onPhone(1, async ({ page, devtools }) => {
    await page.goto('/pages/product/list')
    await page.waitForSelector(PRODUCT)
    const used = async () => {
      await devtools.send('HeapProfiler.collectGarbage')
      return (await devtools.send('Runtime.getHeapUsage')).usedSize / 1e6
    }
    const openAndClose = async (times: number) => {
      for (let i = 0; i < times; i++) {
        await tap(page, PRODUCT, view('product/product', '.page-content > *'))
        await page.goBack()
        await page.waitForSelector(view('product/product'), { state: 'detached' })
      }
    }
    await openAndClose(5)
    const before = await used()
    await openAndClose(200)
    return [before, await used()]
  })

const { script, stylesheet } = await firstScreen()
print('First screen: script, style (gzip)', 'kB', script, stylesheet)
console.log(`${''.padEnd(52)}  normal  slow x4`)
print('Navigation to the first data', 'ms', await firstData(1), await firstData(4))
print('Tap to the opened product page', 'ms', await openProduct(1), await openProduct(4))
print('Tap to the open option picker with its data', 'ms', await openPicker(1), await openPicker(4))
const frames = [await scroll(1), await scroll(4)]
print('Scrolling 1,000 products: middle frame', 'ms', ...frames.map(middle))
print(
  'Scrolling 1,000 products: slowest of 100 frames',
  'ms',
  ...frames.map((times) => times.sort((a, b) => b - a)[Math.floor(times.length / 100)]),
)
print('Memory before and after 200 pages', 'MB', ...(await memory()))

await browser.close()
await server.close()
