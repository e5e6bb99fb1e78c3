/*
 * Follows staff, booking and commission permissions from both sides: somebody applies through a
 * link, a shop owner or managing employee reviews the entry, and the rights that result are read
 * from the platform's database. The tests switch between accounts by opening pages as different
 * members, so one test often plays applicant and reviewer in turn. Recurring concerns are that
 * choices given up are not saved, that corrections by the shop survive a later submission, and
 * that applying alone grants nothing. Where the shape of a response matters, respondWith, faults
 * or a spied put replaces the normal exchange.
 */
import { expect, test, vi } from 'vitest'
import { applyRule } from '@/api/member'
import { obstacleTo } from '@/features/centre/workspace'
import { missingLevel } from '@/features/staff/sharing'
import { $http, $mHelper, $mStore } from '@/utils'
import { answerWith } from '@/utils/http'
import { allRights, READ, rightsOn } from '../platform/areas/bookings/rights'
import { signIn } from '../platform/areas/members/record'
import { worksFor } from '../platform/areas/staff/rules'
import { open, page, settled } from './app'
import { watchWrites } from './bookingPages'
import { last } from './samples'
import { faults, platform, respondWith } from './setup'

const OWNER = { as: '13800000003' }
const EMPLOYEE = { as: '13800000004' }
const NEWCOMER = { as: '13800000009' }
/**
 * Reads the member at each call, so that it comes from the database of the running test and not
 * from the time the module loaded.
 */
const newcomer = () => platform.db.members[8]
/**
 * The link carries the shop's create_at as ct; a link without it is answered with the message for
 * an invalid or expired request.
 */
const hiringLink = () => `/pages/public/apply/staff?id=1&ct=${platform.db.merchants[0].create_at}`

async function apply(name: string, mobile = NEWCOMER.as) {
  await page.type('姓名', name)
  await page.type('手机号码', mobile)
  await page.tap('提交')
}

/**
 * Finds the option by its whole trimmed text within the named group, so a label that merely
 * contains the choice does not match.
 */
const choose = (row: string, choice: string) =>
  page.tap(
    page
      .all(`[aria-label="${row}"] [role="radio"]`)
      .find((each) => each.textContent?.trim() === choice) as Element,
  )

// Only a stock count known to be zero blocks, as text or as number. An absent count does not, and
// neither does zero when the address has an id.
test.each([
  ['/pages/staff/stock/index', { stockCount: '0' }, '您暂无权限'],
  ['/pages/staff/stock/index', { stockCount: 1 }, undefined],
  ['/pages/staff/stock/index', {}, undefined],
  ['/pages/staff/stock/index?id=1', { stockCount: 0 }, undefined],
  [
    '/pages/distribution/regional/apply',
    { promoter: { is_regional_agent: '1' } },
    '您已经是区域代理，请点击用户信息进行查看',
  ],
  ['/pages/distribution/regional/apply', { promoter: null }, undefined],
])('a centre opens %s for %j', (url, holder, obstacle) => {
  expect(obstacleTo(url, holder)).toBe(obstacle)
})

// The text '0' counts as a chosen level, but the number 0 and an empty string count as none. With
// both levels empty, the one for cate is reported first.
test.each([
  [{ location: '', cate: '' }, '状态的权限空'],
  [{ location: 0 }, '地点的权限空'],
  [{ location: '0' }, undefined],
])('the levels %j', (levels, told) => {
  expect(missingLevel({ ...allRights(READ), ...levels })).toBe(told)
})

