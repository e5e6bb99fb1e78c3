/*
 * Follows money and points through top-ups, orders, commissions and withdrawals, and checks that
 * the screen, the logs and the platform's books agree. Small tables cover the pure rules first;
 * the later tests act through the pages and call the platform's own functions for what happens
 * outside them, such as a review, a refund or the passing of time. Amounts on the platform's side
 * are mostly whole cents, while pages and `moneyOf` give yuan, hence the factor of 100 between
 * them. Many tests tap twice or lose an answer, because a booking must happen once.
 */
import { describe, expect, test, vi } from 'vitest'
import { memberInfo } from '@/api/member'
import * as merchants from '@/api/merchants'
import * as promoter from '@/api/promoter'
import { bonusOf, branchAt, withdrawalObstacle } from '@/features/money/rules'
import { $http, $mPayment, $mRouter } from '@/utils'
import { ofMember, ofShop } from '../platform/areas/accounts/holders'
import { shopAccount } from '../platform/areas/accounts/record'
import { changeAccount } from '../platform/areas/members/rules'
import { passTime, receiveMoney, refundLine } from '../platform/areas/orders/rules'
import { reviewAgent, reviewPromoter } from '../platform/areas/promoters/applying'
import {
  acceptWithdrawal,
  availableTo,
  refuseWithdrawal,
} from '../platform/areas/withdrawals/rules'
import { findOrRefuse } from '../platform/core'
import { moneyOf, pointsOf } from './accounts'
import { open, page, settled, shows } from './app'
import { last, member } from './samples'
import { faults, loseNextAnswer, platform, respondWith } from './setup'

/**
 * The last digit of each number is the member's id, which the tests use again with `member` and
 * `ofMember`.
 */
const [rich, owner, promoting, newcomer] = [2, 3, 7, 9].map((id) => `1380000000${id}`)
const lastId = (rows: { id: number }[]) => last(rows).id

// The highest offer reached counts, and it counts once: 499.99 still earns 10, 500 earns 80, and
// 1000 earns 80 as well, neither 160 nor the 90 of both offers together.
test.each([
  ['99', 0],
  ['100', 10],
  ['499.99', 10],
  ['500', 80],
  ['1000', 80],
  ['', 0],
])('topping up with %j earns %d', (amount, bonus) => {
  const offers = [
    { price: '100.00', give_price: 10 },
    { price: '500.00', give_price: 80 },
  ]
  expect(bonusOf(offers, amount)).toBe(bonus)
})

// A bank name at the start of the typed branch is replaced by the picked one, also in its short
// form or with 中国 in front of a listed name. Without this, picking another bank would leave two
// names in a row.
test.each([
  ['', '中国工商银行'],
  ['新街口支行', '中国工商银行新街口支行'],
  ['中国银行新街口支行', '中国工商银行新街口支行'],
  ['工商银行新街口支行', '中国工商银行新街口支行'],
  ['中国农业银行新街口支行', '中国工商银行新街口支行'],
])('a bank that is picked keeps the branch typed as "%s"', (typed, branch) => {
  expect(branchAt('中国工商银行', typed, ['中国银行', '中国工商银行', '农业银行'])).toBe(branch)
})

// Both limits are inclusive: 10 and 100.1 pass, 9.99 and 100.11 do not. More than two decimals or
// a sign make the amount invalid before the limits are looked at.
test.each([
  ['', '请输入提现金额'],
  ['10.001', '请输入正确的提现金额'],
  ['-20', '请输入正确的提现金额'],
  ['9.99', '至少提现10.00元'],
  ['10', undefined],
  ['100.1', undefined],
  ['100.11', '超出可提现金额'],
])('withdrawing %j: %s', (typed, obstacle) => {
  expect(withdrawalObstacle(typed, '10.00', '100.10')).toBe(obstacle)
})

