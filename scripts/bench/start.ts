/*
 * Loads the home page five times on both phones, reads three figures from the browser's own
 * performance entries, and prints the middle value of each, so that one slow run does not decide
 * the result.
 */
import { type Bench, middle, type Phone, print, view } from '../measure'

const FIGURES = {
  content: 'Start: first content',
  picture: 'Start: largest picture',
  blocked: 'Start: main thread blocked',
}
type Figures = Record<keyof typeof FIGURES, number>

async function start({ page }: Phone): Promise<Figures> {
  await page.goto('/', { waitUntil: 'networkidle' })
  await page.waitForSelector(view('index/index', '.van-swipe img'))
  return page.evaluate(() => {
    const entries = (type: string) => {
      // The callback can stay empty: `buffered` brings in entries from before the observer
      // existed, and `takeRecords` hands them over at once.
      const observer = new PerformanceObserver(() => {})
      observer.observe({ type, buffered: true })
      return observer.takeRecords()
    }
    const content = performance.getEntriesByName('first-contentful-paint')[0].startTime
    // A task blocks for as long as it lasts beyond 50 ms.
    const blocked = entries('longtask').reduce((sum, { duration }) => sum + duration - 50, 0)
    // The browser reports a new entry whenever a larger element is painted, so the last one
    // counts.
    return { content, picture: entries('largest-contentful-paint').pop()?.startTime ?? 0, blocked }
  })
}

/** The home page on a phone that has nothing of the app yet. */
export default async ({ onBothPhones }: Bench) => {
  const runs: Figures[][] = []
  for (let i = 0; i < 5; i++) runs.push(await onBothPhones({}, start))
  for (const name of Object.keys(FIGURES) as (keyof Figures)[]) {
    // `runs` is indexed by run, then phone, then figure, so this gathers one figure of one phone
    // across the five runs.
    const middleOn = (phone: number) => middle(runs.map((run) => run[phone][name]))
    print(FIGURES[name], 'ms', [middleOn(0), middleOn(1)])
  }
}
