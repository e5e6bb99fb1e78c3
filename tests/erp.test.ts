/*
 * Runs the ERP pages for staff on the platform from the setup, and calls the platform's own rules
 * where no page is needed. A test usually makes a booking, acts on a page or as a colleague, and
 * then compares the screen with `platform.db`. Where the shape of an answer or a request matters,
 * `respondWith` supplies the one and `watchWrites` catches the other. Bookings and receipts hold
 * yuan as decimal strings, while orders and `receive` count in cents, so 10000 in one place is
 * 100.00 in the other.
 */
import dayjs from 'dayjs'
import { afterEach, expect, test } from 'vitest'
import { planHistory } from '@/api/shop'
import { percentage } from '@/features/erp/cards'
import type { ErpVersions } from '@/features/erp/types'
import { $http } from '@/utils'
import { transport } from '@/utils/transport'
import { viewOf } from '../platform/areas/bookings/rights'
import { deletePlan, savePlan } from '../platform/areas/bookings/save'
import { receiptFor } from '../platform/areas/erp/samples'
import { receiveMoney, refundLine } from '../platform/areas/orders/rules'
import { storeSheet } from '../platform/areas/stock/saving'
import { takeStep } from '../platform/areas/stock/steps'
import { declineResend, holding, open, page } from './app'
import {
  buttonIn,
  field,
  fill,
  newest,
  resize,
  tapOnCard,
  tapPart,
  watchWrites,
} from './bookingPages'
import { FREE_DAY, inDays, NEXT_FREE_DAY } from './days'
import { last } from './samples'
import { faults, platform, respondWith } from './setup'

const ERP = '/pages/staff/erp'
const staff = { as: '13800000004' }
// Some tests widen the window to 1200 to get the editor beside the list. Left that wide, it would
// change the layout for the tests after them.
afterEach(() => resize(375))

const employee = () => platform.db.members[3]
/**
 * Goes straight to the platform's rules, without a form. Without an id it makes a booking, with
 * one it edits that booking; a refusal comes as an exception, which the tests look for with
 * `toThrow`.
 */
const save = (body: object, id?: number) => savePlan(viewOf(platform.db, employee()), { id, body })
/**
 * Has no `paid`, so a booking made from it starts without any payment unless a test adds one.
 */
const bookingFields = {
  book_id: 1,
  date_time: dayjs(FREE_DAY).unix(),
  ampm: '晚宴',
  status: 1,
  member_name: '顾先生',
  money: '10000',
  salesman_id: 4,
  business_type: '1',
  sign_date: inDays(0),
}
const booking = (fields: object = {}) => save({ ...bookingFields, ...fields })
/**
 * Receipts hang on the first version of a booking. After a move the id of the new version finds
 * none, so the first id must be passed. Voided receipts are included, since their state is not
 * looked at.
 */
const receipts = (rootId: number) =>
  platform.db.stockSheets.filter(({ plan_id, mode }) => plan_id === rootId && mode === 1)
/**
 * Takes the booking from `newest()` at the moment of the call, so the booking that is meant must
 * be the last one made: receive(10000) puts 100.00 on it.
 */
const receive = (cents: number) => storeSheet(platform.db, employee(), receiptFor(newest(), cents))

// '0.285' is there because 0.285 * 100 gives 28.499999999999996 in floating point, which plain
// rounding would turn into 28. The string '0' is a rate that was entered and shows as 0%, while
// the number 0 shows nothing.
test.each([
  [0.125, '13%'],
  ['0.285', '29%'],
  ['0', '0%'],
  [0, ''],
])('a rate of %j shows as "%s"', (rate, text) => {
  expect(percentage(rate)).toBe(text)
})