test('topped up, spent and refunded: overview, bills and log agree after each step', async () => {
  await open('/pages/user/account/recharge', { as: rich })
  await page.type('充值金额', '500.10')
  await page.tap('立即充值')
  expect(page.toast()).toBe('请先阅读协议并同意协议')
  await page.tap('我认真阅读并同意')
  // The cancelled round must leave the form usable, and the paid one must count once in spite of
  // the double tap: 20000 + 500.10 + a bonus of 20 = 20520.10.
  for (const answer of ['取消', '支付']) {
    await Promise.all([page.tap('立即充值'), page.tap('立即充值')])
    await shows('演示收银台')
    await page.tap(answer)
    await vi.waitFor(() => expect(page.text()).not.toContain('演示收银台'))
  }
  await shows('总资产(元)20520.10')

  const order = findOrRefuse(platform.db.orders, 11)
  await $mPayment.balancePay({ group: 'order', data: { order_id: 11 } })
  // Calculated in cents and divided at the end, so that no rounding error creeps into the
  // comparison.
  expect(moneyOf(member(2))).toBe((2052010 - order.pay) / 100)
  refundLine(platform.db, order, order.lines[0])

  // A refund does not count as a top-up.
  await open('/pages/user/account/account', { as: rich })
  // The figures must fit each other: 25520.10 topped up - 5000.00 spent = 20520.10. Had the refund
  // counted as a top-up, the first sum would be too high.
  expect(page.text()).toMatch(/20520\.10.*累计充值\(元\)25520\.10累计消费\(元\)5000\.00/)
  await page.tap('充值记录')
  expect(page.text()).toMatch(/充值赠送.*\+20\.00.*余额充值.*\+500\.10/)
  expect(page.text()).not.toMatch(/支付：|订单退款/)
})

test('a top-up that is reported while the question about it is open is not made again', async () => {
  await open('/pages/user/account/recharge', { as: rich })
  await page.tap('我认真阅读并同意')
  await page.tap('立即充值')
  await shows('演示收银台')
  // Repeated until the tap succeeds, as the button may not be ready again at once.
  await vi.waitFor(() => page.tap('立即充值'))
  await shows('再次支付可能造成重复')
  // The first payment is completed while the question is still open. Agreeing to the question
  // afterwards must not start a second one.
  await page.tap('支付')
  await shows('总资产')
  await page.tap('再次支付')
  expect(platform.db.payments).toHaveLength(1)
})

test('a top-up is never paid in a way that is switched off', async () => {
  platform.db.settings.order_wechat_pay = '0'
  await open('/pages/merchant/account/recharge', { as: owner })
  await page.tap('立即充值')
  await shows('演示收银台')
  // With WeChat switched off, the payment goes out as another kind without the user choosing one.
  // The 10000 are cents, so 100.00 yuan.
  expect(platform.db.payments).toMatchObject([{ pay_type: 2, outside: 10000 }])
  await page.tap('取消')
})

