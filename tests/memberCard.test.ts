/*
 * Checks how member cards are priced, paid for and unlocked by proofs of identity or education.
 * Tests buy through the page and compare the balance, the held card and the handed-in proofs with
 * `platform.db`. Many of them cut off an answer at a chosen moment, to see that the page neither
 * charges twice nor reports a failure for something that went through. Where waiting matters,
 * `withClock` must run before the timers concerned are started, and `readAndAccept` depends on it.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { singlePassContent } from '@/api/content'
import { memberCardView, memberInfo } from '@/api/member'
import { promoterApplyCreate } from '@/api/promoter'
import { orderPay } from '@/api/shop'
import { plainRule } from '@/features/card/rules'
import { type Columns, firstMissing, type VerifyModel } from '@/features/verify/entries'
import { handIn, reviewProof } from '../platform/areas/verifications/rules'
import { moneyOf, topUp } from './accounts'
import { go, open, page, settled, shows } from './app'
import { last, member } from './samples'
import { faults, loseNextAnswer, platform } from './setup'

/**
 * The last digit is the id that the tests pass to `member`: 2 for the first account, 6 for the
 * second.
 */
const [rich, single] = ['13800000002', '13800000006']
const field = (label: string) => page.all(`[placeholder*="${label}"]`)[0] as HTMLInputElement
/**
 * A function, so that each use sees the newest proof at that moment and not the one from the start
 * of the test.
 */
const lastProof = () => last(platform.db.verifications)

/**
 * The fake clock also moves along with real time, so waiting helpers still finish, while tests can
 * skip whole seconds at once.
 */
const withClock = () => vi.useFakeTimers({ shouldAdvanceTime: true })
// Restored after each test, even a failed one, so that a fake clock does not leak into the next.
afterEach(() => vi.useRealTimers())

/**
 * Waits for the label with its opening bracket, which stands there while the reading time runs,
 * then skips five seconds and taps. Needs `withClock` first, because real timers cannot be
 * advanced.
 */
async function readAndAccept() {
  await shows('已阅读并同意(')
  await vi.advanceTimersByTimeAsync(5000)
  await page.tap('已阅读并同意')
}

// The rows fix the less obvious cases. A required `tel` is not reported even if it comes first,
// the string '1' does not make a field required, a choice is read from `options`, and an empty
// address object does not count as filled in.
test.each<[Columns, Partial<VerifyModel>, string | undefined]>([
  [
    { tel: { label: '电话', required: 1 }, value: { label: '号码', required: 1 } },
    {},
    '号码不能为空！',
  ],
  [{ name: { label: '姓名', required: '1' } }, {}, undefined],
  [{ sex: { label: '性别', required: 1 } }, { options: { sex: '女' } }, undefined],
  [{ area: { label: '地区', required: 1 } }, { options: { address: {} } }, '地区不能为空！'],
])('the first missing field of %j', (columns, model, message) => {
  expect(firstMissing(columns, { options: {}, ...model })).toBe(message)
})

// The daily price is the price divided by the days of the period: 365 / 365 gives 1.00. An unknown
// period such as 'fortnight' is treated as a month of 30 days, so 45 / 30 gives 1.50.
test.each([
  ['year', 365, '金卡会员', '仅1.00元/天'],
  ['forever', 36.5, '永久卡会员', '仅0.01元/天'],
  ['fortnight', 45, '月卡会员', '仅1.50元/天'],
])("a shop's tile for %s", (validity, price, remark, every) => {
  expect(plainRule({ validity, price })).toMatchObject({ remark, every })
})

test.each(['user', 'merchant'])('/pages/%s charges only the price on the button', async (pages) => {
  // Read before the purchase, because the new end is counted from the old one.
  const end = member(2).member_card?.end_time ?? 0
  await open(`/pages/${pages}/account/tovip`, { as: rich })
  await page.tap('预存款支付')
  await page.tap('立即支付 ¥28.00')
  expect(page.toast()).toBe('请先阅读协议并同意协议')
  await page.tap(page.all('.van-checkbox')[0])

  // The price rises after the page was loaded. A tap on the old price must charge nothing, so the
  // balance stays at 20000 until the button itself says 30.
  platform.db.memberCards[0].rules[0].price = 30
  await page.tap('立即支付 ¥28.00')
  expect(moneyOf(member(2))).toBe(20000)
  // Two taps at once may pay only once: 20000 - 30 = 19970, and the card is extended by a single
  // month of 31 days.
  await Promise.all([page.tap('立即支付 ¥30.00'), page.tap('立即支付 ¥30.00')])
  await shows('续费会员')
  expect(moneyOf(member(2))).toBe(19970)
  expect(member(2).member_card?.end_time).toBe(end + 31 * 86400)
})

