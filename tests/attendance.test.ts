/*
 * Checks how a position is matched with the clock-in areas, first in the app's own functions and
 * then on the platform.
 */
import { expect, test } from 'vitest'
import { clockinNow } from '@/api/erp'
import { isInside, measure } from '@/features/attendance/position'
import { $http } from '@/utils'
import { open, page } from './app'
import { platform } from './setup'

const HISTORY = '/pages/staff/apply/personnel/clock_history'
const EMPLOYEE = { as: '13800000004' }

// 0.0005 degrees of latitude are about 56 m, outside a radius of 30; 0.002 degrees are about 223
// m, inside one of 300. The wide area also has its numbers as strings.
test('who stands in a wide area is inside, although a small one is nearer', () => {
  const small = { latitude: 32.0005, longitude: 118, distance: 30 }
  const wide = { latitude: '32.002', longitude: '118', distance: '300' }
  const report = measure({ latitude: 32, longitude: 118 }, [small, wide])
  expect(report).toMatchObject({ areaLocation: wide, distance: 223 })
  expect(report && isInside(report)).toBe(true)
})

test('the platform measures a clock-in itself, and lists it today', async () => {
  const { latitude, longitude } = platform.db.clockAreas[0]
  // Claims a distance of 1 but lies some 222 m away, so a refusal shows that the claim is not
  // believed. With type 3 it is accepted.
  const far = { location: { latitude: latitude + 0.002, longitude }, distance: 1 }
  const clockIn = (body: object, shop = 1) =>
    $http.quiet.post(`${clockinNow}?merchant_id=${shop}`, body)
  await open(HISTORY, EMPLOYEE)
  await expect(clockIn(far)).rejects.toThrow('不在打卡范围内')
  await expect(clockIn({ ...far, type: 3 }, 2)).rejects.toThrow('不是该单位的员工')
  await clockIn({ ...far, type: 3, remark: '送请柬' })

  await open(HISTORY, EMPLOYEE)
  expect(page.text()).toMatch(/共有1条记录.*外勤.*222米.*送请柬/)
  await page.tap('休息')
  expect(page.text()).not.toContain('送请柬')
})
