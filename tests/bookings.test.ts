/*
 * Drives the booking pages against an in-memory platform and checks what is stored, sent and
 * shown. A typical test seeds a booking with takeSlot, opens a route as a member of staff, taps
 * through the page and then looks at the stored object again, which the platform changes in place.
 * Window width decides the layout: at 375 the form stands alone, at 1200 an editor stands beside
 * the list. A direct call of savePlan, takeSlot or an assignment to the stored booking plays a
 * change that the open page has not seen. Where the request itself matters, watchWrites or a spy
 * on the transport reads it.
 */
import dayjs from 'dayjs'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { blankSearch, type Scope, scopeQuery } from '@/features/booking/calendarQuery'
import { transport } from '@/utils/transport'
import { allRights, HIDDEN, READ, viewOf, WRITE } from '../platform/areas/bookings/rights'
import { savePlan } from '../platform/areas/bookings/save'
import { takeSlot } from '../platform/areas/books/slots'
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
import { FREE_DAY, NEXT_FREE_DAY } from './days'
import { last } from './samples'
import { platform, respondWith } from './setup'

const PLAN = '/pages/staff/apply/plan'
const FORM = '/pages/staff/apply/books/customer_edit'
const staff = { as: '13800000004' }

// The width sits on globalThis and would leak from one test into the next. Tests that need the
// editor beside the list widen the window themselves, before they open the page.
beforeEach(() => resize(375))

/**
 * The day runs from local midnight to its last second: 86400 seconds less one, so both ends belong
 * to the day.
 */
const bounds = { start_time: dayjs(FREE_DAY).unix(), end_time: dayjs(FREE_DAY).unix() + 86399 }
// An empty day asks without bounds. A month keeps the bounds of the chosen day and adds
// searchMonth, while a search blanks start_time and sends the chosen source_name as source.
test.each<[string, Scope, object]>([
  ['all days', { day: '' }, {}],
  ['a day', { day: FREE_DAY }, { ...bounds, searchType: 'day' }],
  [
    'a month',
    { day: FREE_DAY, month: '2031-6' },
    { ...bounds, searchType: 'month', searchMonth: '2031-6' },
  ],
  [
    'a search, by names',
    {
      day: FREE_DAY,
      search: { ...blankSearch(), source_id: 2, source_name: '朋友介绍', endDate: FREE_DAY },
    },
    expect.objectContaining({
      start_time: '',
      displayMode: 'search',
      source: '朋友介绍',
      endDate: FREE_DAY,
      locStatus: -1,
    }),
  ],
])('a calendar list asks for %s', (_, scope, query) => {
  expect(scopeQuery(scope)).toEqual(query)
})

test('two rooms are picked for a form; the one that stays is booked with its own tables', async () => {
  await open(`${PLAN}/room`, staff)
  await page.tap('新增')
  await page.tap('点击选地点和日期')
  // Three taps move three months ahead, and index 9 is the tenth day there. Opened in January,
  // this picks 10 April, the same day that the expected date_time works out with dayjs.
  await page.tap(page.all('[aria-label="下个月"]')[0])
  await page.tap(page.all('[aria-label="下个月"]')[0])
  await page.tap(page.all('[aria-label="下个月"]')[0])
  await page.tap(page.all('.qv-day')[9])
  await page.tap(page.all('[aria-label="多选"]')[0])
  await tapPart('听竹包间', '晚宴')
  await tapPart('望月包间', '晚宴')
  // Another part of a room that is already chosen does not drop the room: the field still names
  // both, and the booking is stored with this last part, 午宴.
  await tapPart('听竹包间', '午宴')
  await page.tap('确定多选')
  expect(field('location').value).toBe('听竹包间,望月包间')

  // This table is picked before the first room is removed. It must go with that room, so only 屏风桌,
  // picked afterwards, is stored.
  await page.tap('西桌')
  await page.tap(page.all('[aria-label="去掉听竹包间"]')[0])
  await page.tap('屏风桌')
  await page.tap('提交')
  expect(page.path).toBe(`${PLAN}/room`)
  // With one room left the booking is an ordinary one again: the room is its book_id and location,
  // and the list of several halls is empty.
  expect(newest()).toMatchObject({
    book_id: 14,
    location: '望月包间',
    multi_location_name: [],
    table: ['屏风桌'],
    ampm: '午宴',
    date_time: dayjs().add(3, 'month').date(10).startOf('day').unix(),
  })
})

