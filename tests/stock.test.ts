/*
 * These tests drive the stock, service and voucher pages through simulated taps and typing, then
 * compare what the page shows with the records in `platform.db`. The helpers below find rows and
 * buttons, and return live records, so a test can also play a colleague by changing the store
 * behind an open page. The expected numbers rest on the sample data and assume that it is the same
 * at the start of each test. Within a test the order matters: a page keeps what it loaded, so a
 * change made before or after `open` checks a different thing.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { lineMoney } from '@/features/items/lines'
import type { BasketLine } from '@/features/items/types'
import { $mRouter } from '@/utils'
import { storeSheet } from '../platform/areas/stock/saving'
import { codeOf, takeStep } from '../platform/areas/stock/steps'
import { stockOf } from '../platform/areas/stock/storeroom'
import { declineResend, enter, holding, open, page, settled } from './app'
import { FREE_DAY } from './days'
import { last } from './samples'
import { faults, loseNextAnswer, platform, respondWith } from './setup'

const KEEPER = { as: '13800000004' }
const PICKER = '/pages/store/category/select'
const SHEET = '/pages/staff/stock/odetail'

/**
 * Takes the first row whose text contains the name, so a name that is part of an earlier row's
 * text would hit the wrong row. The cast hides a miss: without such a row the result is undefined,
 * without the label it is null.
 */
const within = (selector: string, name: string, label: string) =>
  page
    .all(selector)
    .find((row) => row.textContent?.includes(name))
    ?.querySelector(`[aria-label="${label}"]`) as HTMLInputElement
const plus = (name: string) => page.tap(within('.item-row', name, '增加'))
const shown = (name: string) => within('.item-row', name, '数量').value
// While closed, the basket popup keeps its own button in the document, which would only close it.
const openBasket = () => page.tap(page.all('.page-foot [aria-label^="已选"]')[0])
/**
 * The text must match exactly after trimming. Without a match the result is undefined despite the
 * cast, and the tests on rights use that to show that a button is absent.
 */
const button = (text: string) =>
  page.all('button').find((each) => each.textContent?.trim() === text) as HTMLElement
/**
 * Gives the stored record itself, not a copy. Call it again after a save that adds a sheet,
 * because an earlier result still refers to the older one.
 */
const newest = () => last(platform.db.stockSheets)
const item = (name: string) => platform.db.stockItems.filter((each) => each.name === name)[0]

/**
 * Some input takes effect only when the field loses focus, such as an emptied quantity that
 * returns to its former value. `enter` alone is followed by no blur, so it is sent here by hand.
 */
async function enterAndLeave(field: HTMLElement, value: string) {
  enter(field, value)
  field.dispatchEvent(new Event('blur'))
  await settled()
}
/**
 * The button is looked up once and the second tap starts without waiting for the first, so it
 * arrives while the first one is still being handled.
 */
async function tapTwice(text: string) {
  const target = button(text)
  await Promise.all([page.tap(target), page.tap(target)])
}

// Type 1 multiplies by the area, 2 × 10 × 2 × 3 = 120.00, but a length of 0 leaves the area out: 2
// × 3.5 = 7.00. Type 0 ignores the measures. 0.5 × 2.01 is 1.005 and must round up to 1.01, which
// plain floating point with `toFixed` would turn into 1.00. Without a price, the typed sum is kept
// as it stands, with no decimals added.
test.each<[Partial<BasketLine>, string]>([
  [{ num: 3, price: '19.9' }, '59.70'],
  [{ num: 0.5, price: '2.01' }, '1.01'],
  [{ num: 2, price: 10, type: 1, width: 2, length: 3 }, '120.00'],
  [{ num: 2, price: 3.5, type: 1, width: 2, length: 0 }, '7.00'],
  [{ num: 2, price: 10, type: 0, width: 2, length: 3 }, '20.00'],
  [{ num: 2, price: '', money: '50' }, '50'],
])('a voucher line %o costs %s', (line, money) => {
  expect(lineMoney({ name: '', num: 1, ...line })).toBe(money)
})

