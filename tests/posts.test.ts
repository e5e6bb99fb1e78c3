/*
 * Drives the post pages as a member would and checks both what the screen shows and what the
 * in-memory platform has stored. A test opens a route, usually as one of three seeded members,
 * types and taps, submits through publish, then compares the page with the article records.
 * Uploads, lost responses and canned answers are steered through faults, loseNextAnswer and
 * respondWith, which have to be set before the action they affect. The cases cover uploads,
 * editing, privacy, product links, the dating channel and likes.
 */
import { expect, test, vi } from 'vitest'
import { articleCreate } from '@/api/member'
import { productDetail } from '@/api/shop'
import { handBack } from '@/composables'
import { pickImages, pickVideo } from '@/kit/device/media'
import { $http, $mRouter, $mStore } from '@/utils'
import { signIn } from '../platform/areas/members/record'
import { labelled, open, page, settled, shows } from './app'
import { last } from './samples'
import { faults, loseNextAnswer, platform, respondWith } from './setup'

// Both pickers are bare mocks that give undefined, so a test has to set a resolved value before it
// taps a control that picks a file.
vi.mock('@/kit/device/media', () => ({ pickImages: vi.fn(), pickVideo: vi.fn() }))

/**
 * The assertions below tie these numbers to records: the first is member 1, the second owns shop 1
 * and the third is member 6.
 */
const [SHOPPER, OWNER, SINGLE] = ['13800000001', '13800000003', '13800000006']
/**
 * Reads the record at call time. Tests keep the returned object and compare it by identity, so an
 * unchanged result means that nothing was appended.
 */
const newest = () => last(platform.db.articles)
/**
 * The size is reported apart from the file, which holds a single byte, so a limit of many
 * megabytes can be tested without building such a file.
 */
const picked = (type: string, size = 1) => ({
  path: 'blob:x',
  file: new File(['x'], 'x', { type }),
  size,
  name: 'x',
})

/** Submits the form directly, because a tap on its button does not do that in this window. */
async function publish() {
  // The event must be cancelable, or a handler's preventDefault would have no effect on it.
  page.all('form')[0].dispatchEvent(new Event('submit', { cancelable: true }))
  await settled()
}

test('a post whose video did not arrive waits until its author does without it', async () => {
  await open('/pages/discover/person/add', { as: SHOPPER })
  const before = newest()
  await page.type('请输入内容', '我们的婚礼')
  faults.set('file/videos', async () => new Response('', { status: 502 }))
  vi.mocked(pickVideo).mockResolvedValue(picked('video/mp4'))
  await page.tap('视频')
  await page.tap('最多选择1个视频')
  await expect.poll(page.text).toContain('视频没有上传成功')
  await publish()
  // The submit was held back, as the last record is still the very same object. Only after the
  // author gives up the video does the same submit store a post.
  expect(newest()).toBe(before)
  await page.tap('不传视频')
  await publish()
  expect(newest()).not.toBe(before)
})

test('nine pictures and a video appear whole, or the post stays in the editor', async () => {
  await open('/pages/discover/person/mine', { as: SHOPPER })
  await page.tap(labelled('发布'))
  const before = newest()
  await publish()
  expect(page.toast()).toBe('内容不能为空')

  await page.type('请输入内容', '我们的婚礼')
  vi.mocked(pickImages).mockResolvedValue(Array.from({ length: 9 }, () => picked('image/png')))
  // The fault removes itself on its first run, so one picture upload fails and the later tap on
  // 重新上传 meets no fault.
  faults.set('file/images', async () => {
    faults.clear()
    return new Response('', { status: 502 })
  })
  await page.tap(labelled('添加图片'))
  await page.tap('视频')
  // One byte over the limit: 45,000,001 / 1,048,576 is 42.915, shown as 42.92. The next pick of
  // exactly 45,000,000 bytes is accepted, so the bound is inclusive.
  vi.mocked(pickVideo).mockResolvedValue(picked('video/mp4', 45_000_001))
  await page.tap('最多选择1个视频')
  expect(page.text()).toContain('选择的视频42.92mb，有点大不能超过42mb')
  vi.mocked(pickVideo).mockResolvedValue(picked('video/mp4', 45_000_000))
  await page.tap('最多选择1个视频')
  await expect.poll(page.text).toContain('视频上传成功')
  await publish()
  // The video has arrived but a picture is still missing, so the editor stays open and no article
  // is added. Path and record are compared together to show both on a failure.
  expect([page.path, newest()]).toEqual(['/pages/discover/person/add', before])

  await page.tap('图片')
  await page.tap('重新上传')
  await publish()
  await expect.poll(() => page.path).toBe('/pages/discover/person/mine')
  expect(newest().covers).toHaveLength(9)
  expect(newest()).toMatchObject({
    description: '我们的婚礼',
    member_id: 1,
    merchant_id: 0,
    type: 1,
  })
  expect(newest().video).toMatch(/mp4$/)
  await expect.poll(page.text).toContain('我们的婚礼')
})

