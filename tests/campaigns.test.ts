/*
 * Tests the shop's campaigns: group orders, bargains, packages, flash sales, discounts, presales
 * and sign-ins. Some tests go through the pages as one or two members, others place orders
 * directly on the platform to reach rules that the pages would keep a member from breaking. Both
 * ways meet in the platform's data, where an order takes its price, stock and place in a group
 * from the campaign. Payment is a separate step, so a test can look at the time between ordering
 * and paying. Campaigns end when a test moves their end_time, not by waiting.
 */
import { expect, test, vi } from 'vitest'
import { productVirtualVerificationVerify } from '@/api/member'
import { bargainLaunchIndex, bargainLaunchView, wholesaleView } from '@/api/shop'
import { groupOrderPrice, phaseOf } from '@/features/campaign/rules'
import type { GroupOrder } from '@/features/campaign/types'
import { keepActiveDate } from '@/features/product/activeDate'
import { $http, $mRouter } from '@/utils'
import { friendJoins } from '../platform/areas/campaigns/backstage'
import { cut, priceReached } from '../platform/areas/campaigns/bargains'
import { placeOrders } from '../platform/areas/checkout/placing'
import { ship } from '../platform/areas/orders/backstage'
import { closeOrder, receiveMoney } from '../platform/areas/orders/rules'
import type { Order } from '../platform/areas/orders/samples'
import { now } from '../platform/core'
import { moneyOf, pointsOf } from './accounts'
import { holding, labelled, open, page, settled, shows } from './app'
import { FREE_DAY } from './days'
import { last, member, productOf } from './samples'
import { loseNextAnswer, platform, respondWith } from './setup'

const [first, second] = ['13800000001', '13800000002']
const at = (route: string, as?: string) => open(`/pages/marketing/${route}`, { as })
/**
 * Campaigns are looked up by position, with ids counted from 1: campaign 12 is at index 11.
 */
const campaign = (id: number) => platform.db.campaigns[id - 1]

/**
 * Settles the whole amount from the balance of the member who ordered, with nothing paid from
 * outside.
 */
const pay = (order: Order) =>
  receiveMoney(
    platform.db,
    order,
    { payer_id: order.member_id, balance: order.pay, outside: 0 },
    '',
  )

/** Submits the checkout that is open. */
async function submit() {
  expect(page.path).toBe('/pages/order/create/order')
  await page.tap('提交订单')
  // The order exists once the payment page shows, so waiting for it makes the last order the right
  // one. It is returned unpaid.
  await vi.waitFor(() => expect(page.path).toContain('/pages/user/money/'))
  return last(platform.db.orders)
}

/** Places an order without the app, as anybody who knows the endpoint could. */
const place = (memberId: number, ...items: object[]) =>
  placeOrders(
    platform.db,
    member(memberId),
    items.map((item) => ({ type: 'buy_now', shipping_type: 2, pickup_id: 1, ...item })),
  )[0]
const cakes = (num = 1) => ({ data: { sku_id: 3700, num } })
/**
 * Without a wholesale_id the order opens a new group; with one it asks for a place in that group.
 */
const inGroup = (wholesale_id?: number) => ({ ...cakes(), type: 'wholesale', wholesale_id })
const flash = (marketing_id: number, num = 1) => ({
  ...cakes(num),
  marketing_type: 'sec_kill',
  marketing_id,
})
const bargained = { data: { sku_id: 5000, num: 1 }, marketing_type: 'bargain', marketing_id: 1 }
const bundle = (data: string) => ({ type: 'combination', data, combination_id: '1' })

test('one opens a group and pays, friends join by its link, and all see it complete', async () => {
  await at('wholesale/product?id=37', first)
  expect(page.text()).toContain('知行的团，还差1人')
  expect(page.text()).not.toContain('加入购物车')
  await page.tap('发起拼团')
  await page.tap('立即购买')
  const opening = await submit()
  // Order amounts are in hundredths, so 7480 stands for 74.80.
  expect(opening.amounts.goods).toBe(7480)
  const { id } = last(platform.db.groups)
  // A group can be joined only once its opener has paid.
  expect(() => place(2, inGroup(id))).toThrow('团长还未付款')
  pay(opening)
  // Even a paid order may not be shipped before the group is complete; the same call goes through
  // at the end of the test.
  expect(() => ship(platform.db, opening.id)).toThrow('拼团还未满员')

  await at(`wholesale/detail?id=${id}`, second)
  await page.tap(page.all('[aria-label="加入拼团"]')[0])
  await page.tap('完成')
  pay(await submit())
  friendJoins(platform.db, id, 6)

  for (const as of [first, second]) {
    await at(`wholesale/detail?id=${id}`, as)
    expect(page.text()).toContain('来自晓雨的拼团邀请 - 拼团成功')
    expect(page.all('[aria-label="加入拼团"]')).toEqual([])
  }
  ship(platform.db, opening.id)
})

