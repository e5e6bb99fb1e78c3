/*
 * Drives the portal and related pages through `open`, `tap` and `back` while the test platform
 * answers, then reads the results from the page, the storage and the rows of `platform.db`.
 * Failures come from `faults` and `loseNextAnswer`. A phone number given to `open` signs a member
 * in; without it the test starts as a guest. Three tables check the plain rules for the deck, menu
 * entries and zodiac years without opening a page.
 */
import { expect, test, vi } from 'vitest'
import { collectCreate } from '@/api/common'
import { personList } from '@/api/dating'
import { notifyUnRreadCount } from '@/api/member'
import { storeArea, storedArea, wholeCountry } from '@/features/area/areas'
import { isListed, targetOf } from '@/features/portal/centre/kinds'
import { type Direction, isStopped, START, step } from '@/features/portal/deck/rules'
import { zodiacsOf } from '@/features/portal/zodiac'
import { storage, useStack } from '@/kit'
import type { OpenPage } from '@/kit/stack'
import { $mHelper, $mStore } from '@/utils'
import { signIn } from '../platform/areas/members/record'
import { notify } from '../platform/areas/members/rules'
import { go, holding, labelled, open, page, settled } from './app'
import { faults, loseNextAnswer, platform } from './setup'

const PORTAL = '/pages/bedate/index'
const single = '13800000006'
const FUZHOU = { ...wholeCountry(), city: '福州市', cityName: '福州市', select_type: 0 as const }

const texts = (selector: string) => page.all(selector).map((each) => each.textContent?.trim())
const names = () => texts('article h3 b')
const inView = () => texts('[role=feed] [aria-current=true] h2')[0]
const card = (name: string) => holding('article', name)

/**
 * Waits after each key until the app has settled, so that a step and the request it may cause are
 * over before the next.
 */
async function swipe(times = 1, key = 'ArrowDown') {
  for (let made = 0; made < times; made++) {
    page.all('[role=feed]')[0].dispatchEvent(new KeyboardEvent('keydown', { key }))
    await settled()
  }
}

test('two portals on the stack page each by itself, and a pane keeps its rows but reloads them', async () => {
  await open(PORTAL)
  await go(`${PORTAL}?index=0`)
  await page.scrollToEnd()
  await page.scrollToEnd()
  expect(names()).toHaveLength(26)
  await page.back()
  expect(names()).toHaveLength(10)
  await page.scrollToEnd()
  const [first] = names()
  await page.tap('我的')
  // Scrolling the other pane must not add rows to the hidden home, which still has to show its
  // twenty afterwards.
  await page.scrollToEnd()
  for (const person of platform.db.persons)
    if (person.nickname === first) person.nickname = '换了名字'
  await page.tap('首页')
  // The new nickname proves a fresh request; twenty rows prove that the reload covers what was
  // loaded before, not just the first ten.
  expect([names().length, names()[0]]).toEqual([20, '换了名字'])
})

test('an area chosen on another page holds for the pane in view and for a hidden one', async () => {
  await open(PORTAL, { as: single })
  await page.tap('推荐')
  await page.tap('筛选')
  storeArea(FUZHOU)
  await page.back()
  expect(texts('[aria-label^=切换区域]')).toEqual(['福州市'])
  expect(texts('[role=feed] article').every((text) => text?.includes('福州市'))).toBe(true)
  await page.tap('首页')
  expect(names().sort()).toEqual(['知秋', '阿楷', '梧桐', '凯文', '诺诺'].sort())
})

test('the home comes back at its place, but at its top for another area', async () => {
  await open(PORTAL, { as: single })
  const portal = useStack().current.value as OpenPage
  const scrollTo = vi.spyOn(portal, 'scrollTo')
  // Tells the portal that it stands at 900, the place it has to return to after the visit to the
  // other pane.
  portal.emit('scroll', 900)
  await page.tap('推荐')
  await page.tap('首页')
  expect(scrollTo.mock.lastCall?.[0]).toBe(900)
  await page.tap('推荐')
  await page.tap('筛选')
  storeArea(FUZHOU)
  await page.back()
  await page.tap('首页')
  // The rows are for another city now, so the old 900 would point at a different place in the
  // list.
  expect(scrollTo.mock.lastCall?.[0]).toBe(0)
})

test.each(['全国', '确认'])("a link's district holds until %s is tapped", async (choice) => {
  await open('/pages/dating/matchmakers?locationId=320104&cName=秦淮区')
  await page.tap(card('顾雅琴'))
  expect(page.query).toEqual({ id: '101' })
  await page.back()
  expect([texts('[aria-label^=切换区域]'), names()]).toEqual([['秦淮区'], ['顾雅琴']])
  await page.tap('秦淮区')
  await page.tap(choice)
  // Confirming without picking gives 全国 as well, so the link's district did not become the stored
  // choice.
  expect([names().length, storedArea()?.cityName]).toEqual([4, '全国'])
})

