/*
 * Tests the cart on two levels. The functions that pick, sum, send and delete lines run on
 * hand-made groups, without a page. The other tests open the cart page and look at its text, its
 * navigation and the records in platform.db, which the page's requests change. Prepared answers
 * and faults have to be in place before the request they concern is made, so they are set just
 * ahead of the step that triggers it.
 */
import { expect, test, vi } from 'vitest'
import { cartItemCount, cartItemList } from '@/api/shop'
import {
  boughtLines,
  type Cart,
  type CartGroup,
  cartEntries,
  deletedLines,
  sumOf,
} from '@/features/cart/lines'
import { refreshCartNum } from '@/features/member/cartNum'
import type { CheckoutEntry } from '@/features/product/checkout'
import { tabBar } from '@/kit'
import { $http, $mConstDataConfig, $mStore, readJson } from '@/utils'
import { open, page, settled } from './app'
import { faults, platform, respondWith } from './setup'

const member = '13800000001'

const line = (id: number, price: string, number: number, fields = {}) => ({
  id,
  product: { id },
  product_name: '',
  product_img: '',
  sku_id: id,
  sku: { price },
  number,
  status: 1,
  ...fields,
})
const shop = (id: number, ...items: CartGroup['items']): CartGroup => ({
  merchant: { id, title: '', cover: '' },
  status: 1,
  items,
})
const groups = [
  shop(7, line(1, '0.10', 3), line(2, '1.15', 1), line(3, '9.90', 1, { plus_buy_id: 4 })),
  shop(8, line(4, '19.99', 100), line(5, '5.00', 1, { status: 0 })),
]

test.each([
  ['nothing', [], { sum: '0.00', sent: {}, deleted: [] }],
  ['an add-on or a lost line alone', [3, 5], { sum: '0.00', sent: {}, deleted: [] }],
  ['one line, with the add-on', [1], { sum: '10.20', sent: { 7: '1,3' }, deleted: [1] }],
  [
    'both merchants',
    [1, 2, 4],
    { sum: '2010.35', sent: { 7: '1,2,3', 8: '4' }, deleted: [1, 2, 3, 4] },
  ],
])('ticking %s', (_, ids, { sum, sent, deleted }) => {
  const ticked = new Set(ids.map(String))
  expect(sumOf(groups.flatMap((group) => boughtLines(group, ticked)))).toBe(sum)
  // A merchant with nothing to buy must yield no entry: ticking 1 leaves the single key 7, and
  // ticking 3 and 5 leaves none.
  const entries = cartEntries(groups, ticked)
  expect(Object.fromEntries(entries.map((each) => [each.merchant_id, each.item.data]))).toEqual(
    sent,
  )
  expect(groups.flatMap((group) => deletedLines(group, ticked)).map(({ id }) => id)).toEqual(
    deleted,
  )
})

const rowOf = (name: string) => {
  const row = page.all('.van-swipe-cell').find((each) => each.textContent?.includes(name))
  if (!row) throw new Error(`The cart shows no ${name}`)
  // Bound to the row, because querySelector throws when called without its element. The cast hides
  // that a selector without a match gives null, which the add-on test relies on.
  return row.querySelector.bind(row) as (selector: string) => HTMLInputElement
}
const held = (id: number) => platform.db.cartItems.find((item) => item.id === id)

test('checkout gets the ticked lines, with the number that was set just before', async () => {
  await open('/pages/cart/cart', { as: member })
  const find = rowOf('龙凤喜饼')
  find('[role=checkbox]').click()
  find('.van-stepper__plus').click()
  await settled()
  // 7 pieces at 88.00 make 616.00, so the total already counts the click on plus.
  expect(page.text()).toContain('¥616.00')
  const settle = page.all('.page-foot button')[0]
  settle.click()
  await page.tap(settle)
  expect(held(2)?.num).toBe(7)
  expect(page.path).toBe('/pages/order/create/order')
  const entries = [{ merchant_id: 5, item: { type: 'cart', data: '2' } }]
  expect(readJson(page.query?.data, [])).toEqual(entries)
  // One step back reaches the cart, so the two quick taps on the button opened checkout only once.
  await page.back()
  expect(page.path).toBe('/pages/cart/cart')
})

