/*
 * Drives the activity pages as a signed-in member and then reads the platform's database to see
 * what was really stored. Most scenarios open a page, fill in or tap something, and compare the
 * applications or orders. Some change the database while a page is open, so that the page holds
 * old data; others replace, fail or lose a response through the helpers of the test setup. The
 * checks of a sign-up call the form's own functions without a page.
 */
import { describe, expect, test, vi } from 'vitest'
import * as api from '@/api/dating'
import { firstFault, missingAnswers } from '@/features/activity/application'
import type { ActivityView } from '@/features/activity/types'
import { storedArea, wholeCountry } from '@/features/area/areas'
import { storeSplitArea } from '@/features/area/splitArea'
import { storage } from '@/kit'
import { $http } from '@/utils'
import { review } from '../platform/areas/activities/rules'
import { moneyOf } from './accounts'
import { declineResend, enter, holding, labelled, open, page, shows } from './app'
import { faults, loseNextAnswer, platform, respondWith } from './setup'

const [SHOPPER, ORGANISER, SINGLE] = ['13800000002', '13800000005', '13800000006']
const view = (id: number) => `/pages/dating/view?id=${id}`
/**
 * Filters the database afresh on each call, so it shows the state after the latest tap. The
 * records are the stored ones, not copies: assigning to one changes the platform's data.
 */
const own = (member: number) => platform.db.applications.filter((it) => it.member_id === member)
const offline = () => Promise.reject(new TypeError('offline'))

/**
 * Stops one step before sending: the first 报名 leads to the consent, and the caller taps 报名 again
 * to submit. `sex` must be the whole text of the choice, including the places left, such as "男
 * 余7位", because `page.tap` compares the full text.
 */
async function fillIn(sex: string) {
  await page.type('微信号', 'jianing')
  await page.type('身高', '178')
  for (const choice of [sex, '未婚', '本科', '旅行']) await page.tap(choice)
  await page.tap('报名')
  await page.tap('我已阅读并同意')
}

describe('the checks of a sign-up', () => {
  // Neither column gets a value below, yet neither is reported, because both are passed as hidden.
  const hidden = ['covers', 'realname']
  const mobile = '13800000001'
  // A fault in wechat, which is never filled in, means that the identity card and the mobile
  // number both passed. So 18 characters with a capital X pass, as do 15 digits; a small x, a
  // month 13 (95-13-09) and 17 digits do not. The prefix 86 needs its plus sign.
  test.each([
    ['32010619950809123X', mobile, 'wechat'],
    ['320106950809123', `+86${mobile}`, 'wechat'],
    ['32010619950809123x', mobile, 'identity_card'],
    ['320106951309123', mobile, 'identity_card'],
    ['32010619950809123', mobile, 'identity_card'],
    ['320106950809123', `86${mobile}`, 'mobile'],
  ])('with %s and %s the first fault is in %s', (identity_card, mobile, column) => {
    expect(firstFault({ identity_card, mobile }, hidden)?.column).toBe(column)
  })

  // A blank of spaces and an empty list of pictures both count as missing. The line is a heading
  // and asks for nothing, so its label stays out.
  test('a custom form names every missing answer, and no heading', () => {
    expect(
      missingAnswers([
        { type: 'line', label: '关于你' },
        { type: 'input', label: '称呼', value: ' ' },
        { type: 'input', label: '电话', value: '1' },
        { type: 'image', label: '照片', value: [] },
      ]),
    ).toBe('称呼,照片,以上为必填项，请填写')
  })
})

// The second application is posted past the form, so the refusal has to come from the platform.
// Matching against a list of one also proves that nothing was added.
test('a free activity takes one application a person', async () => {
  await open(view(1), { as: SHOPPER })
  await fillIn('男 余7位')
  await page.tap('报名')
  expect(page.text()).toContain('请等待红娘审核')
  await expect($http.post(`${api.activityApply}?id=1`)).rejects.toThrow('您已报名')
  expect(own(2)).toMatchObject([{ status: 3, answers: { sex: '男', strengths: ['旅行'] } }])
})