test('the deck waits at its last card for a page that failed, and skips nobody', async () => {
  await open(`${PORTAL}?index=1`, { as: '13800000001' })
  // The deck shows the rows from last to first.
  const expected = platform.db.persons.map(({ nickname }) => `@ ${nickname}`).reverse()
  await swipe(1, 'ArrowUp')
  expect(inView()).toBe(expected[0])
  faults.set(personList, () => Promise.reject('offline'))
  await swipe(13)
  // Thirteen swipes would lead to index 13, but the next page fails, so the deck rests at 11, the
  // last card it has.
  expect(inView()).toBe(expected[11])
  faults.clear()
  await swipe(2)
  // Two swipes move it by one card, from 11 to 12, because one of them goes into fetching the
  // missing page.
  expect(inView()).toBe(expected[12])
  expect(page.all('[role=feed] article')).toHaveLength(3)
})

test('a like and a view land on the single in view, and on no post', async () => {
  const views = () => platform.db.articles.map(({ view }) => view)
  const before = views()
  await open(`${PORTAL}?index=1`, { as: single })
  await swipe()
  await page.tap(page.all('[aria-current=true] [aria-label^=点赞]')[0])
  const liked = platform.db.persons.find(({ nickname }) => `@ ${nickname}` === inView())
  expect(platform.db.collects.at(-1)).toMatchObject({ topic_type: 'person', topic_id: liked?.id })
  expect(platform.db.notices.at(-1)).toMatchObject({ member_id: liked?.member_id, dating: 'like' })
  expect(texts('[aria-current=true] [aria-label^=点赞]')).toEqual(['1'])
  expect([platform.db.personViews.size, views()]).toEqual([1, before])
})

test('a lost like leaves the single in view, also when somebody has joined since', async () => {
  await open(`${PORTAL}?index=1`, { as: single })
  await swipe(9)
  const liked = inView()
  // The deck runs from the last row, so this newcomer takes the first place and moves the others
  // back by one. Keeping index 9 would show a different single.
  platform.db.persons.push({ ...platform.db.persons[0], id: 999, nickname: '新来的' })
  loseNextAnswer(collectCreate)
  await page.tap(page.all('[aria-current=true] [aria-label^=点赞]')[0])
  expect([inView(), texts('[aria-current=true] [aria-label^=点赞]')]).toEqual([liked, ['1']])
})

// Twelve is a full page that may have a successor, so the deck stops at 11; with thirteen the end
// is known and the thirteenth swipe leads back to 0. Backwards it stops at the first card: '+--'
// goes 1, 0, 0.
test.each<[length: number, swipes: string, index: number]>([
  [1, '-', 0],
  [1, '++-', 0],
  [2, '++++', 0],
  [12, '+'.repeat(13), 11],
  [13, '+'.repeat(13), 0],
  [13, '+--', 0],
])('in a deck of %i, the swipes %s end at card %i', (length, swipes, index) => {
  let place = START
  for (const sign of swipes) {
    const direction: Direction = sign === '+' ? 1 : -1
    if (!isStopped(place, direction)) place = step(place, direction, length)
  }
  expect(place.index).toBe(index)
})

test('clearing dating notices leaves those of orders, and their count on the badge', async () => {
  notify(platform.db, 6, { title: '订单已发货', content: '', target_type: 'order_consign' })
  const left = () => platform.db.notices.filter((it) => it.member_id === 6).map((it) => it.title)
  await open(`${PORTAL}?index=2`, { as: single })
  expect(page.text()).not.toContain('订单已发货')
  await page.tap('喜欢我')
  await page.tap('全部清空')
  await page.tap('确定')
  // Clearing under 喜欢我 removes the likes alone; the other notices of this member stay.
  expect(left()).toEqual(['完成实名认证', '红梅姐为您服务', '订单已发货'])
  await page.tap('全部')
  await page.tap('全部已读')
  // The order notice is still unread after 全部已读, so the badge keeps 1.
  expect(Number(storage.get('notifyNum'))).toBe(1)
  await page.tap('全部清空')
  await page.tap('确定')
  expect(left()).toEqual(['订单已发货'])
})

test("a guest at a matchmaker's signs in with her code and lands where they were", async () => {
  await open('/pages/dating/matchmaker?id=5')
  await page.tap('联系红娘')
  expect(page.text()).toContain('13900005210')
  await page.back()
  await page.tap(card('蒹葭'))
  const { promo_code } = platform.db.members[4]
  expect([page.path, storage.get('promoCode')]).toEqual(['/pages/public/logintype', promo_code])
  // Signs in through the store in place of the form; `returnFromLogin` then leaves the sign-in
  // page, and the next tap needs the app settled.
  $mStore.login(signIn(platform.db, platform.db.members[0]))
  $mHelper.returnFromLogin()
  await settled()
  await page.tap(card('蒹葭'))
  expect(page.query).toEqual({ amid: '121' })
})

test("a guest who claims a matchmaker's coupon takes her code to the sign-in", async () => {
  await open('/pages/dating/matchmaker?id=5')
  await page.tap('立即领取')
  const { promo_code } = platform.db.members[4]
  expect([page.path, storage.get('promoCode')]).toEqual(['/pages/public/logintype', promo_code])
})