test('an applicant is sent back with a reason, signs, and is taken on with one right', async () => {
  await open(hiringLink(), NEWCOMER)
  // This number has the right length but an unaccepted prefix; the second call replaces it and
  // goes through.
  await apply('新人', '12800000009')
  expect(page.toast()).toBe('请输入正确的手机号码')
  await apply('新人')
  expect(page.text()).toContain('当前状态下无法编辑')

  async function review() {
    await open('/pages/merchant/staff/auth', OWNER)
    // The list does not show the applicant until the filter is widened, so the tap on 不限 has to
    // come before the name can be found.
    expect(page.text()).not.toContain('新人')
    await page.tap('不限')
    await page.tap('新人')
  }
  await review()
  // The status stays pending while a signature is demanded, which returns the application to the
  // applicant together with the reason.
  await choose('审核状态', '待审核')
  await choose('是否需要签字', '需签字')
  await page.type('请填写理由', '请补签名')
  await page.tap('提交')

  await open(hiringLink(), NEWCOMER)
  expect(page.text()).toContain('请补签名')
  await page.tap('关闭')
  await page.tap('提交')
  expect(page.toast()).toBe('请先签名')
  await page.tap('未签名')
  // Puts a signature straight into the model of the page below, in place of drawing one; going
  // back then shows that page with it.
  Object.assign($mHelper.prePage()?.modelData as object, { sign: '/signature.png' })
  await page.back()
  // The owner corrects the entry while the applicant's page is open.
  last(platform.db.staff).id_number = '110101'
  await page.tap('提交')
  // The applicant's page was loaded before the owner's correction, so id_number '110101' shows
  // that its older copy has not overwritten the entry.
  expect(last(platform.db.staff)).toMatchObject({
    status: 3,
    sign: '/signature.png',
    id_number: '110101',
  })

  await review()
  await page.tap('审核员工')
  await choose('审核状态', '在职')
  await page.tap('提交')
  const holds = (right: `${string}.${string}`) => worksFor(platform.db, newcomer(), 1, right)
  // Approval grants exactly the right that was switched on: managing staff holds, sharing books
  // does not.
  expect([holds('staff.manage'), holds('books.share')]).toEqual([true, false])
})

test('a visitor signs in before drawing a signature, which would be lost', async () => {
  // The entry demands a signature and has none, so without the sign-in the tap would lead to
  // drawing one.
  respondWith('staff-editing', { merchant: { id: 1 }, model: { status: 2, is_sign: 1 } })
  await open(hiringLink())
  await page.tap('未签名')
  expect(page.path).toContain('logintype')
})

test('a review sends the entry as it came, without what was given up or never there', async () => {
  const entry = { id: '5', name: '吴婷', phone: EMPLOYEE.as, status: '1', sort: '3' }
  // Ten other entries make up the first page, so the wanted one arrives only after scrolling to
  // the end.
  const others = Array.from({ length: 10 }, (_, at) => ({ id: at + 10, name: '沈知行' }))
  const first = [{ plans: others, merchant: { id: 1, created_at: 1 } }]
  const later = { plans: [entry], merchant: [] }
  // The first request empties the array and gets the ten entries; each later one falls through to
  // the page with the single entry.
  faults.set('merchant/staff?', async () =>
    Response.json({ code: 200, data: first.shift() ?? later }),
  )
  // Answers the write without storing it, so that the body can be compared field by field.
  const put = vi.spyOn($http, 'put').mockResolvedValue(answerWith(null))
  await open('/pages/merchant/staff/auth', OWNER)
  await page.scrollToEnd()
  await page.tap('吴婷')
  await choose('审核状态', '离职')
  await page.back()
  await page.tap('吴婷')
  await page.type('姓名', '吴婷婷')
  await page.tap('提交')
  // The abandoned dismissal is gone and status is 1 again, now as a number, while id and sort keep
  // the text form in which they came.
  expect(put.mock.calls[0][1]).toEqual({ model: { ...entry, name: '吴婷婷', status: 1 } })
  put.mockRestore()
})

test('staff who manage others give no right that they lack, and none to themselves', async () => {
  const { staff } = platform.db
  staff[0].auth = { staff: ['manage'] }
  // Taken as text after the rights were cut down, because comparing the live rows with themselves
  // would hide a change.
  const before = JSON.stringify(staff)
  // The first name is a colleague who would receive a right the employee lacks; the second is the
  // employee's own entry.
  for (const [name, refusal] of [
    ['沈知行', '不能分配'],
    ['吴婷', '不能审核自己'],
  ]) {
    await open('/own/staff/auth?id=1', EMPLOYEE)
    await page.tap(name)
    await page.tap('授权档期本')
    await page.tap('提交')
    await vi.waitFor(() => expect(page.toast()).toContain(refusal))
  }
  expect(JSON.stringify(staff)).toBe(before)
})

test('a manager does not take back somebody whose rights exceed their own', async () => {
  const [manager, former] = platform.db.staff
  // The former colleague takes over the manager's full rights before these are reduced. In the
  // reverse order both would hold the same small set and nothing would exceed it.
  former.auth = manager.auth
  manager.auth = { staff: ['manage'] }
  await open('/own/staff/auth?id=1', EMPLOYEE)
  await page.tap(former.name)
  await choose('审核状态', '审核通过')
  await page.tap('提交')
  expect(page.toast()).toContain('不能分配')
  expect(former.status).toBe(0)
})