test('who comes second reads why, keeps what was typed and takes another hall', async () => {
  const stored = takeSlot(platform.db, {
    book_id: 1,
    day: FREE_DAY,
    ampm: '午宴',
    table_id: ['1'],
    table: ['1号桌'],
  })
  const lastWrite = watchWrites()
  await open(`${FORM}?type=edit&id=${stored.id}&bid=1&mid=1`, staff)
  await fill('member_name', '顾先生')
  await page.tap('日期')
  await tapPart('牡丹厅', '晚宴')
  // The hall is taken between the choice and the submit, so the refusal has to come from the
  // platform and not from what the picker showed.
  takeSlot(platform.db, { book_id: 2, day: FREE_DAY, ampm: '晚宴' })
  await page.tap('提交')
  expect(page.toast()).toContain('已被预定')

  await page.tap('日期')
  // The picker must have fresh data after the refusal, or it would offer the same hall again.
  expect(holding('.venue', '牡丹厅').textContent).toContain('已定')
  await tapPart('星空草坪', '晚宴')
  await page.tap('提交')
  // The name typed before the refusal is stored by the second submit. The table is gone because
  // 1号桌 belonged to book 1 and the booking now lies in book 3.
  expect(stored).toMatchObject({ book_id: 3, ampm: '晚宴', member_name: '顾先生', table: [] })
  // The address still names the book that the booking came from, though the booking moves to book
  // 3.
  expect(lastWrite().query).toMatchObject({ bid: '1', mid: '1' })
})

test.each([
  ['a place', '锦绣厅东侧', []],
  ['no place', '', []],
  ['no place and two halls', '', [2, 1].map((id) => ({ id, name: `${id}号厅` }))],
])(
  'who may change the time but neither place nor status can move a booking with %s',
  async (_, location, multi_location_name) => {
    const at = { book_id: 1, day: FREE_DAY, ampm: '午宴', multi_location_name }
    const stored = takeSlot(platform.db, at)
    // Set after the booking is made, so that the form loads exactly the text of the case, the
    // empty one included.
    stored.location = location
    // The status and the place become read-only, while the right to change the time stays as it
    // was.
    Object.assign(platform.db.bookAuths[0], { cate: READ, location: READ })
    await open(`${FORM}?type=edit&id=${stored.id}&bid=1&mid=1`, staff)
    await page.tap('日期')
    await tapPart('锦绣厅', '晚宴')
    // With several halls the picker waits for a confirmation; with one, the tap on a part is
    // enough.
    if (multi_location_name.length) await page.tap('确定多选')
    await page.tap('提交')
    // The tap was on 锦绣厅, yet only its time part may take effect: the place stays as it was, even
    // when it is empty, and so does the status.
    expect(stored).toMatchObject({ ampm: '晚宴', cate: '已定', location })
  },
)

test("a form that was opened before a colleague's save does not undo it", async () => {
  resize(1200)
  const stored = takeSlot(platform.db, { book_id: 2, day: FREE_DAY, ampm: '午宴' })
  await open(`${PLAN}/location?actDate=${FREE_DAY}`, staff)
  await page.tap('编辑')
  // The editor is already open and holds the booking as it was without the payment. If the submit
  // below sent that older state, the 5000 would be lost.
  savePlan(viewOf(platform.db, platform.db.members[2]), { id: stored.id, body: { paid: '5000' } })
  await fill('remark', '加两桌')
  await page.tap('提交')
  expect(stored).toMatchObject({ paid: '5000.00', remark: '加两桌' })
})

