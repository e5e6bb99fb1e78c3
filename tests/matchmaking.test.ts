/*
 * Drives the pages on which matchmakers keep singles and follow-ups, and checks both the screen
 * and what the platform has stored. A test usually signs in through `open` with `as`, acts through
 * `page`, and then compares the shown names or text with `platform.db`. Failures and fixed answers
 * are planted with `faults` and `respondWith` just before the request they are meant for, so
 * moving such a line changes what a test proves. Several tests first open the records of one
 * person and then those of another, to show that nothing is carried over between them.
 */
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import * as api from '@/api/dating'
import { storeArea, wholeCountry } from '@/features/area/areas'
import { useStack } from '@/kit'
import type { OpenPage } from '@/kit/stack'
import { $http } from '@/utils'
import { declineResend, holding, open, page, settled, shows } from './app'
import { faults, platform, respondWith } from './setup'

const SINGLES = '/pages/dating/manage/single'
/**
 * Named after the option of `open`, so that `{ as }` is enough; tests about other roles pass their
 * own number.
 */
const as = '13800000005'

/**
 * Names come in the order of the cards and with duplicates, so a `toEqual` on them also checks
 * sorting and count.
 */
const names = () => page.all('article h3 .text-large').map((name) => name.textContent?.trim())

/**
 * Cards repeat the same button texts, so the card is found first, by a name anywhere in its text,
 * and then the button by its exact text. The exact match keeps '编辑' apart from '编辑资料'. The cast
 * hides that the result is undefined if nothing fits.
 */
function button(name: string, text: string) {
  const card = page.all('article').find((each) => each.textContent?.includes(name))
  const buttons = [...(card?.querySelectorAll('button') ?? [])]
  return buttons.find((each) => each.textContent?.trim() === text) as Element
}

test('the first list is that of the stored area; chips and the scope narrow and widen it', async () => {
  // Stored before the page opens, because the first list has to be narrowed by it already.
  storeArea({ ...wholeCountry(), city: '福州市', cityName: '福州市', select_type: 0 })
  await open(SINGLES, { as })
  expect(names()).toEqual(['夏知秋'])
  await page.tap('只看我的')
  // The spy goes on the page that is open now, after the first loads and before the chip is
  // tapped, so that its last call stems from the new filter. A first argument of 0 means that the
  // changed list starts at its top.
  const scrollTo = vi.spyOn(useStack().current.value as OpenPage, 'scrollTo')
  await page.tap('男士')
  expect(names()).toEqual(['郑凯文', '林泽楷'])
  expect(scrollTo.mock.lastCall?.[0]).toBe(0)
})

test('tabs may have numbers as values, and only the match page reads the mode of a card', async () => {
  // The values are numbers on purpose, for the tabs and for their children. After the tap on the
  // second tab exactly one child may be in the text, 项2; a tab that did not switch would show 项1
  // instead.
  const cate = [1, 2].map((value) => ({
    name: `类${value}`,
    value,
    child: [{ name: `项${value}`, value }],
  }))
  respondWith(api.personList, { list: [{ id: 1, mode: 3, realname: '白露' }], config: { cate } })
  await open(SINGLES, { as })
  await page.tap('类2')
  expect([names(), page.text().match(/项\d/g)]).toEqual([['白露'], ['项2']])
})

test("a single's own cards stay when the candidates fail", async () => {
  // Only the request for candidates fails, so the card that remains is the single's own.
  faults.set(api.personMatch, () => Promise.reject('offline'))
  await open('/pages/dating/manage/match?person_id=900001', { as })
  expect(names()).toEqual(['沈知行'])
})

test("a person's two cards both appear, also on two pages of the response", async () => {
  const card = (id: number, mode: number) => ({ id, mode, realname: `会员${id}` })
  // Ids 0 to 9, all with mode 1. The next answer repeats card 9 with mode 1 and adds card 9 with
  // mode 2, so one card more is right: comparing ids alone would add none, and comparing nothing
  // would add two.
  const first = Array.from({ length: 10 }, (_, at) => card(at, 1))
  respondWith(api.personMatch, { matchV2: first })
  await open('/pages/dating/manage/match?person_id=900001', { as })
  const before = page.all('article').length
  respondWith(api.personMatch, { matchV2: [card(9, 1), card(9, 2)] })
  await page.scrollToEnd()
  expect(page.all('article')).toHaveLength(before + 1)
})