test('a dismissal that was given up is not saved with the next change', async () => {
  await open('/pages/merchant/staff/auth', OWNER)
  await page.tap('吴婷')
  await choose('审核状态', '离职')
  await page.back()
  await page.tap('吴婷')
  await page.tap('提交')
  expect(page.toast()).toBe('保存成功！')
  // Reopening the entry must start from the stored status, so saving it unchanged leaves 1 and not
  // the abandoned dismissal.
  expect(platform.db.staff[0].status).toBe(1)
})

test("whoever is hired finds the shop's books, and with the right to share them their sharing", async () => {
  await open('/pages/merchant/staff/auth', OWNER)
  await page.tap('审核中')
  await page.tap('沈知行')
  await choose('审核状态', '在职')
  await page.tap('授权档期本')
  await page.tap('提交')
  // Continues as the member who was just hired; the QR code on the book appears because the
  // sharing right was granted with the approval.
  await open('/pages/staff/index', { as: '13800000006' })
  expect(page.text()).toContain('宴会预定')
  await page.tap('牡丹厅')
  expect(page.text()).toContain('档期本二维码')
})

test('who leaves the shop loses its books', async () => {
  const { db } = platform
  const held = () => db.books.filter((book) => rightsOn(db, db.members[3], book))
  // Makes sure that there is something to lose, as the empty result at the end would otherwise
  // prove nothing.
  expect(held()).not.toEqual([])
  await open('/pages/merchant/staff/auth', OWNER)
  await page.tap('吴婷')
  await choose('审核状态', '离职')
  await page.tap('提交')
  // Limited to shop 1, since rights on the books of other shops are not affected by leaving this
  // one.
  expect(held().filter((book) => book.merchant_id === 1)).toEqual([])
})

test('an application opens at its top, wherever the last one was left', async () => {
  await open('/pages/merchant/staff/auth', OWNER)
  await page.tap('吴婷')
  const [sheet] = page.all('.van-popup')
  sheet.scrollTop = 300
  await page.back()
  await page.tap('吴婷')
  // The same element is measured after reopening, so 0 means its position was reset from 300.
  expect(sheet.scrollTop).toBe(0)
})

test("the next member on the phone is not shown the owner's invitation", async () => {
  await open('/pages/merchant/books/auth?id=1', OWNER)
  expect(page.text()).toContain('档期本二维码')
  $mHelper.backToLogin()
  await settled()
  // Signs in the other member directly in the store, without the form, and then returns to the
  // page the owner had left open.
  $mStore.login(signIn(platform.db, newcomer()))
  $mHelper.returnFromLogin()
  await settled()
  expect(page.text()).toContain('您暂无权限')
  expect(page.text()).not.toMatch(/档期本二维码|锦绣厅/)
})

test('a visitor applies for a book across the sign-in, and gets it only by the review', async () => {
  const { db } = platform
  const [book] = db.books
  await open(`/pages/public/apply/book?id=${book.id}&mid=1&ct=${book.create_at}`)
  await apply('新人')
  expect(page.path).toContain('logintype')
  $mStore.login(signIn(db, newcomer()))
  $mHelper.returnFromLogin()
  await settled()
  // Nothing is typed again, so the application must have kept its fields across the sign-in.
  await page.tap('提交')
  expect(page.toast()).toBe('授权申请成功！')
  const stored = { id: 9, name: '新人', member_phone: NEWCOMER.as }
  respondWith('plan-book-auth/editing', { model: stored })
  await page.tap('提交')
  expect(page.text()).not.toContain('请求有误或过期')
  faults.clear()
  // The application is stored but gives no rights on the book until the owner has approved it.
  expect(rightsOn(db, newcomer(), book)).toBeNull()

  await open(`/pages/merchant/books/auth?id=${book.id}`, OWNER)
  await page.tap('新人')
  await page.tap('提交')
  expect(page.toast()).toBe('状态的权限空')
  // Each group of options is one level, and approval was just refused for want of one, so all are
  // set to view only.
  for (const row of page.all('[role="radiogroup"]'))
    await choose(row.getAttribute('aria-label') ?? '', '仅查看')
  await page.tap(page.all('[role="switch"]')[2])
  await page.tap('提交')
  expect(rightsOn(db, newcomer(), book)).toMatchObject(allRights(READ))
  await open('/pages/profile/profile', NEWCOMER)
  await page.tap('档期本')
  expect(page.text()).toContain(book.title)
})