test('a booking that was paid after its card was loaded is deleted only after a second question', async () => {
  const stored = takeSlot(platform.db, { book_id: 2, day: FREE_DAY, ampm: '午宴' })
  await open(`${PLAN}/location?actDate=${FREE_DAY}`, staff)
  // The card on the page still shows an unpaid booking, so the payment has to be noticed while
  // deleting.
  savePlan(viewOf(platform.db, platform.db.members[2]), { id: stored.id, body: { paid: '5000' } })
  await page.tap('删除')
  // This answers the first question. The payment raises a second one, and declining that must
  // leave the booking in place with plan_status 1.
  await page.tap('确定')
  await page.tap('取消')
  // The card now names the payment, so the list has caught up with the platform although nothing
  // was deleted.
  expect(holding('article', '已付').textContent).toContain('5000')
  expect(stored.plan_status).toBe(1)
})

test.each([
  ['a form', (id: number) => `${FORM}?type=edit&bid=2&mid=1&id=${id}`, 375, ''],
  ['a day form', () => `${PLAN}/index?id=2&actDate=${FREE_DAY}`, 375, '顾先生'],
  ['the editor beside a list', () => `${PLAN}/location?actDate=${FREE_DAY}`, 1200, '编辑'],
])('%s sends nothing for a booking that was moved meanwhile', async (_, route, width, card) => {
  resize(width)
  // A plain spy is used because no write is expected here; the reader of watchWrites takes apart
  // the last write and needs one.
  const send = vi.spyOn(transport, 'send')
  onTestFinished(() => send.mockRestore())
  const taken = { book_id: 2, day: FREE_DAY, ampm: '午宴', member_name: '顾先生' }
  const { id } = takeSlot(platform.db, taken)
  await open(route(id), staff)
  // The first case opens the form directly and has no card to tap, hence the empty text.
  if (card) await page.tap(card)
  const body = { date_time: dayjs(NEXT_FREE_DAY).unix() }
  // The booking moves to another day after the page has loaded it, which makes the open form
  // outdated.
  savePlan(viewOf(platform.db, platform.db.members[2]), { id, body })
  await fill('remark', '加两桌')
  await page.tap('提交')
  expect(page.toast()).toBe('此记录不能更改，请看备注')
  // The toast alone would not do: the platform could have refused a request. The empty list shows
  // that the page stopped before a PUT.
  expect(send.mock.calls.filter(([{ method }]) => method === 'PUT')).toEqual([])
})

test.each([
  ["that hall's calendar", `${PLAN}/index?id=2&actDate=${FREE_DAY}`, 375, '韩先生'],
  ['the list of all books', `${PLAN}/all_index?actDate=${FREE_DAY}`, 375, '韩先生'],
  ['the form', `${PLAN}/location?actDate=${FREE_DAY}`, 375, '编辑'],
  ['the editor beside a list', `${PLAN}/location?actDate=${FREE_DAY}`, 1200, '编辑'],
])("who may use only a booking's second hall edits it in %s", async (_, route, width, card) => {
  resize(width)
  // The rights cover book 2 alone, whereas the booking is stored under book 1 and names book 2
  // only in multi_location_name. Access must therefore come from that list.
  Object.assign(last(platform.db.bookAuths), { ...allRights(WRITE), money: HIDDEN, book_id: 2 })
  const multi_location_name = [
    { id: 1, name: '锦绣厅' },
    { id: 2, name: '牡丹厅' },
  ]
  const at = { book_id: 1, day: FREE_DAY, ampm: '午宴', member_name: '韩先生' }
  const stored = takeSlot(platform.db, { ...at, table_id: ['0'], multi_location_name })
  await open(route, { as: '13800000008' })
  await page.tap(card)
  expect(page.toast()).toBe('')
  // A field whose right is HIDDEN is left out of the form, so the lookup finds no element.
  expect(field('money')).toBeUndefined()
  await page.tap('待定')
  await page.tap('提交')
  // Saving the status must not cut the booking down to the hall that this member may use: both
  // halls and the table stay.
  expect(stored).toMatchObject({ cate: '待定', table_id: ['0'], multi_location_name })
})