test('a card whose payment has lost its answer is told as paid', async () => {
  await open('/pages/user/account/tovip', { as: rich })
  await page.tap('预存款支付')
  await page.tap(page.all('.van-checkbox')[0])
  faults.set(orderPay, () => Promise.reject('network'))
  withClock()
  await page.tap('立即支付 ¥28.00')
  // Plays the platform's part: the money is taken although the page saw its request fail. Once the
  // clock moves on, the page has to recognise this and report success.
  topUp(member(2), -28)
  await vi.advanceTimersByTimeAsync(1000)
  await shows('续费会员')
  expect(page.toast()).toBe('支付成功')
})

test('a card that may be paid already is paid again only after one question, for any duration', async () => {
  await open('/pages/user/account/account', { as: rich })
  const openCard = async () => {
    await go('/pages/user/account/tovip')
    await page.tap('预存款支付')
    await page.tap(page.all('.van-checkbox')[0])
  }
  await openCard()
  await page.tap('6个月')
  // Without the balance nothing tells that the card was paid.
  faults.set(memberInfo, () => Promise.reject('network'))
  // Here the payment does go through and only its answer is lost, so 20000 - 138 = 19862 is
  // already the balance.
  loseNextAnswer(orderPay)
  await page.tap('立即支付 ¥138.00')
  await shows('不要重复支付')
  await page.back()
  await page.back()

  faults.clear()
  // The page is opened afresh with the cheaper duration, and the question must still come: the
  // doubt belongs to the purchase, not to the duration chosen at the time.
  await openCard()
  await page.tap('立即支付 ¥28.00')
  await shows('再次支付可能造成重复')
  // A clear refusal settles the doubt. The balance stays at 19862, and the next tap pays without a
  // further question: 19862 - 28 = 19834.
  faults.set(orderPay, async () => Response.json({ code: 422, message: '余额不足' }))
  await page.tap('再次支付')
  expect([page.toast(), moneyOf(member(2))]).toEqual(['余额不足', 19862])
  faults.clear()
  await page.tap('立即支付 ¥28.00')
  await shows('续费会员')
  expect(moneyOf(member(2))).toBe(19834)
})

test.each(['user', 'merchant'])(
  '/pages/%s is left after a payment app’s success',
  async (pages) => {
    platform.db.settings.order_balance_pay = '0'
    // The success has to be shown even though this request fails throughout the test.
    faults.set(memberCardView, () => Promise.reject('network'))
    await open(`/pages/${pages}/account/tovip`, { as: single })
    expect(page.text()).toContain('预存款支付')
    await page.tap(page.all('.van-checkbox')[0])
    await page.tap('立即支付 ¥28.00')
    await shows('演示收银台')
    await page.tap('支付')
    await shows('续费会员')
    expect(page.toast()).toBe('支付成功')
  },
)

test('an add-on that is no longer offered leaves both the button and the payment', async () => {
  withClock()
  topUp(member(6), 1000)
  platform.db.settings.order_balance_pay = '0'
  await open('/pages/user/account/tovip?type=3&ctype=2', { as: single })
  expect(page.text()).not.toContain('微信支付')
  await page.tap('资料置顶')
  await page.tap('形象照拍摄')
  await shows('立即支付 ¥167.90')
  // Takes away the first add-on after it was chosen. The new total and the stored card may then
  // contain only the one that is left.
  platform.db.memberCards[1].additions.shift()
  await page.tap('3个月')
  // This tap only brings up the agreement; the same button pays after consent. From 1000 that
  // leaves 1000 - 298.90 = 701.10.
  await page.tap('立即支付 ¥298.90')
  await readAndAccept()
  await page.tap('立即支付 ¥298.90')
  await vi.waitFor(() => expect(moneyOf(member(6))).toBe(701.1))
  expect(platform.db.heldCards).toMatchObject([{ type: 2, additions: ['portrait'] }])
})