test('a second application keeps what the shop has corrected', async () => {
  const { ruleAuths, commissionRules } = platform.db
  const [{ id, merchant_id, create_at }] = commissionRules
  await open(`/pages/public/apply/exrule?id=${id}&mid=${merchant_id}&ct=${create_at}`, NEWCOMER)
  await apply('新人')
  // The shop corrects the name after the first application; the second one changes the reason and
  // must leave that correction alone.
  last(ruleAuths).realname = '辛人'
  await page.type('申请理由', '推荐客户')
  await page.tap('提交')
  expect(last(ruleAuths)).toMatchObject({ realname: '辛人', title: '推荐客户' })

  // The server may send an application to the shop alone.
  respondWith(applyRule, { tmpl: { id }, model: [] })
  await page.tap('提交')
  expect(page.toast()).toBe('授权申请成功！')
})

test.each([
  ['is not returned', []],
  ['is returned without its consent', { id: 9, name: '新人', member_phone: NEWCOMER.as }],
])('an application that %s can be sent again', async (_, model) => {
  // Has to watch before the first submission; the function it returns gives the latest write,
  // which here is the second.
  const lastWrite = watchWrites()
  respondWith('plan-book-auth/editing', { book: { id: 1 } })
  await open('/pages/public/apply/book?id=1&mid=1&ct=5', NEWCOMER)
  await page.tap(page.all('[role="switch"]')[0])
  respondWith('plan-book-auth/editing', { book: { id: 1 }, model })
  await apply('新人')
  await page.type('申请理由', '推荐客户')
  await page.tap('提交')
  // The consent given before the first submission is still sent as b_status 1, although the
  // response in between did not contain it.
  expect(lastWrite().body.model).toMatchObject({ remark: '推荐客户', b_status: 1 })
})

// The first link has a ct that does not belong to the book, and the next two have none at all.
test.each([
  '/pages/public/apply/book?id=1&mid=1&ct=5',
  '/pages/public/apply/exrule?id=1&mid=1',
  '/pages/public/apply/staff?id=1',
  '/pages/public/operate?code=pom_1',
])('%s offers no form', async (link) => {
  await open(link, NEWCOMER)
  expect(page.text()).toContain('请求有误或过期')
})

test('an undecided application is refused by a choice, not by changing its figures', async () => {
  await open('/pages/merchant/exrule/auth?id=1', OWNER)
  await page.tap('许红梅')
  await page.type('%', '35')
  await page.tap('提交')
  // Saving a new percentage leaves state at 2, undecided; it takes the explicit choice below to
  // turn it into 0.
  expect(platform.db.ruleAuths[1]).toMatchObject({ over_percent: '35', state: 2 })
  await page.tap('许红梅')
  await choose('商户审核', '未过')
  await page.tap('提交')
  expect(platform.db.ruleAuths[1].state).toBe(0)
})

test('an application that came without its flags is not shown as approved', async () => {
  const application = { id: 2, realname: '许红梅', mobile: '13800000001' }
  respondWith('commission-rule-auth/index', { plans: [application] })
  await open('/pages/merchant/exrule/auth?id=1', OWNER)
  await page.tap('许红梅')
  expect(page.all('[role=switch][aria-checked=true]')).toEqual([])
  const put = vi.spyOn($http, 'put')
  await page.tap('提交')
  // Absent flags are read as not approved: the body is the application as it came, with status 0
  // added.
  expect(put.mock.lastCall?.[1]).toEqual({ ...application, status: 0 })
  put.mockRestore()
})

test('a document is opened to a customer; a grant that was not stored keeps its form', async () => {
  await open('/pages/staff/single/list', EMPLOYEE)
  await page.tap('添加手机号')
  await page.type('此手机号', NEWCOMER.as)
  // The response reports success but returns no stored grant, which must count as a failure. The
  // second save works without typing because the form has kept the number.
  faults.set('phone-authed', async () => Response.json({ code: 200, data: {} }))
  await page.tap('保存')
  expect(page.toast()).toBe('保存失败，请重试')
  faults.clear()
  await page.tap('保存')
  expect(platform.db.documentGrants).toMatchObject([{ document_id: 2, mobile: NEWCOMER.as }])
})

test('the first employer is the one whose clock-in opens', async () => {
  await open('/pages/staff/apply/merchants/index', { as: '13800000008' })
  // Moves the first employer down one place, so the next one becomes first and its title is
  // expected on the clock-in page.
  await page.tap('下移')
  await open('/pages/staff/apply/personnel/clock', { as: '13800000008' })
  expect(page.text()).toContain(platform.db.merchants[2].title)
})
