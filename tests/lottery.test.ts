/*
 * Checks the lottery from its plain rules up to the whole page. The first tables test how awards
 * are laid out on eight cells, where the light stops and when a draw is refused. The page tests
 * then draw on the simulated platform and compare its records with what the member sees, also when
 * an answer is lost.
 */
import { expect, test, vi } from 'vitest'
import { bigWheelRecordDraw, bigWheelRecordIndex } from '@/api/marketing'
import { arrangeCells, refusalOf, walk, winnerOf } from '@/features/lottery/rules'
import { withQuery } from '@/kit'
import { $http } from '@/utils'
import { draw } from '../platform/areas/lottery/rules'
import { open, page, settled } from './app'
import { last } from './samples'
import { faults, platform } from './setup'

const as = '13800000001'
const awards = (count: number) =>
  Array.from({ length: count }, (_, at) => ({ id: at + 1, title: `奖${at + 1}` }))

// There are always eight cells and at least one blank: three awards leave 8 - 3 = 5, while of ten
// awards only seven find a place.
test.each([
  [3, 5],
  [10, 1],
])('%i awards leave %i blanks among eight cells', (count, blanks) => {
  const cells = arrangeCells(awards(count))
  expect([cells.length, cells.filter(({ id }) => !id).length]).toEqual([8, blanks])
})

// The drawn id may be a text or a number, and a draw without an award rests on a blank. Ten awards
// do not all fit, so the title is read from the cells that `winnerOf` returns, not from those
// passed in.
test.each([
  [{ award_id: '2' }, '奖2'],
  [{ award_id: 9 }, '奖9'],
  [{}, '谢谢参与'],
])('after the draw %o the light rests on %s', (drawn, title) => {
  const { cells, winner } = winnerOf(arrangeCells(awards(10)), drawn, awards(10))
  expect(cells[winner].title).toBe(title)
})

// The cells form a ring of eight. From 7, 49 steps end on (7 + 49) % 8 = 0, and from 3, 56 steps
// are seven full rounds back to 3. The time is the sum of the delays of all steps.
test.each([
  [7, 0, 49, 3024],
  [3, 3, 56, 5544],
])('the light goes from %i to %i in %i steps and %i ms', (start, winner, count, time) => {
  const steps = walk(start, winner)
  expect([steps.length, steps[count - 1][0]]).toEqual([count, winner])
  expect(steps.reduce((sum, [, delay]) => sum + delay, 0)).toBe(time)
})

// At second 5 the first row is also before the start, yet it names the used-up draws, so that
// check comes first. The count may arrive as a text.
test.each([
  ['0', 5, '今日抽奖次数已用完'],
  [1, 5, '该活动还未开始'],
  [1, 15, ''],
  [1, 25, '该活动已结束'],
])('with %s draws left at second %i: %s', (drawNum, now, refusal) =>
  expect(refusalOf({ drawNum, activity: { start_time: 10, end_time: 20 } }, now)).toBe(refusal),
)

test('the light stops on what the platform drew, and the prize is ordered once', async () => {
  // Fixes the outcome, so that the text and the lit cell can be compared with a known prize.
  platform.db.lotteries[0].awards[0].chance = 100
  const before = platform.db.draws.length
  await open('/pages/marketing/activity/lucky-wheel', { as })
  await page.tap('立即抽奖')
  // The second tap comes while the first draw is running. The count below must grow by one only.
  await page.tap('立即抽奖')
  await vi.waitFor(() => expect(page.text()).toContain('恭喜中奖，您将获得 香薰蜡烛'))
  await settled()
  expect(page.all('[aria-current="true"]')[0].textContent).toBe('香薰蜡烛')
  expect(platform.db.draws.length).toBe(before + 1)

  await page.tap('去兑换')
  // Keeps the address of the checkout with its query, in order to open it again after the prize
  // was claimed.
  const checkout = withQuery('/pages/order/create/order', page.query ?? {})
  await page.tap('提交订单')
  const { orders } = platform.db
  // The prize keeps its original price of 3900 in the order, but the goods cost the member
  // nothing.
  expect(last(orders)).toMatchObject({ amounts: { original: 3900, goods: 0 } })

  await open('/pages/marketing/activity/my-lucky', { as })
  expect(page.text()).toContain('已领取')
  expect(page.text()).not.toContain('去兑换')
  await open(checkout, { as })
  expect(page.text()).toContain('该奖品已兑换或已过期')
}, 30_000)

test('a draw whose answer was lost shows in the records, and counts', async () => {
  const [lottery] = platform.db.lotteries
  lottery.awards[0].chance = 100
  await open('/pages/marketing/activity/lucky-wheel', { as })
  // The platform draws first and the connection fails afterwards, so the draw exists although the
  // page never gets its answer.
  faults.set(bigWheelRecordDraw, async () => {
    draw(platform.db, lottery, platform.db.members[0])
    throw new TypeError('offline')
  })
  await page.tap('立即抽奖')
  expect(page.text()).toContain('今日还可抽2次')
  expect(page.text()).toContain('晓雨抽中了香薰蜡烛')
  await page.tap('知道了')
  await page.tap('立即抽奖')
  await page.tap('取消')
  // Cancelling the second attempt uses up no draw, so the number stays at 2.
  expect(page.text()).toContain('今日还可抽2次')
})

test("the list of winners tells one's own code, however old, and nobody another's", async () => {
  const { draws } = platform.db
  // Adds thirty copies of another draw, with the ids 100 to 129, so that the member's own win is
  // far from the newest.
  draws.push(...Array.from({ length: 30 }, (_, at) => ({ ...draws[2], id: 100 + at })))
  await open('/pages/marketing/activity/lucky-wheel', { as })
  const { data } = await $http.get<{ nickname: string; code?: string }[]>(bigWheelRecordIndex, {
    activity_id: 1,
  })
  // Keeps the entries that carry a code. Exactly one may remain, and it must be the signed-in
  // member's own.
  expect(data.filter(({ code }) => code).map(({ nickname }) => nickname)).toEqual(['晓雨'])
})