test('outside a form a tap on a time part only marks it, and needs a day', async () => {
  // The broken JSON in msData must not keep the page from opening.
  await open(`${PLAN}/location?displayType=book&msData=[{broken`, staff)
  await tapPart('牡丹厅', '晚宴')
  expect(page.all('.venue [aria-pressed="true"]')).toHaveLength(1)
  // Showing everything drops the chosen day, and without a day the next tap on a part ends in a
  // message instead of a mark.
  await page.tap('查看所有')
  await tapPart('牡丹厅', '晚宴')
  expect(page.toast()).toBe('请选日期')
  expect(page.path).toBe(`${PLAN}/location`)
})

test('in a wide window the list changes by a save alone, and keeps all halls after it', async () => {
  resize(1200)
  takeSlot(platform.db, { book_id: 1, day: FREE_DAY, ampm: '午宴', member_name: '韩先生' })
  await open(`${PLAN}/location?actDate=${FREE_DAY}`, staff)
  // The day in the address only filters the list. A new booking has no day until a venue part is
  // tapped.
  await page.tap('提交')
  expect(page.toast()).toBe('请选日期')
  await tapPart('牡丹厅', '晚宴')
  await fill('member_name', '程先生')
  await page.tap('来源')
  await page.tap('婚博会')

  // Another booking is opened while the new one is half filled in. Going back to 新增 must bring
  // back the draft with its name and source, and the abandoned name 写错了 must reach neither
  // booking.
  await tapOnCard('韩先生', '编辑')
  await fill('member_name', '写错了')
  await page.tap('新增')
  await page.tap('提交')
  expect(newest()).toMatchObject({ book_id: 2, member_name: '程先生', source_name: '婚博会' })
  // Picks the name out of the text of each card, so the comparison covers the number and order of
  // the cards too.
  expect(
    page.all('article').map((card) => /.先生|写错了/.exec(card.textContent ?? '')?.[0]),
  ).toEqual(['韩先生', '程先生'])

  await tapOnCard('程先生', '删除')
  await page.tap('确定')
  // The card may disappear a little after the tap has settled, so the count is polled.
  await expect.poll(() => page.all('article')).toHaveLength(1)
})

test('a booking that is being sent takes no hall from the list beside it', async () => {
  resize(1200)
  await open(`${PLAN}/location?actDate=${FREE_DAY}`, staff)
  await tapPart('牡丹厅', '晚宴')
  let shown = ''
  const { send } = transport
  // Holds up the first request after the tap. The original is put back at once, so later requests
  // go straight through.
  transport.send = async (request) => {
    transport.send = send
    await nextTick()
    // Clicked while the booking is on its way, after a tick in which the page could render that
    // state. The place read next must still be 牡丹厅.
    buttonIn(holding('.venue', '锦绣厅'), '午宴').click()
    await nextTick()
    shown = field('location').value
    return send(request)
  }
  await page.tap('提交')
  expect(shown).toBe('牡丹厅')
})

test('a search spans all days and leaves the venues on the chosen one; a day ends it', async () => {
  resize(1200)
  takeSlot(platform.db, { book_id: 3, day: FREE_DAY, ampm: '午宴' })
  await open(`${PLAN}/location?actDate=${FREE_DAY}`, staff)
  await page.tap('搜索')
  await page.type('客户,酒店', '陈嘉宁')
  await page.tap('开始搜索')
  // One booking is seeded on this day, yet the search for 陈嘉宁 finds two, as it is not held to the
  // chosen day.
  expect(page.text()).toContain('共有2条记录')
  // The venues keep showing the chosen day during the search: 星空草坪 is taken by the booking seeded
  // above.
  expect(holding('.venue', '星空草坪').textContent).toContain('已定')
  // The label begins with the date and may go on after it, hence the match on its start.
  await page.tap(page.all(`[aria-label^="${FREE_DAY}"]`)[0])
  expect(page.text()).toContain('共有1条记录')
})

