/*
 * Exercises product lists, the product page and its picker up to the point where checkout receives
 * an entry. Names read from the rendered cards are looked up in the platform's records, so order
 * and filters are checked against data that the cards do not show. Several tests change those
 * records or hold back a response before a page opens. Others work on the page stack directly, to
 * play the page that waits below a picker or to mount a component on its own.
 */
import dayjs from 'dayjs'
import { expect, test, vi } from 'vitest'
import { h, nextTick, reactive } from 'vue'
import { productDetail } from '@/api/shop'
import type { CheckoutEntry } from '@/features/product/checkout'
import ShopProducts from '@/features/shop/ShopProducts.vue'
import { readRoute, useStack } from '@/kit'
import { $mHelper, $mRouter, $mStore, readJson } from '@/utils'
import { signIn } from '../platform/areas/members/record'
import { open, page, settled } from './app'
import { productOf } from './samples'
import { faults, pending, platform, respondWith } from './setup'

const member = '13800000001'
/**
 * Cards are recognised by their name alone, so listed and lowest depend on productOf finding the
 * right record for that name.
 */
const names = () => page.all('.product-card h3').map((title) => title.textContent?.trim() ?? '')
const listed = () => names().map(productOf)
const lowest = (name: string) => Math.min(...productOf(name).sku.map(({ price }) => price))

test('filters add up, and each one starts the list anew', async () => {
  await open('/pages/product/list')
  await page.tap(page.all('[aria-label="单列显示"]')[0])
  await page.scrollToEnd()
  // A first load brings ten products, as the late-rows test shows, so twenty means that scrolling
  // added a second page.
  expect(names()).toHaveLength(20)

  await page.tap('热门')
  await page.tap('综合')
  await page.tap('价格升序')
  await page.tap('筛选')
  await page.type('最低价', '2000')
  await page.tap('确定')
  const prices = names().map(lowest)
  // Sorting or a lower bound would hold trivially for an empty list, so a few rows are required
  // first.
  expect(prices.length).toBeGreaterThan(2)
  // The copy matters: sort works in place, and sorting prices itself would compare the array with
  // itself.
  expect(prices).toEqual([...prices].sort((a, b) => a - b))
  expect(prices[0]).toBeGreaterThanOrEqual(2000)
  expect(listed().every(({ is_hot }) => is_hot)).toBe(true)

  await page.tap('商户')
  expect(names()).toHaveLength(0)
  expect(page.text()).toContain('良辰婚礼策划')
  // Shops cannot be sorted by sales, so the products come back, still in the price range.
  await page.tap('销量')
  expect(names().slice(0, 2)).toEqual(['锦绣良缘婚宴', '韩式内景婚纱照'])
})

test('rows of an earlier filter that come late are dropped', async () => {
  await open('/pages/product/list')
  let answer: ((response: Response) => void) | undefined
  // The request stays open until answer is called, which lets the test decide when the rows of the
  // first filter arrive.
  faults.set('is_hot=1', () => new Promise((resolve) => (answer = resolve)))
  // A plain click returns at once, so the test can go on while the first request is still held.
  const tap = (name: string) =>
    page
      .all('[aria-pressed]')
      .find((chip) => chip.textContent?.trim() === name)
      ?.click()
  tap('热门')
  await vi.waitFor(() => expect(answer).toBeDefined())
  tap('全部')
  await nextTick()
  // The second request gets its response first.
  await vi.waitFor(() => expect(pending()).toBe(1))
  const row = { id: 999, name: '迟到的商品', price: '1.00' }
  answer?.(Response.json({ code: 200, message: '', data: [row] }))
  await settled()
  expect(names()).toHaveLength(10)
  expect(names()).not.toContain('迟到的商品')
})

test('a picker gets the tapped product in front of those it has', async () => {
  await open('/pages/product/product?id=1')
  const productList = reactive([{ id: 7 }])
  const below = useStack().current.value
  // Gives the page below a list of its own to play the asking page. After the tap, product 2
  // stands before product 7 in it and the picker has closed.
  if (below) below.exposed.value = { productList }
  $mRouter.push({ route: '/pages/product/list', query: { source: 1 } })
  await settled()
  await page.tap('牡丹厅 中式宴会厅全场使用')
  expect(page.path).toBe('/pages/product/product')
  expect(below?.exposed.value).toMatchObject({ productList: [{ id: 2 }, { id: 7 }] })
})

/**
 * An SKU's data holds the id of the value it stands for: 12 is 大, so a choice known only by that
 * name must lead to the SKU at 25.00.
 */
const sizes = {
  sku: [
    { id: 1, data: 11, name: '小', price: '10.00', stock: 5 },
    { id: 2, data: 12, name: '大', price: '25.00', stock: 5 },
  ],
  base_attribute_format: [
    {
      title: '大小',
      value: [
        { base_spec_value_id: 11, title: '小' },
        { base_spec_value_id: 12, title: '大' },
      ],
    },
  ],
}
// Each row's fields are spread last over a plain product with one SKU at 10.00, so they replace
// its defaults. The footer and the picker must then agree on the expected text, which for the
// points product is a label and no amount.
test.each([
  ['no spec groups', {}, '10.00'],
  ['null for its pictures and its choice', { covers: null, sku_name: null }, '10.00'],
  ['a choice that only its name tells', { ...sizes, sku_name: '大' }, '25.00'],
  ['an unnamed points price', { point_exchange_type: '4' }, '积分兑换'],
])('page and picker name one price for a product with %s', async (_, fields, price) => {
  const sku = [{ id: 1, data: '', name: '', price: '10.00', stock: 5 }]
  respondWith(productDetail, { id: 1, name: '喜饼', price: '10.00', sku, ...fields })
  await open('/pages/product/product?id=1')
  expect(page.all('footer')[0].textContent).toContain(price)
  await page.tap('立即购买')
  await vi.waitFor(() => expect(page.all('[data-part="picker"]')[0].textContent).toContain(price))
})

