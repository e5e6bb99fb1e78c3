/*
 * Exercises the dating profile editor, above all how changes get stored when requests are slow,
 * fail or outlive the page. The tests pick values through `choose` and compare the platform's
 * record, read by `stored`, with what was picked. Saving goes on in the background, so most checks
 * poll with `vi.waitFor` instead of reading once. Several tests hold back or reject a response to
 * fix the order of events. The last ones call the editor's rules directly, without a page.
 */
import { expect, test, vi } from 'vitest'
import { singlePassContent } from '@/api/content'
import { personInfo } from '@/api/dating'
import { choiceOf, chosenFields } from '@/features/person/editor/rules'
import type { Mode, ProfileAnswer } from '@/features/person/types'
import { $mStore } from '@/utils'
import { $http, answerWith } from '@/utils/http'
import { transport } from '@/utils/transport'
import { signIn } from '../platform/areas/members/record'
import { findOrRefuse } from '../platform/core'
import { open, page, settled } from './app'
import { faults, platform, respondWith } from './setup'

// Keeps the rest of the module and replaces only the picture picker, which here returns one small
// file at once without asking the user.
vi.mock('@/kit/device/media', async (original) => ({
  ...(await original<object>()),
  pickImages: async () => [{ path: 'blob:a', file: new File(['a'], 'a.png') }],
}))

const OWN = '/pages/user/userinfo/personinfo'
const [matchmaker, single, newcomer] = ['13800000005', '13800000006', '13800000009']

/**
 * Member 6 is the account behind `single`, and member 9 is `newcomer`, who has no profile until a
 * test saves one.
 */
const stored = (member = 6) => platform.db.persons.find((each) => each.member_id === member)
const line = (column: string, part = '.van-field') => page.all(`[data-column=${column}] ${part}`)[0]

/**
 * Opens the picker of a column and taps the texts in order. A single choice is complete with its
 * own tap, while a multiple one also needs '保存' as the last text. Without texts it only taps the
 * line.
 */
async function choose(column: string, ...texts: string[]) {
  await page.tap(line(column))
  for (const text of texts) await page.tap(text)
}

test('changes on both tabs are stored, also when the page is left at once', async () => {
  await open(OWN, { as: single })
  await choose('height', '181cm')
  await page.tap(line('degree', '[role=switch]'))
  await page.tap('择偶条件')
  await choose('strengths', '电影', '徒步', '保存')
  // Leaves without waiting for a save, so the changes have to reach the platform after the page is
  // left.
  await page.back()
  await vi.waitFor(() =>
    expect(stored()).toMatchObject({
      height_text: '181cm',
      data: { open: { self: { degree: 0, height: 1 } } },
      criteria: { strengths: ['电影', '徒步'] },
    }),
  )
})

test('a picture that arrives after the page was left is stored, and undoes no later change', async () => {
  await open(OWN, { as: single })
  const url = '/api/files/late.png'
  let arrive = () => {}
  // The promise runs its executor immediately, so `arrive` is already the real resolver when the
  // picture is picked. The upload stays pending until the test calls it.
  vi.spyOn($http, 'upload').mockReturnValueOnce(
    new Promise((resolve) => {
      arrive = () => resolve(answerWith({ url }))
    }),
  )
  await page.tap(page.all('[aria-label=添加图片]')[0])
  await page.back()
  // The page must really be gone before the upload finishes; otherwise the picture would arrive in
  // a live page and the case would not be tested.
  await vi.waitFor(() => expect(document.querySelector(`[data-page="${OWN}"]`)).toBeNull())
  // Stands for a change made elsewhere in the meantime. The late picture has to be appended to the
  // covers as they are now, and saving it must not write back the old `smoke`.
  Object.assign(stored() ?? {}, { smoke: '偶尔吸烟', covers: ['/api/files/other.png'] })
  arrive()
  await vi.waitFor(() => expect(stored()?.covers).toEqual(['/api/files/other.png', url]))
  expect(stored()).toMatchObject({ smoke: '偶尔吸烟' })
})

