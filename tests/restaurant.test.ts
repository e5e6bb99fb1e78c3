/*
 * Plays guests and waiters who order dishes, book a private room and follow restaurant links, and
 * compares the page with what the platform then holds. The guests' menu sends stock sheets of type
 * 30, while the waiters' open menu, oselect, stores orders of type 99. Between visits a basket
 * lives in storage, so many tests leave with relaunch, which changes the page but keeps storage
 * and sign-in, and look at what comes back. Lost, refused or late answers are staged through
 * declineResend, faults and the transport spy.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { formatNumber } from '@/features/dishes/basket'
import type { KeptBasket } from '@/features/dishes/types'
import { jump } from '@/features/restaurant/links'
import { storage, useStack } from '@/kit'
import { $mConfig, $mRouter, $mStore } from '@/utils'
import { transport } from '@/utils/transport'
import { signIn } from '../platform/areas/members/record'
import { receiveMoney } from '../platform/areas/orders/rules'
import { declineResend, enter, go, labelled, open, page, settled, shows, turn } from './app'
import { last } from './samples'
import { faults, platform } from './setup'

const GUEST = { as: '13800000001' }
const WAITER = { as: '13800000004' }
const MENU = '/pages/store/cook/select'
const SHEET = '/pages/store/cook/odetail'
const RECEIPT = '/pages/public/order/share'
/** The sample guest's booking of a private room. */
const BOOKING = 14

/**
 * Finds the card by the text of its first button, then the labelled control inside it. The cast
 * hides that the result is empty when the dish is not listed, in which case reading its value
 * throws. It is looked up anew on each call, so a redrawn card does no harm.
 */
const control = (dish: string, label: string) =>
  page
    .all('.dish-card')
    .find((card) => card.querySelector('button')?.textContent?.includes(dish))
    ?.querySelector(`[aria-label="${label}"]`) as HTMLInputElement
const plus = (dish: string) => page.tap(control(dish, '增加'))
const shown = (dish: string) => control(dish, '数量').value
const openBasket = () => page.tap(page.all('.page-foot [aria-label^="已选"]')[0])

async function relaunch(route: string) {
  $mRouter.reLaunch({ route })
  await settled()
}
async function sitAt(table: string) {
  await page.type('请输入桌号', table)
  await page.tap('确认')
}

// Runs after a failed test too, so neither a spy nor the ordering host reaches the next one.
afterEach(() => {
  vi.restoreAllMocks()
  $mConfig.orderingHost = ''
})

test.each([
  [undefined, '0'],
  ['58.00', '58'],
  [19.9 * 3, '59.70'],
  [6.175, '6.18'],
])('a menu writes %s as %s', (amount, text) => {
  expect(formatNumber(amount)).toBe(text)
})

test('a guest signs in while ordering, finds all as it was, and sends one sheet', async () => {
  await open('/pages/store/catering?id=1')
  await page.tap('在线点菜')
  for (const dish of ['东坡肉', '东坡肉', '东坡肉', '松鼠鳜鱼']) await plus(dish)
  await openBasket()
  await page.type('备注', '少辣')
  await sitAt('8')
  expect(page.path).toBe('/pages/public/logintype')
  $mStore.login(signIn(platform.db, platform.db.members[0]))
  await page.back()
  await page.tap('确认')
  expect(page.text()).toContain('已选:2种菜品⦁总数:4⦁合计:227.70元')
  expect(storage.get('cookSelected1_')).toMatchObject({ money: 227.7, data: { num: [3, 1] } })

  const before = platform.db.stockSheets.length
  // Both taps start before either has finished, and still only one sheet may be stored.
  await Promise.all([page.tap('提交'), page.tap('提交')])
  expect(platform.db.stockSheets).toHaveLength(before + 1)
  expect(last(platform.db.stockSheets)).toMatchObject({ type: 30, money: '227.70', remark: '少辣' })
  expect(page.path).toBe(SHEET)
  expect(page.all('dl').map(({ textContent }) => textContent?.replace(/\s/g, ''))).toContainEqual(
    expect.stringMatching(/桌号8$/),
  )
  await page.back()
  expect(shown('东坡肉')).toBe('0')
  expect(storage.get('cookSelected1_')).toBeUndefined()

  await plus('松鼠鳜鱼')
  // Without a table nothing is sent yet. Entering one then sends the sheet at once, with no second
  // tap on the button.
  await page.tap('提交')
  expect(platform.db.stockSheets).toHaveLength(before + 1)
  await sitAt('9')
  expect(platform.db.stockSheets).toHaveLength(before + 2)
  expect(page.path).toBe(SHEET)
})

