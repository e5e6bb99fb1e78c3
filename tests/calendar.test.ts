/*
 * Checks the calendar's pure functions: the days of a month with marks and limits, lunar dates,
 * stepping between months and the choice of a range. The lunar dates are compared day by day with
 * those of the tyme4ts library.
 */
import { SolarDay } from 'tyme4ts'
import { expect, test } from 'vitest'
import { lunarDay } from '@/components/qv-calendar/lunar'
import { addMonths, extendRange, makeMonth } from '@/components/qv-calendar/month'
import { fullDay } from '@/utils/days'

test('a month names its days, their lunar texts, marks and limits', () => {
  const marks = [{ date: '2025-7-26', info: '满', data: { full: true } }]
  const days = makeMonth('2025-07', {
    selected: marks,
    startDate: '2025-7-24',
    endDate: '2025-07-30',
  })
  expect(days).toHaveLength(31)
  // Indexes 22 to 25 are 23 to 26 July. The first day of a lunar month shows the month's name,
  // 闰六月, in place of 初一.
  expect(days.slice(22, 26).map(({ lunar }) => lunar.text)).toEqual([
    '廿九',
    '三十',
    '闰六月',
    '初二',
  ])
  expect(days[25]).toMatchObject({ fullDate: '2025-07-26', info: '满', extraInfo: { full: true } })
  const open = days.filter((day) => !day.disable).map((day) => day.date)
  // Both limits belong to the open days, and dates without leading zeros are understood too.
  expect([open[0], open[open.length - 1]]).toEqual(['24', '30'])
})

test('the lunar days are those of the official calendar', () => {
  const wrong: string[] = []
  for (
    let day = SolarDay.fromYmd(2000, 1, 1);
    day.isBefore(SolarDay.fromYmd(2061, 1, 1));
    day = day.next(1)
  ) {
    const known = day.getLunarDay()
    // The library counts the last two months, while lunarDay uses their traditional names.
    const month = known.getLunarMonth().getName().replace('十一', '冬').replace('十二', '腊')
    const lunar = lunarDay(new Date(day.getYear(), day.getMonth() - 1, day.getDay()))
    if (lunar.month !== month || lunar.day !== known.getName())
      wrong.push(`${day} is ${month}${known.getName()}`)
  }
  expect(wrong).toEqual([])
})

test.each([
  ['2024-12', 1, '2025-01'],
  ['2025-01', -1, '2024-12'],
  ['2025-11', 1, '2025-12'],
])('%s and %i months is %s', (month, count, result) => {
  expect(addMonths(month, count)).toBe(result)
})

test('a range reads the same whichever end was tapped first', () => {
  const day = fullDay('2025-6-8')
  const first = extendRange({ before: '', after: '' }, day)
  expect(extendRange(first, '2025-06-02')).toEqual({ before: '2025-06-02', after: '2025-06-08' })
  // A range that already has both ends is not extended; the tap begins a new one.
  expect(extendRange({ before: 'a', after: 'b' }, day)).toEqual({ before: day, after: '' })
})
