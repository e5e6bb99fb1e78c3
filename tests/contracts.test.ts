/*
 * Drives the contract pages as the buyer, the shop or a member, and compares what the platform
 * stores with what the page shows. Many tests open a page, change the stored contract behind it
 * with `revise` or directly to play the other side, and then submit. Where the record has changed
 * meanwhile, a first submit may only bring the change into the page, which is why several tests
 * tap submit twice. The central rule is that new terms from one side end the other side's
 * signature, while unchanged terms and plain details do not.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { contractPersonEdit } from '@/api/contract'
import { contractCustomer } from '@/api/shop'
import { smallToBig } from '@/features/contract/capitals'
import type { Contract } from '@/features/contract/contract'
import { useStack, withQuery } from '@/kit'
import { $http, copyOf, fullDay } from '@/utils'
import { followPayments } from '../platform/areas/bookings/onlinePayments'
import { takeSlot } from '../platform/areas/books/slots'
import { revise } from '../platform/areas/contracts/rules'
import { setTotal } from '../platform/areas/orders/repricing'
import { topUp } from './accounts'

import { enter, holding, open, page, settled, shows } from './app'
import { FREE_DAY } from './days'

import { faults, loseNextAnswer, platform } from './setup'

// Canvas does not work outside a browser, so this pad returns a finished signature.
vi.mock('@/components/zx-autograph/index.vue', async () => {
  const { h } = await import('vue')
  type Pad = { onSubmit(picture: Blob): void }
  return {
    default: ({ onSubmit }: Pad) =>
      h('button', { onClick: () => onSubmit(new Blob(['x'])) }, '确定'),
  }
})
afterEach(() => vi.useRealTimers())

const [owner, staff, buyer] = ['13800000003', '13800000004', '13800000007']
/**
 * Functions, so that each call reads the record as the platform holds it at that moment. The order
 * at index 12 is the one with id 13.
 */
const stored = () => platform.db.contracts[0]
const order = () => platform.db.orders[12]
const copy = () => useStack().current.value?.exposed.value?.announceDetail as Contract

let signatures = 0
async function sign(panel: Parameters<typeof page.tap>[0] = '点击签字') {
  const url = `/api/files/signature-${++signatures}.png`
  faults.set('file/images', async () => Response.json({ code: 200, message: '', data: { url } }))
  await page.tap(panel)
  await page.tap('确定')
  return url
}

async function readToTheEnd() {
  // Fakes only `Date`: the real timers go on, and the countdown, finding itself 11 seconds later,
  // runs out without the wait.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 11_000 })
  await vi.waitFor(() => expect(page.text()).not.toMatch(/\(\d+s\)/))
}

// Amounts are rounded to hundredths by their decimal digits: 0.004 gives zero, 0.005 gives one
// hundredth, and 9.999 carries over to 10. Multiplying would fail for 1.005, since 1.005 * 100 is
// 100.49999999999999 in floating point. Negative or unreadable input gives an empty string, and 10
// to the 15th is over the limit.
test.each([
  ['', ''],
  ['abc', ''],
  ['-5', ''],
  ['0', '零元整'],
  ['0.004', '零元整'],
  ['0.005', '壹分'],
  ['.5', '伍角'],
  ['1.005', '壹元壹分'],
  ['9.999', '壹拾元整'],
  [' 1000.5元', '壹仟元伍角'],
  ['10010', '壹万零壹拾元整'],
  ['100100', '壹拾万零壹佰元整'],
  ['12345.67', '壹万贰仟叁佰肆拾伍元陆角柒分'],
  ['100000001', '壹亿零壹元整'],
  ['100010000', '壹亿零壹万元整'],
  ['100000000000000.01', '壹佰兆元壹分'],
  ['1000000000000000', '超出最大处理数字'],
])('"%s" in capitals is "%s"', (amount, capitals) => {
  expect(smallToBig(amount)).toBe(capitals)
})

