import type { AddressInfo } from 'node:net'
import type { Browser, CDPSession, Page } from 'playwright-core'
import { preview } from 'vite'
import { loadPlatform } from '../platform/vite'
import { LOCAL_BUILD } from './local-build'
import { newVisitor, type VisitOptions } from './visitor'

export interface Phone {
  page: Page
  devtools: CDPSession
}

export interface PhoneOptions extends VisitOptions {
  /** The factor by which the CPU is throttled. */
  slowdown?: number
}

/** Serves the built app with a fresh platform, whose `db` a measurement may fill as it likes. */
export async function openBench(browser: Browser) {
  const { servePlatform } = (await loadPlatform()).module
  let platform!: ReturnType<typeof servePlatform>
  const server = await preview({
    configFile: false,
    build: { outDir: LOCAL_BUILD },
    logLevel: 'warn',
    preview: { port: 0, host: '127.0.0.1' },
    plugins: [
      {
        name: 'bench-platform',
        configurePreviewServer({ httpServer, middlewares }) {
          platform = servePlatform(httpServer)
          middlewares.use((request, response, next) =>
            platform.serves(request.url) ? platform.answer(request, response) : next(),
          )
        },
      },
    ],
  })
  const site = `http://127.0.0.1:${(server.httpServer.address() as AddressInfo).port}`

  /** Runs `use` in a new browser context, with an empty cache. */
  async function onPhone<T>(options: PhoneOptions, use: (phone: Phone) => Promise<T>): Promise<T> {
    const context = await newVisitor(browser, site, options)
    // tsx wraps functions in a `__name` helper, including those that are sent to the page.
    await context.addInitScript('globalThis.__name = (each) => each')
    const page = await context.newPage()
    const devtools = await context.newCDPSession(page)
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: options.slowdown ?? 1 })
    return use({ page, devtools }).finally(() => context.close())
  }

  /** Runs `use` at normal speed and then four times slower, for the table's two columns. */
  const onBothPhones = async <T>(options: VisitOptions, use: (phone: Phone) => Promise<T>) => [
    await onPhone(options, use),
    await onPhone({ ...options, slowdown: 4 }, use),
  ]

  return { db: platform.db, onPhone, onBothPhones, close: () => server.close() }
}

export type Bench = Awaited<ReturnType<typeof openBench>>

/** A selector for something on the page `/pages/<route>`. */
export const view = (route: string, what = '') => `[data-page="/pages/${route}"] ${what}`

export const middle = (values: number[]) => [...values].sort((a, b) => a - b)[values.length >> 1]

/** The median of several runs. */
export async function repeat(times: number, measure: () => Promise<number>) {
  const values: number[] = []
  for (let i = 0; i < times; i++) values.push(await measure())
  return middle(values)
}

export function print(what: string, unit: string, values: number[]) {
  const figures = values.map((value) => value.toFixed(value < 100 ? 1 : 0).padStart(9)).join('')
  console.log(`${what.padEnd(56)}${figures} ${unit}`)
}

/** Prints one line for each figure that the phones have measured. */
export function printEach(what: string, phones: Record<string, number>[]) {
  for (const name of Object.keys(phones[0]))
    print(
      `${what}: ${name}`,
      'ms',
      phones.map((figures) => figures[name]),
    )
}

/** Milliseconds from a tap on `from` until the frame that draws `to`, a plain CSS selector. */
export const tap = (page: Page, from: string, to: string) =>
  page
    .locator(from)
    .first()
    .evaluate(
      (target: HTMLElement, to) =>
        new Promise<number>((resolve, reject) => {
          const start = performance.now()
          const look = () => {
            const drawn = document.querySelector<HTMLElement>(to)?.offsetHeight
            if (drawn) requestAnimationFrame(() => resolve(performance.now() - start))
            else if (performance.now() - start < 10_000) requestAnimationFrame(look)
            else reject(new Error(`The tap did not draw ${to}`))
          }
          target.click()
          look()
        }),
      to,
    )

/**
 * Opens something by a tap and closes it again. The first visit loads its script and builds its
 * icons. The second visit's figure is the median of the next seven.
 */
export async function visits(page: Page, from: string, to: string) {
  const visit = async () => {
    await page.locator(from).first().click({ trial: true })
    const time = await tap(page, from, to)
    await page.goBack()
    await page.waitForSelector(to, { state: 'hidden' })
    return time
  }
  await page.waitForLoadState('networkidle')
  return { 'first visit': await visit(), 'second visit': await repeat(7, visit) }
}

/** Scrolls by 400 px a frame, and returns the milliseconds between the frames. */
export const scrollFrames = (page: Page, scroller: string) =>
  page.$eval(
    scroller,
    (list) =>
      new Promise<number[]>((resolve) => {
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
  )

/** Prints the median and the 99th percentile of each phone's frame times. */
export function printFrames(what: string, phones: number[][]) {
  const slow = (times: number[]) => [...times].sort((a, b) => b - a)[Math.floor(times.length / 100)]
  print(`${what}: middle frame`, 'ms', phones.map(middle))
  print(`${what}: slowest of 100 frames`, 'ms', phones.map(slow))
}

/** Scrolls a list to its end until it holds `count` rows, and then back to its top. */
export const fillList = (page: Page, scroller: string, row: string, count: number) =>
  page.waitForFunction(
    (wanted) => {
      const list = document.querySelector(wanted.scroller)
      const isFull = document.querySelectorAll(wanted.row).length >= wanted.count
      list?.scrollTo(0, isFull ? 0 : list.scrollHeight)
      return isFull
    },
    { scroller, row, count },
    { timeout: 600_000 },
  )