// A basket belongs to the restaurant, menu, room and booking of its link together; a change in one
// of them must start an empty one.
test.each([
  ['the same link', 'mchid=1', 'mchid=1', true],
  ['another menu', 'mchid=1', 'mchid=1&ccate=2', false],
  ['another room', 'mchid=1&b=12', 'mchid=1&b=13', false],
  ['another booking', 'mchid=1&oid=14', 'mchid=1&oid=15', false],
  ['another restaurant', 'mchid=1', 'mchid=7', false],
  ['another restaurant that only the booking names', 'b=1&oid=1', 'b=10&oid=1', false],
])('the basket at %s', async (_, first, second, isKept) => {
  await open(`${MENU}?${first}`, WAITER)
  await plus('东坡肉')
  await relaunch(`${MENU}?${second}`)
  expect(page.text()).toContain(isKept ? '已选:1种' : '已选:0种')
})

test("an open order's way of paying never becomes the type of a kitchen's sheet", async () => {
  await open('/pages/store/cook/oselect?mchid=1', WAITER)
  await plus('东坡肉')
  await relaunch(`${MENU}?mchid=1`)
  await sitAt('8')
  await plus('松鼠鳜鱼')
  await page.tap('提交')
  // The list must have exactly this one dish, which also shows that the two menus do not share a
  // basket.
  expect(last(platform.db.stockSheets)).toMatchObject({ type: 30, list: [{ name: '松鼠鳜鱼' }] })
})

test("another table's dishes come along only when asked, and go with the sign-in", async () => {
  await open(`${MENU}?mchid=1`, GUEST)
  await sitAt('8')
  await plus('东坡肉')
  await relaunch(`${MENU}?mchid=1`)
  await sitAt('9')
  // Going back leaves the question unanswered, so the dishes stay. They are cleared only after the
  // second confirmation and the choice to start anew.
  await page.back()
  expect(shown('东坡肉')).toBe('1')
  await page.tap('确认')
  await page.tap('重新点菜')
  await vi.waitFor(() => expect(shown('东坡肉')).toBe('0'))
  await plus('松鼠鳜鱼')
  expect(storage.get('cookSelected1_')).toMatchObject({ names: '9', total: 1 })
  $mStore.logout()
  expect(storage.get('cookSelected1_')).toBeUndefined()
})

test('a basket that was left costs what the menu says by now', async () => {
  await open(`${MENU}?mchid=1`, GUEST)
  await plus('东坡肉')
  const total = page.text().match(/合计:[\d.]+元/)?.[0]
  const kept = storage.get<KeptBasket>('cookSelected1_')
  // Stands for a price that has changed since: the kept line says 1, yet the total must again be
  // the one from the menu.
  storage.set('cookSelected1_', {
    ...kept,
    list: kept?.list?.map((line) => ({ ...line, price: 1 })),
  })
  await relaunch(`${MENU}?mchid=1`)
  expect(page.text()).toContain(total)
})

test("a changed sheet keeps its table, and leaves the guest's own basket alone", async () => {
  await open(`${MENU}?mchid=1`, GUEST)
  await sitAt('8')
  await plus('东坡肉')
  await page.tap('提交')
  const sheet = last(platform.db.stockSheets)
  await page.back()
  await plus('蟹粉小笼')

  // The guest's own basket now holds another dish. Changing the sheet must start from the sheet's
  // dishes, not from that basket.
  await relaunch(`${SHEET}?mid=1&display=cook&id=${sheet.id}`)
  await page.tap('修改')
  expect([shown('东坡肉'), shown('蟹粉小笼')]).toEqual(['1', '0'])
  await page.tap(control('东坡肉', '减少'))
  await plus('松鼠鳜鱼')
  await page.tap('提交')
  // The same object is still the last one, so the sheet was changed in place and no second one was
  // added.
  expect(last(platform.db.stockSheets)).toBe(sheet)
  expect(sheet).toMatchObject({ names: '8', list: [{ name: '松鼠鳜鱼' }] })
  expect([page.path, useStack().below.value]).toEqual([SHEET, null])
  expect(storage.get('cookSelected1_')).toMatchObject({ list: [{ name: '蟹粉小笼' }] })
})