test('a new price of the rest ends the signatures; signed again by both, the rest is paid', async () => {
  revise(stored(), { sign_a: 'a.png', sign_b: 'b.png' })
  order().contract_count = 0
  await open('/pages/staff/apply/order/detail?id=13', { as: staff })
  await page.tap('修改价格')
  await page.type('改后价格', '12000.5')
  await page.tap('保存')
  // The order has 3000 paid already, so 12000.50 leaves 9000.50; in hundredths the whole is the
  // 1200050 expected at the end.
  expect(page.text()).toMatch(/尾款金额 ?¥9000.50/)
  expect(stored()).toMatchObject({
    money_text: '壹万贰仟元伍角',
    sign_a: '',
    sign_b: '',
  })

  await page.tap('合同信息')
  const sign_b = await sign()
  await page.tap('提交合同')
  // A date that is not today shows whether the buyer's save keeps the shop's date or writes a new
  // one.
  stored().sign_b_date = '2020-01-02'

  topUp(platform.db.members[6], 10000)
  await open('/pages/user/money/pay?order_id=13', { as: buyer })
  await vi.waitFor(() => expect(page.text()).toContain('甲方签字'))
  const sign_a = await sign()
  expect(copy().sign_b_date).toBe('2020-01-02')
  // This submit comes before the reading time is over, so it is refused and the signature stays in
  // the page.
  await page.tap(page.all('button[type=submit]')[0])
  await vi.waitFor(() => expect(page.toast()).toBe('阅读时间还没到不能提交'))
  await readToTheEnd()
  await page.tap('提交合同')
  expect(stored()).toMatchObject({ sign_a, sign_b, sign_b_date: '2020-01-02' })
  await page.tap('确认支付')
  await vi.waitFor(() => expect(order()).toMatchObject({ order_status: 1, pay: 1200050 }))
})

test('what the shop changed while the customer signed is read first; what was typed stays', async () => {
  await open('/pages/article/contract/detail?id=13', { as: buyer })
  await page.type('甲方地址', '中山路1号')
  await sign()
  await readToTheEnd()
  // The signature was given for a contract without this remark. The submit therefore drops it and
  // shows the remark, while the typed address stays in the form.
  revise(stored(), { remark: '加收清洁费' })
  await page.tap('提交合同')
  expect(stored().sign_a).toBe('')
  expect(copy()).toMatchObject({ remark: '加收清洁费', name_a_address: '中山路1号', sign_a: '' })
})

// Each row gives the party who edits, the stored name of party B, the edited field and the
// signatures that remain. A change ends the signature of the other party and leaves the editor's
// own. Two rows end nothing: the representative is not one of the terms, and a name of party B
// filled in where none stood replaces nothing.
test.each([
  ['b', '酒店', '乙方', { sign_a: '', sign_b: 'b.png' }],
  ['b', '酒店', '甲方地址', { sign_a: '', sign_b: 'b.png' }],
  ['b', '酒店', '桌数', { sign_a: '', sign_b: 'b.png' }],
  ['a', '酒店', '甲方', { sign_a: 'a.png', sign_b: '' }],
  ['b', '酒店', '乙方代表', { sign_a: 'a.png', sign_b: 'b.png' }],
  ['b', '', '乙方', { sign_a: 'a.png', sign_b: 'b.png' }],
])('party %s of a contract with "%s" changes %s: %o', async (party, name_b, field, left) => {
  revise(stored(), { name_b, sign_a: 'a.png', sign_b: 'b.png' })
  if (party === 'b') await open('/pages/merchant/order/contract?id=13', { as: owner })
  else await open('/pages/article/contract/detail?id=13', { as: buyer }).then(readToTheEnd)
  await page.type(`请填写${field}`, '别的')
  await page.tap('提交合同')
  expect(page.toast()).toBe('保存成功！')
  expect(stored()).toMatchObject(left)
})

test.each([
  [{ name_b: '别家' }, ''],
  [{ sign_a: 'newer.png' }, 'newer.png'],
])('a signature that is not sent yet gives way to %o', async (change, sign_a) => {
  await open('/pages/article/contract/detail?id=13', { as: buyer })
  await sign()
  await readToTheEnd()
  revise(stored(), change)
  await page.tap('提交合同')
  expect(copy()).toMatchObject({ ...change, sign_a })
})

test('a side that the shop closes during the customer’s save takes no more text', async () => {
  await open('/pages/article/contract/detail?id=13', { as: buyer })
  const name = page.all('[placeholder="请填写甲方"]')[0] as HTMLInputElement
  await sign()
  await readToTheEnd()
  revise(stored(), { status_a: 0 })
  await page.tap('提交合同')
  expect(name.readOnly).toBe(true)
})

test('both sign at one table: the later signature is not lost to the earlier', async () => {
  await open('/pages/article/contract/detail?id=13', { as: buyer })
  const sign_a = await sign()
  await readToTheEnd()
  revise(stored(), { sign_b: 'b.png' })
  await page.tap('提交合同')
  await page.tap('提交合同')
  expect(stored()).toMatchObject({ sign_a, sign_b: 'b.png' })
})