test('a full sex is refused with its reason, by the form and by the platform', async () => {
  await open(view(3), { as: SHOPPER })
  await page.tap('男 已满')
  expect(page.toast()).toBe('男士名额已满')
  await fillIn('女 余3位')
  // The open page still offers three places for women, so this time the platform has to refuse.
  // Afterwards the page shows the new numbers: men were full before, and now one of their four
  // places is free.
  platform.db.activities[2].places = [4, 0]
  await page.tap('报名')
  expect(page.toast()).toBe('女士名额已满')
  expect(own(2)).toEqual([])
  await page.tap('男 余1位')
  await page.tap('报名')
  expect(own(2)).toMatchObject([{ answers: { sex: '男', wechat: 'jianing' } }])
})

test('a failed order leaves the way to pay later, and the payment marks the application', async () => {
  await open(`${view(6)}&promo_code=ABC`, { as: SHOPPER })
  await fillIn('男 余12位')
  // Only the order fails; the application itself is stored, which is why the form is gone
  // afterwards.
  faults.set(api.activityOrder, async () => Response.json({ code: 422, message: '下单失败' }))
  await page.tap('报名')
  expect(page.all('form')).toEqual([])
  faults.clear()
  await page.tap('去付款')
  await page.back()
  // Counted after the first 去付款 has created the order, so the second one must reuse it.
  const orders = platform.db.orders.length
  await page.tap('去付款')
  expect(platform.db.orders).toHaveLength(orders)
  await page.tap('确认支付')
  // The fee is in cents: 6800 is the 68 yuan that leave the balance in the refund test. The
  // promoter's code came in with the route and has to last until here.
  await vi.waitFor(() =>
    expect(own(2)).toMatchObject([{ order_status: 1, money: 6800, promo_code: 'ABC' }]),
  )
  await vi.waitFor(() => expect(page.path).toBe('/pages/user/money/success'))
  await page.back()
  expect(page.all('button').map((it) => it.textContent?.trim())).toContain('已付款')
})

test('a sign-up whose response is lost shows as made, and its order is not placed twice', async () => {
  await open(view(6), { as: SHOPPER })
  await fillIn('男 余12位')
  // The platform still handles the request; only its answer does not arrive.
  loseNextAnswer()
  await page.tap('报名')
  await shows('本次提交可能已经成功')
  await page.back()
  expect(page.all('form')).toEqual([])

  const orders = platform.db.orders.length
  // The page cannot find out whether the order was created.
  respondWith(api.activityView, (await $http.get(api.activityView, { id: 6 })).data)
  // The first tap places an order and loses the answer. The second only brings up the warning,
  // which is declined, so the count rises by one and not by two.
  await declineResend('去付款', api.activityOrder)
  expect(platform.db.orders).toHaveLength(orders + 1)
})

test('who is turned down gets the fee back, once', async () => {
  await open(view(6), { as: SHOPPER })
  const before = moneyOf(platform.db.members[1])
  await fillIn('男 余12位')
  await page.tap('报名')
  await page.tap('确认支付')
  // Waits until the payment has arrived, as there would be nothing to give back before that.
  await vi.waitFor(() => expect(moneyOf(platform.db.members[1])).toBe(before - 68))
  // Turned down, accepted, turned down again: a refund at each refusal would leave the member with
  // 68 yuan more than before.
  for (const status of [0, 1, 0]) review(platform.db, own(2)[0], status, '')
  expect(moneyOf(platform.db.members[1])).toBe(before)
  expect(own(2)).toMatchObject([{ order_status: 0 }])

  // This application is marked as paid but has no order to refund; turning it down must still
  // clear the mark.
  const atStore = platform.db.applications.filter((it) => it.order_status && !it.order_id)[0]
  review(platform.db, atStore, 0, '')
  expect(atStore.order_status).toBe(0)
})

test('a form that was sent is not offered again when the reload fails', async () => {
  await open(view(1), { as: SHOPPER })
  await fillIn('男 余7位')
  // Set after the page has loaded, so the application goes through and only reading the activity
  // again fails.
  faults.set(api.activityView, offline)
  await page.tap('报名')
  expect(own(2)).toHaveLength(1)
  expect(page.all('form')).toEqual([])
})