test('a withdrawn product says so and leads on to others', async () => {
  const product = productOf('花好月圆婚宴')
  // Changes the platform's own record before the page opens, so the page meets the product as
  // already withdrawn.
  product.product_status = 0
  await open(`/pages/product/product?id=${product.id}`)
  expect(page.text()).toContain('该商品已下架')
  expect(page.text()).not.toContain('立即购买')
  await vi.waitFor(() => expect(names().length).toBeGreaterThan(0))
})

test('checkout gets what the page offered, whatever its names are made of', async () => {
  const product = productOf('锦绣良缘婚宴')
  // Space, ampersand, quotes, hash, plus and percent each have a meaning in a URL or in JSON. Any
  // missing or doubled encoding would change the label on its way to checkout.
  const label = '晚宴 & "夜场" #2 + 100%'
  platform.db.bookTimes[1].name = label
  platform.db.plans = []
  // The cheapest SKU is sold out, so the page selects the next one with its own price.
  product.sku[0].stock = 0
  await open(`/pages/product/product?id=${product.id}`, { as: member })
  expect(page.text()).toContain(`¥${product.sku[1].price.toFixed(2)}立即购买`)
  await page.tap('立即购买')
  await vi.waitFor(() => expect(page.text()).toContain('回到今天'))
  await settled()
  await page.tap(page.all('[aria-label="下个月"]')[0])
  // The 15th exists in each month, and a day in the next month is always ahead. From 31 January,
  // dayjs steps to the end of February and the format then yields 15 February.
  const day = dayjs().add(1, 'month').format('YYYY-MM-15')
  await page.tap(page.all(`[aria-label="${day}"]`)[0])
  await page.tap(label)
  await page.tap('立即购买')

  expect(page.path).toBe('/pages/order/create/order')
  // With unreadable data the fallback is an empty list, so entry is undefined and the next
  // assertion fails.
  const [entry] = readJson<CheckoutEntry[]>(page.query?.data, [])
  expect(entry).toMatchObject({
    merchant_id: product.merchant_id,
    item: { type: 'buy_now', data: { sku_id: product.sku[1].id, num: 1, plan: day, ampm: label } },
  })
  // The URL alone restores all of it.
  expect(readRoute(useStack().current.value?.route ?? '').query).toEqual(page.query)
})

test('the first promoter who led to a product is credited when a member has signed in', async () => {
  const [first, second] = platform.db.members.filter(({ mobile }) => mobile !== member)
  await open(`/pages/product/product?id=1&promo_code=${first.promo_code}`)
  await open(`/pages/product/product?id=1&promo_code=${second.promo_code}`)
  await open('/pages/product/product?id=2', { as: member })
  await open('/pages/product/product?id=3', { as: member })
  // The array must match in length, too: one visit is recorded although two codes were followed
  // and two more products were opened after the sign-in.
  expect(platform.db.promoterVisits).toMatchObject([
    { product_id: 1, promo_code: first.promo_code },
  ])
})

test("a shop's list holds its own products, in the order that was asked last", async () => {
  await open('/pages/product/priceinfo?id=1')
  const shop = { merchantId: 5, merchantInfo: { id: 5, title: '甜禾喜糖铺' } }
  const current = useStack().current.value
  // Replaces what the current page renders, so the shop's list is tested by itself within a real
  // stack entry.
  if (current) current.component.value = () => h(ShopProducts, shop)
  await settled()
  await page.tap(page.all('[aria-label="单列显示"]')[0])
  // Keeps the order before sorting. The price control goes through two sorted states, and the
  // third tap has to bring this order back.
  const own = names()
  expect(listed().every(({ merchant_id }) => merchant_id === 5)).toBe(true)

  await page.tap('价格')
  await page.tap('价格')
  expect(names()[0]).toBe('婚礼甜品台60人份')
  await page.tap('价格')
  expect(names()).toEqual(own)
})

// The list route takes no id and finds the product by its keyword, so both sources are called in
// the same way.
test.each([
  ['its page', (id?: number) => `/pages/product/product?id=${id}`],
  ['a list', () => '/pages/product/list?keyword=湖景婚房一晚'],
])('a sheet opened from %s shows the member price after a sign-in', async (_, route) => {
  const product = platform.db.products.find(({ name }) => name === '湖景婚房一晚')
  const holder = platform.db.members.filter((each) => each.member_card?.status)[0]
  const marks = () => page.all('[data-part="picker"] [alt="会员价"]')
  await open(route(product?.id))
  // The opening button differs between the two pages, and its name may stand in aria-label or in
  // its text. The label is read first, the text only where there is none.
  await page.tap(
    page
      .all('button')
      .filter((each) =>
        /加入购物车|^选择/.test(each.getAttribute('aria-label') ?? each.textContent ?? ''),
      )[0],
  )
  expect(page.all('[data-part="picker"]')).toHaveLength(1)
  expect(marks()).toHaveLength(0)

  // The sheet stays open below the login page. After the return it must show the member price
  // without being opened again, so its prices cannot be fixed at the time of opening.
  $mHelper.backToLogin()
  await settled()
  $mStore.login(signIn(platform.db, holder))
  await page.back()
  expect(marks()).toHaveLength(1)
})
