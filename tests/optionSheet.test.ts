/*
 * Tests the sheet in which a product's options, day and place are chosen before it is bought or
 * put into the cart. Each page load is replaced by a small host component, which hands its sheet's
 * open function to the tests. A test usually changes stored data or answers first, then opens the
 * sheet through choose(), taps, and checks the toast, the route or the stored cart. Places come
 * from a shared queue, so their order matters.
 */
import dayjs from 'dayjs'
import { expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { cartItemCreate, distance } from '@/api/shop'
import { keepActiveDate } from '@/features/product/activeDate'
import { keepFleetInfo, readFleetInfo } from '@/features/product/hire'
import OptionSheet from '@/features/product/OptionSheet.vue'
import type { OptionChoice } from '@/features/product/types'
import { addToCart, type SheetRow, useOptionSheet } from '@/features/product/useOptionSheet'
import { $mStore, readJson } from '@/utils'
import { signIn } from '../platform/areas/members/record'
import { open, page, settled } from './app'
import { inDays } from './days'
import { memberWith, productOf } from './samples'
import { faults, platform, respondWith } from './setup'

const member = '13800000001'
/**
 * Assigned while Host is set up, so it can be called only after open() has mounted a page.
 */
let openSheet: (row: SheetRow) => Promise<void>

/** A page that contains only the sheet. */
const Host = defineComponent(() => {
  const sheet = useOptionSheet()
  openSheet = sheet.open
  return () => h(OptionSheet, { sheet })
})
// Vitest hoists this call above the imports. Host is read inside loadPage, not in the factory
// itself, so it is initialised by the time a page is loaded.
vi.mock('@/load', () => ({ loadPage: () => Promise.resolve(Host) }))

const places = [
  { name: '东方花园3栋', address: '', latitude: 32.06, longitude: 118.79 },
  { name: '锦绣花园酒店', address: '', latitude: 32.06, longitude: 118.79 },
  { name: '溧水老家', address: '', latitude: 31.65, longitude: 119.02 },
]
vi.mock('@/kit/device/location', async (original) => ({
  ...(await original<object>()),
  // Each call takes the next place off the list. The first two share their coordinates, which
  // gives a way of 0 km; the third lies farther off.
  choosePlace: async () => places.shift(),
}))

/**
 * Without a member in `as`, the sheet is opened for a visitor.
 */
async function choose(name: string, as?: string) {
  await open('/pages/form/form', { as })
  // Some lists' rows have SKUs of their own, but not all that there is to choose.
  await openSheet({ id: productOf(name).id, sku: [] } as SheetRow)
  await settled()
}
async function tapDay(days: number) {
  // A function, because the calendar has to be searched again after it turns. It turns at most
  // once, so the day must lie in the month shown or the next one.
  const cell = () => page.all(`[aria-label="${inDays(days)}"]`)[0]
  if (!cell()) await page.tap(page.all('[aria-label="下个月"]')[0])
  await page.tap(cell())
}

test('a service is bought for exactly the chosen day, part and number', async () => {
  // The sheet shows the time parts of the day chosen in the product list, and selects the day
  // together with one of them.
  keepActiveDate(inDays(4))
  await choose('锦绣良缘婚宴', member)
  await page.tap('如意席')
  // The day is already selected but no time part is, so the first attempt ends in a toast.
  await page.tap('立即购买')
  expect(page.toast()).toBe('请选择时段')
  await page.tap('晚宴')
  await page.tap('立即购买')

  const product = productOf('锦绣良缘婚宴')
  expect(page.path).toBe('/pages/order/create/order')
  expect(readJson(page.query?.data, [])).toEqual([
    {
      merchant_id: product.merchant_id,
      item: {
        type: 'buy_now',
        data: {
          sku_id: product.sku.find((sku) => sku.name === '如意席')?.id,
          num: 1,
          plan: inDays(4),
          ampm: '晚宴',
          isplan: 1,
          isfleet: 0,
          istable: 1,
          table: 0,
        },
      },
    },
  ])
})

test('what no SKU combines cannot be confirmed; what one does lands in the cart', async () => {
  await choose('云阶', member)
  // Counted before the tap, so that the slice below holds just the rows this test adds.
  const before = platform.db.cartItems.length
  await page.tap('XXL')
  // XXL alone is not a complete choice: the cart refuses it until 纯白 is tapped as well.
  await page.tap('加入购物车')
  expect(page.toast()).toBe('请选择规格')
  await page.tap('纯白')
  expect(page.text()).toContain('1880.00')
  await page.tap('加入购物车')
  expect(platform.db.cartItems.slice(before)).toMatchObject([
    { sku_id: productOf('云阶').sku.find((sku) => sku.name === 'XXL 纯白')?.id, num: 1 },
  ])
})

test('the same goes into the cart again while the first request is on its way', async () => {
  await open('/pages/form/form', { as: member })
  const choice = { skuId: 3700, cartCount: 1, merchant_id: 5 } as OptionChoice
  // Both calls start before either is answered, and neither may be turned away as a repeat.
  expect(await Promise.all([addToCart(choice), addToCart(choice)])).toEqual([true, true])
})

test('a car is hired for the way that was chosen, however short it is', async () => {
  await choose('奔驰E级', member)
  await tapDay(5)
  await page.tap('9:00')
  await page.tap('出发地址')
  // One end of the way is known by now, which is not enough to buy.
  await page.tap('立即购买')
  expect(page.toast()).toBe('请选择出发地和目的地')
  await page.tap('目的地址')
  // A distance of zero is a measured distance and must not be taken for a missing one.
  expect(page.text()).toContain('距离 0公里')
  await page.tap('目的地址')
  expect(page.text()).toContain('距离 50.5公里')
  expect(page.text()).toContain('超距费 164.00元')
  await page.tap('立即购买')
  expect(page.path).toBe('/pages/order/create/order')
  expect(readFleetInfo()).toMatchObject({ address_to_details: '溧水老家', distance_fee: '164' })
})

test('a car without a schedule is not hired before its way is measured, and fits no cart', async () => {
  productOf('奔驰E级').is_plan = 0
  const [from, to] = [{ from_latitude: '32.1' }, { to_latitude: '32.2' }]
  // The kept way has both ends before the sheet opens, while the distance request answers without
  // a result. Having coordinates is therefore not enough to buy.
  keepFleetInfo({ ...readFleetInfo(), ...from, ...to })
  respondWith(distance, {})
  await choose('奔驰E级', member)
  await page.tap('距离未测出，点此重试')
  await page.tap('立即购买')
  expect(page.toast()).toBe('请选择出发地和目的地')
  expect(page.text()).not.toContain('加入购物车')
})

test('the parts of the day tapped last stay, however late an earlier answer comes', async () => {
  platform.db.plans = []
  await choose('锦绣厅', member)
  await page.tap(page.all('[aria-label="下个月"]')[0])
  // The second and third day of next month: its start plus 1 and plus 2 days. Neither can be in
  // the past, whenever the test runs.
  const [first, second] = [1, 2].map((days) =>
    dayjs().add(1, 'month').startOf('month').add(days, 'day'),
  )
  let answer = (_: Response) => {}
  const late = new Promise<Response>((resolve) => {
    answer = resolve
  })
  // Matches the request for the first day alone, so the answer for the second arrives first.
  faults.set(`start_time=${first.unix()}`, () => late)
  for (const date of [first, second])
    page.all(`[aria-label="${date.format('YYYY-MM-DD')}"]`)[0].click()
  await vi.waitFor(() => expect(page.text()).toContain('午宴'))
  // A part named 半夜 marks the late answer, so its appearance would show that it had replaced the
  // newer one.
  const plan = [{ n: '半夜', v: 1, nos: 0, lmt: 1, cnt: 0, ndx: 0, nrst: 0, cl: 0, mn: 1 }]
  answer(Response.json({ code: 200, message: '', data: { selected: [], plan } }))
  await settled()
  expect(page.text()).toContain('午宴')
  expect(page.text()).not.toContain('半夜')
})

test('a member whose sign-in has expired finds the choice as it was, too', async () => {
  await choose('云阶', member)
  await page.tap('M')
  faults.set(cartItemCreate, async () => Response.json({ code: 401, message: '' }, { status: 401 }))
  await page.tap('加入购物车')
  expect(page.path).toBe('/pages/public/logintype')
  // The sign-in is done in the store while the sign-in page is on top; going back must then
  // uncover the same sheet, not a new one.
  $mStore.login(signIn(platform.db, memberWith(member)))
  await page.back()
  expect(page.text()).toContain('已选：M 象牙白')
  const sheet = page.all('.van-popup')[0]
  // An element hidden by Vue's v-show carries display none, so an empty inline value means that
  // the sheet is still open.
  expect(sheet.style.display).toBe('')
})

test('a visitor signs in and finds the choice as it was', async () => {
  await choose('云阶')
  await page.tap('M')
  await page.tap('立即购买')
  expect(page.path).toBe('/pages/public/logintype')
  await page.back()
  expect(page.text()).toContain('已选：M 象牙白')
})