test('a request is saved once, signed once, and leaves the store as its sheet says', async () => {
  await open(`${PICKER}?mchid=1`, KEEPER)
  const before = platform.db.stockSheets.length
  // 19 typed and one tap make 20, the amount by which the stock later falls from 420 to 400.
  await enterAndLeave(within('.item-row', '金色竹节椅', '数量'), '19')
  await plus('金色竹节椅')
  await openBasket()
  await page.tap('手动添加')
  await page.type('物品名称', '红灯笼')
  await page.type('数量', '6')
  await page.tap('添加')
  await page.tap('保存')
  expect(page.toast()).toBe('请选申请类型')
  await page.tap('申领')
  await tapTwice('保存')
  expect(platform.db.stockSheets).toHaveLength(before + 1)
  expect(page.path).toBe(SHEET)

  await tapTwice('审批通过')
  expect(Object.keys(newest().steps)).toEqual(['sign'])
  // The signature moves no stock. The chairs leave with the next step, 确认出库.
  expect(stockOf(item('金色竹节椅'))).toBe(420)
  await page.tap('确认出库')
  expect(stockOf(item('金色竹节椅'))).toBe(400)

  // The issued quantity is not in stock. It is added when the items are returned.
  await page.tap('建档')
  await page.tap('保存')
  expect(page.toast()).toBe('请填写进货价')
  await page.type('元', '12.5')
  await page.tap('保存')
  expect(page.path).toBe(SHEET)
  expect(stockOf(item('红灯笼'))).toBe(0)
  for (const step of ['确认领取', '还回', '确认还回']) await page.tap(step)
  expect([item('金色竹节椅'), item('红灯笼')].map(stockOf)).toEqual([420, 6])

  // Back on the picker the quantity is 0 again, so the saved basket cannot be sent a second time
  // from there.
  await page.back()
  expect(shown('金色竹节椅')).toBe('0')
})

// Ten chairs less the 7 of sheet 91 leave 3. Sheet 92 asks for them on two lines of 2, each of
// which would fit alone, so the lines must be added up to 4 before the comparison. Its first line
// takes 5 of another item, whose stock must stay at 420: a refused sheet takes nothing at all.
test('of two sheets for the last ten chairs one goes out, and the other says what is left', async () => {
  const chairs = item('透明水晶椅')
  const [line] = newest().list
  // The sheets are already signed, so the issue can be confirmed at once. Sheet 92 is pushed last
  // and is therefore what `newest()` returns below.
  const sheet = (id: number, ...nums: [number, number][]) => ({
    ...newest(),
    id,
    steps: { sign: { name: '周志强', at: 1 } },
    list: nums.map(([product_id, num]) => ({ ...line, product_id, num })),
  })
  platform.db.stockSheets.push(
    sheet(91, [chairs.id, 7]),
    sheet(92, [1, 5], [chairs.id, 2], [chairs.id, 2]),
  )
  for (const id of [91, 92]) {
    await open(`${SHEET}?mid=1&display=stock&id=${id}`, KEEPER)
    await page.tap('确认出库')
  }
  expect(page.toast()).toBe('库存不足：透明水晶椅仅剩3把')
  expect(newest().steps.manage).toBeUndefined()
  expect([chairs, item('金色竹节椅')].map(stockOf)).toEqual([3, 420])
})

test('a reopened sheet shows its own numbers, is approved anew, and leaves no picker behind', async () => {
  const sheet = newest()
  await open(`${SHEET}?mid=1&display=stock&id=${sheet.id}`, KEEPER)
  await page.tap('修改')
  expect(shown('金色竹节椅')).toBe('200')
  await plus('金色竹节椅')
  // A quantity of 0 removes the line, while an emptied field falls back to the 16 it had. That is
  // why two lines remain after saving.
  await enterAndLeave(within('.item-row', '路引花柱', '数量'), '0')
  await enterAndLeave(within('.item-row', 'LED帕灯', '数量'), '')
  expect(shown('LED帕灯')).toBe('16')
  await openBasket()
  await page.tap('选')
  await page.tap('花艺冷库')
  await page.tap('保存')
  // Identity matters here: the sheet is changed in place, and no second one has been added behind
  // it.
  expect(newest()).toBe(sheet)
  expect(sheet).toMatchObject({ list: [{ num: 201 }, { num: 16 }], target_cate_name: '花艺冷库' })
  expect(sheet.steps).toEqual({})

  for (const step of ['审批通过', '确认出库']) await page.tap(step)
  // Stock is kept per storeroom. The issue moves 201 of the 420 chairs to the chosen target and
  // leaves 219 where they were.
  expect(Object.values(item('金色竹节椅').stocks)).toEqual([219, 201])
  await page.back()
  expect([SHEET, PICKER]).not.toContain(page.path)
})