test('a booking becomes an order; edited twice, moved and paid again, each yuan is booked once', async () => {
  const { id } = booking({ paid: '2000.10' })
  await open(`/pages/staff/apply/plan/location?actDate=${FREE_DAY}`, staff)
  await page.tap('转到ERP')
  await page.tap('提交')
  expect(page.toast()).toBe('请选收款方式')
  await page.tap('现金')
  await page.tap('提交')
  expect(page.path).toBe(`${ERP}/index/detail`)

  await page.tap('编辑')
  await page.tap('日期')
  await page.tap(page.all('.qv-day').filter((day) => day.textContent?.includes('20'))[0])
  await tapPart('牡丹厅', '午宴')
  // The field holds the total, not the new instalment: 3000.30 less the 2000.10 paid before makes
  // the second receipt of 1000.20.
  await fill('paid', '3000.30')
  await page.tap('刷卡')
  await page.tap('提交')
  // This edit changes the way of payment but not the total, so it must add no receipt. That is why
  // 微信 is missing from the list below.
  await page.tap('编辑')
  await page.tap('微信')
  await page.tap('提交')
  // The move made a new version that points back to the first booking.
  expect(newest()).toMatchObject({ root_id: id, copy_id: id, book_id: 2, mode: 2 })

  await page.tap(buttonIn(page.all('[aria-label="收款记录"]')[0], '添加'))
  await page.tap('保存')
  expect(page.toast()).toBe('请选择收款类型')
  await page.tap('支付宝')
  await page.type('收款金额', '0')
  await page.tap('保存')
  expect(page.toast()).toBe('请输入收款金额')
  await page.type('收款金额', '999.7')
  await page.tap('收款日期:')
  await page.tap('确认')
  await page.tap('保存')
  expect(receipts(id).map((each) => [each.money, each.pay_type_name])).toEqual([
    ['2000.10', '现金'],
    ['1000.20', '刷卡'],
    ['999.70', '支付宝'],
  ])
  // 2000.10 + 1000.20 + 999.70 = 4000, which leaves 6000 of 10000 and makes 40%.
  expect(page.all('article')[0].textContent).toMatch(/已付\s*4000\s*未付\s*6000\s*收款比\s*40%/)
  expect(page.all('[aria-label="收款记录"]')).toHaveLength(1)
})

test('a receipt whose response is lost is stored once, and is seen to be', async () => {
  const { id } = booking()
  await open(`${ERP}/index/b?id=${id}`, staff)
  await page.tap(buttonIn(page.all('[aria-label="收款记录"]')[0], '添加'))
  await page.type('收款金额', '300')
  await page.tap('收款日期:')
  await page.tap('确认')
  await declineResend('保存')
  // One stored receipt shows that nothing was sent twice; the 300.00 on the page shows that the
  // records were read again although the answer was lost.
  expect(receipts(id)).toHaveLength(1)
  expect(page.all('[aria-label="收款记录"]')[0].textContent).toContain('300.00')
})

test("a receipt for a moved order hangs on the order's first version, and names its new day", async () => {
  const { id } = booking()
  // Another day makes a new version with its own id, as the check of `newest().id` below confirms.
  save({ ...newest(), date_time: dayjs(NEXT_FREE_DAY).unix() }, id)
  await open(`${ERP}/index/b?id=${newest().id}&rid=${id}`, staff)
  // The day list of a book moves a booking by its `date_time` alone.
  const { data } = await $http.get<ErpVersions>(planHistory, { id: newest().id, rid: id })
  // Sets `date` to the old day while `date_time` keeps the new one. A receipt that took its day
  // from `date` would land on FREE_DAY and fail the last check.
  const plans = data.plans?.map((plan) => ({ ...plan, date: FREE_DAY }))
  respondWith('index-history', { ...data, plans })
  await page.pullDown()
  await page.tap(buttonIn(page.all('[aria-label="收款记录"]')[0], '添加'))
  await page.type('收款金额', '300')
  await page.tap('收款日期:')
  await page.tap('确认')
  await page.tap('保存')
  expect(newest().id).not.toBe(id)
  expect(receipts(id).map(({ date }) => date)).toEqual([NEXT_FREE_DAY])
})

test('what is paid follows the receipts, and no save or deletion gets around them', () => {
  const plan = booking({ paid: '500' })
  const receipt = receive(10000)
  // `plan` is the stored record itself, not a snapshot, so it shows each later change without
  // being read again: 500 + 100 = 600.00, and 500.00 once the receipt is void.
  expect(plan).toMatchObject({ mode: 2, paid: '600.00' })
  expect(() => save({ paid: '500' }, plan.id)).toThrow('已收款600.00元')
  expect(() => deletePlan(viewOf(platform.db, employee()), plan.id)).toThrow('不能删除')
  takeStep(platform.db, employee(), receipt, 'void')
  expect(plan.paid).toBe('500.00')
  // Takes away the right to receive money. The total may then no longer be raised through the
  // booking form either.
  platform.db.staff[0].auth.outlay = []
  expect(() => save({ paid: '700' }, plan.id)).toThrow('没有收款的权限')
})

