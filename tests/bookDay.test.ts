/*
 * Works through the booking calendar as the owner, as staff and as someone who may only look. Most
 * tests use a month two ahead, which `openMonth` first empties of bookings, so `written` returns
 * just what the test itself has caused. They fill in the form through the small helpers here and
 * compare the stored bookings, or the last request where its exact fields matter. Lost, failing
 * and incomplete responses are arranged through the test setup.
 */
import dayjs from 'dayjs'
import { describe, expect, test, vi } from 'vitest'
import { planBookTimeAdd, plans as plansUrl } from '@/api/shop'
import { today } from '@/composables/today'
import { NEW_BOOKING } from '@/features/booking/draft'
import { declineResend, enter, open, page } from './app'
import { watchWrites } from './bookingPages'
import { inDays } from './days'
import { faults, platform, respondWith } from './setup'

const OWNER = { as: '13800000003' }
const STAFF = { as: '13800000004' }

/** No sample booking is as late as two months from now. */
const month = dayjs().startOf('month').add(2, 'month')
/**
 * In seconds, as `date_time` is stored.
 */
const dayStart = (date: number) => month.date(date).unix()
const written = () => platform.db.plans.filter((plan) => plan.date_time >= month.unix())

/**
 * Must remove the old bookings before the page loads them. The two taps on the next month match
 * the two months that `month` lies ahead.
 */
async function openMonth(route: string, who: { as: string }) {
  platform.db.plans = platform.db.plans.filter((plan) => plan.date_time < month.unix())
  await open(route, who)
  for (const _ of [1, 2]) await page.tap(page.all('[aria-label="下个月"]')[0])
}
const pickDay = (date: number) =>
  page.tap(page.all(`[aria-label^="${month.date(date).format('YYYY-MM-DD')}"]`)[0])
const field = (name: string) => page.all(`form [name=${name}]`)[0] as HTMLInputElement
function fill(name: string, value: string) {
  enter(field(name), value)
}
/**
 * Compares the whole text of a part's name, and only inside the form.
 */
const choosePart = (name: string) =>
  page.tap(page.all('form b').find((part) => part.textContent === name) as Element)
const openCard = () => page.tap(page.all('article')[0])
const daySwitch = () => page.all('.van-switch')[0]

/**
 * Leaves the form submitted but does not check the result, since the platform may refuse, as on a
 * closed day.
 */
async function book(date: number) {
  await pickDay(date)
  await page.tap('添加')
  fill('member_name', '白露')
  await choosePart('晚宴')
  await page.tap('提交')
}

describe.each([
  ['the owner', '/pages/merchant/plan/index?id=1', OWNER],
  ['staff', '/pages/staff/apply/plan/index?id=1', STAFF],
])("a book's calendar, for %s,", (_, route, who) => {
  test('books a part, and moves the booking with its history', async () => {
    await openMonth(route, who)
    await book(10)
    expect(page.all('article')[0].textContent).toContain('已锁定')

    await openCard()
    await page.tap('改期')
    // The day is still the 10th, so there is nothing to move yet.
    await page.tap('改档期')
    expect(page.text()).toContain('日期没有变化，无需更改档期')
    await page.back()
    await pickDay(12)
    await page.tap('改档期')
    await page.tap('提交')
    expect(page.all('article')[0].textContent).toContain('改到此日')
    // A move keeps the old record and adds a new one; `copy_to` links the first to the second. The
    // old one can no longer be edited, as the last step shows.
    const [old, moved] = written()
    expect(old).toMatchObject({ date_time: dayStart(10), copy_to: moved.id })
    expect(moved).toMatchObject({ date_time: dayStart(12), ampm: '晚宴', status: '1' })

    await pickDay(10)
    await openCard()
    expect(page.toast()).toBe('此记录不能更改，请看备注')
  })

  test('stores a booking once that is sent again after a lost answer', async () => {
    Object.assign(platform.db.books[0], { limit: 2 })
    await openMonth(route, who)
    await pickDay(10)
    await page.tap('添加')
    fill('member_name', '白露')
    // The first 提交 is stored and loses its answer; the second brings up the warning, which is
    // declined. One booking must remain, and the list has to show it.
    await declineResend('提交')
    expect(written()).toHaveLength(1)
    expect(page.all('article')[0].textContent).toContain('白露')
  })

  test('shows a day as closed only when it is, and takes no booking on it', async () => {
    await openMonth(route, who)
    await pickDay(10)
    // The switch may not run ahead of the server: while closing fails, it has to stay off.
    faults.set(planBookTimeAdd, () => Promise.reject('offline'))
    await page.tap(daySwitch())
    expect(daySwitch().getAttribute('aria-checked')).toBe('false')
    faults.clear()
    await page.tap(daySwitch())
    expect(daySwitch().getAttribute('aria-checked')).toBe('true')
    await book(10)
    expect(written()).toEqual([])
  })
})