test('on a phone, a search among the venues turns to the bookings that it finds', async () => {
  await open(`${PLAN}/location?displayType=book`, staff)
  for (const text of ['搜索', '开始搜索']) await page.tap(text)
  expect(page.all('article')).not.toEqual([])
})

test("a member's booking leads to their orders and to its versions, of which the newest is open", async () => {
  await open(`${PLAN}/location`, staff)
  await tapOnCard('陈嘉宁', '线上')
  expect(holding('article', '订单号').textContent).toContain('商家:锦绣花园酒店')
  await page.tap('更改记录')
  const versions = page.all('article').map((card) => card.textContent)
  // Comparing whole arrays fixes the number of versions at two. Only the first, the newest, offers
  // 编辑; the s flag lets the pattern run across line breaks.
  expect(versions).toEqual([
    expect.stringMatching(/改到此日.*日期改为:.*编辑/s),
    expect.not.stringContaining('编辑'),
  ])
})

test('who may only look is offered nothing to change', async () => {
  resize(1200)
  takeSlot(platform.db, { book_id: 3, day: FREE_DAY, ampm: '午宴', member_name: '韩先生' })
  // The same member as in the test on a booking's second hall, but here with the rights as seeded,
  // which allow no change.
  await open(`${PLAN}/location?actDate=${FREE_DAY}`, { as: '13800000008' })
  const [{ textContent }] = page.all('.page-content')
  expect(textContent).toContain('韩先生')
  expect(textContent).not.toMatch(/编辑|删除|提交|牡丹厅/)
})

test('an edit that was given up beside the list is not saved with the next one', async () => {
  resize(1200)
  const stored = takeSlot(platform.db, { book_id: 1, day: FREE_DAY, ampm: '午宴' })
  await open(`${PLAN}/location?actDate=${FREE_DAY}`, staff)
  await page.tap('编辑')
  await fill('money', '9999')
  await tapPart('牡丹厅', '晚宴')
  // Leaving the edit for a new booking and coming back must start from the stored booking.
  // Otherwise the 9999 and the evening part would be saved together with the remark.
  await page.tap('新增')
  await page.tap('编辑')
  await fill('remark', '加两桌')
  await page.tap('提交')
  expect(stored).toMatchObject({ book_id: 1, ampm: '午宴', money: '', remark: '加两桌' })
})

const bare = { id: 7, book_id: 13, merchant_id: 1, date_time: bounds.start_time, status: 1 }
const tables = { table: '东桌', table_id: '0' }
const tableLists = { table: ['东桌'], table_id: ['0'] }
/**
 * Holds values that a form could easily spoil: a guest count and a price as free text, a null
 * payment and a key that the form does not know. They have to come back unchanged.
 */
