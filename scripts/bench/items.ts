/*
 * Replaces the stock items with 3,000 numbered copies of the first, then times a search and a pick
 * and records the frames of scrolling, on both phones. The steps share one page, so their order
 * matters: the search leaves a single row and has to be cleared before the whole list can be
 * filled.
 */
import { type Bench, fillList, print, printFrames, scrollFrames, tap, view } from '../measure'

const on = (what: string) => view('store/category/select', what)
const SCROLLER = on('.page-scroller')

/** A storeroom of 3,000 items: searching it, and scrolling and picking once all are listed. */
export default async ({ db, onBothPhones }: Bench) => {
  const [sample] = db.stockItems
  db.stockItems = Array.from({ length: 3000 }, (_, at) => ({
    ...sample,
    id: at + 1,
    name: `${sample.name} ${at + 1}号`,
  }))

  const phones = await onBothPhones({ as: '13800000004' }, async ({ page }) => {
    const searchFor = (word: string) => page.fill(on('input[type=search]'), word)
    await page.goto('/pages/store/category/select?mchid=1')
    await page.waitForSelector(on('.item-row'))
    await searchFor('2999号')
    // `:only-of-type` matches once the list is down to one row. A plain `.item-row` would match
    // the rows that were there before the search.
    const search = await tap(page, on('[aria-label=搜索]'), on('.item-row:only-of-type'))

    await searchFor('')
    await page.click(on('[aria-label=搜索]'))
    await fillList(page, SCROLLER, '.item-row', 3000)
    const pick = await tap(page, on('[aria-label=增加]'), on('[aria-label=已选] b'))
    return { search, pick, frames: await scrollFrames(page, SCROLLER) }
  })
  print(
    'Searching 3,000 items',
    'ms',
    phones.map(({ search }) => search),
  )
  print(
    'Picking one of 3,000 listed items',
    'ms',
    phones.map(({ pick }) => pick),
  )
  printFrames(
    'Scrolling 3,000 items',
    phones.map(({ frames }) => frames),
  )
}