test('what is paid online counts on the booking, and never gets a receipt as well', async () => {
  const { db } = platform
  const order = db.orders.filter((each) => each.merchant_id === 1 && each.order_status === 1)[0]
  // Without a sum of its own the booking takes the order's, as the 10000.00 after the first
  // payment shows.
  const { id } = Object.assign(booking({ money: '' }), { order_id: order.id })
  const line = { ...order.lines[0], money: 200001, plan_ids: [id] }
  // Puts the order back to unpaid, in cents: 200001 now and 799999 later make 1000000, which is
  // 10000.00 yuan.
  Object.assign(order, { order_status: 0, pay: 200001, rest: 799999, receipts: [], lines: [line] })
  const pay = (outside: number) =>
    receiveMoney(db, order, { payer_id: 1, balance: 0, outside }, '微信支付')

  pay(200001)
  expect(newest()).toMatchObject({ money: '10000.00', paid: '2000.01' })
  expect(() => save({ paid: '' }, id)).toThrow('已在线支付2000.01元')
  save({ money: '12000', paid: '2500.01', date_time: dayjs(NEXT_FREE_DAY).unix() }, id)
  receive(10000)
  pay(799999)
  // 10600 is made up of 10000 paid online, 100 from the receipt and the 500 typed with the booking
  // (2500.01 less 2000.01). Only the last two may appear as receipts.
  save({ paid: '10600' }, newest().id)
  expect(receipts(id).map((each) => each.money)).toEqual(['100.00', '500.00'])
  await open(`${ERP}/inout/index?actDate=${NEXT_FREE_DAY}`, staff)
  expect(holding('article', '顾先生').textContent).toContain('收10600.00')
  await open(`${ERP}/index/detail?id=${newest().id}&rid=${id}&type=history`, staff)
  expect(page.text()).toMatch(/线上已付10000.00元.*已付\s*10600\s*未付\s*1400/)

  // The refund takes back the 10000 that came online. The 600 received offline stay, and so does
  // the agreed price of 12000.
  refundLine(db, order, line)
  expect(newest()).toMatchObject({ money: '12000.00', paid: '600.00' })
})

test.each([
  ['a booking', 1],
  ['an order', 2],
] as const)('%s that is invalid takes no money, by form or by receipt', (_, mode) => {
  // State 0 marks the booking as invalid. The mode is set by hand, to show that the rule holds
  // before and after a booking becomes an order.
  const plan = Object.assign(booking(), { mode, terms: { state: 0 } })
  expect(() => save({ paid: '100' }, plan.id)).toThrow('无效订单不能入账')
  expect(() => receive(10000)).toThrow('无效订单不能入账')
  // Only money is refused: other fields of an invalid booking can still be saved.
  save({ remark: '客户已取消' }, plan.id)
  expect([plan.paid, receipts(plan.id)]).toEqual(['', []])
})

test('a form that was opened before a receipt was voided does not book that sum again', async () => {
  const plan = booking()
  const receipt = receive(10000)
  await open(`${ERP}/index/edit?type=edit&id=${plan.id}`, staff)
  // The open form still holds 100 as paid, while the server is back at 0. Sent as a new total, the
  // old figure would look like a fresh payment of 100, so an untouched field has to follow the
  // server.
  takeStep(platform.db, platform.db.members[2], receipt, 'void')
  await page.tap('现金')
  await page.tap('提交')
  expect(page.toast()).toBe('保存成功！')
  expect(receipts(plan.id)).toEqual([receipt])
  expect(plan.paid).toBe('0.00')
})

// The form opens at 7820 + 500 = 8320, and 8820 is typed, a payment of 500. If a colleague takes
// 500 too, the server already stands at 8820, equal to the typed total, yet the payment must still
// be added: 9320. If 500 is voided, 7820 + 500 gives 8320.
test.each([
  ['takes 500, too', '9320.00', () => receive(50000)],
  [
    'voids another 500',
    '8320.00',
    () => takeStep(platform.db, employee(), last(receipts(newest().id)), 'void'),
  ],
])('a payment of 500 is booked when a colleague %s', async (_, total, interfere) => {
  const plan = booking()
  receive(782000)
  receive(50000)
  await open(`${ERP}/index/edit?type=edit&id=${plan.id}`, staff)
  await fill('paid', '8820')
  await page.tap('现金')
  // The colleague is done just before this payment, which is therefore refused.
  const { send } = transport
  transport.send = (request) => {
    if (request.method === 'PUT') {
      // Restored before the colleague acts, so that this happens once and the second submit goes
      // through undisturbed. Requests other than PUT are passed on, because the form may still
      // need to read.
      transport.send = send
      interfere()
    }
    return send(request)
  }
  await page.tap('提交')
  expect(page.toast()).toContain('请重新打开后再编辑')

  await page.tap('提交')
  // The dialog offers the total worked out anew from the server's figure, not the 8820 that was
  // typed.
  expect(page.text()).toContain(`您：${total}`)
  await page.tap('保存我的')
  expect(plan.paid).toBe(total)
})