const booking = {
  ...bare,
  ...tables,
  member_name: '韩先生',
  guest_no: '20桌',
  money: '4.8万',
  paid: null,
  unknown: 'x',
}
const groupOrder = {
  ...bare,
  ...tables,
  name: '韩先生',
  planDate: FREE_DAY,
  signing_price: '4.8万',
  unpaid: '2万',
}
/** Such an order is saved at the address of bookings, which has other names for these. */
const named = { ...tableLists, date: FREE_DAY, member_name: '韩先生', money: '4.8万' }
const erpOrder = {
  ...booking,
  salesman_name: '吴婷',
  sign_date: FREE_DAY,
  business_type_name: '婚宴',
  hall_money: '10%',
}
const form = '?type=edit&id=7&bid=13&mid=1'
// Each case gives a route, the row as the server sends it, what the saved body has besides or
// instead, and the button that opens the editor if one is needed. Single tables become lists: a
// table_id of 0 is sent as ['0'], one of null as [].
test.each<[string, object, object, string?]>([
  [`${PLAN}/index?id=13`, booking, {}, '韩先生'],
  [`${PLAN}/location`, booking, {}, '编辑'],
  [`${PLAN}/room`, booking, tableLists, '编辑'],
  ['/pages/staff/erp/index/index', booking, { mode: 2 }, '编辑'],
  ['/pages/staff/erp/order/order', groupOrder, named, '编辑'],
  [`/pages/staff/erp/order/edit${form}`, groupOrder, named],
  [FORM + form, booking, tableLists],
  [FORM + form, { ...booking, table_id: 0 }, { ...tableLists, table_id: ['0'] }],
  [FORM + form, { ...booking, table_id: null }, { ...tableLists, table_id: [] }],
  [`/pages/staff/erp/index/edit${form}`, erpOrder, { ...tableLists, mode: 2 }],
])('%s sends a booking back as it came, with its edit', async (route, row, besides, button) => {
  resize(1200)
  const lastWrite = watchWrites()
  const book = { id: 13, merchant_id: 1, title: '听竹包间' }
  // The two extra members are in the response but not expected back for a booking. The row is
  // spread last, so a group order replaces unpaid with its own 2万, which is then expected in the
  // body.
  const answer = { unpaid: '300.00', alter_ampm: '原为晚宴', ...row }
  // One answer serves lists and forms alike: plans holds the row for the former, model for the
  // latter.
  for (const part of ['/product/plan/', '/group-order/'])
    respondWith(part, { book, plans: [answer], model: answer, erpAuth: ['erpManage'] })
  await open(route, staff)
  if (button) await page.tap(button)
  await fill('remark', '加两桌')
  await page.tap('提交')
  // An exact comparison, so a member that the form adds on its own fails the test just as a lost
  // one does.
  expect(lastWrite().body).toEqual({ ...row, ...besides, remark: '加两桌' })
})

test('a booking that names no book is saved on that of the response, with only the switch that was used', async () => {
  const lastWrite = watchWrites()
  const model = { id: 7, date_time: bounds.start_time, options: { agreement: ['a.png'] } }
  respondWith('authorized-editing', { model, book: { id: 13, merchant_id: 1 } })
  await open(FORM + form, staff)
  // Only the second switch is used, so need_group is the one option added. The agreement that came
  // with the booking has to survive, and untouched switches must not be sent.
  await page.tap(page.all('[role="switch"]')[1])
  await page.tap('提交')
  const options = { agreement: ['a.png'], need_group: 1 }
  expect(lastWrite().body).toEqual({ ...model, book_id: 13, merchant_id: 1, options })
})

test.each([
  ['in the form', 375],
  ['beside a list', 1200],
])(
  "a booking that loses its venue takes the next one's shop, tables and status names: %s",
  async (_, width) => {
    resize(width)
    const multi_location_name = [
      { id: 1, name: '锦绣厅' },
      { id: 10, name: '望江厅' },
    ]
    const at = { book_id: 1, day: FREE_DAY, ampm: '午宴', table: ['主桌'], table_id: ['0'] }
    const stored = takeSlot(platform.db, { ...at, multi_location_name })
    const lastWrite = watchWrites()
    const form = `${FORM}?type=edit&id=${stored.id}&bid=1&mid=1`
    await open(width === 375 ? form : `${PLAN}/location?actDate=${FREE_DAY}`, staff)
    if (width > 375) await page.tap('编辑')
    // The list has been loaded without this book.
    const [auth] = platform.db.bookAuths
    // A copy of the first right, with its own id and for book 10, lets the member use 望江厅 from now
    // on, though the page was loaded earlier.
    platform.db.bookAuths.push({ ...auth, id: 99, book_id: 10 })
    await page.tap(page.all('[aria-label="去掉锦绣厅"]')[0])
    await page.tap('待定')
    await page.tap('提交')
    // With 锦绣厅 gone, 望江厅 becomes the book of the booking. The address and the body must both name
    // its shop, 7, and not the former shop, 1.
    expect(lastWrite()).toMatchObject({ query: { bid: '10', mid: '7' }, body: { merchant_id: 7 } })
    expect(stored).toMatchObject({ book_id: 10, location: '望江厅', table: [], cate: '待定' })
  },
)