test('editing keeps what was not touched, and a private post is its author’s alone', async () => {
  const [post] = platform.db.articles
  // These values are taken out before the edit because post is the live record, which the platform
  // changes in place.
  const { covers, product_id, title } = post
  await open('/pages/discover/person/mine', { as: OWNER })
  await page.tap(
    page.all('article footer button').find((it) => it.textContent?.includes('编辑')) as Element,
  )
  await page.tap('私密')
  await publish()
  expect(post).toMatchObject({ covers, product_id, description: '', title, type: 0 })
  await page.tap(page.all('[role=tab]')[2])
  expect(page.all('article').map((it) => it.textContent)).toEqual([expect.stringContaining('私密')])

  // Another member must not meet the private post by any of these ways, including a direct link to
  // its editor, where no text field may appear. The route is passed as the message so that a
  // failure names it.
  for (const route of [
    'discover/index',
    'discover/person/person?amid=3',
    'discover/person/mine?amid=3',
    'discover/person/detail?id=1',
    'discover/person/add?type=edit&id=1',
  ]) {
    await open(`/pages/${route}`, { as: SHOPPER })
    expect(page.text(), route).not.toContain(title)
    expect(page.all('textarea'), route).toEqual([])
  }
  // The linked product's answer is searched as one string, so the title would be found at whatever
  // depth it were nested.
  const { data } = await $http.get(productDetail, { id: product_id })
  expect(JSON.stringify(data)).not.toContain(title)
})

// The second number is how many articles the submit may add: one for product 2, none for product
// 18, which is not of the owner's shop.
test.each([
  [2, 1],
  [18, 0],
])('an owner links products of their own shop only: product %i', async (id, added) => {
  await open('/pages/discovers/person/add', { as: OWNER })
  const count = platform.db.articles.length
  await page.type('请输入内容', '新厅开放')
  $mRouter.push({ route: '/pages/article/video' })
  await settled()
  // Stands in for a choice on the page just pushed. The dotted key addresses a nested field of the
  // editor below, which is why the stored product_id equals id.
  handBack({ selectedProduct: { name: '所选商品' }, 'sendData.Article.product_id': id })
  await settled()
  expect(page.text()).toContain('所选商品')
  await publish()
  // Only records added since count are looked at. Array(0) gives an empty list, and toMatchObject
  // also compares array lengths, so the refused case fails if anything was stored.
  expect(platform.db.articles.slice(count)).toMatchObject(
    Array(added).fill({ title: '新厅开放', product_id: id, merchant_id: 1 }),
  )
})

// Each row pairs the texts that came with those to be sent. A post with only a title gets "-"
// there and its new text as description; a post with both keeps its title.
test.each([
  [{ title: '旧文' }, { title: '-', description: '新文' }],
  [
    { title: '标题', description: '旧文' },
    { title: '标题', description: '新文' },
  ],
])('the edited text of %o is sent without fields that never came', async (came, texts) => {
  respondWith(articleCreate, { model: { id: 1, ...came } })
  await open('/pages/bedate/discover/add?type=edit&id=1', { as: SINGLE })
  const post = vi.spyOn($http, 'post')
  // The answer had no type, so neither choice may look selected; a preselected one would be sent
  // as if the author had chosen it.
  expect(page.all('[role=radio][aria-checked=true]')).toEqual([])
  await page.type('请输入内容', '新文')
  await publish()
  // toEqual refuses extra fields with a value, so covers or a type that the answer lacked would
  // make this fail.
  expect(post.mock.lastCall?.[1]).toEqual({ Article: { id: 1, ...texts } })
  post.mockRestore()
})

test('a post whose response is lost is in the list below', async () => {
  await open('/pages/discover/person/mine', { as: SHOPPER })
  await page.tap(labelled('发布'))
  await page.type('请输入内容', '试了三件婚纱')
  // The platform still stores the post although the page gets no response, which is why the notice
  // speaks of a possible success and the list has to be loaded again.
  loseNextAnswer()
  await publish()
  await shows('本次提交可能已经成功')
  await page.back()
  await page.back()
  expect(page.all('article')[0].textContent).toContain('试了三件婚纱')
})