test('a changed sheet keeps its booking, place and time, whatever its link names', async () => {
  const [sheet] = platform.db.stockSheets.filter(({ type }) => type === 30)
  // These are the values before the change. The last check needs the platform to give the sheet a
  // new list, since a push into this one would lengthen both sides of the comparison.
  const { plan_id, location, use_time, remark, list } = sheet
  await open(`${MENU}?mchid=1&id=${sheet.id}`, GUEST)
  await plus('文思豆腐羹')
  await declineResend('提交')
  expect(sheet).toMatchObject({ plan_id, location, use_time, remark })
  expect(sheet.list).toHaveLength(list.length + 1)
})

test('no dish can be picked while the basket is being sent', async () => {
  await open(`${MENU}?mchid=1&oid=${BOOKING}`, GUEST)
  await plus('东坡肉')
  let refuse = () => {}
  // The executor runs at once, so refuse is set before the request starts. The answer stays open
  // until the test has seen the disabled button.
  const response = new Promise<Response>((resolve) => {
    refuse = () => resolve(Response.json({ code: 422, message: '已打烊' }))
  })
  faults.set('order/editing', () => response)
  const sending = page.tap('提交')
  await vi.waitFor(() => expect(control('松鼠鳜鱼', '增加').disabled).toBe(true))
  refuse()
  await sending
  await plus('松鼠鳜鱼')
  expect([shown('东坡肉'), shown('松鼠鳜鱼')]).toEqual(['1', '1'])
})

test('dishes that were ordered from a page that was left are not ordered again', async () => {
  await open(`${MENU}?mchid=1&oid=${BOOKING}`, GUEST)
  await plus('东坡肉')
  let arrive = () => {}
  const line = new Promise<void>((open) => {
    arrive = open
  })
  const { send } = transport
  vi.spyOn(transport, 'send').mockImplementation(async (request) => {
    // The platform stores the sheet first and only the answer to the PUT is held back, so the
    // guest can leave in between.
    const answer = await send(request)
    if (request.method === 'PUT') await line
    return answer
  })
  const { length } = platform.db.stockSheets
  // Not awaited, because the tap cannot be relied on to finish while the answer is held.
  page.tap('提交')
  await vi.waitFor(() => expect(platform.db.stockSheets).toHaveLength(length + 1))
  useStack().pressBack()
  await vi.waitFor(() => expect(document.querySelector('.dish-card')).toBeNull())
  $mRouter.push({ route: `${MENU}?mchid=1&oid=${BOOKING}` })
  await vi.waitFor(() => expect(shown('东坡肉')).toBe('1'))
  arrive()
  // The late answer belongs to a page that is gone, but must still empty the basket on the page
  // opened since.
  await vi.waitFor(() => expect(shown('东坡肉')).toBe('0'))
})

test('clearing the search lists the current category again', async () => {
  await open(`${MENU}?mchid=1&oid=${BOOKING}`, GUEST)
  const [field] = page.all('input[type="search"]')
  enter(field, '虾')
  await page.tap(labelled('搜索'))
  await page.tap('冷菜')
  expect(page.all('.dish-card')).toHaveLength(1)
  // A click would not do here: the clear icon of the field reacts to touchstart.
  page.all('.van-field__clear')[0].dispatchEvent(new Event('touchstart'))
  await settled()
  expect(page.all('.dish-card')).toHaveLength(5)
})

// The guests' menu takes whole portions and the open one takes halves, so 1.3 becomes 1 on both
// and 1.5 stays only on the latter. An empty field falls back to the two portions.
test.each([
  ['select', '1.3', '1'],
  ['oselect', '1.3', '1'],
  ['oselect', '1.5', '1.5'],
  ['select', '', '2'],
])('with two portions, the menu "%s" takes "%s" as %s', async (menu, typed, taken) => {
  await open(`/pages/store/cook/${menu}?mchid=1&oid=${BOOKING}`, WAITER)
  const field = control('东坡肉', '数量')
  for (const _ of [1, 2]) await plus('东坡肉')
  field.dispatchEvent(new Event('focus'))
  await settled()
  // The engine of iPhones adds what is typed to the text in the field.
  const held = field.value
  for (let end = 1; end <= typed.length; end++) enter(field, held + typed.slice(0, end))
  field.dispatchEvent(new Event('blur'))
  await settled()
  expect(shown('东坡肉')).toBe(taken)
})