test('a checkout of several orders leads to the contract that one of them waits for', async () => {
  // The copy shares `out_trade_no` and stands first, but waits for no contract. The page has to
  // find the order that does instead of taking the first.
  const other = { ...structuredClone(order()), id: 99, contract_count: 0 }
  platform.db.orders.unshift(other)
  await open(`/pages/user/money/pay?id=${other.out_trade_no}&money=12900&contracts=13`, {
    as: buyer,
  })
  await vi.waitFor(() => expect(page.text()).toContain('甲方签字'))
  await sign()
  await readToTheEnd()
  await page.tap('提交合同')
  await vi.waitFor(() => expect(page.text()).toMatch(/已签.*确认支付/s))
})

test('a friend who is to pay waits for the buyer’s signature', async () => {
  platform.db.peerPays.push({ id: 99, order_id: 13, leave_word: '' })
  await open('/pages/order/friendPay?id=13', { as: '13800000002' })
  await page.tap(page.all('.page-foot button')[0])
  expect(page.text()).toContain('买家签署合同后才能支付')
})

test('the shop’s save from inside the total reprices the order, and not over a new signature', async () => {
  await open('/pages/merchant/order/contract?id=13', { as: owner })
  await page.type('服务总款', '10000.5')
  revise(stored(), { sign_a: 'a.png' })
  // The first submit stores nothing: it finds the buyer's signature, which the new total would
  // end, and says so. Only the second one stores 10000.5, clears the signature and splits 1000050
  // hundredths into paid and rest.
  await page.tap('提交合同')
  expect(stored()).toMatchObject({ money: '12800.00', sign_a: 'a.png' })
  expect(page.text()).toContain('对方需要重签')
  await page.tap('提交合同')
  expect(stored()).toMatchObject({ money: '10000.5', money_text: '壹万元伍角', sign_a: '' })
  expect(order().pay + order().rest).toBe(1000050)
})

test('a new total reaches the booking, and opens the side that has to sign again', async () => {
  revise(stored(), { sign_a: 'a.png', sign_b: 'b.png', status_a: 0 })
  order().contract_count = 0
  const plan = takeSlot(platform.db, { book_id: 3, day: FREE_DAY, ampm: '午宴' })
  order().lines[0].plan_ids = [plan.root_id]
  followPayments(platform.db, order())
  await open('/pages/merchant/order/contract?id=13', { as: owner })
  // Equal in value to the stored `12800.00`, so nobody has to sign again, though the text differs.
  await page.type('服务总款', '12800')
  expect(page.text()).not.toContain('需要重签')
  await page.type('服务总款', '11000')
  await page.tap('提交合同')
  // `status_a` goes from 0 to 1, because party A could not sign again on a closed side.
  expect(stored()).toMatchObject({ money: '11000', sign_a: '', sign_b: 'b.png', status_a: 1 })
  expect(plan).toMatchObject({ money: '11000.00', paid: '3000.00' })

  // The booking now has an amount other than the order's 11000, so it was set by itself and a new
  // order total must not overwrite it.
  plan.money = '15000.00'
  setTotal(platform.db, order(), 1000000)
  expect(plan.money).toBe('15000.00')
})

test('a total that comes as a number ends no signature', async () => {
  // The stored words use 圆 where the page's own wording has 元, and the total is a number. Neither
  // difference may count as an edit.
  const came = { money: 12800, money_text: '壹万贰仟捌佰圆整', sign_a: 'a.png', sign_b: 'b.png' }
  Object.assign(stored(), came)
  await open('/pages/merchant/order/contract?id=13', { as: owner })
  await page.tap('提交合同')
  expect(stored()).toMatchObject({ ...came, money: expect.anything() })
})

test('the shop opens its side and signs while the customer fills in an address', async () => {
  revise(stored(), { status_b: 0 })
  await open('/pages/merchant/order/contract?id=13', { as: owner })
  await page.tap(page.all('[role=switch]')[1])
  const sign_b = await sign()
  revise(stored(), { name_a_address: '中山路1号' })
  await page.tap('提交合同')
  await page.tap('提交合同')
  expect(stored()).toMatchObject({ sign_b, status_b: 1, name_a_address: '中山路1号' })
})

test('no signature is given during a save, whose page then closes', async () => {
  await open('/pages/merchant/order/contract?id=13', { as: owner })
  const panel = holding('button', '乙方签字') as HTMLButtonElement
  const answer = vi.fn()
  // Keeps the save pending: `answer` does nothing until the request comes, and then it is the
  // resolver of that request's response.
  faults.set(contractCustomer, () => new Promise((resolve) => answer.mockImplementation(resolve)))
  page.all('button[type=submit]')[0].click()
  await vi.waitFor(() => expect(panel.disabled).toBe(true))
  answer(new Response('', { status: 500 }))
  await vi.waitFor(() => expect(panel.disabled).toBe(false))
})