test('a follow-up is stored once, on the person whose card was opened', async () => {
  await open(SINGLES, { as })
  const before = platform.db.followUps.length
  await page.tap(button('夏知秋', '跟进'))
  await page.tap('添加跟进')
  // This draft is left unsaved. It must neither reach the database nor turn up in the editor of
  // the next person.
  await page.type('请输入跟进内容', '写给夏知秋')
  await page.back()
  await page.back()

  await page.tap(button('白露', '跟进'))
  // While the editor's data cannot be fetched, no text field may appear. Clearing the fault, going
  // back and tapping again then opens it properly.
  faults.set(api.personFeedbackEdit, () => Promise.reject('offline'))
  await page.tap('添加跟进')
  expect(page.all('textarea')).toEqual([])
  faults.clear()
  await page.back()
  await page.tap('添加跟进')
  // The complaint about empty content proves that the draft for the first person is gone.
  await page.tap('保存跟进')
  expect(page.toast()).toBe('跟进内容不能空！')
  await page.type('请输入跟进内容', '写给白露')
  // Looked up once, so that the two simultaneous taps and the later third one all hit the same
  // element, whatever the page shows by then.
  const save = page.all('button').find((each) => each.textContent?.includes('保存跟进')) as Element
  await Promise.all([page.tap(save), page.tap(save)])
  await page.tap(save)

  const person_id = platform.db.persons.find(({ realname }) => realname === '白露')?.id
  // `toMatchObject` also compares the length of an array, so a second record from the repeated
  // taps would fail here.
  expect(platform.db.followUps.slice(before)).toMatchObject([{ person_id, content: '写给白露' }])
  expect(page.text()).toContain('共有1条记录')
})

test('a follow-up is listed although another editor was opened before it was stored', async () => {
  await open(SINGLES, { as })
  await page.tap(button('白露', '跟进'))
  await page.tap('添加跟进')
  await page.type('请输入跟进内容', '写给白露')
  // Plain clicks with one tick between them do not wait for the answer to the save, so the editor
  // is closed and opened again while that request may still be under way. The reversed list puts
  // the buttons that come last in the document first.
  for (const text of ['保存跟进', '关闭', '添加跟进']) {
    holding('button', text, page.all('button').reverse()).click()
    await nextTick()
  }
  await settled()
  await page.back()
  expect(page.text()).toContain('共有1条记录')
  const body = page.all('.van-popup .overflow-y-auto')[0]
  // Scrolled down by hand, so that the 0 after choosing another filter can only come from a reset.
  body.scrollTop = 300
  await page.tap(page.all('.van-popup [aria-pressed="false"]')[0])
  expect(body.scrollTop).toBe(0)
})

test('a follow-up that is sent again after a lost answer is stored once', async () => {
  await open(SINGLES, { as })
  const before = platform.db.followUps.length
  await page.tap(button('白露', '跟进'))
  await page.tap('添加跟进')
  await page.type('请输入跟进内容', '写给白露')
  await declineResend('保存跟进')
  // The content may be sent twice, but the platform must end up with one record more than before.
  expect(platform.db.followUps).toHaveLength(before + 1)
  await page.back()
  expect(page.text()).toContain('共有1条记录')
  await page.tap('添加跟进')
  await page.tap('保存跟进')
  // The doubt about the lost answer outlives the editor: saving from a newly opened one still asks
  // before anything is sent.
  await shows('再次提交可能造成重复')
  await page.back()
})