test('an open order has half portions, its table, and the way of paying that was chosen', async () => {
  const menu = '/pages/store/cook/oselect?mchid=1'
  await open(menu, WAITER)
  await page.tap(control('东坡肉', '加半份'))
  await plus('东坡肉')
  await openBasket()
  await page.tap('先付后上')
  await page.scrollToEnd()
  // What the first start stores before the types have loaded must not replace the choice.
  await relaunch(menu)
  await relaunch(menu)
  await sitAt('A3')
  await page.tap('提交')
  const order = last(platform.db.orders)
  // In cents: one and a half portions at 19.90 make 29.85. The portion added later makes two and a
  // half, or 49.75, on the same order.
  expect(order).toMatchObject({ order_type: 99, pay: 2985, buyer_message: '桌号：A3' })
  expect(order.close_time - order.created_at).toBeLessThan(3600)
  expect([page.path, page.query?.id]).toEqual(['/pages/staff/apply/order/detail', `${order.id}`])

  await go(`/pages/store/cook/oselect?mchid=1&id=${order.id}`)
  await plus('东坡肉')
  await page.tap('提交')
  expect(order).toMatchObject({ pay: 4975, buyer_message: '桌号：A3' })
})

test('an open order whose response is lost is stored once, and shows its pay code until it is paid', async () => {
  await open('/pages/store/cook/oselect?mchid=1', WAITER)
  await sitAt('A3')
  await plus('东坡肉')
  const before = platform.db.orders.length
  await declineResend('提交')
  await relaunch('/pages/store/cook/oselect?mchid=1')
  await sitAt('A3')
  // The basket outlived the lost answer, so sending it again has to warn first. Going back
  // declines, and the count stays at one more.
  await page.tap('提交')
  await shows('再次提交可能造成重复')
  await page.back()
  expect(platform.db.orders).toHaveLength(before + 1)

  const order = last(platform.db.orders)
  const detail = `/pages/staff/apply/order/detail?id=${order.id}`
  await relaunch(detail)
  expect(page.text()).toContain('付款码')
  receiveMoney(platform.db, order, { payer_id: 1, balance: 0, outside: order.pay }, '微信支付')
  await relaunch(detail)
  // The lookahead rejects the pay code anywhere in the text, and the s flag lets the dot cross
  // line breaks.
  expect(page.text()).toMatch(/^(?!.*付款码).*实付金额/s)
  expect(platform.db.virtualCodes.filter(({ order_id }) => order_id === order.id)).toEqual([])
})

test('a dish that staff add in the form of an item can be ordered at its market price', async () => {
  await open('/pages/store/cook/oselect?mchid=1&oid=14', WAITER)
  await page.tap('菜品')
  await page.tap('库内类目')
  await page.tap('本店新菜')
  await page.type('物品名称', '腌笃鲜')
  await page.type('元', '30')
  await page.type('即划线价', '68')
  await declineResend('保存')

  await relaunch(`${MENU}?mchid=1&oid=${BOOKING}`)
  await page.tap('本店新菜')
  expect(page.all('.dish-card')).toHaveLength(1)
  await plus('腌笃鲜')
  await page.tap('提交')
  const sheet = last(platform.db.stockSheets)
  // The guest pays the second price, 68, and not the 30 entered first.
  expect(sheet).toMatchObject({ money: '68.00', list: [{ name: '腌笃鲜' }] })

  await relaunch(`/pages/staff/stock/odetail?mid=1&display=stock&id=${sheet.id}`)
  await page.tap('腌笃鲜')
  expect(page.path).toBe('/pages/staff/stock/odetail')
})

test("only a booking's customers order for it, and staff find the dishes on its card", async () => {
  for (const as of ['13800000002', GUEST.as]) {
    await open(`${MENU}?mchid=1&oid=${BOOKING}`, { as })
    await plus('蟹粉小笼')
    await page.tap('提交')
  }
  const sheets = platform.db.stockSheets.filter(({ plan_id }) => plan_id === BOOKING)
  // Member 1 is the guest. One of the two sheets was there before, and the other member's attempt
  // has left none.
  expect(sheets.map(({ member_id }) => member_id)).toEqual([1, 1])

  await open('/pages/staff/apply/plan/room', WAITER)
  await page.tap('点菜记录(2)')
  expect(page.all('article')).toHaveLength(2)
})

