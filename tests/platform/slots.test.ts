/*
 * Feeds `daySlots` a sample book with changes, a list of bookings and a fixed time, then compares
 * the parts it returns. The first test runs a table of cases on a book sold by the hour and keeps
 * what `isFree` lets through; the second takes a hall with named parts from `bookTimes`. As the
 * time is passed in, the results do not depend on the clock.
 */
import { expect, test } from 'vitest'
import { blankPlan, type Plan } from '../../platform/areas/bookings/plan'
import { type Book, books, bookTimes } from '../../platform/areas/books/samples'
import { daySlots, isFree } from '../../platform/areas/books/slots'

const sample = books()[3]
// open from 8:00 to 14:00, two hours for each order, one hour between two orders
const settings: Partial<Book> = { start_at: 8, end_at: 14, unit: 120, gap: 60, max_order_count: 9 }
const booked = (ampm: string, fields: Partial<Plan> = {}): Plan => ({
  ...blankPlan(sample, 0),
  ampm,
  ...fields,
})
const thursday = '2031-05-01'
/**
 * Without a zone the string is read as local time; the result is in seconds.
 */
const at = (time: string) => new Date(`${thursday}T${time}:00`).getTime() / 1000

/**
 * Columns: title, changes to the book, bookings, time of day, free parts. With a booking at 11:00,
 * a start at 9:00 would end at 11:00 and leave no hour between the two, and one at 12:00 falls
 * into the booking, so 8:00 alone is free.
 */
const cases: [string, Partial<Book>, Plan[], string, string][] = [
  ['an order must end within the day', {}, [], '00:00', '8:00 9:00 10:00 11:00 12:00'],
  [
    'a booking keeps its hours, the gap after it and the way to it',
    {},
    [booked('11:00')],
    '00:00',
    '8:00',
  ],
  ['only the gap after a booking is lost', {}, [booked('8:00')], '00:00', '11:00 12:00'],
  [
    'a second team halves nothing',
    { limit: 2 },
    [booked('9:00')],
    '00:00',
    '8:00 9:00 10:00 11:00 12:00',
  ],
  [
    'several places fill a part at once',
    { limit: 2 },
    [booked('8:00', { places: 2 })],
    '00:00',
    '11:00 12:00',
  ],
  ['half hours when the gap asks for them', { gap: 30, end_at: 11 }, [], '00:00', '8:00 8:30 9:00'],
  ['what has begun is past', {}, [], '09:00', '10:00 11:00 12:00'],
  [
    'a cancelled booking frees its part',
    {},
    [booked('8:00', { status: '0' })],
    '10:00',
    '11:00 12:00',
  ],
  ['a moved booking too', {}, [booked('11:00', { copy_to: 7 })], '10:00', '11:00 12:00'],
  ['a longer booking fills more', {}, [booked('8:00', { duration: 180 })], '00:00', '12:00'],
  [
    'a time typed over keeps its part',
    {},
    [booked('八点一刻', { ampm_pid: '8:00' })],
    '00:00',
    '11:00 12:00',
  ],
  ['a booking without a part holds the day', {}, [booked('')], '00:00', ''],
  ['the day is full', { max_order_count: 1 }, [booked('8:00')], '00:00', ''],
  ['closed on Thursdays', { disable_date_id: ['4'] }, [], '00:00', ''],
  ['a book out of use', { status: 0 }, [], '00:00', ''],
]

test.each(cases)('%s', (_, fields, bookings, now, free) => {
  // Later spreads win: a case overrides the settings, and these override the sample.
  const slots = daySlots({ ...sample, ...settings, ...fields }, thursday, bookings, {
    now: at(now),
  })
  const open = slots.filter(isFree).map((slot) => slot.n)
  expect(open.join(' ')).toBe(free)
})

test('a hall sells its own parts, and a booked one counts', () => {
  const hall = { ...books()[0], limit: 2 }
  // At 0 seconds no part has begun yet, so none is lost as past.
  const slots = daySlots(hall, thursday, [booked('晚宴')], { times: bookTimes(), now: 0 })
  expect(slots.map(({ n, v, cnt, lmt }) => [n, v, cnt, lmt])).toEqual([
    ['午宴', 1, 0, 2],
    ['晚宴', 0, 1, 2],
  ])
})