test.each(['PUT', 'GET'])('a change made while a %s is on its way is not lost', async (method) => {
  await open(OWN, { as: single })
  // Taken before the spy is installed, so that the replacement can call the real function instead
  // of itself.
  const { send } = transport
  let release: (() => void) | undefined
  const slow = vi.spyOn(transport, 'send').mockImplementation(async (request) => {
    const answer = await send(request)
    // The request has already been carried out at this point; only its answer is held back.
    // Checking `release` limits this to the first request of the method, so later ones pass
    // freely.
    if (request.method === method && !release)
      await new Promise<void>((resolve) => {
        release = resolve
      })
    return answer
  })
  await choose('smoke', '偶尔吸烟')
  await vi.waitFor(() => expect(release).toBeDefined())
  await choose('drink', '经常喝酒')
  release?.()
  await vi.waitFor(() => expect(stored()).toMatchObject({ smoke: '偶尔吸烟', drink: '经常喝酒' }))
  slow.mockRestore()
})

test.each(['late', 'never'])(
  'a new profile is created once when the response comes %s',
  async (when) => {
    await open(OWN, { as: newcomer })
    await page.tap('择偶条件')
    const { send } = transport
    let respond: (() => void) | undefined
    const slow = vi.spyOn(transport, 'send').mockImplementation(async (request) => {
      const answer = await send(request)
      if (request.method === 'PUT' && !respond)
        await new Promise<void>((resolve, reject) => {
          // In both cases the platform has already handled the first PUT. With 'never' the page
          // sees a failure although the profile exists, so its next save must update that profile
          // and not create a second one.
          respond = when === 'late' ? resolve : () => reject('timeout')
        })
      return answer
    })
    await choose('car', '已购车')
    await vi.waitFor(() => expect(respond).toBeDefined())
    await choose('smoke', '不吸烟')
    respond?.()
    // `toMatchObject` also compares the length of an array, so a duplicate profile for member 9
    // fails here, as does the loss of either wish.
    await vi.waitFor(() =>
      expect(platform.db.persons.filter((each) => each.member_id === 9)).toMatchObject([
        { criteria: { car: '已购车', smoke: '不吸烟' } },
      ]),
    )
    slow.mockRestore()
  },
)

test('a change whose save failed says so, survives a reload and goes with the next one', async () => {
  await open(OWN, { as: single })
  faults.set(personInfo, () => Promise.reject('offline'))
  await choose('smoke', '偶尔吸烟')
  await vi.waitFor(() => expect(page.text()).toContain('有修改还没有保存'))
  // The fault has to go before the reload, because loading uses the same address as saving. The
  // unsaved `smoke` must survive the fresh data and be sent along with `car`.
  faults.clear()
  await page.pullDown()
  await page.tap('择偶条件')
  await choose('car', '已购车')
  await vi.waitFor(() =>
    expect(stored()).toMatchObject({ smoke: '偶尔吸烟', criteria: { car: '已购车' } }),
  )
})

test.each([
  ['its member', 9, true],
  ['nobody else', 1, false],
])('a failed change is sent again when the page ends, for %s', async (_, member, isStored) => {
  await open(OWN, { as: newcomer })
  await page.tap('择偶条件')
  faults.set(personInfo, () => Promise.reject('offline'))
  await choose('car', '已购车')
  await vi.waitFor(() => expect(page.text()).toContain('有修改还没有保存'))
  faults.clear()
  // Changes who is signed in while the page still holds the newcomer's unsaved change. For member
  // 9 it may be sent; for member 1 it would end up in somebody else's profile.
  $mStore.login(signIn(platform.db, findOrRefuse(platform.db.members, member)))
  await page.back()
  await vi.waitFor(() => expect(document.querySelector(`[data-page="${OWN}"]`)).toBeNull())
  // Gives a wrongly sent request time to arrive. Without this wait, the check that nothing was
  // stored could pass too early.
  await settled()
  expect(stored(member)?.criteria.car === '已购车').toBe(isStored)
})

test('the own record waits for the agreement, the criteria do not', async () => {
  await open(OWN, { as: newcomer })
  await choose('sex', '女')
  await page.tap('我不同意')
  await page.tap('择偶条件')
  await choose('year', '保存')
  // Waiting for the criteria first makes the next check meaningful: a save has gone through by
  // then, and it left out the refused `sex`.
  await vi.waitFor(() => expect(stored(9)?.criteria.year_text).toBe('18-70岁'))
  expect(stored(9)?.sex).toBe('')

  await page.tap('重新保存')
  await page.tap('我同意')
  expect(platform.db.persons.filter((each) => each.member_id === 9)).toMatchObject([
    { sex: '女', criteria: { year_text: '18-70岁' } },
  ])
})