test('a new sheet whose response is lost is stored once', async () => {
  await open(`${PICKER}?mchid=1`, KEEPER)
  const before = platform.db.stockSheets.length
  await plus('金色竹节椅')
  await openBasket()
  await page.tap('申领')
  await declineResend('保存')
  expect(platform.db.stockSheets).toHaveLength(before + 1)
})

// The line has product 0, so it stands for no stock item, yet its sum and the sheet's total must
// follow the quantity: 5 × 68 = 340.00.
test('more of a dish costs more, also on a sheet that is changed with the stock picker', async () => {
  const sheet = newest()
  const [dish] = sheet.list
  Object.assign(dish, { product_id: 0, name: '清蒸鲈鱼', num: 2, price: '68', money: '136.00' })
  Object.assign(sheet, { list: [dish], money: '136.00' })
  await open(`${PICKER}?mchid=1&id=${sheet.id}`, KEEPER)
  await openBasket()
  await enterAndLeave(within('.picked-line', '清蒸鲈鱼', '数量'), '5')
  await page.tap('保存')
  expect(sheet).toMatchObject({ money: '340.00', list: [{ num: 5, money: '340.00' }] })
})

/**
 * Opens the service picker for the last booking of merchant 1 that is its own root. The returned
 * function reads the store anew on each call and gives one list per sheet of that booking, with
 * the quantity appended unless it is 1, as in 迎宾礼仪4. Calling `openServices` again reopens the same
 * booking with a freshly loaded page.
 */
async function openServices() {
  const { id } = last(
    platform.db.plans.filter((plan) => plan.merchant_id === 1 && plan.root_id === plan.id),
  )
  await open(`/pages/staff/erp/service/select?mchid=1&oid=${id}`, KEEPER)
  return () =>
    platform.db.stockSheets
      .filter(({ plan_id }) => plan_id === id)
      .map(({ list }) => list.map(({ name, num }) => (num === 1 ? name : `${name}${num}`)))
}
async function saveWith(name: string) {
  await plus(name)
  await openBasket()
  await page.tap('保存')
}

/**
 * Signs and confirms directly in the store, so the open page does not learn of it. The code is
 * computed inside the loop because each step needs it for the sheet as the step before has left
 * it.
 */
function confirmNewest() {
  const { db } = platform
  for (const step of ['sign', 'manage'] as const)
    takeStep(db, db.members[2], newest(), codeOf(newest(), step))
}

test("a booking's service order is continued with the changes made on its own page", async () => {
  const stored = await openServices()
  await saveWith('婚礼主持')
  await page.tap('修改')
  await saveWith('现场督导')
  // This returns to the first picker, which must take over the line added on the sheet's own page.
  // Otherwise its next save would drop 现场督导.
  await page.back()
  await saveWith('甜品台')
  expect(stored()).toEqual([['婚礼主持', '现场督导', '甜品台']])
})

test("a booking's service order whose response was lost is found, and not stored twice", async () => {
  const stored = await openServices()
  await plus('婚礼主持')
  await openBasket()
  loseNextAnswer()
  await page.tap('保存')
  await page.tap('查看记录')
  expect(page.all('.card').some((card) => card.textContent?.includes('本单支出'))).toBe(true)
  await page.back()
  await page.tap('保存')
  expect([page.path, stored()]).toEqual([SHEET, [['婚礼主持']]])
})

