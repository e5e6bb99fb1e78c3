import type { Page } from 'playwright-core'
import { samplePlan } from '../../platform/areas/bookings/samples'
import { type Bench, printEach, repeat, view, visits } from '../measure'

const LIST = 'staff/apply/plan/location'
const ALL = 'staff/apply/plan/all_index'
const STAFF = { as: '13800000004' }

/** Milliseconds from a tap until the frame that draws the response to its request. */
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
          // The page shows that it is loading before any response can have come.
          setTimeout(look)
        }),
      view(LIST),
    )

/** Opens a list from the staff workspace, as its users do. */
async function openFromMenu(page: Page, title: string, list: string) {
  await page.goto('/pages/staff/index')
  return visits(page, `text=${title}`, view(list, 'article'))
}

async function useBook(page: Page) {
  const opening = await openFromMenu(page, '宴会预定', LIST)
  await page.click('text=宴会预定')
  await page.waitForSelector(view(LIST, 'article'))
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
  return { ...opening, 'another month': month, 'the next page': paging, searching: search }
}

/** One hall's book, fully booked from today back: first for some weeks, then for seven years. */
export default async ({ db, onBothPhones }: Bench) => {
  for (const count of [50, 5000]) {
    db.plans = Array.from({ length: count }, (_, at) =>
      samplePlan(db.books[0], -(at >> 1), at % 2 ? '晚宴' : '午宴', at),
    )
    const book = await onBothPhones(STAFF, ({ page }) => useBook(page))
    printEach(`A book of ${count.toLocaleString('en')} bookings`, book)
  }
  const all = await onBothPhones(STAFF, ({ page }) => openFromMenu(page, '全部档期', ALL))
  printEach('The list of all bookings', all)
}