test('a deleted post leaves the list', async () => {
  await open('/pages/discover/person/mine', { as: SHOPPER })
  await page.tap('删除')
  await page.tap('确定')
  await expect.poll(page.text).toContain('还没有作品')
  // One deletion empties the list, so this relies on the shopper being seeded with a single post.
  expect(platform.db.articles.filter((post) => post.member_id === 1)).toEqual([])
})

test('a link with a page of its own does not repeat that page', async () => {
  // The link's own page number must not override the one that paging asks for. If page 1 were
  // loaded twice, the set would be smaller than the 15 texts.
  await open('/pages/discover/person/person?page=1&filter=video')
  await page.scrollToEnd()
  const texts = page.all('article p').map((text) => text.textContent)
  expect([texts.length, new Set(texts).size]).toEqual([15, 15])
})

// The middle value is the choice to tap before writing, or empty when the route already settles
// it. The rows also fix where the text goes: 你好 becomes the description in the first and the title
// in the last.
test.each([
  [
    'bedate/discover/add?postType=4&tag=person',
    '',
    { super_type: 4, description: '你好', visible_tags: ['person'] },
  ],
  [
    'bedate/discover/add',
    '发日常，让Ta更好地了解您',
    { super_type: 4, title: '-', visible_tags: [] },
  ],
  ['dating/discover/add', '发布邂逅', { super_type: 5, title: '你好' }],
])('%s publishes in the dating channel', async (route, choice, stored) => {
  await open(`/pages/${route}`, { as: SINGLE })
  if (choice) await page.tap(choice)
  await page.type('请输入内容', '你好')
  await publish()
  expect(newest()).toMatchObject({ ...stored, member_id: 6 })
  await open('/pages/discover/index')
  expect(page.text()).not.toContain('你好')
})

test.each([
  ['bedate/discover/add?postType=4&tag=matchmaker', ''],
  ['dating/discover/add', '发布邂逅'],
])('after a lost response, %s leads to a list that shows the post', async (route, choice) => {
  await open(`/pages/${route}`, { as: SINGLE })
  if (choice) await page.tap(choice)
  await page.type('请输入内容', '周末去爬山')
  loseNextAnswer()
  await publish()
  await page.tap('查看作品')
  await shows('周末去爬山')
})

test('a single’s page keeps their name to itself, and a like there can be taken back', async () => {
  await open('/pages/dating/discover/person?amid=111', { as: SHOPPER })
  expect(page.text()).toContain('清清')
  expect(page.text()).not.toContain('苏婉清')
  expect(page.all('article')).toHaveLength(2)
  // Pairs the number on the button with the count of stored likes, so a change made only on the
  // screen or only in the data is caught.
  const likes = () => [
    labelled('点赞').textContent?.trim(),
    platform.db.collects.filter((it) => it.member_id === 1 && it.topic_type === 'article').length,
  ]
  await page.tap(labelled('点赞'))
  expect(likes()).toEqual(['1', 1])
  await page.tap(labelled('点赞'))
  expect([...likes(), page.toast()]).toEqual(['0', 0, '取消收藏成功'])
})

test('a feed marks the likes of who is signed in now', async () => {
  await open('/pages/discover/index', { as: OWNER })
  const isLiked = () => labelled('点赞').matches('.text-accent')
  expect(isLiked()).toBe(true)
  await page.tap(page.all('article footer button').pop() as Element)
  // The member changes while the feed lies below another page. On return it has to mark likes for
  // the new member instead of keeping the owner's.
  $mStore.login(signIn(platform.db, platform.db.members[0]))
  await page.back()
  expect(isLiked()).toBe(false)
})

test('what is published from the portal stands in its pane', async () => {
  await open('/pages/bedate/index', { as: SINGLE })
  await page.tap('动态')
  await page.tap('发布')
  await page.type('请输入内容', '周末去爬山')
  await publish()
  // The optional access lets the poll go on while the pane has no article yet.
  await expect.poll(() => page.all('article')[0]?.textContent).toContain('周末去爬山')
})

test('a product shows the text of a post from the editor', async () => {
  // Gives the record the shape that the editor stores when the text is a description: the title is
  // just "-", so the product page has to fall back to the description.
  Object.assign(platform.db.articles[0], { title: '-', description: '新厅开放' })
  await open('/pages/product/product?id=1')
  await expect.poll(page.text).toContain('新厅开放')
})