// The same tests run for a shop and for a promoter. After the holder of the money come the member
// who applies, an account id of their own and one that belongs to the other side; the two rows use
// each other's account as the foreign one.
describe.each([
  ['merchant', owner, merchants, ofShop(1), 3, 1, 3],
  ['distribution', promoting, promoter, ofMember(7), 7, 3, 1],
] as const)('withdrawals of /pages/%s', (pages, as, api, holder, applicant, own, foreign) => {
  // Asked anew at each call, so that the tests can compare before and after.
  const available = () => availableTo(platform.db, holder)
  const openForm = () => open(`/pages/${pages}/cash/cash`, { as })

  test('a request is booked once, and a refusal gives the money back with its reason', async () => {
    const before = available()
    await openForm()
    await page.type('请输入金额', '100.10')
    await Promise.all([page.tap('申请提现'), page.tap('申请提现')])
    await shows('审核中')
    // 100.10 yuan are 10010 cents, taken off as soon as the request is made and only once for two
    // taps.
    expect(available()).toBe(before - 10010)

    const id = lastId(platform.db.withdrawals)
    refuseWithdrawal(platform.db, id, '卡号有误')
    // A second refusal has to throw, or the money would be given back twice.
    expect(() => refuseWithdrawal(platform.db, id, '卡号有误')).toThrow()
    await page.pullDown()
    expect(page.text()).toContain('备注: 卡号有误')
    expect(available()).toBe(before)
  })

  test('a request whose answer is lost leads to its record, not to a second try', async () => {
    await openForm()
    await page.type('请输入金额', '20')
    // Takes effect on the very next answer, so it must stand directly before the tap that sends
    // the request.
    loseNextAnswer()
    await page.tap('申请提现')
    await page.tap('查看记录')
    await shows('+ 20.00')
  })

  test('what goes to the balance arrives when it is accepted', async () => {
    await openForm()
    await page.tap('提现至余额')
    await page.type('请输入金额', '20')
    await page.tap('申请提现')
    await shows('提现到余额')
    // Until it is accepted, the money is in neither place: no longer available and not yet in the
    // balance.
    expect(moneyOf(member(applicant))).toBe(0)
    acceptWithdrawal(platform.db, lastId(platform.db.withdrawals))
    expect(moneyOf(member(applicant))).toBe(20)
  })

  test('the platform refuses what the form would, and books nothing', async () => {
    await openForm()
    const before = available()
    // Goes past the form straight to the platform, which has to check for itself. The returned
    // `rejects` still needs a matcher and an `await`.
    const ask = (cash: unknown, bank_account_id: number = own) =>
      expect($http.post(api.withdrawCreate, { cash, bank_account_id })).rejects
    await ask('9.99').toThrow('至少提现10.00元')
    // One cent more than there is.
    await ask((before + 1) / 100).toThrow('超出可提现金额')
    await ask(20, foreign).toThrow('提现账号不存在')
    // Comes last, because it closes the kind of the applicant's own account and would get in the
    // way of the checks above.
    platform.db.withdrawRules.accountTypes = [3]
    await ask(20).toThrow('暂不支持该提现方式')
    expect(available()).toBe(before)
  })
})

test('a closed kind of account cannot be picked; a new one can, and is the only default', async () => {
  await open('/pages/distribution/cash/cash', { as: promoting })
  await page.tap('银联卡 6214830250006789')
  await page.tap('微信 junjie_he')
  expect(page.toast()).toBe('暂不支持该提现方式')
  await page.tap('新增账号')
  // Typed for a bank card before the kind is changed. The stored account must have an empty
  // `account_number`, so this leftover may not be sent along.
  await page.type('银行卡号', '6222 0000')
  await page.tap('支付宝')
  await page.type('真实姓名', '何俊杰')
  await page.type('手机号码', promoting)
  await page.type('支付宝账号', 'he@example.com')
  await page.tap(page.all('.van-switch')[0])
  await page.tap('提交')
  await vi.waitFor(() => expect(page.path).toContain('withdraw/withdraw'))
  await settled()
  const defaults = platform.db.bankAccounts.filter((it) => it.member_id === 7 && it.is_default)
  // One row in the result means that the former default of this member has lost its mark.
  expect(defaults).toMatchObject([{ ali_number: 'he@example.com', account_number: '' }])
  await page.tap(page.all('.card button')[0])
  expect(page.all('.van-cell__title')[0].textContent).toContain('支付宝 he@example.com')
})