test('an agreement without a text keeps nobody from saving', async () => {
  respondWith(singlePassContent, null)
  await open(OWN, { as: newcomer })
  await choose('sex', '女')
  await page.tap('我同意')
  expect(stored(9)).toMatchObject({ sex: '女' })
})

test('wishes replace the "any" that a matchmaker had ticked', async () => {
  platform.db.persons[0].criteria.degree = ['不限']
  await open(OWN, { as: single })
  await page.tap('择偶条件')
  await choose('degree', '硕士', '保存')
  // Keeping the earlier entry would give both values, which contradict each other.
  await vi.waitFor(() => expect(stored()?.criteria.degree).toEqual(['硕士']))
})

test('a matchmaker edits their own singles, and no others', async () => {
  await open('/pages/dating/manage/personinfo?person_id=900002', { as: matchmaker })
  // The single hides their income while the matchmaker's page is open.
  Object.assign(stored(111)?.data.open?.self ?? {}, { incom: 0 })
  await choose('degree', '博士')
  await vi.waitFor(() => expect(stored(111)?.degree).toBe('博士'))
  // Saving the degree must not send back the visibility settings loaded with the page, or the
  // income would become visible again.
  expect(stored(111)?.data.open?.self?.incom).toBe(0)
  await open('/pages/dating/manage/personinfo?person_id=900002', { as: '13800000101' })
  expect(page.text()).toContain('这位会员不由您服务')
})

test("a matchmaker's locked column stays shut; who is none is sent to buy the card", async () => {
  await open('/pages/user/userinfo/matchmaker', { as: matchmaker })
  await choose('realname')
  expect(page.toast()).toContain('实名信息不能修改')
  await choose('wechat')
  await page.type('请填写', 'meijie')
  await page.tap('确认')
  await vi.waitFor(() => expect(platform.db.matchmakers[0].wechat).toBe('meijie'))
  await open('/pages/user/userinfo/matchmaker', { as: single })
  expect([page.path, page.query]).toEqual(['/pages/user/account/tovip', { type: '3' }])
})

/**
 * The three columns share one range from 1 to 9 cm and differ only in their options, so any
 * difference in the results comes from those. `range` is marked with the number 1 and `odd` with
 * the string '1'.
 */
const described: ProfileAnswer = {
  config: Object.fromEntries(
    ['range', 'odd', 'many'].map((name) => [name, [{ value: 1, value_max: 9, unit: 'cm' }]]),
  ),
  options: {
    double: { range: { is: 1 }, odd: { is: '1' } },
    multi: { target: ['many'] },
    default: { value: '不限' },
  },
}

// Only the number 1 makes a column a range in mode 2: `range` yields 1, 9 and '1-9cm', while `odd`
// is saved as the single value '1'. In mode 1 even `range` is a single value. For `many` the flag
// decides whether '不限' is offered, and a lone 1 is saved as the list [1].
test.each<[Mode, string, boolean, unknown[], object]>([
  [1, 'range', false, [1], { range: '1', range_text: '1cm' }],
  [2, 'range', false, [1], { range: 1, range_max: 9, range_text: '1-9cm' }],
  [2, 'odd', false, ['不限', 1], { odd: '1' }],
  [2, 'many', false, [1], { many: [1] }],
  [2, 'many', true, ['不限', 1], { many: [1] }],
])('mode %i, column %s, default in lists: %s', (mode, column, withDefault, offered, fields) => {
  const choice = choiceOf(described, mode, { [column]: 1 }, column, withDefault)
  expect(choice.items.map(({ value }) => value)).toEqual(offered)
  expect(chosenFields(choice)).toEqual(fields)
})

test('a choice keeps what the server no longer offers, except an "any" that cannot be unticked', () => {
  // '旧选项' is not in the configuration but stays in both cases, so that saving does not delete it
  // unasked. '不限' is dropped when it is not listed, because the user would have no entry to
  // untick.
  const chosen = (withDefault: boolean) =>
    choiceOf(described, 2, { many: ['不限', '旧选项', 1] }, 'many', withDefault).chosen
  expect([chosen(false), chosen(true)]).toEqual([
    ['旧选项', 1],
    ['不限', '旧选项', 1],
  ])
})