test('a side that the shop closes with its new terms stays closed', async () => {
  revise(stored(), { sign_a: 'a.png' })
  await open('/pages/merchant/order/contract?id=13', { as: owner })
  await page.type('附加信息', '加收清洁费')
  // Changing the terms alone would open party A's side again; the switch that the shop has turned
  // off itself wins.
  await page.tap(page.all('[role=switch]')[0])
  await page.tap('提交合同')
  expect(stored()).toMatchObject({ remark: '加收清洁费', sign_a: '', status_a: 0 })
})

test('the platform takes from a buyer only party A’s side', async () => {
  await open('/pages/article/contract/detail?id=13', { as: buyer })
  const forged = { ...copy(), money: '1', sign_b: 'b.png', status_b: 0, name_a: '何先生' }
  // Sent without the page's form, so the platform's own rule decides: of the four changed fields
  // only `name_a` is stored.
  await $http.post(contractCustomer, forged)
  expect(stored()).toMatchObject({ money: '12800.00', sign_b: '', status_b: 1, name_a: '何先生' })
})

test('the form of party A’s lines keeps both signatures over two saves and a later visit', async () => {
  revise(stored(), { sign_a: 'a.png' })
  await open('/pages/article/contract/form?id=13', { as: buyer })
  const sign_a_i = await sign()
  const { post } = $http
  vi.spyOn($http, 'post').mockImplementationOnce(async (url, body) => {
    const answer = await post<never>(url, body)
    // The member goes on typing before the page has the response.
    enter(page.all('[placeholder*=当天联系人]')[0], '小何')
    return answer
  })
  // The first save must not overwrite the name typed during it, the second stores it, and the
  // third, on a later visit without edits, must leave both signatures.
  await page.tap('保存')
  await page.tap('保存')
  await open('/pages/article/contract/form?id=13', { as: buyer })
  await page.tap('保存')
  expect(stored()).toMatchObject({
    sign_a: 'a.png',
    sign_a_i,
    data: { sign: [{ value: '小何' }, {}, {}] },
  })
})

test('the form keeps the other side’s new lines, and no signature given for an earlier section', async () => {
  const lines = stored().data?.sign ?? []
  // Two lines now have the same label, so values cannot be matched by label alone.
  lines.unshift({ ...lines[0] })
  await open('/pages/article/contract/form?id=13', { as: buyer })
  for (const [at, field] of page.all('[placeholder*=当天联系人]').entries())
    enter(field, ['小何', '小李'][at])
  await sign()
  const { data } = copyOf(stored())
  data?.sign?.push({ name: 'host', user: 'b', label: '对接人', value: '周志强' })
  data?.contractItem?.push({ title: '新增条款' })
  revise(stored(), { data })
  // The first save takes in the other side's two additions and drops the signature given before
  // them. The second writes the typed names, with the added line kept in fifth place.
  await page.tap('保存')
  expect(stored().sign_a).toBe('')
  await page.tap('保存')
  expect(stored()).toMatchObject({
    sign_a: '',
    data: { ...data, sign: [{ value: '小何' }, { value: '小李' }, {}, {}, { value: '周志强' }] },
  })
})

test('the form brings no ended signature back when the change check fails', async () => {
  revise(stored(), { sign_a: 'a.png' })
  await open('/pages/article/contract/form?id=13', { as: buyer })
  revise(stored(), { remark: '加收清洁费', sign_a: '' })
  // The page was opened with `a.png` in its copy; even with the check failing, the save must
  // neither send it back nor leave it on the screen.
  faults.set('contract/check', async () => new Response('', { status: 500 }))
  await page.tap('保存')
  expect([stored().sign_a, copy().sign_a]).toEqual(['', ''])
})

test('a party of a member’s contract signs its own side, while that is open', async () => {
  const [contract] = platform.db.memberContracts
  await open('/pages/user/contracts/edit?type=edit&id=1', { as: '13800000008' })
  await page.tap(holding('button', '甲方签字'))
  await shows('已锁定，无法签字！')
  await page.back()
  const sign_b = await sign()
  await page.tap('提交合同')
  // Sent past the form: the platform must ignore party A's signature and the emptied terms, which
  // are not party B's to write.
  await $http.post(withQuery(contractPersonEdit, { id: 1 }), {
    ...copy(),
    sign_a: 'a.png',
    content: '',
  })
  expect(contract).toMatchObject({
    sign_a: '',
    sign_b,
    content: expect.stringContaining('工作内容'),
  })

  contract.status_b = 0
  await open('/pages/user/contracts/edit?type=edit&id=1', { as: '13800000008' })
  await page.tap('点击签字')
  await vi.waitFor(() => expect(page.text()).toContain('已锁定，无法签字！'))
})

