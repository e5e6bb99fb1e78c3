/*
 * Checks the three-way merge of a record that changed on the server while its form was open.
 * `withEdits` gets the stored record, the record as it was opened and the record as edited, and
 * hands a contested value to a callback whose answer goes into the result. The tests collect the
 * names of these clashes, so that both a silent loss and a needless question would show. The last
 * test feeds in drafts of bookings, with units worked out from the same three versions.
 */
import { expect, test } from 'vitest'
import { draftOf } from '@/features/booking/draft'
import { MERGING } from '@/features/booking/fields'
import { unitIn } from '@/features/items/lines'
import { type Clash, withEdits } from '@/utils/edits'

/**
 * The price is a string because the server may write '5.00' where the form has '5'. The merge must
 * see these as equal, or an untouched line would pass for an edited one.
 */
const line = (id: number, price: string) => ({ id, price })

test.each<[string, object, object, object, object, string[]]>([
  [
    'what only the other side changed follows the server',
    { paid: '20000', phone: '2', remark: '' },
    { paid: '5000', phone: '1', remark: '' },
    { paid: '5000', phone: '1', remark: 'typed' },
    { paid: '20000', phone: '2', remark: 'typed' },
    [],
  ],
  [
    'a field that both changed is told, but not if they agree',
    { paid: '20000.00', phone: '3' },
    { paid: '5000', phone: '1' },
    { paid: '20000', phone: '2' },
    { paid: '20000', phone: '2' },
    ['phone'],
  ],
  [
    'a default that only fills a gap is no edit',
    { id: 1 },
    { id: 1, count: 0, note: null },
    { id: 1, count: '0', note: '' },
    { id: 1 },
    [],
  ],
  [
    'nested records are merged by field',
    { options: { group: 1, tables: 2 } },
    { options: { group: 0, tables: 2 } },
    { options: { group: 0, tables: 3 } },
    { options: { group: 1, tables: 3 } },
    [],
  ],
  [
    'a hall that was picked in place of another keeps nothing of that one',
    { hall: { id: 1, states: { 1: '已定' } } },
    { hall: { id: 1, states: { 1: '已定' } } },
    { hall: { id: 2, states: { 5: '有意向' } } },
    { hall: { id: 2, states: { 5: '有意向' } } },
    [],
  ],
  [
    'lines are merged by their id: one changed by each, one deleted, one added',
    { lines: [line(1, 'theirs'), line(2, 'b'), line(3, 'c'), line(4, 'new')] },
    { lines: [line(1, 'a'), line(2, 'b'), line(3, 'c')] },
    { lines: [line(1, 'a'), line(2, 'mine'), { price: 'typed' }] },
    { lines: [line(1, 'theirs'), line(2, 'mine'), { price: 'typed' }, line(4, 'new')] },
    [],
  ],
  [
    'a line that the other side has deleted goes, unless it was edited',
    { lines: [] },
    { lines: [line(1, 'a'), line(2, 'b')] },
    { lines: [line(1, 'a'), line(2, 'mine')] },
    { lines: [line(2, 'mine')] },
    ['lines.*'],
  ],
  [
    'a line that was deleted here and changed there is told',
    { lines: [line(1, 'theirs'), line(2, 'b')] },
    { lines: [line(1, 'a'), line(2, 'b')] },
    { lines: [] },
    { lines: [] },
    ['lines.*'],
  ],
  [
    'an edited record that was deleted there is kept whole',
    { lines: {} },
    { lines: { chair: line(1, 'a') } },
    { lines: { chair: line(1, 'mine') } },
    { lines: { chair: line(1, 'mine') } },
    ['lines'],
  ],
  [
    "the region picker's text is no edit",
    { model: { area_id: 2, pca_string: 'theirs' } },
    { model: { area_id: 1 } },
    { model: { area_id: 1, pca_string: 'shown' } },
    { model: { area_id: 2, pca_string: 'theirs' } },
    [],
  ],
  [
    'a table that was renamed stays in its place, because bookings name its position',
    { tables: [{ name: 'a' }, { name: 'b' }, { name: 'theirs' }] },
    { tables: [{ name: 'a' }, { name: 'b' }] },
    { tables: [{ name: 'mine' }, { name: 'b' }] },
    { tables: [{ name: 'mine' }, { name: 'b' }, { name: 'theirs' }] },
    [],
  ],
  [
    'tables that both have added stand behind the old ones, theirs first',
    { tables: [{ name: 'a', seats: 8 }, { name: 'b' }, { name: 'theirs' }] },
    { tables: [{ name: 'a' }, { name: 'b' }] },
    { tables: [{ name: 'mine' }, { name: 'b' }, { name: 'typed' }] },
    { tables: [{ name: 'mine', seats: 8 }, { name: 'b' }, { name: 'theirs' }, { name: 'typed' }] },
    [],
  ],
  [
    'a line whose save was stored without a response is not added again, and another equal one stays',
    { lines: [line(1, 'theirs'), line(2, '5.00')] },
    { lines: [line(1, '5')] },
    { lines: [line(1, '5'), { price: '5' }] },
    { lines: [line(1, 'theirs'), line(2, '5')] },
    [],
  ],
  [
    'a line that was deleted and added again is not doubled by a save without a response',
    { lines: [line(2, '5.00')] },
    { lines: [line(1, '5')] },
    { lines: [{ price: '5' }] },
    { lines: [line(2, '5')] },
    [],
  ],
  [
    'a new line that the server has completed is taken out again unasked',
    { lines: [{ id: 2, price: '5.00', unit: 'kg' }] },
    { lines: [{ price: '5' }] },
    { lines: [] },
    { lines: [] },
    [],
  ],
  [
    'a stored line that was completed there and deleted here is told',
    { lines: [{ id: 2, price: '5', unit: 'kg' }] },
    { lines: [line(2, '5')] },
    { lines: [] },
    { lines: [] },
    ['lines.*'],
  ],
  [
    'the first entries of both sides stay',
    { rights: ['theirs'], album: ['theirs'], contact: { phone: '1' } },
    { rights: null, album: [], contact: [] },
    { rights: ['mine'], album: ['mine'], contact: { name: 'mine' } },
    {
      rights: ['theirs', 'mine'],
      album: ['theirs', 'mine'],
      contact: { phone: '1', name: 'mine' },
    },
    [],
  ],
  [
    'an order that only the other side has changed follows the server',
    { pictures: ['b', 'a'] },
    { pictures: ['a', 'b'] },
    { pictures: ['a', 'b', 'mine'] },
    { pictures: ['b', 'a', 'mine'] },
    [],
  ],
  [
    'a new line whose response was lost stays where the server has put it',
    { lines: [line(3, '6.00'), line(2, '5.00'), line(1, 'a')] },
    { lines: [line(1, 'a')] },
    { lines: [line(1, 'a'), { price: '5' }, { price: '6' }] },
    { lines: [line(3, '6'), line(2, '5'), line(1, 'a')] },
    [],
  ],
  [
    'pictures are merged one by one',
    { pictures: ['b', 'c', 'theirs'] },
    { pictures: ['a', 'b', 'c'] },
    { pictures: ['a', 'b', 'mine'] },
    { pictures: ['b', 'mine', 'theirs'] },
    [],
  ],
])('%s', (_, stored, opened, edited, merged, told) => {
  const clashes: Clash[] = []
  // The answer decides what is kept. With `mine` a contested phone stays '2', and a line that was
  // deleted here stays deleted although it was changed there.
  const result = withEdits(stored, opened, edited, (clash) => {
    clashes.push(clash)
    return clash.mine
  })
  expect(result).toEqual(merged)
  // Compares number and order too, so a field told twice fails. A contested entry of an array is
  // named 'lines.*', a contested record under a key just 'lines'.
  expect(clashes.map(({ field }) => field)).toEqual(told)
})