// In both rows the code `account_type` is absent and only the name tells the kind; the number
// stands in one field or the other.
test.each([
  { account_number: null, ali_number: 'he@example.com' },
  { account_number: 'he@example.com' },
])('an Alipay account without its code opens as one, and is paid to as one: %o', async (number) => {
  const account = {
    id: 3,
    realname: '何俊杰',
    mobile: promoting,
    account_type_name: '支付宝',
    is_default: 1,
    is_open: 1,
    ...number,
  }
  faults.set(promoter.bankAccountView, async () => Response.json({ code: 200, data: account }))
  const put = vi.spyOn($http, 'put')
  await open('/pages/distribution/withdraw/manage?type=edit&id=3', { as: promoting })
  await page.type('真实姓名', '何俊')
  await page.tap('提交')
  // Changing the name alone sends the record back otherwise untouched, with its number in the
  // field it came in.
  expect(put.mock.calls[0][1]).toEqual({ ...account, realname: '何俊' })

  await open('/pages/distribution/withdraw/manage?type=edit&id=3', { as: promoting })
  await page.tap('微信')
  await page.type('微信账号', 'junjie_he')
  await page.tap('提交')
  // Choosing another kind must set code and name together.
  expect(put.mock.lastCall?.[1]).toMatchObject({ account_type: 2, account_type_name: '微信' })
  put.mockRestore()

  // Makes this account the only one on the withdrawal page, so the request below has to be built
  // from it.
  respondWith(promoter.bankAccountIndex, { models: [account] })
  respondWith(promoter.withdrawList, { models: [] })
  respondWith(promoter.withdrawCreate, null)
  const post = vi.spyOn($http, 'post')
  await open('/pages/distribution/cash/cash', { as: promoting })
  await page.type('请输入金额', '10')
  await page.tap('申请提现')
  // The code 3 is worked out from the name, since the record has none, and the typed 10 is sent
  // with two decimals.
  expect(post.mock.lastCall?.[1]).toEqual({ cash: '10.00', account_type: 3, bank_account_id: 3 })
  expect(page.text()).toContain('暂无提现记录')
  post.mockRestore()
})

test('the number of a bank card does not become that of a WeChat account', async () => {
  const card = platform.db.bankAccounts.find((it) => it.member_id === 7 && it.account_number)
  await open(`/pages/distribution/withdraw/manage?type=edit&id=${card?.id}`, { as: promoting })
  await page.tap('微信')
  await page.tap('提交')
  // Switching the kind leaves the WeChat field empty instead of filling it with the card's number,
  // so saving is refused.
  expect(page.toast()).toBe('请输入微信账号')
  // Who has only tapped on the wrong kind still has the number.
  await page.tap('银联卡')
  await page.tap('提交')
  expect(page.toast()).toBe('保存成功')
})

test("an order's money reaches shop and promoter once, and a late refund takes it back", () => {
  const { db } = platform
  const order = findOrRefuse(db.orders, 11)
  const commission = () => availableTo(db, ofMember(7))
  const takings = () => availableTo(db, ofShop(order.merchant_id))
  const before = [commission(), takings()]
  const frozen = Number(shopAccount(db, order.merchant_id).frozen_money)

  // Change the order to a presale with a deposit and a rest.
  Object.assign(order, { pay: 10000, rest: 30000 })
  Object.assign(order.lines[0], { money: 10000, give_point: 40 })
  // The deposit and the rest arrive as two payments but may create only one commission. The shop's
  // 40000 cents are frozen first, shown as 400 yuan more, and nothing can be withdrawn yet.
  for (const outside of [10000, 30000])
    receiveMoney(db, order, { payer_id: 2, balance: 0, outside }, '微信支付')
  const records = () => db.commissions.filter(({ order_id }) => order_id === 11)
  expect(records()).toMatchObject([{ member_id: 7, amount: 2000, state: 0 }])
  expect(Number(shopAccount(db, order.merchant_id).frozen_money)).toBe(frozen + 400)
  expect([commission(), takings()]).toEqual(before)

  // A signing time of 1 lies so far back that any waiting period is over.
  Object.assign(order, { order_status: 3, sign_time: 1 })
  passTime(db)
  // The second run must change nothing: what the first one released may not be paid out again.
  passTime(db)
  expect([commission(), takings()]).toEqual([before[0] + 2000, before[1] + 40000])
  // The line gives 40 points: 4200 + 40 = 4240. The refund takes them back along with the
  // commission and the takings.
  expect(pointsOf(member(2))).toBe(4240)
  refundLine(db, order, order.lines[0])
  expect([commission(), takings()]).toEqual(before)
  expect(pointsOf(member(2))).toBe(4200)
  expect(records()).toMatchObject([{ state: -1 }])
})