test('a private room is booked once, and has a receipt when the restaurant has accepted', async () => {
  await open('/pages/public/order/customer_edit?mid=1', GUEST)
  const tile = (label: string) => page.tap(last(page.all(`[aria-label="${label}"] button`)))
  // The form names one missing entry at a time, in this order. Each round sends, reads the refusal
  // and then mends just that entry.
  for (const [refusal, mend] of [
    ['您贵姓？', () => page.type('您贵姓', '林')],
    ['请选择先生还是女士', () => page.tap('女士')],
    ['请输入正确的手机号码', () => page.type('您的手机号码', '+8613800000001')],
    ['请选择人数', () => page.tap('8人')],
    ['请选择日期', () => tile('日期')],
    ['请选择时间', () => tile('时间')],
  ] as const) {
    await page.tap('提交')
    await vi.waitFor(() => expect(page.toast()).toBe(refusal))
    await mend()
  }
  // The form is still filled after a look at the restaurant.
  await page.tap('餐厅介绍')
  await page.tap('在线预定')
  await page.tap('提交')
  expect(page.text()).toContain('预定提交成功！')
  const plan = last(platform.db.plans)
  // The number was typed with +86 and is stored without it.
  expect(plan).toMatchObject({ member2_name: '林女士', member2_phone: GUEST.as, guest_no: 8 })
  await page.back()
  await page.tap('10人')
  const before = platform.db.plans.length
  await declineResend('提交')
  expect(platform.db.plans).toHaveLength(before + 1)

  await open(`${RECEIPT}?id=1&oid=${plan.id}`)
  expect(page.text()).not.toContain('预定成功回执')
  // A name here is what marks the booking as accepted; until then the receipt must not speak of
  // success.
  plan.updater_name = '吴婷'
  await open(`${RECEIPT}?id=1&oid=${plan.id}`)
  expect(page.text()).toMatch(/预定成功回执.*林女士/)
  expect(page.text()).not.toContain(GUEST.as)
})

const booked = () => platform.db.plans[BOOKING - 1]

// The changes are functions, so they run inside the test and not while the table is built. A
// rejected TypeError is how fetch reports a failed connection.
test.each([
  ['could not be read', () => faults.set('merchant/share', () => Promise.reject(new TypeError()))],
  ['was deleted', () => Object.assign(booked(), { plan_status: 0 })],
  ['ended with its order', () => Object.assign(booked(), { order_id: 1, status: '0' })],
])('the receipt of a booking that %s claims no success', async (_, happen) => {
  happen()
  await open(`${RECEIPT}?id=1&oid=${BOOKING}`)
  expect(page.text()).not.toContain('成功')
})

test('music rests under another page and in the background, and stays off once it was stopped by hand', async () => {
  const playing = new Set<HTMLMediaElement>()
  for (const act of ['play', 'pause'] as const)
    vi.spyOn(HTMLMediaElement.prototype, act).mockImplementation(async function (
      this: HTMLMediaElement,
    ) {
      playing[act === 'play' ? 'add' : 'delete'](this)
      this.dispatchEvent(new Event(act))
    })
  await open('/pages/store/share?id=1')
  await page.tap('在线预定')
  expect(playing.size).toBe(0)
  await page.back()
  expect(playing.size).toBe(1)
  for (const [now, count] of [
    ['hidden', 0],
    ['visible', 1],
  ] as const) {
    await turn(now)
    expect(playing.size).toBe(count)
  }
  // Stopping by hand must outlast the visit to the other page, unlike the pauses before, which
  // ended by themselves.
  await page.tap(page.all('[aria-label="音乐"]')[0])
  await page.tap('在线预定')
  await page.back()
  expect(playing.size).toBe(0)
})

// Only the real host of a link counts. The ordering host or the app's own address inside the query
// of another site is not enough, and a route of the app that is no ordering page is refused as
// well.
test.each([
  ['', '无效连接'],
  ['/pages/order/order', '无效连接'],
  [`${MENU}?mchid=1`, MENU],
  [`${$mConfig.hostUrl}${MENU}?mchid=1`, MENU],
  ['https://order.example.com/t/8', 'outside'],
  ['https://evil.example.net/?order.example.com', '不能识别该二维码'],
  [`https://evil.example.net/?${$mConfig.hostUrl}${MENU}`, '不能识别该二维码'],
])('the ordering link "%s" leads to %s', async (link, end) => {
  $mConfig.orderingHost = 'order.example.com'
  const outside = vi.spyOn(window, 'open').mockReturnValue({} as Window)
  await open('/pages/store/catering?id=1')
  jump(link)
  await settled()
  // An opened window decides first, then a message, and only without either the page that was
  // reached.
  expect(outside.mock.calls.length ? 'outside' : page.toast() || page.path).toBe(end)
})