test('a service order names the day and place that its booking has been moved to', async () => {
  const stored = await openServices()
  await saveWith('婚礼主持')
  const sheet = newest()
  const [plan] = platform.db.plans.filter(({ id }) => id === sheet.plan_id)
  // The page is loaded before the booking is moved, so it may still hold the old day and place.
  // The save must nevertheless bring the new ones onto the existing sheet.
  await openServices()
  Object.assign(plan, { date_time: dayjs(FREE_DAY).unix(), location: '草坪' })
  await saveWith('现场督导')
  expect(stored()).toEqual([['婚礼主持', '现场督导']])
  expect([sheet.date, sheet.location?.trim()]).toEqual([FREE_DAY, '草坪'])
})

// The confirmed order already has one greeter, and the page raises that to two. After the refusal,
// only the difference of one may go on: alone onto a new order, or added to the colleague's three,
// which makes 4. The colleague's price of 250 must survive.
test.each([
  ['a new one', false, '迎宾礼仪'],
  ['the one that the colleague has begun', true, '迎宾礼仪4'],
])(
  'what is added to a service order while a colleague confirms it goes on %s',
  async (_, isBegun, greeters) => {
    const stored = await openServices()
    await plus('迎宾礼仪')
    await saveWith('婚礼主持')
    await openServices()
    await plus('迎宾礼仪')
    await plus('甜品台')
    await openBasket()
    // The copy is taken before the order is confirmed. Without its id, `storeSheet` adds it as a
    // new order instead of changing the confirmed one.
    const { id: _id, steps: _steps, list, ...order } = structuredClone(newest())
    // This has to come before `begun` is stored, because from then on `newest()` would be the
    // colleague's order.
    confirmNewest()
    const begun = { ...order, steps: {}, list: [{ ...list[0], num: 3, price: '250' }] }
    if (isBegun) storeSheet(platform.db, platform.db.members[2], begun)
    await page.tap('保存')
    expect(page.toast()).toBe('该单据已不能修改')
    await page.tap('保存')
    expect(stored()).toEqual([
      ['迎宾礼仪', '婚礼主持'],
      [greeters, '甜品台'],
    ])
    expect(newest().list[0].price).toBe(isBegun ? '250' : '')
  },
)

// The first save reached the store, but the page does not know it and still counts 甜品台 as unsaved.
// After the refusal, the next save must notice that the confirmed order already holds it, and not
// begin another one.
test('a service order that was saved and confirmed while its response was lost is not ordered again', async () => {
  const stored = await openServices()
  await saveWith('婚礼主持')
  await openServices()
  await plus('甜品台')
  await openBasket()
  loseNextAnswer()
  await page.tap('保存')
  confirmNewest()
  await page.tap('保存')
  expect(page.toast()).toBe('该单据已不能修改')
  await page.tap('保存')
  expect(stored()).toEqual([['婚礼主持', '甜品台']])
})

test('a saved sheet that comes with later rows is taken, together with what was picked', async () => {
  const [sheet] = platform.db.stockSheets.filter(({ type }) => type === 12)
  const { plan_id } = sheet
  const [{ id }] = sheet.list
  // Without its booking the sheet is not found when the page opens. It is put back after the
  // picks, so it first comes with the rows of the category tapped next.
  sheet.plan_id = undefined
  await open(`/pages/staff/erp/service/select?mchid=1&oid=${plan_id}`, KEEPER)
  await plus('现场督导')
  await plus('婚礼主持')
  sheet.plan_id = plan_id
  await page.tap('仪式人员')
  await openBasket()
  await page.tap('保存')
  // 婚礼主持 was both saved and picked, and stays one line with its id and price. The newly picked
  // 现场督导 is added at the end.
  expect(sheet.list).toMatchObject([
    { id, name: '婚礼主持', price: '2800' },
    { name: '迎宾礼仪' },
    { name: '现场督导' },
  ])
})

test('a saved sheet is read again in its own unit, while another one is shown', async () => {
  const { db } = platform
  const [sheet] = db.stockSheets.filter(({ type }) => type === 12)
  // A second staff record gives the same person access to another unit, so that the page can be
  // switched away from the one that owns the sheet.
  db.staff.push({ ...db.staff[0], merchant_id: 2 })
  await open(`/pages/staff/erp/service/select?mchid=1&oid=${sheet.plan_id}`, KEEPER)
  await page.tap(db.merchants[0].title)
  await page.tap(db.merchants[1].title)
  await page.tap('确认')
  respondWith('order/editing', { model: { id: sheet.id, merchant_id: 1 } })
  await openBasket()
  await page.tap('保存')
  expect(page.path).toBe(SHEET)
})

