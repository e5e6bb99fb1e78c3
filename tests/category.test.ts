/*
 * Follows a shopper through the category pages, from choosing a category, order or area to the
 * rows shown and on to checkout. Expected rows mostly come from platform.db, which some tests
 * change before opening a page. Choices made on the home page arrive through storage, so they are
 * written before the category tab is shown. The helpers read the rendered page afresh on each
 * call, so their results have to be kept if a later state is to be compared with them.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { productCateCustom } from '@/api/shop'
import { wholeCountry } from '@/features/area/areas'
import { loadPicker } from '@/features/product/useOptionSheet'
import { storage } from '@/kit'
import { $mRouter, readJson } from '@/utils'
import { open, page, settled } from './app'
import { faults, platform, respondWith } from './setup'

const member = '13800000001'
const tab = '/pages/category/category'

const shown = () => page.all('article h3').map((name) => name.textContent?.trim())
/**
 * Categories and buttons tell their state by different attributes, so both are collected, in page
 * order.
 */
const current = () => page.all('[aria-current="true"], [aria-pressed="true"]')
const marked = () => current().map((entry) => entry.textContent?.trim())
/**
 * The last button with this text, because the page may show the category's name further up, too.
 */
const button = (text: string) =>
  page
    .all('button')
    .filter((each) => each.textContent?.trim() === text)
    .pop() as HTMLElement

beforeAll(loadPicker)

// The second value is the category to tap first; the shop's all-cate page needs none.
test.each<[string, string?]>([
  [tab],
  ['/pages/category/all-cate', '婚宴酒店'],
  ['/pages/store/category/all-cate'],
  ['/pages/store/category/category?mchid=1', '全部'],
])('what is bought on %s reaches checkout with its merchant', async (route, cate) => {
  // Changed before the page opens, so that the layout it loads has products with a buy button.
  platform.db.storefront.cateLayouts.type2 = 'one_two_product'
  const product = platform.db.products.find(({ name }) => name === '宴会厅加时')
  await open(route, { as: member })
  if (cate) await page.tap(button(cate))
  const row = page.all('article').find((each) => each.textContent?.includes('宴会厅加时'))
  await page.tap(row?.querySelector('button') as Element)
  await page.tap('立即购买')
  expect(page.path).toBe('/pages/order/create/order')
  // toMatchObject allows further keys in the entry but not a second entry. The merchant has to be
  // 1 on the routes without mchid, too, so it comes from the goods and not from the address.
  expect(readJson(page.query?.data, [])).toMatchObject([
    { merchant_id: 1, item: { type: 'buy_now', data: { sku_id: product?.sku[0].id, num: 1 } } },
  ])
})

test('rows belong to the category and the order that were tapped last', async () => {
  await open(tab)
  const late = vi.fn((_: Response) => {})
  // Each held request hands its resolve to late, so calling late answers the request at a moment
  // the test chooses.
  const asked = vi.fn(() => new Promise<Response>((resolve) => late.mockImplementation(resolve)))
  faults.set('total_sales=asc', asked)
  button('销量').click()
  // Waits until the request is really on its way; before that, late has nothing to resolve and the
  // test would prove nothing.
  await vi.waitFor(() => expect(asked).toHaveBeenCalled())
  button('婚车租赁').click()
  await vi.waitFor(() => expect(shown()).toContain('奔驰E级 婚礼头车'))
  const cars = shown()
  // The answer for the earlier tap comes after the cars are shown and must not replace them.
  late(Response.json({ code: 200, message: '', data: [{ id: 1, name: '迟到的商品' }] }))
  await settled()
  expect(shown()).toEqual(cars)
  // The category below is marked although only its parent was tapped.
  expect(marked()).toEqual(['婚车租赁', '头车'])
})