/**
 * `money` is derived, so a change of `num` or `price` changes it as well: item(3) costs 30.
 * Without an id the line is a new one; `toEqual` treats the undefined id as missing.
 */
const item = (num: number, price = 10, id?: number) => ({
  id,
  product_id: 5,
  num,
  price,
  money: num * price,
})
/**
 * The fields that have to fit together. In the last row below the quantity rose to 3 there and the
 * price to 20 here. Merged one by one they would give 3 at 20 beside a sum of 30 or 20, so all
 * three are told and the answer holds for the whole: 1 at 20 makes 20.
 */
const COST = ['lines.*.num', 'lines.*.price', 'lines.*.money']

test.each<[string, string | undefined, object[], object[], object[], object[], string[]]>([
  [
    'of equal lines without ids, each side changes another',
    undefined,
    [item(1), item(3)],
    [item(1), item(1)],
    [item(2), item(1)],
    [item(2), item(3)],
    [],
  ],
  [
    'both sides add a line of one item, which may have several',
    undefined,
    [item(1, 10, 7)],
    [],
    [item(2)],
    [item(1, 10, 7), item(2)],
    [],
  ],
  [
    'both sides add an item that has one line',
    'product_id',
    [item(1, 10, 7)],
    [],
    [item(2)],
    [item(2, 10, 7)],
    ['lines.*.num', 'lines.*.money'],
  ],
  [
    'a new price here and a new quantity there make no sum together',
    undefined,
    [item(3, 10, 7)],
    [item(1, 10, 7)],
    [item(1, 20, 7)],
    [item(1, 20, 7)],
    COST,
  ],
])('on a sheet, %s', (_, key, stored, opened, edited, merged, told) => {
  const clashes: string[] = []
  // The order is that of the parameters of `withEdits`. The cast is needed because `map` returns
  // an array of unknown length, which can't be spread into fixed parameters.
  const versions = [stored, opened, edited].map((lines) => ({ lines })) as [object, object, object]
  const settle = ({ field, mine }: Clash) => {
    clashes.push(field)
    return mine
  }
  expect(withEdits(...versions, settle, unitIn, key)).toEqual({ lines: merged })
  expect(clashes).toEqual(told)
})

test("the other side's region is taken whole", () => {
  const region = (province_id: number, city_id: number) => ({ province_id, city_id })
  // The province was changed only here, the city on both sides. Merged field by field, the answer
  // `theirs` would join province 2 with city 12, which belongs to province 1.
  const taken = withEdits(region(1, 12), region(1, 11), region(2, 21), ({ theirs }) => theirs)
  expect(taken).toEqual(region(1, 12))
})

test('tables that were chosen here for a hall that was changed there are told', () => {
  const booking = (book_id: number, location: string, table: string[]) =>
    draftOf({ book_id, location, table: table.join() })
  // There the booking moved to hall 2 and lost its tables; here table 2 was added in hall 1. Only
  // `table` was changed by both, yet a table number means nothing without its hall, so the hall
  // has to be told along with it.
  const versions = [
    booking(2, 'b', []),
    booking(1, 'a', ['1']),
    booking(1, 'a', ['1', '2']),
  ] as const
  const told: string[] = []
  const settle = ({ field, mine }: Clash) => {
    told.push(field)
    return mine
  }
  withEdits(...versions, settle, MERGING.units(...versions))
  // Further fields and another order are allowed; the merged record itself is not looked at.
  expect(told).toEqual(expect.arrayContaining(['book_id', 'location', 'table']))
})
