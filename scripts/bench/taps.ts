import { type Bench, printEach, view, visits } from '../measure'

const PRODUCT = view('product/product', '.page-content > *')
const TAPS = [
  ['Product page from a list', '/pages/product/list', '.product-card', PRODUCT],
  ['Product page from the home tab', '/', 'article:has-text("锦绣厅")', PRODUCT],
  [
    'Option picker with its data',
    '/pages/product/list',
    '.product-card .i-tabler-shopping-cart-plus',
    '[data-part="picker"]',
  ],
]

/** The time from a tap until what it opens is drawn. */
export default async ({ onBothPhones }: Bench) => {
  for (const [what, start, from, to] of TAPS) {
    const phones = await onBothPhones({}, async ({ page }) => {
      await page.goto(start, { waitUntil: 'networkidle' })
      // The home tab renders its lower blocks only near the screen.
      await page.mouse.move(180, 400)
      for (let turn = 0; turn < 50 && !(await page.locator(from).count()); turn++) {
        await page.mouse.wheel(0, 200)
        await page.waitForTimeout(200)
      }
      return visits(page, from, to)
    })
    printEach(what, phones)
  }
}