test('a number that the shop cannot serve is told and goes back', async () => {
  await open('/pages/cart/cart', { as: member })
  const find = rowOf('M 象牙白')
  // Without a wait between the clicks the field counts 1 + 3 = 4 ahead of the shop's refusal.
  // Afterwards both the field and the record must stand at 1.
  for (let click = 0; click < 3; click++) find('.van-stepper__plus').click()
  await settled()
  expect(find('.van-stepper__input').value).toBe('4')
  await vi.waitFor(() => expect(page.toast()).toContain('库存不足'))
  await settled()
  expect([find('.van-stepper__input').value, held(1)?.num]).toEqual(['1', 1])
})

test('the sheet changes the options of the tapped line, or adds what is sold beside it', async () => {
  await open('/pages/cart/cart', { as: member })
  await page.tap('M 象牙白')
  await page.tap('纯白')
  await page.tap('完成')
  expect(held(1)?.sku_id).toBe(4502)
  await page.tap(page.all('[aria-label^="换购新人姓名贴纸"]')[0])
  expect(page.all('[data-part="picker"]')[0].textContent).toContain('9.90')
  await page.tap('加入购物车')
  expect(page.text()).toContain('已选择 1/2 件')
  expect(platform.db.cartItems.at(-1)?.plus_buy_id).toBe(1)
  // An add-on cannot be ticked by itself; it follows the ordinary lines, as in the sums above.
  expect(rowOf('新人姓名贴纸')('[role=checkbox]')).toBeNull()
})

test('a line that needs a day by now leads to its product, where one can be chosen', async () => {
  // Set before the page loads its lines. Index 44 holds the product with id 45, which the query at
  // the end names.
  platform.db.products[44].is_plan = 1
  await open('/pages/cart/cart', { as: member })
  await page.tap('M 象牙白')
  expect([page.path, page.query]).toEqual(['/pages/product/product', { id: '45' }])
})

test('goods without a merchant stay in the cart, also beside a list that comes as null', async () => {
  await open('/pages/cart/cart', { as: member })
  // Read as the member whom open has just signed in. An altered copy is then served when the page
  // opens a second time.
  const { data } = await $http.get<Cart>(cartItemList)
  const [first, ...others] = data.carts
  const carts = [
    { ...first, merchant: null },
    { ...others[0], items: null },
  ]
  respondWith(cartItemList, { carts, lose_efficacy: null })
  await open('/pages/cart/cart', { as: member })
  expect(page.text()).toContain(first.items[0].product_name)
  await page.tap('全选')
  await page.tap(page.all('.page-foot button')[0])
  const [entry] = readJson<CheckoutEntry[]>(page.query?.data, [])
  expect(entry.item.data).toBe(first.items.map(({ id }) => id).join(','))
})

test('an emptied cart and a visitor are shown a way on', async () => {
  await open('/pages/cart/cart', { as: member })
  await page.tap('管理')
  await page.tap('删除')
  expect(page.toast()).toBe('请选择要删除的商品')
  await page.tap('全选')
  await page.tap('删除')
  await page.tap('确定')
  expect(platform.db.cartItems.map(({ id }) => id)).toEqual([4])
  await page.tap('清空失效宝贝')
  await page.tap('确定')
  await page.tap('随便逛逛>')
  expect(page.path).toBe('/pages/category/category')

  await open('/pages/cart/cart')
  expect(page.toast()).toBe('')
  await page.tap('登录/注册 >')
  expect(page.path).toBe('/pages/public/logintype')
})

test('a count that arrives after its member has left is shown to nobody', async () => {
  await open('/pages/cart/cart', { as: member })
  // Does nothing until the request is made and its resolve is stored here. If refreshCartNum had
  // not asked by the time answer is called, counted would never settle.
  let answer = (_: Response) => {}
  faults.set(cartItemCount, () => new Promise((resolve) => (answer = resolve)))
  const counted = refreshCartNum()
  // Has to come between the request and its answer, or the count of 4 would not be out of date.
  $mStore.logout()
  answer(Response.json({ code: 200, message: '', data: 4 }))
  await counted
  expect(tabBar.badges[$mConstDataConfig.cartIndex]).toBeUndefined()
})