// The supplier is chosen first, and the items added afterwards get that supplier's prices. The
// first print measures 2.5 × 4 at 15, which gives 150.00. The second has no measures and costs
// 15.00. Three bundles at 19.90 make 59.70. Together that is 224.70, for 1 + 1 + 3 = 5 pieces.
test("a voucher takes the supplier's prices, a line for every tap, and exact sums", async () => {
  await open('/pages/staff/erp/inout/select?mchid=1', KEEPER)
  await openBasket()
  await page.tap('选')
  await page.tap('金彩广告制作')
  await page.back()
  await plus('背景喷绘')
  await plus('背景喷绘')
  await plus('尤加利叶')
  await openBasket()
  await enterAndLeave(page.all('[placeholder="宽"]')[0], '2.5')
  await enterAndLeave(page.all('[placeholder="长"]')[0], '4')
  await enterAndLeave(within('.picked-line', '尤加利叶', '数量'), '3')
  expect(page.text()).toContain('已选:3种项目，总数:5，合计:224.70元')
  await page.tap('付款单')
  await page.tap('保存')
  expect(page.toast()).toBe('请选项目日期')
  await page.tap('项目日期:')
  await page.tap('确认')
  await page.tap('保存')
  expect(newest()).toMatchObject({
    mode: -1,
    money: '224.70',
    receiver: '马建军',
    list: [{ money: '150.00' }, { money: '15.00' }, { money: '59.70' }],
  })
})

test("a reopened voucher takes its supplier's prices, but a colleague is no supplier", async () => {
  const [voucher] = platform.db.stockSheets.filter(({ receiver_unit_id }) => receiver_unit_id === 2)
  // The unit id stays 2 in both calls, so the type alone decides whether the supplier's 15.00 or
  // the usual 18.00 applies. The voucher has two lines, which makes the added one the third price
  // field.
  const costOf = async (receiver_type: number) => {
    voucher.receiver_type = receiver_type
    await open(`/pages/staff/erp/inout/select?mchid=1&id=${voucher.id}`, KEEPER)
    await plus('背景喷绘')
    await openBasket()
    return (page.all('[placeholder="单价"]')[2] as HTMLInputElement).value
  }
  // The awaits run one after the other. Started together, the calls would change the same voucher
  // and page under each other.
  expect([await costOf(1), await costOf(0)]).toEqual(['15.00', '18.00'])
})

test('a payee that is typed over leaves nothing behind but what was typed', async () => {
  const [voucher] = platform.db.stockSheets.filter(({ mode }) => mode === -1)
  await open(`/pages/staff/erp/inout/select?mchid=1&id=${voucher.id}`, KEEPER)
  await openBasket()
  await page.tap('选')
  await page.tap('金彩广告制作')
  const field = (label: string) => holding('.van-field', label).querySelector('input') as Element
  enter(field('收款单位:'), '大华印刷')
  enter(field('收 款 人:'), '李四')
  await page.tap('保存')
  // Choosing the supplier ties the voucher to a stored unit. Once the names are typed over, that
  // unit's id and phone number must go, or they would belong to somebody else than the payee
  // shown.
  const typed = { receiver_unit: '大华印刷', receiver: '李四', mobile: '', receiver_type: 1 }
  expect(voucher).toMatchObject(typed)
  expect(voucher.receiver_unit_id).toBeUndefined()
})

test('a voucher on which two people change different lines adds up', async () => {
  const voucher = platform.db.stockSheets.filter(({ list }) => list[0]?.name === '背景喷绘')[0]
  await open(
    `/pages/staff/erp/inout/select?mchid=1&id=${voucher.id}&oid=${voucher.plan_id}`,
    KEEPER,
  )
  await openBasket()
  await enterAndLeave(within('.picked-line', '背景喷绘', '数量'), '2')
  // The colleague's change goes into the store after the page has loaded the old line. The save
  // must send just its own change and add up the merged lines: 2 × 270 + 360 = 900.00. Neither
  // side's earlier total would be right.
  Object.assign(voucher.list[1], { num: 3, money: '360.00' })
  voucher.money = '630.00'
  await page.tap('保存')
  expect(voucher).toMatchObject({ money: '900.00', list: [{ num: 2 }, { num: 3 }] })
})

