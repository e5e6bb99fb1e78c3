/*
 * Checks the feed of posts, first its helpers for text and picture sizes and then its pages, run
 * against the platform from the setup. The page tests change or read `platform.db` directly, act
 * through `page`, and compare what is shown with what is stored. `faults` stands between the two
 * where an answer has to be late or bad.
 */
import { expect, test, vi } from 'vitest'
import { pictureWidths, postText } from '@/features/post/post'
import { $mStore } from '@/utils'
import { signIn } from '../platform/areas/members/record'
import { open, page, settled } from './app'
import { faults, platform } from './setup'

const cards = () => page.all('article')
const discoverPosts = () => platform.db.articles.filter((post) => !post.super_type)
const like = () => page.all('[aria-label^="点赞"]')[0]
const likes = () => like().textContent?.trim()

test.each([
  [{ description: '正文', title: '标题' }, '正文', '标题'],
  [{ description: '', title: '标题' }, '标题', '标题'],
  [{ description: '正文', title: '-' }, '正文', '正文'],
  [{ description: '', title: '-' }, '', ''],
])('the text of the post %o', (post, text, title) => {
  expect([postText(post), postText(post, 'title')]).toEqual([text, title])
})

// A row is six units wide. Widths of 2, 2 and 2 bring `row` to 6 and then back to 0; 4 and 4 would
// reach 8 and fail, because a picture may not run over the edge. A remainder after the last
// picture means a gap in the last row.
test('pictures fill every row, whatever their number', () => {
  for (let count = 1; count <= 9; count++) {
    let row = 0
    for (const width of pictureWidths(count)) {
      row += width
      expect(row, `${count} pictures`).toBeLessThanOrEqual(6)
      row %= 6
    }
    expect(row, `${count} pictures`).toBe(0)
  }
})

test('a like shows at once, and is taken back when it does not arrive', async () => {
  await open('/pages/discover/index', { as: '13800000001' })
  let answer = (_: Response) => {}
  // Holds the request open until `answer` is called, so that the count can be seen before the
  // server has replied.
  faults.set('collect/create', () => new Promise((resolve) => (answer = resolve)))
  like().click()
  // The second click comes while the first is unanswered. It must neither count again nor take the
  // like back: 3 becomes 4, not 5.
  like().click()
  await expect.poll(likes).toBe('4')
  answer(new Response('', { status: 502 }))
  await settled()
  expect(likes()).toBe('3')

  // Without this the next like would hang on the held request as well.
  faults.clear()
  await page.tap(like())
  expect([likes(), page.toast()]).toEqual(['4', '点赞成功'])
  // The server refuses to like the same post twice.
  await page.tap(like())
  expect(likes()).toBe('4')
  expect(
    platform.db.collects.filter((each) => each.member_id === 1 && each.topic_type === 'article'),
  ).toHaveLength(1)
})

test('a visitor keeps the place in the feed on the way through the sign-in', async () => {
  await open('/pages/discover/index')
  await page.scrollToEnd()
  expect(cards()).toHaveLength(discoverPosts().length)

  // `view` is copied out as a number here, so it can be compared with the record after the picture
  // was opened: a look at a picture is no reading of the post.
  const [{ view }] = platform.db.articles
  await page.tap(page.all('[aria-label="图片1"]')[0])
  await vi.waitFor(() => expect(document.querySelector('.van-image-preview')).toBeTruthy())
  await page.back()
  expect(platform.db.articles[0].view).toBe(view)

  await page.tap(like())
  expect(page.path).toBe('/pages/public/logintype')
  // Signs in through the store instead of the form. The way back must then show the whole feed
  // that was loaded by scrolling, not just its beginning.
  $mStore.login(signIn(platform.db, platform.db.members[0]))
  await page.back()
  expect(cards()).toHaveLength(discoverPosts().length)
})

test('a double tap on the tab starts the feed anew', async () => {
  await open('/pages/discover/index')
  // Changed after the feed was loaded, so the new title can show only if the feed is fetched
  // again. The wait after the single tap also keeps that tap from counting as half of the double
  // one.
  platform.db.articles[0].title = '刚刚改过'
  const tab = document.querySelector<HTMLElement>('.tab-item[aria-current]')
  tab?.click()
  await settled()
  expect(page.text()).not.toContain('刚刚改过')
  tab?.click()
  tab?.click()
  await settled()
  expect(page.text()).toContain('刚刚改过')
})

test('a post in full counts its reader and leads to the shop only where the site allows it', async () => {
  const [post] = platform.db.articles
  // Read before the page opens, because opening it raises the stored number.
  const { view } = post
  await open('/pages/discover/person/detail?id=1')
  expect(page.text()).toContain(post.title)
  expect(page.text()).toContain(`${view + 1}`)
  expect(page.text()).toContain('进店')

  platform.db.display.platform_function_del_discover_enter = 1
  await page.pullDown()
  expect(page.text()).not.toContain('进店')

  await open('/pages/discover/detail?id=999')
  expect(page.text()).toContain('还没有作品')
  expect(cards()).toHaveLength(0)
})