test('a group that comes without members and product shows its free places and can be joined', async () => {
  const group = { id: 3, state: '1', product_id: 37, total_number: '3', number: '1' }
  respondWith(wholesaleView, { ...group, end_time: now() + 600 })
  await at('wholesale/detail?id=3', first)
  // Three places with one taken leave two to join. The counts come as strings, and neither members
  // nor a product come with them.
  expect(page.all('[aria-label="加入拼团"]')).toHaveLength(2)
  await page.tap(labelled('加入拼团'))
  await page.tap('完成')
  expect((await submit()).amounts.goods).toBe(7480)
})

test('a member of a group is not offered a second place in it', async () => {
  await at('wholesale/detail?id=3', member(platform.db.groups[2].member_id).mobile)
  await page.tap(labelled('加入拼团'))
  expect(page.toast()).toContain('您已在该团中')
})

test('an unpaid order holds the last place, and frees it when it closes', () => {
  const order = place(1, inGroup(3))
  // The order is not paid yet but counts as a taken place. Closing it lets member 2 in, whose
  // payment completes the group.
  expect(() => place(2, inGroup(3))).toThrow('该团已满员')
  closeOrder(platform.db, order)
  pay(place(2, inGroup(3)))
  expect(platform.db.groups[2].state).toBe(2)
})

test('a group ends with its campaign, after which nobody could join it', () => {
  // The campaign is left with one minute, and the new group must end with it instead of running
  // on.
  campaign(12).end_time = now() + 60
  place(1, inGroup())
  expect(last(platform.db.groups).end_time).toBe(campaign(12).end_time)
})

test('a service is not written off while its group may still be refunded', async () => {
  const order = place(1, inGroup())
  // Marked as a service before the payment, because paying is what creates the code that is looked
  // up below.
  order.lines[0].is_virtual = 1
  pay(order)
  const code = Object.assign(last(platform.db.virtualCodes), { merchant_id: 1 })
  await at('wholesale/list', '13800000003')
  await expect($http.post(productVirtualVerificationVerify, { code: code.code })).rejects.toThrow(
    '拼团还未满员',
  )
})

test('a complete group asks for nobody, not even after a member has left it', async () => {
  // The place is closed after the group was completed. It must not count as free again, or the
  // page would look for another member.
  platform.db.groups[1].places[2].state = 'closed'
  await at('wholesale/detail?id=2', first)
  expect(page.text()).toContain('拼团成功')
  expect(page.text()).not.toMatch(/还差|加入拼团/)
})

test('a group that runs out says so, and gives back money and stock', async () => {
  const { product_stock } = campaign(12)
  const balance = moneyOf(member(1))
  const paid = place(1, inGroup())
  pay(paid)
  const group = last(platform.db.groups)
  const unpaid = place(2, inGroup(group.id))
  // Time runs out with one paid and one unpaid order in the group. Both have to end with status
  // -4, and the campaign's stock has to return to what it was before them.
  group.end_time = now()

  await at(`wholesale/detail?id=${group.id}`, first)
  expect(page.text()).toContain('拼团活动不存在或者活动时间已过')
  await at('wholesale/my', first)
  expect(page.text()).not.toContain('正在拼团')
  expect([paid.order_status, unpaid.order_status]).toEqual([-4, -4])
  // The order's pay is in hundredths and the account in whole units, so a pay of 7480 counts as
  // 74.80.
  expect(moneyOf(member(1))).toBe(balance + paid.pay / 100)
  expect(campaign(12).product_stock).toBe(product_stock)
})

test('friends cut a bargain, and its owner buys at the price reached, once', async () => {
  await at('bargain/product?id=43', first)
  await page.tap('发起砍价')
  await page.tap('完成')
  const bargain = last(platform.db.bargains)
  expect(page.query).toEqual({ id: String(bargain.id) })

  await at(`bargain/detail?id=${bargain.id}`, second)
  await page.tap('帮好友砍价')
  // The second tap by the same friend brings only a message; a friend cuts once.
  await page.tap('帮好友砍价')
  expect(page.toast()).toBe('您已经帮忙砍过了')
  for (const friend of [6, 7]) cut(platform.db, bargain, member(friend))
  // Three friends have cut by now. The page shows 29.10 off, which with the 9.90 left makes a
  // starting price of 39.00.
  expect(priceReached(bargain)).toBe(990)

  await at(`bargain/detail?id=${bargain.id}`, first)
  expect(page.text()).toContain('已砍29.10元')
  await page.tap(page.all('button').filter((each) => each.textContent?.includes('9.90'))[0])
  const order = await submit()
  expect(order.amounts.goods).toBe(990)
  const again = {
    data: { sku_id: 4300, num: 1 },
    marketing_type: 'bargain',
    marketing_id: bargain.id,
  }
  // A bargain carries one order at a time. Closing that order frees the bargain, and the price
  // reached still holds.
  expect(() => place(1, again)).toThrow('该砍价已下单')
  closeOrder(platform.db, order)
  expect(place(1, again).amounts.goods).toBe(990)
})