test('a returned application is corrected, not doubled', async () => {
  await open(view(7), { as: SINGLE })
  expect(page.text()).toContain('微信号搜索不到')
  await page.type('微信号', 'zhixing95')
  await page.tap('报名')
  // One record with the new answer shows that the returned application was changed and no second
  // one was added.
  expect(own(6)).toMatchObject([{ status: 3, answers: { wechat: 'zhixing95' } }])
})

test('a correction is corrected again as long as the organiser has not decided', async () => {
  const put = vi.spyOn($http, 'put')
  await open(view(7), { as: SINGLE })
  const { data } = await $http.get<ActivityView>(api.activityView, { id: 7 })
  // Lets the server report another status while the rest of the response stays as it was. Together
  // with the fixed answer to the sending below, this keeps the platform from changing the status
  // itself.
  const withStatus = (status: number) =>
    respondWith(api.activityView, { ...data, form: { ...data.form, status } })
  respondWith(api.activityApply, null)
  // The second number is the total of requests so far. With status 3 each tap sends one more; with
  // status 1 the count stays at 2, so the page must notice the decision before it sends.
  for (const [status, sent] of [
    [3, 1],
    [3, 2],
    [1, 2],
  ]) {
    withStatus(status)
    await page.type('微信号', `zhixing${sent}`)
    await page.tap('报名')
    expect(put).toHaveBeenCalledTimes(sent)
  }
  expect(page.toast()).toContain('主办方已处理您的报名')
})

test('a visitor may sign up for an activity that says nothing against it, and share it', async () => {
  const { data } = await $http.get<ActivityView>(api.activityView, { id: 1 })
  // Only the activity itself is left in the response. What is absent must not be read as a reason
  // to refuse.
  respondWith(api.activityView, { model: data.model })
  await open(view(1))
  expect(page.text()).toContain('参与报名')
  await page.tap(labelled('分享'))
  await shows('复制链接')
})

test('the older page sends the answers of a custom form, and honours no promoter', async () => {
  platform.db.activities[3].custom = [{ type: 'input', label: '称呼', value: '' }]
  await open('/pages/dating/detail?id=4&promo_code=ABC', { as: SHOPPER })
  await page.type('称呼', '小陈')
  for (const text of ['报名', '我已阅读并同意', '报名']) await page.tap(text)
  expect(own(2)).toMatchObject([{ promo_code: '', answers: { data: [{ value: '小陈' }] } }])
  // The route carries a code, but this page neither stores it nor puts it into the application.
  expect(storage.get('promoCode')).toBeUndefined()
})

test('the organiser alone finds and reviews applicants; the inner remark stays theirs', async () => {
  await open('/pages/dating/applicant?id=1', { as: ORGANISER })
  await page.type('姓名,手机号', '苏婉清')
  // Text that is only typed must not filter yet: the list still loads on to 12 cards until 搜索 is
  // tapped.
  await page.scrollToEnd()
  expect(page.all('article')).toHaveLength(12)
  await page.tap('搜索')
  await page.tap(page.all('article')[0])
  // This choice is left without saving and must not come back when the card is opened again.
  await page.tap('未过')
  await page.back()
  await page.tap(page.all('article')[0])
  // A colleague approves while the page still shows the old state.
  own(111)[0].status = 1
  // Nothing was chosen this time, so neither the abandoned 未过 nor the outdated state may overwrite
  // the approval.
  await page.tap('保存')
  expect(own(111)[0].status).toBe(1)
  await page.tap(page.all('article')[0])
  await page.tap('再申请')
  await page.tap('保存')
  expect(page.all('article')[0].textContent).toMatch(/苏婉清.*已电话确认.*再申请/s)
  expect(own(111)[0].status).toBe(4)

  await open('/pages/dating/applicant?id=1', { as: '13800000111' })
  expect(page.text()).toContain('只有主办方')
  // Searches the whole response as text, so the remark would be found under whatever field it was
  // sent.
  expect(JSON.stringify(await $http.get(api.activityView, { id: 1 }))).not.toContain('已电话确认')
})