test('a page left open overnight shows and closes the new day, unless another was picked', async () => {
  // Fakes only the date, so timers go on running. A second call starts from the faked date and
  // moves one day further.
  const nextDay = () => {
    vi.useFakeTimers({ toFake: ['Date'], now: dayjs().add(1, 'day').toDate() })
    return vi.waitFor(() => expect(today.value).toBe(inDays(0)))
  }
  const closed = () => platform.db.closedDays.map(({ day }) => day)
  await openMonth('/pages/merchant/plan/index?id=1', OWNER)
  await nextDay()
  // Leafing through the months picks no day, so the switch still acts on today, which has moved on
  // overnight.
  await page.tap(daySwitch())
  expect(closed()).toEqual([inDays(0)])

  await pickDay(10)
  await nextDay()
  await page.tap(daySwitch())
  // The day closed first is yesterday by now. The second one is the 10th, because a picked day is
  // kept when the date changes.
  expect(closed()).toEqual([inDays(-1), month.date(10).format('YYYY-MM-DD')])
  vi.useRealTimers()
})

test('a new booking is sent without the empty fields that other forms have', async () => {
  const lastWrite = watchWrites()
  await openMonth('/pages/merchant/plan/index?id=1', OWNER)
  await book(10)
  const filled = { book_id: 1, merchant_id: 1, date_time: dayStart(10) }
  const typed = { member_name: '白露', ampm: '晚宴' }
  // Compares the whole body, so an additional field, even an empty one, fails the test.
  expect(lastWrite().body).toEqual({ ...NEW_BOOKING, ...filled, ...typed })
})

test('a move that is given up does not travel with the next change', async () => {
  await openMonth('/pages/merchant/plan/index?id=1', OWNER)
  await book(10)
  await openCard()
  await page.tap('改期')
  await pickDay(12)
  await page.tap('改档期')
  // Leaves the form after the new day was taken over but before anything was sent. If the move
  // were remembered, the remark below would carry the booking to the 12th.
  await page.back()
  await pickDay(10)
  await openCard()
  fill('remark', '加两桌')
  await page.tap('提交')
  expect(written()).toMatchObject([{ date_time: dayStart(10), remark: '加两桌' }])
})

test('who comes second for the last place reads why, and keeps what was typed', async () => {
  await openMonth('/pages/merchant/plan/index?id=1', OWNER)
  await pickDay(10)
  await page.tap('添加')
  fill('member_name', '白露')
  await choosePart('晚宴')
  const { plans } = platform.db
  // Another customer's booking arrives while the form is open, so the page cannot know of it and
  // the platform has to refuse.
  plans.push({ ...plans[0], id: 9000, root_id: 9000, date_time: dayStart(10) })
  await page.tap('提交')
  expect(page.toast()).toContain('晚宴')
  // The one booking is the other customer's. The list behind the form must show it too, while the
  // typed name stays in place.
  expect(written()).toHaveLength(1)
  expect(field('member_name').value).toBe('白露')
  expect(page.all('article')[0].textContent).toContain(plans[0].member_name)
})