test('staff who are no managers and take no money neither see nor wipe shares and payments', async () => {
  Object.assign(platform.db.staff[0].auth, { erp: [], outlay: [] })
  await open(`${ERP}/index/edit?type=edit&id=1`, staff)
  expect(field('commission_rate')).toBeUndefined()
  expect(field('paid').disabled).toBe(true)
  await fill('remark', '加两桌')
  await page.tap('提交')
  expect(page.text()).toContain('加两桌')
  expect(page.text()).not.toContain('提点')
  // The form had no field for the share and a locked one for the payment. Saving the remark must
  // leave both stored values as they were.
  expect(platform.db.plans[0]).toMatchObject({
    paid: '7680.00',
    terms: { commission_rate: '0.03' },
  })
})

test('an order made beside the list stands in it, and a failed delete deletes nothing later', async () => {
  resize(1200)
  await open(`${ERP}/index/index?actDate=${FREE_DAY}`, staff)
  await tapPart('牡丹厅', '晚宴')
  await fill('member_name', '顾先生')
  await page.tap('提交')
  // The delete fails before it reaches the platform. Nothing of it may linger in the editor, or
  // the submit after it would carry the deletion along; `plan_status` 1 at the end rules that out.
  faults.set('operateType=delete', () => Promise.reject(new Error('offline')))
  await tapOnCard('顾先生', '删除')
  await page.tap('确定')
  await tapOnCard('顾先生', '编辑')
  await fill('member_name', '韩先生')
  // The list still shows the old name, because typing in the editor must not change the card
  // before the save.
  expect(holding('article', '顾先生')).toBeDefined()
  await page.tap('提交')
  expect(holding('article', '韩先生')).toBeDefined()
  expect(newest()).toMatchObject({ mode: 2, plan_status: 1 })
})

test("a remark that is changed beside the list leaves the order's pictures", async () => {
  resize(1200)
  const plan = Object.assign(booking(), { mode: 2 })
  // The editor is used for the remark only, so the picture must survive a save that says nothing
  // new about it.
  plan.options.agreement = ['/contract.png']
  await open(`${ERP}/index/index?actDate=${FREE_DAY}`, staff)
  expect(holding('article', '顾先生').textContent).toMatch(/合同\s*已上传\s*资料\s*无/)
  await page.tap('编辑')
  await fill('remark', '加两桌')
  await page.tap('提交')
  expect(plan).toMatchObject({ remark: '加两桌', options: { agreement: ['/contract.png'] } })
})

test('an order that comes without its book can be given a business type, and is saved', async () => {
  const model = { ...bookingFields, id: 7, book_id: 13, merchant_id: 1, salesman_name: '吴婷' }
  // The answer holds the order alone, without the book it belongs to. The form must manage without
  // it, and send `bid` and `mid` from its own address with the save.
  respondWith('authorized-editing', { model })
  const lastWrite = watchWrites()
  await open(`${ERP}/index/edit?type=edit&id=7&bid=13&mid=1`, staff)
  await page.tap('业务类型')
  await page.tap('满月宴')
  await page.tap('提交')
  expect(lastWrite()).toMatchObject({
    query: { bid: '13', mid: '1' },
    body: { business_type_name: '满月宴' },
  })
})

test('an ordinary booking form sends back what only ERP orders have', async () => {
  const lastWrite = watchWrites()
  await open('/pages/staff/apply/books/customer_edit?type=edit&id=1', staff)
  await fill('remark', '加两桌')
  await page.tap('提交')
  // The form was only given a remark, yet the rate is in the body: a value that the form received
  // but does not edit goes back unchanged.
  expect(lastWrite().body).toMatchObject({ remark: '加两桌', commission_rate: '0.03' })
})

test('a new group order has no state until its switch is used', async () => {
  const lastWrite = watchWrites()
  await open(`${ERP}/order/edit?sourceType=room`, staff)
  await page.tap('日期')
  await tapPart('望月包间', '午宴')
  await fill('member_name', '顾先生')
  await page.tap('提交')
  expect(lastWrite().body).toMatchObject({ name: '顾先生', member_name: '顾先生', book_id: 14 })
  // A missing state is not the same as 0, which would mark the order as invalid. The property must
  // therefore be absent, not merely empty.
  expect(lastWrite().body).not.toHaveProperty('state')
})