test("a pending card is edited under its own person, whoever's list was open before", async () => {
  await open('/pages/dating/manage/todo', { as })
  expect(names()).toEqual(['韩子墨', '沈知行', '叶思彤'])
  // Opens and leaves the list of another person first, whose id is 900001 on the match page. The
  // edited record must still keep 900005 as its person.
  await page.tap(button('沈知行', '跟进'))
  await page.back()
  await page.tap(page.all('button').filter((each) => each.textContent?.trim() === '编辑')[0])
  await page.type('请输入跟进内容', '改到下午')
  await page.tap('保存跟进')
  expect(platform.db.followUps.filter(({ content }) => content === '改到下午')).toMatchObject([
    { id: 7, person_id: 900005 },
  ])
  expect(page.text()).toContain('改到下午')
})

test('a search for a customer source is not answered with every follow-up', async () => {
  await open('/pages/dating/manage/todo', { as })
  // Each tap is awaited because the next text may only appear after it.
  for (const text of ['搜索', '客户来源', '老客户', '开始搜索']) await page.tap(text)
  expect(page.text()).toContain('共有0条记录')
})

test.each([
  ['取消', 0],
  ['确认', 9],
])('a store picked on the match page, then "%s"', async (answer, merchant_id) => {
  await open('/pages/dating/manage/match?person_id=900001', { as })
  const shown = names()
  await page.tap(button('沈知行', '挂单'))
  await page.tap('秦淮相遇婚恋馆')
  await page.tap(answer)
  // Picking a store is not enough: cancelling leaves 0, and only the confirmation stores 9. The
  // cards shown stay the same either way.
  expect(platform.db.persons[0].merchant_id).toBe(merchant_id)
  expect(names()).toEqual(shown)
})

test.each([
  [SINGLES, '夏知秋'],
  ['/pages/dating/manage/match?person_id=900001', '沈知行'],
])('%s shows what was just edited of a single', async (route, name) => {
  await open(route, { as })
  await page.tap(button(name, '编辑资料'))
  await page.tap(page.all('[data-column=height] .van-field')[0])
  await page.tap('199cm')
  await page.back()
  // Waits, since the card may be refreshed only some time after the return.
  await vi.waitFor(() => expect(page.all('article')[0].textContent).toContain('199cm'))
})

test.each([SINGLES, '/pages/dating/manage/todo'])('%s is for matchmakers', async (route) => {
  await open(route, { as: '13800000006' })
  expect(page.path).toBe('/pages/user/account/tovip')
})

test('what a single hides is in no list, and no search finds them by it', async () => {
  const person = platform.db.persons[1]
  // All three planted values share the character 隐, so one pattern finds any of them in an answer.
  Object.assign(person, { realname: '隐名', degree: '隐学', height_text: '隐高' })
  Object.assign(person.data.open.self, { realname: 0, degree: 0, height: 0, resident_address: 0 })
  // With this person alone in the database, an answer that finds nobody cannot contain another
  // person's data by chance.
  platform.db.persons = [person]
  await open(SINGLES, { as: '13800000101' })
  for (const list of [{}, { mode: 'matchmaker', cateCode: 'all' }]) {
    const ask = async (filter = {}) =>
      JSON.stringify((await $http.get(api.personList, { ...list, ...filter })).data)
    // Proves that the person is in the list at all; otherwise the next check would also pass on an
    // empty answer.
    expect(await ask()).toContain(person.nickname)
    expect(await ask()).not.toMatch(/隐|鼓楼|13800000111/)
    // Being found by a hidden value would reveal it, so the search must come back without the
    // person, although the stored record matches.
    for (const filter of [{ keyword: '隐学' }, { area_id: person.resident_area_id }])
      expect(await ask(filter)).not.toContain(person.nickname)
  }
})

test('the trial coupon is given once', async () => {
  await open(SINGLES, { as })
  const claim = () => $http.get(api.giveCoupon, { id: 1, code: 'dating-trial' })
  await claim()
  // The second claim is answered normally, with the refusal inside the data, so the call does not
  // reject.
  expect((await claim()).data).toMatchObject({ error: '您已经领取过了' })
  expect(platform.db.trialTickets).toHaveLength(1)
})

test("a single's page leads to the home of their own matchmaker", async () => {
  await open('/pages/dating/discover/person?amid=123', { as })
  await page.tap(page.all('img[src*=f101]')[0])
  expect(page.text()).toContain('顾雅琴')
})
