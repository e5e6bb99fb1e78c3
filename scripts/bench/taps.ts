import { type Bench, print, repeat, tap, view } from '../measure'

const CARD = view('product/list', '.product-card')
const TAPS = [
  ['Tap to the opened product page', CARD, view('product/product', '.page-content > *')],
  [
    'Tap to the open option picker with its data',
    `${CARD} .i-tabler-shopping-cart-plus`,
    '[data-part="picker"]',
  ],
]

/** Opens something and closes it again; the first time, which loads its script, is not counted. */
export default async ({ onBothPhones }: Bench) => {
  for (const [what, from, to] of TAPS) {
    const times = await onBothPhones({}, async ({ page }) => {
      await page.goto('/pages/product/list')
      const open = async () => {
        await page.locator(from).first().click({ trial: true })
        const time = await tap(page, from, to)
        await page.goBack()
        await page.waitForSelector(to, { state: 'hidden' })
        return time
      }
      await open()
      return repeat(7, open)
    })
    print(what, 'ms', times)
  }
}