test.each([
  ['the owner', '/pages/merchant/plan/index?id=1', OWNER],
  ['the list of all books', '/pages/staff/apply/plan/all_index?id=1', STAFF],
])('a booking that holds the whole day can be given its time: %s', async (_, route, who) => {
  await openMonth(route, who)
  await pickDay(10)
  await page.tap('添加')
  fill('member_name', '白露')
  // Sent without a time part, which makes the booking hold the whole day.
  await page.tap('提交')
  await openCard()
  await choosePart('午宴')
  const lastWrite = watchWrites()
  await page.tap('提交')
  expect(written()).toMatchObject([{ ampm: '午宴' }])
  // Both fields have to carry the new part, not only the one that the stored booking is compared
  // by.
  expect(lastWrite().body).toMatchObject({ ampm: '午宴', ampm_pid: '午宴' })
})

test('a banquet that is over can be written down in its time part', async () => {
  // The date is in the past, where `written` does not look, so the whole table is emptied and
  // compared.
  platform.db.plans = []
  await open('/pages/merchant/plan/index?id=1&actDate=2024-03-09', OWNER)
  await page.tap('添加')
  fill('member_name', '白露')
  await choosePart('晚宴')
  await page.tap('提交')
  expect(platform.db.plans).toMatchObject([{ ampm: '晚宴' }])
})

test('time parts that did not come can be asked for again, and outlast a later failure', async () => {
  const goOffline = () => faults.set(plansUrl, () => Promise.reject('offline'))
  await openMonth('/pages/merchant/plan/index?id=1', OWNER)
  await pickDay(10)
  // Only after the day was picked, because the day's bookings come from the same address as the
  // time parts.
  goOffline()
  await page.tap('添加')
  faults.clear()
  await page.tap('重新加载')
  await page.back()
  goOffline()
  await page.tap('添加')
  // The second request failed as well, so the choice can only come from the parts loaded before.
  await choosePart('晚宴')
  expect(page.text()).toContain('已选：晚宴')
})

test('a day whose response has no book keeps the settings and the time parts', async () => {
  await openMonth('/pages/merchant/plan/index?id=1', OWNER)
  // Replaced after the page has loaded once, so there are settings and time parts to keep.
  respondWith(plansUrl, { book: null, selected: null, ampms: null, plans: [] })
  await pickDay(10)
  expect(page.text()).toMatch(/每日接单时间.*午宴.*添加/)
})

test('the list of all books holds halls and private rooms', async () => {
  await open('/pages/staff/apply/plan/all_index', STAFF)
  expect(page.text()).toContain('锦绣厅')
  expect(page.text()).toContain('兰亭包间')
})

test('the list of all books files a booking on its own venue, whichever was tapped last', async () => {
  await openMonth('/pages/staff/apply/plan/all_index?displayType=book', STAFF)
  await pickDay(10)
  await page.tap('牡丹厅')
  fill('member2_name', '白露')
  await choosePart('午宴')
  await page.tap('客户来源')
  await page.tap('老客户')
  await page.tap('提交')

  // Opens another venue's form and leaves it, making that venue the last one tapped. The change
  // below must still be stored with 牡丹厅, where the booking was made.
  await page.tap('锦绣厅')
  await page.back()
  await page.tap('客户列表')
  await openCard()
  fill('money', '8800')
  await page.tap('提交')
  expect(written()).toMatchObject([
    { book_id: 2, location: '牡丹厅', ampm: '午宴', source_name: '老客户', money: '8800.00' },
  ])
})

test('who may only look at a book can neither add to it nor close a day', async () => {
  await open('/pages/staff/apply/plan/index?id=3', { as: '13800000008' })
  expect(page.text()).toContain('M1B3')
  expect(page.text()).not.toContain('添加')
  // The switch is there, but tapping it must not close the day.
  await page.tap(daySwitch())
  expect(platform.db.closedDays).toEqual([])
})
