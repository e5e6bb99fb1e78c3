/*
 * Exercises the calendar of halls that staff bookings and shoppers' orders share. The helpers
 * book() and buy() take the same hall and evening by the two routes, so each test can set one
 * against the other. Later tests cover moves, ties to an order, rights by field and time zones.
 * Many bare calls are checks themselves: a call that throws fails the test.
 */
import dayjs from 'dayjs'
import { expect, onTestFinished, test, vi } from 'vitest'
import { authorizedPlanEdit, authorizedPlans, planBookTimeAdd } from '@/api/shop'
import { askedPlans } from '../../platform/areas/bookings/calendar'
import { planRecord } from '../../platform/areas/bookings/record'
import { allRights, HIDDEN, READ, viewOf, WRITE } from '../../platform/areas/bookings/rights'
import { deletePlan, savePlan } from '../../platform/areas/bookings/save'
import { releaseSlot, takeSlot } from '../../platform/areas/books/slots'
import { FREE_DAY, NEXT_FREE_DAY } from '../days'
import { platform } from '../setup'
import { ask } from './ask'

const on = (day: string) => ({ date_time: dayjs(day).unix() })
const viewFor = (id: number) => viewOf(platform.db, platform.db.members[id - 1])
const dinner = { book_id: 1, ...on(FREE_DAY), ampm: '晚宴', status: 1, member_name: '顾先生' }
/**
 * With an id, just the given fields are sent, as an edit. Without one, they are laid over the
 * standard dinner, as a new booking. Member 4 acts unless another is named.
 */
const book = (body: object = {}, id?: number, member = 4) =>
  savePlan(viewFor(member), { id, body: id ? body : { ...dinner, ...body } })
const buy = (day = FREE_DAY, book_id = 1) =>
  takeSlot(platform.db, { book_id, day, ampm: '晚宴', order_id: 77 })
/**
 * Hall 1 comes second here, so a check that looks at the first hall alone would miss the clash
 * with buy().
 */
const both = { multi_location_name: [{ id: 2 }, { id: 1 }] }

// The clash must be found from both sides and by more than the plain name of the part of the day.
// A typed time such as 18:18 still counts as the evening through ampm_pid, and an empty part
// clashes with a taken evening. The booking with status 0 holds nothing until it is raised to 1.
test.each<[string, () => unknown, () => unknown]>([
  ['staff after staff', book, book],
  ['staff after a shopper', buy, book],
  ['a shopper after staff', book, buy],
  ['a shopper in the second of two halls', () => book(both), buy],
  ['two halls of which the second is taken', buy, () => book(both)],
  ['a time that was typed over', () => book({ ampm: '18:18', ampm_pid: '晚宴' }), buy],
  ['a booking that names no part', buy, () => book({ ampm: '' })],
  ['a move onto it', buy, () => book(on(FREE_DAY), book(on(NEXT_FREE_DAY)).id)],
  ['a lock put on later', buy, () => book({ status: 1 }, book({ status: 0 }).id)],
])('a hall is not promised twice: %s', (_, first, second) => {
  first()
  expect(second).toThrow(/已被预定|已有预定/)
})

test('a closed day takes no new booking, but those on it can still be changed', () => {
  const { id } = book()
  platform.db.closedDays.push({ id: 1, book_id: 1, day: FREE_DAY })
  expect(() => book({ ampm: '午宴' })).toThrow('不接单')
  // The closure is checked for new bookings. This one existed before, so even its part of the day
  // may change.
  expect(book({ remark: '加两桌', ampm: '午宴' }, id).remark).toBe('加两桌')
})

test('a move frees the old day and leaves a version there that cannot be changed', () => {
  const first = book()
  const moved = book({ ...on(NEXT_FREE_DAY), money: '100' }, first.id)
  // A move does not edit the record in place. It makes a second one that points back through
  // copy_id and root_id, while the first points on through copy_to and loses its money, so the
  // amount is not counted on two days.
  expect(moved).toMatchObject({ copy_id: first.id, root_id: first.id })
  expect(first).toMatchObject({ copy_to: moved.id, money: '' })
  expect(planRecord(viewFor(4), moved).log?.diff).toEqual({
    日期: NEXT_FREE_DAY,
    成交金额: '100.00',
  })
  expect(() => book({ remark: '晚了' }, first.id)).toThrow('此记录不能更改')
  // Both purchases must succeed: the first shows that the old day is free after the move, the
  // second that deleting the moved booking frees the new day.
  buy()
  deletePlan(viewFor(4), moved.id)
  buy(NEXT_FREE_DAY)
})