test('consent counts only for a text that stood on the screen for its time', async () => {
  withClock()
  const isAgreed = () => page.all('.van-checkbox')[0].getAttribute('aria-checked') === 'true'
  await open('/pages/user/account/tovip?type=2', { as: single })
  // The text itself cannot be loaded. Six seconds would be long enough, but time in front of a
  // text that is not there must not count.
  faults.set(singlePassContent, () => Promise.reject('network'))
  await page.tap('《婚恋会员服务协议》')
  await vi.advanceTimersByTimeAsync(6000)
  await page.tap('已阅读并同意')
  expect(isAgreed()).toBe(false)
  await page.back()

  faults.clear()
  await page.tap('《婚恋会员服务协议》')
  // Three seconds, closed, and three more: together above the five needed, but reopening starts
  // the count again.
  await vi.advanceTimersByTimeAsync(3000)
  await page.back()
  await page.tap('《婚恋会员服务协议》')
  await vi.advanceTimersByTimeAsync(3000)
  // Found by its class, because the label still carries the countdown.
  await page.tap(page.all('.van-popup .van-button--primary')[0])
  expect(page.toast()).toBe('阅读时间还未到！')
  expect(isAgreed()).toBe(false)
  await readAndAccept()
  expect(isAgreed()).toBe(true)
})

test('a card is payable once the identity is accepted; news takes nothing that was typed', async () => {
  withClock()
  member(2).promoter = { level_id: 1, agency: null }
  await open('/pages/user/account/tovip?type=3&index=1', { as: rich })
  expect(page.text()).not.toContain('立即支付')
  await page.tap('实名认证')
  await readAndAccept()
  await page.tap('核验姓名与身份证')
  await page.type('真实姓名', '陈嘉宁')
  // A refresh brings new data from the server, and the name typed before it must survive.
  await page.pullDown()
  expect(field('真实姓名').value).toBe('陈嘉宁')
  await page.tap('提交')
  expect(page.toast()).toBe('身份证号不能为空！')
  await page.type('身份证号', '11010519491231002X')
  await page.tap('男')
  // Handing in the proof also creates a promoter application. Its failure must not stop the proof
  // from going into review.
  faults.set(promoterApplyCreate, () => Promise.reject('network'))
  await page.tap('提交')
  await shows('审核中')
  faults.clear()
  await settled()
  expect(page.all('input').map((each) => (each as HTMLInputElement).value)).toContain(
    '北京市, 北京市, 东城区',
  )
  expect(lastProof().values.options).toMatchObject({
    sex: '男',
    agree: { code: 'agentCard', val: 1 },
  })

  reviewProof(platform.db, lastProof().id)
  // Nothing is reloaded by hand: the page learns of the acceptance by itself as time passes, and
  // by then the application that failed before exists too.
  await vi.advanceTimersByTimeAsync(5000)
  const application = { realname: '陈嘉宁', mobile: rich, promoter_level_id: 2 }
  expect(last(platform.db.promoterApplications)).toMatchObject(application)
  await page.tap('预存款支付')
  await page.tap('立即支付 ¥4980.00')
  await vi.waitFor(() => expect(member(2).is_datingAgent).toBe(1))
})

test('a proof whose answer is lost is shown as handed in', async () => {
  lastProof().values.pic = '/certificate.png'
  await open('/pages/user/userinfo/personVerify?from=person', { as: single })
  await page.tap('上传毕业证或学位证')
  // Records the proof as the platform would and then rejects, so it is stored although the page
  // sees a network error.
  faults.set('mode=education', () => {
    handIn(platform.db, member(6), 'education', lastProof().values)
    return Promise.reject('network')
  })
  await page.tap('提交')
  await shows('审核中')
})

test('a refused proof tells why and is handed in again under its key', async () => {
  lastProof().values.pic = '/certificate.png'
  await open('/pages/user/userinfo/personVerify?from=person', { as: single })
  await page.tap('上传毕业证或学位证')
  expect(page.text()).toContain('证书照片不清晰')
  await page.tap('博士')
  await page.tap('提交')
  await shows('审核中')
  // Id 3 with state 0 is the refused record, reused. The degree is replaced, while the school it
  // already held is kept.
  expect(lastProof()).toMatchObject({
    id: 3,
    state: 0,
    values: { name: '博士', value: '东南大学' },
  })
})