test('an applicant who corrects their number is decided again after leaving the filter', async () => {
  const applicants = platform.db.applications.filter((it) => it.activity_id === 1)
  Object.assign(applicants[0], { status: 3 })
  await open('/pages/dating/applicant?id=1', { as: ORGANISER })
  await page.tap('在审')
  await page.tap('搜索')
  // Looked up by name for each tap, because the list may have been drawn again. The first decision
  // takes the applicant out of the 在审 filter, yet the second round still has to find the card.
  const card = () => holding('article', applicants[0].answers.realname ?? '')
  for (const [choice, status] of [
    ['未过', 0],
    ['通过', 1],
  ] as const) {
    await page.tap(card())
    // The number changes after the card was opened, and differs in each round: 13900000000, then
    // 13900000001. The decision has to be stored all the same.
    Object.assign(applicants[0].answers, { mobile: `1390000000${status}` })
    await page.tap(choice)
    await page.tap('保存')
    expect(applicants[0].status).toBe(status)
  }
})

test('a view password is remembered as a digest, until it is changed', async () => {
  const route = '/pages/dating/index?cate_id=7'
  async function givePassword(password: string) {
    // Waits for exactly one field.
    const [field] = await vi.waitFor(() => {
      expect(page.all('input')).toHaveLength(1)
      return page.all('input') as HTMLInputElement[]
    })
    enter(field, password)
    await page.tap('确定')
  }
  const isShown = () => vi.waitFor(() => expect(page.text()).toContain('青年教师医护联谊'))

  await open(route)
  await givePassword('0000')
  expect(page.text()).toContain('输入有误')
  await givePassword('5201')
  await isShown()
  expect(storage.get('cate_7')).not.toContain('5201')
  await open(route)
  await isShown()
  // The remembered digest belongs to the old password, so the next reload has to ask again.
  platform.db.activityCates[6].password = '1314'
  await page.pullDown()
  await givePassword('1314')
  await isShown()
})

test("the lists keep an area of their own, apart from the shopper's", async () => {
  storeSplitArea({ ...wholeCountry(), city: '福州市', cityName: '福州市' })
  await open('/pages/dating/list?cate_id=1&type=enrolling')
  expect(page.all('article h3').map((it) => it.textContent?.trim())).toEqual(['三坊七巷茶叙'])
  // Taken before the switch to 全国, to show that the switch changes the lists' area and leaves this
  // one alone.
  const shoppers = storedArea()
  await page.tap(page.all('[aria-label^="切换区域"]')[0])
  await page.tap('全国')
  expect(page.all('article')).toHaveLength(5)
  expect([storage.get('cityName'), storedArea()]).toEqual(['全国', shoppers])
})

test('the city choice goes down level by level, also from the built-in cities', async () => {
  // Fails only the first level, so that the page falls back on its built-in cities; the districts
  // are then loaded normally.
  faults.set('city-by-level', offline)
  await open('/pages/dating/city')
  faults.clear()
  await page.tap('厦门')
  expect(page.all('h2')).toEqual([])
  await page.tap('思明区')
  expect(page.path).toBe('/pages/dating/matchmakers')
  expect(page.query).toMatchObject({ locationId: '350203', cName: '思明区' })
})

test('a city without districts is offered itself', async () => {
  await open('/pages/dating/city')
  // The first tap goes down a level. As there are no districts there, the city appears again and
  // the second tap chooses it.
  await page.tap('东莞市')
  await page.tap('东莞市')
  expect(page.query).toMatchObject({ locationId: '441900', cName: '东莞市' })
})

test('a hot city that comes as a plain name opens the city of that name', async () => {
  // The hot city has neither an id nor the ending 市, so 350200 can only come from the matching
  // entry in the list.
  const list = [{ letter: 'X', data: [{ id: 350200, cityName: '厦门市' }] }]
  respondWith('city-by-level', { models: { hotCity: ['厦门'], list } })
  await open('/pages/dating/city')
  await page.tap('厦门')
  expect(page.query).toMatchObject({ pid: '350200' })
})
