/*
 * Checks the reading pages in two ways. The first three tests call the rules directly with plain
 * objects; the others open a page, tap what a reader would tap, and look at the page or at the
 * records in platform.db. Those records are live objects that a tap can change, so counts are
 * copied before the action and compared after it. Where a test needs particular content,
 * respondWith replaces the answer of articleDetail before the page is opened.
 */
import { expect, test } from 'vitest'
import { articleDetail, courseOrder } from '@/api/content'
import { barButtons, isBarred, titlePlace } from '@/features/reading/rules'
import { $mPayment } from '@/utils'
import { go, open, page, settled, shows } from './app'
import { loseNextAnswer, platform, respondWith } from './setup'

const paidCourse = () => platform.db.readings.filter(({ price }) => price)[0]
const courseRoute = () => `/pages/article/articlepage/detail?id=${paidCourse().id}`

// A missing lesson list and an empty one are different cases: with only a cover, an article puts
// its title on the cover for [] and nowhere for undefined, while a single does the reverse.
test.each([
  ['article', { cover: 'c' }, [], 'cover'],
  ['article', { cover: 'c' }, undefined, undefined],
  ['single', { cover: 'c' }, [], undefined],
  ['single', { cover: 'c' }, undefined, 'cover'],
  ['article', {}, undefined, 'line'],
  ['article', { cover: 'c', video: 'v' }, [], 'line'],
  ['article', { video: 'v' }, [], undefined],
  ['course', { cover: 'c', video: 'v' }, undefined, 'cover'],
] as const)(
  'the title of %s %o with the lessons %o stands in: %s',
  (kind, media, lessons, place) => {
    const config = { paragraph: lessons && [...lessons] }
    expect(titlePlace(kind, { id: 1, title: '', ...media }, config)).toBe(place)
  },
)

// Flags may come as text or as numbers, so the text '0' in order_pay_time must count as not paid
// although it is truthy in JavaScript.
test.each([
  [{ payable: '1', order_pay_time: '0' }, ['buy']],
  [{ payable: 1, order_pay_time: 5 }, ['order']],
  [{ payable: 0, paragraph: [{ id: 1 }] }, ['index', 'list']],
])('the buttons for %o', (config, codes) => {
  const captions = { bottomIndex: 'i', bottomList: 'l', payableTitle: 'b', nopayableTitle: 'o' }
  expect(barButtons({ ...captions, ...config }).map(({ code }) => code)).toEqual(codes)
})

test('a video is barred only where the server says so', () => {
  const barred = (is_visible?: string) => isBarred({ id: 1, title: '', video: 'v', is_visible })
  expect([barred('0'), barred('1'), barred()]).toEqual([true, false, false])
})

test('a course opens right after paying, for its buyer alone', async () => {
  const { orders } = platform.db
  const before = orders.length
  await open(courseRoute(), { as: '13800000002' })
  await page.tap('目录')
  await page.tap('第2课 选酒店与四大金刚')
  expect(page.all('video')).toEqual([])

  // Buying stores the order. Going back and tapping again must lead to that same order, hence one
  // more record after both taps.
  await page.tap('¥99.00 购买')
  await page.back()
  await page.tap('¥99.00 去支付')
  expect([page.path, orders.length]).toEqual(['/pages/user/money/pay', before + 1])
  const data = { order_id: page.query?.order_id }
  await $mPayment.pay(5, {
    group: 'order',
    data,
    route: '/pages/user/money/success',
  })
  await settled()
  await page.back()
  expect(page.text()).toContain('查看订单')
  // This lesson has no picture.
  await expect.poll(() => page.all('video')).toHaveLength(1)

  await open(courseRoute(), { as: '13800000001' })
  // Waiting for text of the loaded course comes first, or the absence checked next would also hold
  // on a page that is still empty.
  await expect.poll(page.text).toContain('资深策划师')
  expect(page.text()).not.toContain('学员资料')
  expect(page.text()).toContain('¥99.00 购买')
})

test('an order whose response is lost is found, not placed again', async () => {
  const before = platform.db.orders.length
  await open(courseRoute(), { as: '13800000002' })
  // The order is stored although its answer is lost, so the second tap has a record to find and
  // the count rises by one, not two.
  loseNextAnswer(courseOrder)
  await page.tap('¥99.00 购买')
  await shows('本次提交可能已经成功')
  await page.back()
  await page.tap('¥99.00 去支付')
  expect([page.path, platform.db.orders.length]).toEqual(['/pages/user/money/pay', before + 1])
})

test('leaving a lesson leaves nothing of it behind, whatever its id', async () => {
  const paragraph = [3, 4, 5].map((id) => ({ id, title: `第${id}课`, content: '内容' }))
  const config = { paragraph, paragraphTitle: '目录', bottomIndex: '简介', bottomPanel: 1 }
  respondWith(articleDetail, {
    model: { id: 1, title: '课程' },
    config: { ...config, is_need_login: 1 },
  })
  await open(courseRoute(), { as: '13800000001' })
  // The node is taken once, so each round compares the same element with its text before the first
  // lesson was opened.
  const [reader] = page.all('.min-h-100vh')
  const before = reader.textContent
  for (const { title } of paragraph) {
    await page.tap('目录')
    await page.tap(title)
    await page.tap('简介')
    expect(reader.textContent).toBe(before)
  }
})

test('a film in a text stops when another page opens, but not a silent clip', async () => {
  const model = { id: 1, title: '婚礼短片', content: '影片<video></video><video muted></video>' }
  respondWith(articleDetail, { model, config: {} })
  await open(courseRoute())
  const films = page.all('video') as HTMLVideoElement[]
  // A video that never ran is paused too, so both must be playing before the page changes.
  for (const film of films) await film.play()
  await go('/pages/set/helper/index')
  expect(films.map(({ paused }) => paused)).toEqual([true, false])
})

test('an article that is withheld from visitors still offers the sign-in', async () => {
  respondWith(articleDetail, { model: [], config: { is_need_login: '1' } })
  await open(courseRoute())
  expect(page.text()).toContain('暂无详情')
  await page.tap('登录')
  expect(page.path).toBe('/pages/public/logintype')
})

test('the channel bars a video that is not paid for, and counts only what opens', async () => {
  const course = platform.db.readings.filter(({ price, video }) => price && video)[0]
  // Copied as a number, since course.view itself goes up. Of the two taps only the second opens
  // the course, hence view + 1.
  const { view } = course
  await open('/pages/course/index')
  await page.tap('花艺布置')
  await page.tap(page.all('article button')[0])
  await expect.poll(page.text).toContain('您没有查看此内容的权限')
  await page.tap('知道了')
  await page.tap(page.all('article button')[1])
  expect([page.query?.id, course.view]).toEqual([`${course.id}`, view + 1])
})

test('the way back from a chosen category leads to the first one, then out', async () => {
  await open('/pages/article/articlepage/index')
  const all = page.all('article').length
  await page.tap('筛选分类')
  await page.tap('接亲')
  expect(page.all('article')).toHaveLength(2)
  await page.tap(page.all('.nav-leave')[0])
  expect(page.all('article')).toHaveLength(all)
  await page.tap(page.all('.nav-leave')[0])
  expect(page.path).toBe('/pages/index/index')
})