test('the owner of a member’s contract does not save over a signature given meanwhile', async () => {
  const [contract] = platform.db.memberContracts
  await open('/pages/user/contracts/edit?type=edit&id=1', { as: '13800000001' })
  // The page also waits for the editor of the terms.
  await vi.waitFor(() => page.type('甲方地址', '中山路1号'), 15_000)
  contract.sign_b = 'b.png'
  await page.tap('提交合同')
  expect(page.toast()).toBe('对方已更新合同信息，请核对后再提交')
  await page.tap('提交合同')
  expect(contract).toMatchObject({ name_a_address: '中山路1号', sign_b: 'b.png' })
})

test('a line that both sides of a contract have written is not overwritten unseen', async () => {
  await open('/pages/merchant/order/contract?id=13', { as: owner })
  await page.type('甲方地址', '中山路1号')
  stored().name_a_address = '中山路2号'
  await page.tap('提交合同')
  expect(page.text()).toContain('您：中山路1号 现在：中山路2号')
  await page.tap('采用最新的')
  await page.tap('提交合同')
  expect(stored().name_a_address).toBe('中山路2号')
})

test('a letter typed into the terms and deleted again ends no signature', async () => {
  const [contract] = platform.db.memberContracts
  const content = '<div><strong>服务</strong></div>'
  Object.assign(contract, { content, sign_b: 'b.png' })
  await open('/pages/user/contracts/edit?type=edit&id=1', { as: '13800000001' })
  const editor = await vi.waitFor(() => {
    expect(page.all('#editor')).toHaveLength(1)
    return page.all('#editor')[0]
  })
  // No input event is sent: the page has to notice the change of the editor's content. Once the
  // node is gone the content equals the stored one, and the notice must go too.
  const typed = document.createTextNode('x')
  editor.append(typed)
  await shows('对方需要重签')
  typed.remove()
  await vi.waitFor(() => expect(page.text()).not.toContain('对方需要重签'))
  await page.tap('提交合同')
  expect(contract).toMatchObject({ content, sign_b: 'b.png' })
})

test('a signature given after a save whose response was lost is stored with the next one', async () => {
  const [contract] = platform.db.memberContracts
  const sign_b_date = fullDay()
  Object.assign(contract, { sign_a: 'a.png', sign_b: 'b.png', sign_b_date })
  await open('/pages/user/contracts/edit?type=edit&id=1', { as: '13800000008' })
  await page.type('总款', '900')
  const { post } = $http
  vi.spyOn($http, 'post').mockImplementationOnce((url, body) => {
    // The platform stores this write and only its answer is lost, so the page is not told that the
    // new total has ended `sign_a`.
    loseNextAnswer()
    return post(url, body)
  })
  await page.tap('提交合同')
  // The panel already shows a signature, so it is found by its party's name and not by the words
  // of an empty one.
  const sign_b = await sign(holding('button', '乙方签字'))
  await page.tap('提交合同')
  expect(contract).toMatchObject({ money: '900', sign_a: '', sign_b, sign_b_date })
})

test('a save says so when the member has lost access to the contract', async () => {
  await open('/pages/user/contracts/edit?type=edit&id=1', { as: '13800000008' })
  platform.db.memberContracts[0].member_b_id = 0
  await page.tap('提交合同')
  await vi.waitFor(() => expect(page.toast()).toBe('协议不存在，或您无权查看'))
})

test('the owner of a member’s contract who gives a landline is still its party', async () => {
  await open('/pages/user/contracts/edit?type=edit&id=1', { as: '13800000001' })
  // The members here sign in with mobile numbers, so the party must stay tied to `member_a_id` and
  // not be looked up by this phone.
  await page.type('甲方电话', '025-88886666')
  const sign_a = await sign(holding('button', '甲方签字'))
  await page.tap('提交合同')
  expect(platform.db.memberContracts[0]).toMatchObject({ sign_a, member_a_id: 1, member_b_id: 8 })
})

test('a shop copies a template into its list', async () => {
  await open('/pages/merchant/contracts/index', { as: owner })
  await page.tap('添加')
  await page.tap(page.all('[aria-label=添加到合同列表]')[1])
  await settled()
  expect(page.path).toBe('/pages/merchant/contracts/index')
  expect(page.all('article')[0].textContent).toMatch(/使用中.*婚礼人员劳务协议/s)
})