test('the list is narrowed to the handler who was picked', async () => {
  Object.assign(newest(), { member_id: 3, remark: '老板自己开的' })
  await open('/pages/staff/stock/order?display=stock&mid=1', KEEPER)
  expect(page.all('article')).toHaveLength(2)
  await page.tap('经办人、日期、单位')
  await page.tap('选')
  await page.tap('周志强')
  await page.tap('搜索')
  expect(page.all('article')).toHaveLength(1)
  expect(page.text()).toContain('老板自己开的')
})

// The added line is already stored when the page submits again, so it must be recognised and not
// added twice. Nor may the page write back its older copy of the first line: 360 + 120 + 120 =
// 600.00.
test('a line whose response was lost is stored once, and a colleague corrects another meanwhile', async () => {
  const voucher = platform.db.stockSheets.filter(({ list }) => list[0]?.name === '背景喷绘')[0]
  await open(`/pages/staff/erp/inout/select?mchid=1&id=${voucher.id}`, KEEPER)
  await plus('迎宾水牌')
  await openBasket()
  loseNextAnswer()
  await page.tap('保存')
  await page.tap('留在本页')
  Object.assign(voucher.list[0], { price: '20', money: '360.00' })
  voucher.money = '600.00'
  await page.tap('保存')
  await page.tap('再次提交')
  expect(voucher).toMatchObject({
    money: '600.00',
    list: [{ money: '360.00' }, { money: '120.00' }, { money: '120.00' }],
  })
})

test('a list of services opens its sheets under the unit shown, and offers services to add', async () => {
  const [services] = platform.db.stockSheets.filter(({ type }) => type === 12)
  // The sheet claims merchant 9 while the list is shown for merchant 1. The link must carry the
  // list's unit.
  faults.set('stock/order/index', async () => {
    const options = { merchant_id: 1, auth: ['erpOutOrder'] }
    return Response.json({
      code: 200,
      data: { models: [{ ...services, merchant_id: 9 }], options },
    })
  })
  await open('/pages/staff/stock/order?display=service', KEEPER)
  await page.tap(page.all('article')[0])
  expect(page.query).toMatchObject({ mid: '1' })
  await page.back()
  await page.tap('添加')
  await page.tap('仪式人员')
  expect(page.all('.item-row').map(({ textContent }) => textContent)).toContainEqual(
    expect.stringContaining('婚礼主持'),
  )
})

test('an item opened from a sheet is changed, not made a second time', async () => {
  await open(`${SHEET}?mid=1&display=stock&id=${newest().id}`, KEEPER)
  const before = platform.db.stockItems.length
  // Set after the sheet page has loaded. The item form has no typed value for it here, so the save
  // must keep 2.5.
  item('金色竹节椅').warning_stock = 2.5
  await page.tap('金色竹节椅')
  await page.type('元', '90')
  await page.tap('保存')
  expect(item('金色竹节椅')).toMatchObject({ price: '90.00', warning_stock: 2.5 })
  expect(platform.db.stockItems).toHaveLength(before)
})

test('staff are offered only the steps and types that their rights allow', async () => {
  platform.db.staff[0].auth = { stock: ['stockBuy'] }
  await open(`${SHEET}?mid=1&display=stock&id=${newest().id}`, KEEPER)
  expect(button('确认出库')).toBeUndefined()
  await page.tap('修改')
  await openBasket()
  expect(['申领', '申购'].filter(button)).toEqual(['申购'])
  // The sheet still has the type that is no longer offered.
  await page.tap('保存')
  // The old type is no longer among the choices, so the save does not go through and the page
  // stays open.
  expect(page.path).toBe(PICKER)

  $mRouter.push({ route: '/pages/staff/select' })
  await settled()
  await openBasket()
  expect(button('您暂无权限')).toBeDefined()
})