test('a bargain on a service asks for the day when it is bought, for the variant it was begun with', async () => {
  const service = productOf('锦绣良缘婚宴')
  Object.assign(campaign(14), { product_id: service.id, price: 100 })
  // The day is set beforehand, so at the purchase only the time part is left to choose.
  keepActiveDate(FREE_DAY)
  await at(`bargain/product?id=${service.id}`, first)
  await page.tap('发起砍价')
  await page.tap('如意席')
  await page.tap('完成')
  const bargain = last(platform.db.bargains)
  await page.tap(holding('button', '直接购买'))
  await page.tap('晚宴')
  await page.tap('立即购买')
  const order = await submit()
  expect(order.amounts.goods).toBe(priceReached(bargain))
  // The variant 如意席 was picked when the bargain began and is not asked for again; the order takes
  // it from the bargain.
  expect(order.lines).toMatchObject([{ sku_id: bargain.sku_id, planTime: '晚宴' }])
})

test('the sizes chosen of a package outlast a reload and are the sizes ordered', async () => {
  await at('combination/list?id=1', first)
  await page.tap('M')
  await page.tap('XL')
  await page.tap('完成')
  await page.scrollToEnd()
  // Pulling down reloads the page, after which the chosen sizes must still be set when the order
  // is placed.
  await page.pullDown()
  await page.tap('立即下单')
  const { lines, amounts } = await submit()
  expect(lines.map((line) => line.sku_id)).toEqual([4500, 4702, 4900])
  expect(amounts.goods).toBe(298000)
})

test("a flash sale's price holds in the cart for as long as the sale does", async () => {
  await at('flashsale/flashsale', second)
  await page.tap('新人姓名贴纸100枚')
  await page.tap('加入购物车')
  await page.tap('加入购物车')
  const line = last(platform.db.cartItems)
  const fromCart = { type: 'cart', data: String(line.id) }
  $mRouter.push({ route: '/pages/cart/cart' })
  await settled()
  // Asks for a character other than 1 before the price, so that 19.90 does not pass for 9.90.
  expect(page.all('.page-content')[0].textContent).toMatch(/[^1]9\.90/)

  // The price is checked when the order is placed, not when the item went into the cart: after the
  // end the same line is refused, and with the sale open again it costs 990.
  campaign(4).end_time = now()
  expect(() => place(2, fromCart)).toThrow('活动已结束')
  campaign(4).end_time = now() + 60
  expect(place(2, fromCart).amounts.goods).toBe(990)
})

test("a dearer choice costs what the discount's sheet shows", async () => {
  await at('discount/product?id=47', first)
  await page.tap('立即购买')
  await page.tap('XL')
  expect(page.text()).toContain('1164.38')
  await page.tap('立即购买')
  // The same price as on the sheet, 1164.38, in hundredths.
  expect((await submit()).amounts.goods).toBe(116438)
})

test('a bargain whose response was lost is not started again unasked', async () => {
  const { length } = platform.db.bargains
  await at('bargain/product?id=43', first)
  await page.tap('发起砍价')
  // The platform starts the bargain, but the page does not learn of it. The next attempt must warn
  // about a duplicate first, which leaves exactly one bargain more than before.
  loseNextAnswer()
  await page.tap('完成')
  await page.tap('留在本页')
  await page.tap('发起砍价')
  await page.tap('完成')
  await shows('再次提交可能造成重复')
  expect(platform.db.bargains).toHaveLength(length + 1)
})

test('a bargain whose time is up can be bought for as long as the server allows it', async () => {
  // The end has passed by the clock, but the server still says that buying is allowed. The page
  // must follow the server and leave the button enabled.
  respondWith(bargainLaunchView, { state: '1', end_time: now() - 1, buy_status: '1' })
  await at('bargain/detail?id=1', first)
  expect(holding('button', '直接购买')).toHaveProperty('disabled', false)
  respondWith(bargainLaunchIndex, [{ id: 1, state: '1', end_time: now() - 1 }])
  await at('bargain/my', first)
  expect(holding('button', '邀请好友砍价')).toHaveProperty('disabled', false)
})

