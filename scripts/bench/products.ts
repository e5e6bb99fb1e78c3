/*
 * Appends 1,000 sample products to those already there, fills the list on both phones up to 1,000
 * cards, and then prints the frames of scrolling it. Filling comes first, so its time is not part
 * of the figures.
 */
import { sampleProduct } from '../../platform/areas/products/samples'
import { type Bench, fillList, printFrames, scrollFrames, view } from '../measure'

const SCROLLER = view('product/list', '.page-scroller')

/** Scrolls a list from its top once it holds 1,000 products. */
export default async ({ db, onBothPhones }: Bench) => {
  db.products.push(...Array.from({ length: 1000 }, (_, index) => sampleProduct(index)))
  const frames = await onBothPhones({}, async ({ page }) => {
    await page.goto('/pages/product/list')
    await fillList(page, SCROLLER, '.product-card', 1000)
    return scrollFrames(page, SCROLLER)
  })
  printFrames('Scrolling 1,000 products', frames)
}