test('a booking can leave a venue although the next one is not shared with the member', async () => {
  // The order matters: after hall 1 is removed, 10 comes first and becomes the book_id, and the
  // location joins the names left in this order.
  const halls = [1, 10, 2].map((id) => ({ id, name: `${id}号厅` }))
  const at = { book_id: 1, day: FREE_DAY, ampm: '午宴', multi_location_name: halls }
  const stored = takeSlot(platform.db, at)
  await open(`${FORM}?type=edit&id=${stored.id}&bid=1&mid=1`, staff)
  await page.tap(page.all('[aria-label="去掉1号厅"]')[0])
  await page.tap('提交')
  expect(stored).toMatchObject({ book_id: 10, location: '10号厅，2号厅' })
})

const both = [
  { id: 1, name: '锦绣厅' },
  { id: 2, name: '牡丹厅' },
]
const PLACE = '云栖酒店三楼'
// A place that was written by hand survives a change of time. Only an empty one is filled in: with
// the name of the single hall, or with both names joined by a comma.
test.each([
  ['one hall, in the form', [], 375, PLACE, PLACE],
  ['two halls, in the form', both, 375, PLACE, PLACE],
  ['one hall, beside a list', [], 1200, PLACE, PLACE],
  ['two halls, beside a list', both, 1200, PLACE, PLACE],
  ['one hall without a name, in the form', [], 375, '', '牡丹厅'],
  ['two halls without names, beside a list', both, 1200, '', '锦绣厅,牡丹厅'],
])('another time keeps a place, or names one: %s', async (_, halls, width, before, after) => {
  resize(width)
  const table = { table: ['1号桌'], table_id: ['1'] }
  const at = { book_id: 2, day: FREE_DAY, ampm: '午宴', ...table }
  const stored = takeSlot(platform.db, { ...at, multi_location_name: halls })
  stored.location = before
  const lastWrite = watchWrites()
  if (width === 375) {
    await open(`${FORM}?type=edit&id=${stored.id}&bid=2&mid=1`, staff)
    await page.tap('日期')
  } else {
    await open(`${PLAN}/location?actDate=${FREE_DAY}`, staff)
    await page.tap('编辑')
  }
  // This is the hall that the booking already has, so only the time part changes, and the table
  // must be kept.
  await tapPart('牡丹厅', '晚宴')
  // Beside a list there is nothing to confirm; the form's picker asks for it only when the booking
  // has several halls.
  if (width === 375 && halls.length) await page.tap('确定多选')
  await page.tap('待定')
  await page.tap('提交')
  expect(stored).toMatchObject({ book_id: 2, ampm: '晚宴', location: after, ...table })
  expect(lastWrite().body).toMatchObject({ book_id: 2, merchant_id: 1, multi_location_name: halls })
})

test('an edit whose response was lost is not sent again unasked', async () => {
  const stored = takeSlot(platform.db, { book_id: 1, day: FREE_DAY, ampm: '午宴' })
  await open(`${FORM}?type=edit&id=${stored.id}&bid=1&mid=1`, staff)
  await fill('paid', '500')
  await declineResend('提交')
  // The platform did store the edit although its response was lost, so sending it again could
  // repeat a change that has already been made.
  expect(stored.paid).toBe('500.00')

  // The next edit does not repeat it, and is sent at once.
  stored.member_name = '韩先生'
  await fill('remark', '加两桌')
  await page.tap('提交')
  // The name was set on the platform behind the page's back. That it is still there shows that the
  // second save did not write back an older state.
  expect(stored).toMatchObject({ paid: '500.00', member_name: '韩先生', remark: '加两桌' })
})