test('the presale list finds the presales among all products', async () => {
  await at('presale/list')
  const presales = platform.db.products.filter(({ presell_price }) => presell_price)
  // The list may load in steps, so the names are compared until they match, order included.
  await vi.waitFor(() =>
    expect(page.all('h3').map(({ textContent }) => textContent)).toEqual(
      presales.map(({ name }) => name),
    ),
  )
})

test('a group buy begins with as many pieces as its price asks for', async () => {
  await at('group/product?id=43', first)
  await page.tap('立即团购')
  await page.tap('立即购买')
  expect((await submit()).amounts.goods).toBe(32000)
})

test.each([
  ['discount/product?id=37&sec_kill_type=sec_kill&marketing_id=2', '活动已结束'],
  ['discount/product?id=38&sec_kill_type=sec_kill&marketing_id=6', '即将开始'],
  ['wholesale/product?id=42', '活动已结束'],
])('%s sells nothing: %s', async (route, why) => {
  await at(route, first)
  // Compares the disabled buttons of the footer with one text, so a second disabled button would
  // fail the test as well.
  expect(page.all('footer button:disabled').map((each) => each.textContent?.trim())).toEqual([why])
})

// Each case gives the member, the items sent in one order and a part of the refusal. Items of an
// order are judged together: two lines of 20 ask for 40 pieces and are refused with 36 left,
// though either would fit alone.
test.each<[string, number, object[], string]>([
  [
    'a group price without a campaign',
    1,
    [{ type: 'wholesale', data: { sku_id: 4200, num: 1 } }],
    '活动已结束',
  ],
  ["another product's group", 1, [{ ...inGroup(3), data: { sku_id: 3600, num: 1 } }], '不符'],
  ['a second place in a group', 6, [inGroup(3)], '您已在该团中'],
  ['one place twice', 1, [inGroup(3), inGroup(3)], '单独下单'],
  ['a closed group', 2, [inGroup(1)], '该拼团已结束'],
  ["yesterday's flash sale", 1, [flash(2)], '活动已结束'],
  ["another product's flash sale", 1, [flash(4)], '活动已结束'],
  ['more than a sale has left', 1, [flash(3, 20), flash(3, 20)], '活动库存仅剩36'],
  ['too few for a group buy', 1, [{ type: 'group_buy', data: { sku_id: 4300, num: 9 } }], '起订'],
  ["somebody else's bargain", 2, [bargained], '砍价不存在'],
  ['two pieces of a bargain', 1, [{ ...bargained, data: { sku_id: 5000, num: 2 } }], '不符'],
  ['one bargain twice', 1, [bargained, bargained], '单独下单'],
  ['a part of a package', 1, [bundle('4500,4700')], '不符'],
  ['other goods in a package', 1, [bundle('4500,4700,5100')], '不符'],
  ['a prize that was never won', 1, [{ ...cakes(), options: { is_prize: 1 } }], '已兑换'],
])('the platform refuses %s', (_, memberId, items, refusal) => {
  expect(() => place(memberId, ...items)).toThrow(refusal)
})

test('the third day in a row brings its bonus, and a day counts once', async () => {
  await at('activity/sign-in', first)
  await page.tap('立即签到')
  expect(page.toast()).toBe('签到成功，获得15积分')
  await page.tap('今日已签到')
  // Read after the second tap, so the points of this day have been added once.
  expect(pointsOf(member(1))).toBe(335)
  await page.tap('历史排行榜')
  expect(page.text()).toMatch(/晓雨\s*获得：30积分.*第1名/)
})

// An order without a state counts as closed, so it does not appear to be running.
test.each([
  ['1', 'running'],
  ['2', 'done'],
  ['4', 'done'],
  ['3', 'closed'],
  [undefined, 'closed'],
])('state %s is %s', (state, phase) => expect(phaseOf({ state })).toBe(phase))

// For type 1 the points show only with a gift_flag of 0 and a number of points other than zero,
// which may come as the string '0'. Type 4 costs points alone, and type 2 shows its money without
// a currency sign.
test.each([
  [{ point_exchange_type: '2' }, '9.00 + 20积分'],
  [{ point_exchange_type: 4 }, '20积分'],
  [{ point_exchange_type: 1, gift_flag: 0 }, '¥9.00 + 20积分'],
  [{ point_exchange_type: 1 }, '¥9.00'],
  [{ point_exchange_type: 1, gift_flag: 0, point: '0' }, '¥9.00'],
])('a place in a group with %o has cost %s', (fields, price) => {
  const order = { product_money: '9.00', point: 20, ...fields } as GroupOrder
  // The sign may come in its full-width form, so both forms are brought to one before comparing.
  expect(groupOrderPrice(order).replace('￥', '¥')).toBe(price)
})