test('taps on the order turn it round, and the end of the page brings the next rows', async () => {
  const [first] = platform.db.products
  const { price } = first.sku[0]
  const sku = [{ ...first.sku[0], status: 1 as const }]
  // Prices rise by one per hall, from 厅1 as the cheapest to 厅23 as the dearest. Two taps on the
  // price therefore put 厅23 first and leave 厅1 at index 22.
  platform.db.products = Array.from({ length: 23 }, (_, at) => ({
    ...first,
    id: at + 1,
    name: `厅${at + 1}`,
    sku: [{ ...sku[0], price: price + at }],
  }))
  await open(tab)
  await page.tap(button('价格'))
  await page.tap(button('价格'))
  expect(shown().slice(0, 2)).toEqual(['厅23', '厅22'])
  await page.scrollToEnd()
  await page.scrollToEnd()
  await page.scrollToEnd()
  // The exact count also shows that no row was loaded twice while scrolling.
  expect(shown()).toHaveLength(23)
  expect(shown()[22]).toBe('厅1')
})

test('a link to a category below opens the one that holds it', async () => {
  const cate = platform.db.productCates.find(({ title }) => title === '家宴套餐')
  // ccid names the lower category alone; the page has to find the parent that holds it and mark
  // both.
  await open(`/pages/store/category/category?mchid=1&ccid=${cate?.id}`)
  expect(marked()).toEqual(['宴席', '家宴套餐'])
  const ofCate = platform.db.products.filter(({ cate_id }) => cate_id === cate?.id)
  expect(shown()).toEqual(ofCate.map(({ name }) => name))
})

test('the tab follows what was chosen on the home page: a category, then another area', async () => {
  const cate = platform.db.productCates.find(({ title }) => title === '婚纱礼服')
  storage.set('indexToCateId', cate?.id)
  await open(tab)
  expect(marked()).toEqual(['婚纱礼服', '新娘礼服'])

  // Leaves the tab and returns to it instead of opening it anew, so the changed area has to be
  // noticed when the page is shown again.
  $mRouter.switchTab({ route: '/pages/index/index' })
  await settled()
  const nanjing = { city_id: 320100, city: '南京市', cityName: '南京市', select_type: 2 as const }
  storage.set('localLocationData', { ...wholeCountry(1), ...nanjing })
  $mRouter.switchTab({ route: tab })
  await settled()
  // A new area drops the category that came from the home page and starts again at the first one.
  expect(marked()).toEqual(['婚宴酒店', '宴会厅'])
  expect(shown()).not.toContain('望江厅 60桌全江景宴会厅')

  await page.tap(button('婚纱礼服'))
  expect(shown()).toEqual([])
  await page.tap('切换到全国看看')
  expect(shown()).toContain('望江厅 60桌全江景宴会厅')
})

test('an entry of the second level opens that category', async () => {
  const cate = platform.db.productCates.find(({ title }) => title === '新娘礼服')
  storage.set('indexToCateId', cate?.id)
  await open(tab)
  expect(marked()).toEqual(['婚纱礼服', '新娘礼服'])
})

// In the first case category 23 is in the list, but its layout shows no products; in the second,
// 901 is not in the list at all. Both have to end on the product list.
test.each([
  ['a category of a layout without products', 'one_cover', 23],
  ["a shop's own category", 'one_product', 901],
])('%s opens as a list of products', async (_, type, id) => {
  respondWith(productCateCustom, { config: { type }, list: [{ id: 23, title: '摄影摄像' }] })
  storage.set('indexToCateId', id)
  await open(tab)
  // Query values are strings, hence the conversion of the id.
  expect([page.path, page.query?.cate_id]).toEqual(['/pages/product/list', String(id)])
})

test('merchants nearby are those of the chosen city, also where the phone does not say where it is', async () => {
  await open('/pages/public/location/merchant')
  expect(page.text()).toContain('定位失败')
  // Without a position or a chosen city, merchants from everywhere are listed.
  expect(shown()).toHaveLength(platform.db.merchants.length)
  await page.tap('重新定位')
  await page.tap('南京市')
  const titles = platform.db.merchants.filter(({ city }) => city === '南京市').map((m) => m.title)
  expect(shown()).toEqual(titles)
})
