/*
 * Opens a product from the list and goes back, over and over in one page, and prints the heap
 * after 5 rounds and again after 200 more. The first figure is the base against which the second
 * shows growth.
 */
import { type Bench, print, tap, view } from '../measure'

const CARD = view('product/list', '.product-card')

/** What stays in memory of a page that was opened and closed 200 times. */
export default ({ onPhone }: Bench) =>
  onPhone({}, async ({ page, devtools }) => {
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await page.goto('/pages/product/list')
    await page.waitForSelector(CARD)
    const usedAfter = async (times: number) => {
      for (let i = 0; i < times; i++) {
        await tap(page, CARD, view('product/product', '.page-content > *'))
        await page.goBack()
        await page.waitForSelector(view('product/product'), { state: 'detached' })
      }
      // Without a forced collection, garbage that is not yet freed would count as used.
      await devtools.send('HeapProfiler.collectGarbage')
      return (await devtools.send('Runtime.getHeapUsage')).usedSize / 1e6
    }
    print('Memory at first', 'MB', [await usedAfter(5)])
    print('Memory after 200 pages', 'MB', [await usedAfter(200)])
  })