// The line of 30 pieces must enter the stock exactly once, whichever comes first, the item or the
// goods. In the last case the goods arrive before the item exists, so creating it has to bring in
// the 30. A voided intake brings nothing, and neither does a purchase that is handed out without a
// target storeroom.
test.each<[string, object, string[], number]>([
  ['an intake', { type: 1 }, ['建档', '审批通过', '确认入库'], 30],
  ['an intake that is voided', { type: 1 }, ['建档', '作废'], 0],
  ['an issue', { type: 2 }, ['建档', '审批通过', '确认出库'], 0],
  ['a purchase that is handed out', {}, ['建档', '审批通过', '确认出库'], 0],
  ['a purchase for the storeroom', { target_id: 1 }, ['建档', '审批通过', '确认出库'], 30],
  ['a purchase that has come in', { target_id: 1 }, ['审批通过', '确认出库', '建档'], 30],
])('an item made of a line of %s is counted once', async (_, head, steps, stock) => {
  const [purchase] = platform.db.stockSheets.filter(({ type }) => type === 3)
  // `Object.assign` returns the purchase itself, so the price lands on the stored line. Creating
  // an item is refused without a purchase price.
  Object.assign(purchase, head).list[0].price = '12'
  await open(`${SHEET}?mid=1&display=stock&id=${purchase.id}`, KEEPER)
  for (const step of steps) {
    await page.tap(step)
    // 建档 opens a form that needs its own save before the sheet's next step can be tapped.
    if (step === '建档') await page.tap('保存')
  }
  expect(stockOf(item('亚克力席位牌'))).toBe(stock)
})

test('a sheet that is changed while its approver reads it is shown anew, not signed', async () => {
  const [voucher] = platform.db.stockSheets.filter(({ mode }) => mode === -1)
  await open(`${SHEET}?mid=1&display=erp&id=${voucher.id}`, { as: '13800000003' })
  const [maker] = platform.db.members.filter(({ id }) => id === voucher.member_id)
  // With an id, `storeSheet` changes the stored voucher while the approver's page still shows the
  // old sum. The first tap must therefore reload it without signing, and the second signs what is
  // now on the screen.
  storeSheet(platform.db, maker, { ...voucher, money: '3900.00' }, voucher.id)
  await page.tap('审批通过')
  expect(voucher.steps).toEqual({})
  expect(page.text()).toContain('3900.00')
  await page.tap('审批通过')
  expect(voucher.steps.sign).toBeDefined()
})

test('an item that is out of effect comes on no sheet, but can be put into effect again', async () => {
  item('金色竹节椅').product_status = 0
  await open(`${PICKER}?mchid=1`, KEEPER)
  await plus('金色竹节椅')
  await openBasket()
  await page.tap('申领')
  await page.tap('保存')
  expect(page.toast()).toBe('“金色竹节椅”已暂时失效')
  await page.back()
  await page.tap(button('编辑'))
  await page.tap('立即生效')
  await page.tap('保存')
  expect(item('金色竹节椅').product_status).toBe(1)
})

test('a sheet is reopened also in a layout without rows, and not before it has come', async () => {
  const route = `${PICKER}?mchid=1&id=${newest().id}`
  // The layout delivers no rows, so the three kinds and 228 pieces must come from the sheet
  // itself.
  const data = { config: { type: 'one_two_text' }, list: [] }
  faults.set('cate/custom', async () => Response.json({ code: 200, data }))
  await open(route, KEEPER)
  expect(page.text()).toContain('3/228')

  faults.set('product/index', () => Promise.reject(new TypeError('offline')))
  await open(route, KEEPER)
  // While the sheet could not be loaded, the basket stays shut, since its contents would not be
  // those of the sheet.
  expect(page.all('[aria-label^="已选"]')[0]).toHaveProperty('disabled', true)
})

test("the right to change expenses does not open the storeroom's items", async () => {
  platform.db.staff[0].auth = { outlay: ['erpGoodsAdd'] }
  // `mode=erp` in the address asks for the expense view, but the item belongs to the storeroom,
  // and its rights must decide.
  await open(`/pages/staff/stock/edit?mid=1&mode=erp&id=${item('金色竹节椅').id}`, KEEPER)
  expect(page.text()).toContain('权限')
  expect(button('保存')).toBeUndefined()
})