test("a service is opened under the order's shop, and is faded until it is received", async () => {
  // The service names shop 9 and its order shop 1, so `mid` in the address shows which of the two
  // was used.
  const outlay = [{ id: 5, mode: '0', type: '12', merchant_id: 9, is_get: 0, list: [] }]
  respondWith('direct-index-history', { plans: [{ id: 7, merchant_id: 1, outlay }] })
  await open(`${ERP}/index/detail?id=7`, staff)
  const [service] = page.all('[aria-label="服务项目"] article')
  expect(service.className).toContain('opacity')
  await page.tap(service)
  expect(page.query).toMatchObject({ id: '5', mid: '1' })
})

test.each([
  ['b', '-1', true],
  ['detail', '-1', false],
  ['detail', '0', true],
])('on the page "%s", a sheet of mode %s tells what was short: %s', async (path, mode, tells) => {
  // Needs 5 with 3 in stock, so there is a shortage to tell. Page and mode decide together: mode
  // -1 tells it on page b but not on the detail page, where mode 0 does.
  const list = [{ name: '喷绘', num: 5, stock: 3, unit: '张' }]
  respondWith('direct-index-history', {
    plans: [{ id: 7, merchant_id: 1, outlay: [{ id: 5, mode, list }] }],
  })
  await open(`${ERP}/index/${path}?id=7`, staff)
  expect(page.text().includes('库存:3张')).toBe(tells)
})

test("a record of money is edited as its booking: its state is not the booking's lock", async () => {
  const plan = booking()
  const receipt = receive(10000)
  // Gives the receipt a state of its own, 审核中. The editor opened from this record must show and
  // save the booking, whose status stays '1'.
  takeStep(platform.db, employee(), receipt, 'sign')
  resize(1200)
  await open(`${ERP}/inout/index?actDate=${FREE_DAY}`, staff)
  expect(holding('article', '收100.00').textContent).toContain('审核中')
  await page.tap('编辑')
  await fill('remark', '加两桌')
  await page.tap('提交')
  expect(plan).toMatchObject({ status: '1', member_name: '顾先生', remark: '加两桌' })
  await page.tap('支出')
  expect(page.all('article')).toHaveLength(0)
})

test('the editor beside the records takes its day and venue from the picker', async () => {
  resize(1200)
  await open(`${ERP}/inout/index?actDate=${FREE_DAY}`, staff)
  // Starts with lunch on purpose. The picker then has to replace it with dinner, in the editor
  // that was already open.
  await tapPart('牡丹厅', '午宴')
  await page.tap('日期')
  expect(page.path).toBe('/pages/staff/apply/plan/location')
  await tapPart('牡丹厅', '晚宴')
  await fill('member_name', '顾先生')
  await page.tap('提交')
  expect(newest()).toMatchObject({ member_name: '顾先生', location: '牡丹厅', ampm: '晚宴' })
})

test('a group order keeps its customers and tables, and is found among the invalid once it is', async () => {
  const plan = booking({ book_id: 13, table_id: ['1'] })
  await open(`${ERP}/order/order?actDate=${FREE_DAY}`, staff)
  // The button works as a switch: the first tap shows the invalid orders, of which there are none
  // yet, and the second returns to the full list.
  await page.tap('无效订单')
  expect(page.all('article')).toHaveLength(0)
  await page.tap('无效订单')
  await tapOnCard('顾先生', '编辑')
  await fill('money', '1800')
  await fill('market_price', '2200')
  // Makes the order invalid. It must vanish from the valid ones and be found among the invalid,
  // with its customer and table intact.
  await page.tap(page.all('[role="switch"]')[0])
  // A wrong sum on purpose: with nothing paid, 1800 less 0 leaves 1800 unpaid, so 300 is refused.
  await fill('unpaid', '300')
  await page.tap('提交')
  expect(page.toast()).toBe('未付金额应等于成交金额减已付金额')
  await fill('unpaid', '1800')
  await page.tap('提交')
  expect(plan).toMatchObject({ member_name: '顾先生', table_id: ['1'], status: '1', mode: 1 })
  await page.tap('有效订单')
  expect(page.all('article')).toHaveLength(0)
  await page.tap('无效订单')
  expect(holding('article', '顾先生').textContent).toMatch(/市场价\s*2200\s*签单价\s*1800/)
})