test("what an order has booked is its buyer's until the order ends, wherever it is moved", () => {
  const bought = buy()
  // Object.assign returns the stored order itself, so the line is live and shows later changes. Id
  // 77 matches the order that buy() books for.
  const [line] = Object.assign(platform.db.orders[0], { id: 77 }).lines
  Object.assign(line, { plan_ids: [bought.id], location: '锦绣厅、星空草坪' })
  expect(() => book({ status: 0 }, bought.id)).toThrow('不能解锁')
  expect(() => deletePlan(viewFor(4), bought.id)).toThrow('不能删除')
  book({ ...on(NEXT_FREE_DAY), book_id: 2, location: '牡丹厅' }, bought.id)
  // The line names two halls, and just the one that moved is replaced. The other keeps its place
  // in the text.
  expect(line).toMatchObject({ planDate: NEXT_FREE_DAY, location: '牡丹厅、星空草坪' })
  releaseSlot(platform.db, 77, line.plan_ids)
  // Once the order's slots are released, the same hall and evening can be booked again.
  book({ ...on(NEXT_FREE_DAY), book_id: 2 })
})

test('staff see, find and change only what their levels give them', () => {
  const plan = book({ member_phone: '13911112222', money: '900', remark: '旧' })
  book({ money: '950' }, plan.id)
  const levels = { ...allRights(READ), plan_member_phone: HIDDEN, money: HIDDEN, unpaid: HIDDEN }
  Object.assign(platform.db.bookAuths[0], levels, { plan_remark: WRITE })

  const seen = planRecord(viewFor(4), plan)
  // The whole record is searched as text, so an amount left in a nested part such as the log would
  // fail as well.
  expect(JSON.stringify(seen)).not.toMatch(/2222"|950\.00/)
  const search = { displayMode: 'search', location: '1111' }
  // A search that finds nothing is needed too: a match on hidden digits would reveal them to
  // someone who tries numbers. The member with full sight finds the plan by the same digits.
  expect(askedPlans(viewFor(4), [plan], search)).toEqual([])
  expect(askedPlans(viewFor(3), [plan], search)).toEqual([plan])

  // The form sends back what was shown, masked values included. Those must not overwrite the
  // stored phone and money, nor be taken for a forbidden change.
  book({ ...seen, remark: '新' }, plan.id)
  expect(plan).toMatchObject({ remark: '新', money: '950.00', member_phone: '13911112222' })
  expect(() => book({ ...seen, member_name: '别人' }, plan.id)).toThrow('客户姓名的权限')
  expect(() => book({ ...seen, ...on(NEXT_FREE_DAY) }, plan.id)).toThrow('安排档期')
  expect(() => book({ ampm: '午宴' })).toThrow('安排档期')
  expect(() => deletePlan(viewFor(4), plan.id)).toThrow('不能删除')

  platform.db.bookAuths[0].status = 0
  expect(() => book({ remark: '走了' }, plan.id)).toThrow('不存在')
})

test('a hall of another house cannot be taken along', () => {
  expect(() => book({ multi_location_name: [{ id: 1 }, { id: 10 }] })).toThrow('权限')
})

test.each([
  ['UTC', 8],
  ['UTC', -8],
  ['Asia/Shanghai', 1],
  ['Asia/Shanghai', -10],
  ['America/Los_Angeles', 13],
])('a day stays the same between a server in %s and a browser at UTC%i', async (zone, hours) => {
  vi.stubEnv('TZ', zone)
  onTestFinished(() => void vi.unstubAllEnvs())
  // A date without a time is parsed as midnight UTC, so the offset is subtracted to get the
  // browser's midnight. At UTC+8 that is 16:00 UTC on the day before, which a server in UTC would
  // file under the wrong day if it simply formatted the time.
  const midnight = (day: string) => Date.parse(day) / 1000 - hours * 3600
  const shownDay = (time: number) => new Date((time + hours * 3600) * 1000).toJSON().slice(0, 10)
  const date_time = midnight(FREE_DAY)
  const { model } = (await ask(4, 'POST', authorizedPlanEdit, { ...dinner, date_time })).data
  // Sends the record back as it was received. If its time were read as another day, this would
  // count as a move, and copy_id would no longer be 0 below.
  await ask(4, 'PUT', `${authorizedPlanEdit}?id=${model.id}`, { ...model, remark: '加两桌' })
  await ask(4, 'PUT', `${planBookTimeAdd}?book_id=1&start=${midnight(NEXT_FREE_DAY)}`, {
    status: 1,
  })

  const bounds = { start_time: date_time, end_time: date_time + 86399 }
  const { data } = await ask(4, 'GET', authorizedPlans, { id: 1, ...bounds })
  expect(data.plans).toMatchObject([{ date: FREE_DAY, remark: '加两桌', copy_id: 0 }])
  expect(shownDay(data.plans[0].date_time)).toBe(FREE_DAY)
  expect(data.ampms.plan).toMatchObject([{ cnt: 0 }, { cnt: 1 }])
  expect(data.selected).toEqual([
    { date: FREE_DAY, info: '1单' },
    { date: NEXT_FREE_DAY, info: '休' },
  ])
})