test('the footer opens no page for its marked tab, and a guest comes back from its "+"', async () => {
  await open('/pages/dating/me')
  await page.tap('动态')
  const feed = useStack().current.value
  // The page stack ignores an immediate second tap, so count the calls instead.
  const push = vi.spyOn(useStack(), 'push')
  await page.tap('动态')
  expect(push).not.toHaveBeenCalled()
  await page.tap(labelled('发动态'))
  expect(page.path).toBe('/pages/public/logintype')
  await page.back()
  // `toBe` compares the page object, so a newly opened feed with the same path would fail.
  expect(useStack().current.value).toBe(feed)
})

test('a guest who taps a tab for members stays on the pane, and so does the bar', async () => {
  await open(`${PORTAL}?index=3`)
  await page.tap('推荐')
  expect(page.path).toBe('/pages/public/logintype')
  await page.back()
  // The mark must not move before sign-in, or the bar would name a pane that is not shown.
  expect(texts('footer [aria-current=true]')).toEqual(['动态'])
})

test("the agent's centre outlives a failed count and leaves the me tab its menu", async () => {
  faults.set(notifyUnRreadCount, () => Promise.reject('offline'))
  await open(`${PORTAL}?index=4&type=agent`, { as: single })
  expect(page.text()).toContain('ID:HN/')
  expect(page.text()).not.toContain('我的主页')
  expect($mStore.userInfo.menuList).toHaveProperty('list')
  await page.tap('单身管理')
  expect([page.path, page.query]).toEqual(['/pages/user/account/tovip', { type: '3' }])
  await page.back()
  await page.tap('个人中心')
  expect([page.text().includes('ID:DS/'), storage.get('meType')]).toEqual([true, 'me'])
})

// Flags may be text or numbers, and '0' is truthy in JavaScript, so both forms of zero are
// covered. Zero in `auth` leads to `authRedirect`, a missing `auth` to `url`. An entry is hidden
// when `rolelessDisplay` is zero as well; with `auth` 1 that flag does not matter.
test.each([
  [{}, true, '/page'],
  [{ auth: '0' }, true, '/card'],
  [{ auth: 0, rolelessDisplay: '0' }, false, '/card'],
  [{ auth: 1, rolelessDisplay: 0 }, true, '/page'],
])('a menu entry with %o is listed: %s, and opens %s', (flags, listed, target) => {
  const entry = { title: '', url: '/page', authRedirect: '/card', ...flags }
  expect([isListed(entry), targetOf(entry)]).toEqual([listed, target])
})

test('the encounters count each post that comes into view, and begin anew from the footer', async () => {
  const views = () => platform.db.articles.reduce((sum, { view }) => sum + view, 0)
  const before = views()
  await open('/pages/dating/swiper')
  const first = inView()
  await swipe()
  // Two views: the first post counts on opening, the second after the swipe.
  expect([inView() === first, views() - before]).toEqual([false, 2])
  await page.tap('婚恋')
  expect([inView(), texts('[aria-pressed=true]')]).toEqual([first, ['同城']])
})

test("a store's home ends in its own posts alone", async () => {
  await open('/pages/dating/store?mchid=9')
  expect(page.text()).toContain('周六的相亲茶会')
  expect(page.text()).not.toMatch(/翻糖蛋糕/)
})

test('a link to the posts of a store with categories marks their tab', async () => {
  await open('/pages/dating/store?mchid=1&tab=-1')
  expect(page.all('.cate-current')[0].textContent).toContain('最新动态')
})

test('a store picked for a single is asked about, then stored', async () => {
  await open('/pages/dating/manage/single', { as: '13800000005' })
  await page.tap(
    [...card('白露').querySelectorAll('button')].filter(
      (it) => it.textContent?.trim() === '挂单',
    )[0],
  )
  await page.tap(card('秦淮相遇婚恋馆'))
  await page.tap('确认')
  expect(platform.db.persons.find(({ realname }) => realname === '白露')?.merchant_id).toBe(9)
})

test('the store picker does nothing for a page that places nobody', async () => {
  await open('/pages/dating/merchant?mode=select&target=guadan')
  await page.tap(card('榕城良缘'))
  // The path stays the same: with no page waiting for a store, the tap must neither go back nor
  // open one.
  expect(page.path).toBe('/pages/dating/merchant')
})

// Signs return every twelve years, so the seventh entry lies 72 years before the first: 2025 - 72
// = 1953. The list starts at the latest such year not after the current one, so 马 in 2025 begins
// with 2014, as 2026 is still to come.
test.each([
  [2025, '蛇', 2025, 1953],
  [2025, '马', 2014, 1942],
  [2032, '鼠', 2032, 1960],
  [2000, '鼠', 1996, 1924],
])('in %i the sign %s runs from %i back to %i', (now, sign, first, last) => {
  const { yearAge } = zodiacsOf(now).filter(({ name }) => name === sign)[0]
  expect([yearAge[0], yearAge[6]]).toEqual([first, last].map((year) => ({ year, age: now - year })))
})