test('the freight of an order that was shipped and then refunded reaches the shop', () => {
  const { db } = platform
  const order = findOrRefuse(db.orders, 11)
  const before = availableTo(db, ofShop(order.merchant_id))
  // Pays 1200 cents beyond the price of the line. The refund of a shipped order returns only the
  // line, so exactly these 1200 stay with the shop.
  receiveMoney(db, order, { payer_id: 2, balance: 0, outside: order.lines[0].money + 1200 }, '')
  order.order_status = 2
  refundLine(db, order, order.lines[0])
  expect(availableTo(db, ofShop(order.merchant_id))).toBe(before + 1200)
})

test('points that were spent on a page above show in figure and log alike', async () => {
  await open('/pages/user/account/integral', { as: rich })
  // Pushed on top, so the points page stays open below and has to bring its figure and its log up
  // to date on return: 4200 - 200 = 4000.
  await $mRouter.push({ route: '/pages/user/account/level' })
  await shows('会员级别列表')
  changeAccount(platform.db, member(2), 'integral', -200, '参与抽奖')
  await page.back()
  await vi.waitFor(() => expect(page.text()).toMatch(/当前积分4000.*参与抽奖.*-200/))
})

test('a member applies, is admitted, and finds whom they brought in their team', async () => {
  await open('/pages/distribution/index', { as: newcomer })
  await shows('暂无申请记录~')
  await page.tap('立即申请')
  await page.type('真实姓名', '欧阳小满')
  await page.type('手机号码', newcomer)
  await page.tap('提交')
  expect(page.toast()).toBe('身份证号不能为空')
  await page.type('身份证号码', '11010519491231002X')
  await page.tap('提交')
  await shows('待审核')
  await page.tap('立即申请')
  // While an application waits for its review, tapping again must not open the form.
  expect(page.all('form')).toEqual([])

  reviewPromoter(platform.db, lastId(platform.db.promoterApplications))
  // Makes member 8 someone whom the newcomer, member 9, brought in, so that the team has one
  // person to show.
  member(8).inviter_id = 9
  // Despite its name, the value 1 takes the team's orders off the page.
  platform.db.display.platform_function_del_my_group_order = 1
  await open('/pages/distribution/index', { as: newcomer })
  expect(page.text()).not.toContain('团队订单')
  await page.tap('我的团队')
  expect(page.text()).toMatch(/一级 共 1 人.*郑国华/)
})

test('a regional agent needs the sales of their level', async () => {
  await open('/pages/distribution/regional/apply', { as: promoting })
  await page.tap('立即申请')
  await page.type('详细地址', '长安街1号')
  await page.tap('省代')
  await page.tap('提交申请')
  // The same sales are too low for the province but enough for the district, so the limit depends
  // on the chosen level.
  expect(page.toast()).toBe('销售金额未达到申请所需金额')
  await page.tap('区代')
  await page.tap('提交申请')
  await shows('待审核')
  reviewAgent(platform.db, lastId(platform.db.agentApplications))
  await page.pullDown()
  expect(page.text()).toMatch(/区代 - 北京市.*已通过/)
})

test('points that could not be asked anew are shown as they were stored', async () => {
  // Only the member's own data fails; the log still loads. The figure therefore comes from what
  // was stored before, and the section about points stays away from the growth page.
  faults.set(memberInfo, () => Promise.reject('network'))
  await open('/pages/user/account/integral?type=user_growth', { as: rich })
  expect(page.text()).toMatch(/当前成长值1500.*开通会员卡.*\+1000/)
  expect(page.text()).not.toContain('积分提升')
})
