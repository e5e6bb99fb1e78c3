import { sampleProduct } from '../../platform/areas/products/samples'
import { type Bench, printFrames, scrollFrames, view } from '../measure'

const SCROLLER = view('product/list', '.page-scroller')

/** Scrolls a list from its top once it holds 1,000 products. */
export default async ({ db, onBothPhones }: Bench) => {
  db.products.push(...Array.from({ length: 1000 }, (_, index) => sampleProduct(index)))
  const frames = await onBothPhones({}, async ({ page }) => {
    await page.goto('/pages/product/list')
    await page.waitForFunction(
      (selector) => {
        const list = document.querySelector(selector)
        const isFull = document.querySelectorAll('.product-card').length >= 1000
        list?.scrollTo(0, isFull ? 0 : list.scrollHeight)
        return isFull
      },
      SCROLLER,
      { timeout: 300_000 },
    )
    return scrollFrames(page, SCROLLER)
  })
  printFrames('Scrolling 1,000 products', frames)
}
