import type { Page } from 'playwright-core'
import { samplePlan } from '../../platform/areas/bookings/samples'
import { type Bench, print, repeat, view } from '../measure'

const LIST = 'staff/apply/plan/location'

/** Milliseconds from a tap until the frame that draws the answer which it asks for. */
const answered = (page: Page, target: string) =>
  page
    .locator(target)
    .last()
    .evaluate(
      (element: HTMLElement, list) =>
        new Promise<number>((resolve) => {
          const start = performance.now()
          let wasAsked = false
          const look = () => {
            const isAsking = /加载中|正在加载/.test(document.querySelector(list)?.textContent ?? '')
            wasAsked ||= isAsking
            if (wasAsked && !isAsking)
              requestAnimationFrame(() => resolve(performance.now() - start))
            else requestAnimationFrame(look)
          }
          element.click()
          // The page says that it waits before any answer can have come.
          setTimeout(look)
        }),
      view(LIST),
    )

async function useBook(page: Page) {
  const opening = await repeat(3, async () => {
    await page.goto(`/pages/${LIST}?id=1`, { waitUntil: 'commit' })
    await page.waitForSelector(view(LIST, 'article'))
    return page.evaluate(() => performance.now())
  })
  const month = await repeat(3, async () => {
    await answered(page, '[aria-label="下个月"]')
    return answered(page, '[aria-label="上个月"]')
  })
  const paging = await repeat(3, async () => {
    await answered(page, 'text=查看所有')
    return answered(page, 'text=上拉加载更多')
  })
  const search = await repeat(3, async () => {
    await page.getByText('搜索', { exact: true }).click()
    await page.getByPlaceholder('客户,酒店').fill('锦绣')
    return answered(page, 'button:has-text("开始搜索")')
  })
  return { opening, 'another month': month, 'the next page': paging, searching: search }
}

/** One hall's book, fully booked from today back: first for some weeks, then for seven years. */
export default async ({ db, onBothPhones }: Bench) => {
  for (const count of [50, 5000]) {
    db.plans = Array.from({ length: count }, (_, at) =>
      samplePlan(db.books[0], -(at >> 1), at % 2 ? '晚宴' : '午宴', at),
    )
    const phones = await onBothPhones({ as: '13800000004' }, ({ page }) => useBook(page))
    for (const step of Object.keys(phones[0]) as (keyof (typeof phones)[0])[])
      print(
        `A book of ${count.toLocaleString('en')} bookings: ${step}`,
        'ms',
        phones.map((times) => times[step]),
      )
  }
}