test('a group order is read again by the book of its venue', async () => {
  const order = { id: 7, book_id: 13, location_id: 30, merchant_id: 1, name: '韩先生' }
  respondWith('group-order/index', { models: [{ ...order, deletable: 1 }] })
  // Answers only for book 30, the order's `location_id`, not for its `book_id` 13. The new remark
  // can reach the page only through this request.
  respondWith('group-order/authorized-editing?id=7&bid=30', { model: { ...order, remark: '新' } })
  const lastWrite = watchWrites()
  await open(`${ERP}/order/order`, staff)
  await page.tap('删除')
  await page.tap('确定')
  // The deletion sends the order as it was just read, with the new remark and without the list's
  // `deletable`, so it does not write back stale data.
  expect(lastWrite().body).toEqual({ ...order, remark: '新', plan_status: 0 })
})

test("a group order offers its venue's tables beside the list, and takes another venue whole", async () => {
  resize(1200)
  const order = { id: 7, book_id: 5, location_id: 13, merchant_id: 1, planDate: FREE_DAY }
  const hall = (id: number, name: string) => ({
    id,
    title: `${id}号厅`,
    multi_table: [{ name }],
    ampms: { plan: [{ n: '晚宴', v: 1 }] },
  })
  // Both answers get the same halls below. The order's `book_id` is 5, which is no hall, so its
  // tables can be found only through `location_id` 13.
  const lists = { '/index': { models: [order] }, '/authorized-editing': { model: order } }
  const authedbooks = [
    { merchant: { id: 1, title: '酒店' }, books: [hall(13, '甲桌'), hall(14, '乙桌')] },
  ]
  for (const [part, data] of Object.entries(lists))
    respondWith(`group-order${part}`, { ...data, authedbooks })
  const lastWrite = watchWrites()
  await open(`${ERP}/order/order`, staff)
  await page.tap('编辑')
  await page.tap('甲桌')
  await tapPart('14号厅', '晚宴')
  await page.tap('乙桌')
  await page.tap('提交')
  // Another hall changes all its fields together, and 乙桌 takes the place of 甲桌: table names belong
  // to one hall and can't be carried over.
  const moved = { book_id: 14, location_id: 14, location: '14号厅', table: ['乙桌'] }
  expect(lastWrite().body).toMatchObject(moved)
})

test('the log tells receipts, refunds and expenses apart, and leaves out what is void', async () => {
  const { db } = platform
  const order = db.orders.filter((each) => each.merchant_id === 1 && each.order_status === 1)[0]
  refundLine(db, order, order.lines[0])
  booking()
  // The amounts are chosen to be told apart in the page's text: 42.42 is void and must not appear,
  // 17.17 must.
  takeStep(db, employee(), receive(4242), 'void')
  receive(1717)
  await open(`${ERP}/money/money`, staff)
  await page.tap('查看所有')
  await page.tap('线下收款')
  expect(page.text()).toContain('17.17')
  expect(page.text()).not.toMatch(/42\.42|390\.00/)
  await page.tap('支出')
  expect(page.all('article').map((card) => card.querySelector('b')?.textContent?.trim())).toEqual([
    '-390.00',
  ])
  await page.tap(holding('[role="tab"]', '退款'))
  expect(page.all('article')).toHaveLength(1)
  expect(page.all('header .text-danger')[1].textContent).toContain(
    (order.lines[0].money / 100).toFixed(2),
  )
})

test("the rest of a presale stands in the log on the day it was paid, not on the deposit's", async () => {
  const { db } = platform
  const order = db.orders.filter((each) => each.merchant_id === 1 && each.order_status === 1)[0]
  Object.assign(order, { order_status: 202, rest: 4321 })
  // Moves the deposit three days back, so that its day differs from that of the rest, which is
  // paid now.
  order.receipts[0].paid_at = dayjs().subtract(3, 'day').unix()
  receiveMoney(db, order, { payer_id: 1, balance: 0, outside: 4321 }, '微信支付')
  await open(`${ERP}/money/money`, staff)
  // Other entries may stand in the log, so only cards with this order's number are compared. The
  // deposit must not be among them: 4321 cents are the 43.21 of the rest alone.
  const ofOrder = page
    .all('article')
    .filter((card) => card.textContent?.includes(order.out_trade_no))
  expect(ofOrder.map((card) => card.querySelector('b')?.textContent?.trim())).toEqual(['43.21'])
})
