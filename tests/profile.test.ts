/*
 * Checks the member's own page, the shop entry, the address book and two text helpers for coupons
 * and products. The page tests sign in as a seeded member or stay visitors, then compare the text,
 * the path and the platform's records. Two themes recur: data of one member must not reach
 * another, and what was not touched must survive a save. The helper tests at the end need no page.
 */
import { expect, test, vi } from 'vitest'
import { addressDetail, addressUpdate, memberInfo } from '@/api/member'
import { type Coupon, couponLines, splitName } from '@/features/coupon/coupon'
import { menuNavTo } from '@/features/meTab/menu'
import { storage, withQuery } from '@/kit'
import { $http, $mStore } from '@/utils'
import { memberRecord, signIn } from '../platform/areas/members/record'
import { open, page, settled } from './app'
import { memberWith } from './samples'
import { faults, pending, platform } from './setup'

const ME = '/pages/profile/profile'
const shopper = '13800000001'
const rich = '13800000002'

test('a record that arrives after its member has left is shown to nobody', async () => {
  await open(ME, { as: rich })
  expect(page.text()).toContain('20000.00余额')

  // Starts as an empty function so that it can be called at any time; the fault replaces it once
  // the request is made.
  let answer = (_: Response) => {}
  faults.set(memberInfo, () => new Promise((resolve) => (answer = resolve)))
  menuNavTo('/pages/set/set')
  await settled()
  // Not awaited here, because going back waits for the held request and the test would never reach
  // the line that answers it.
  const back = page.back()
  // The request must have started before the logout, or its answer would not be a late one.
  await vi.waitFor(() => expect(pending()).toBeGreaterThan(0))
  $mStore.logout()
  answer(Response.json({ code: 200, data: memberRecord(platform.db, memberWith(rich)) }))
  await back
  expect(page.text()).toContain('登录/注册')
  expect(page.text()).not.toMatch(/嘉宁|20000|我的账户|签到/)

  $mStore.login(signIn(platform.db, memberWith(shopper)))
  await settled()
  // The next member must see their own figures, with nothing left of the record that came late.
  expect(page.text()).toMatch(/晓雨.*0\.00余额.*320积分/)
})

test('a member without a network stays who they are', async () => {
  // Only the refresh fails. Name, level and balance then have to come from what the sign-in
  // already delivered.
  faults.set(memberInfo, () => Promise.reject(new Error('offline')))
  await open(ME, { as: rich })
  expect(page.text()).toMatch(/嘉宁.*黄金会员.*20000\.00余额/)
})

test('a visitor reads the announcements; anything else leads to signing in', async () => {
  await open(ME)
  // An older return target is planted first. Being sent to sign in must replace it with this page,
  // or the member would land in the cart afterwards.
  storage.set('backToPage', { route: '/pages/cart/cart' })
  await page.tap('待付款')
  expect(page.path).toBe('/pages/public/logintype')
  expect(storage.get('backToPage')).toMatchObject({ route: '/pages/profile/profile' })
  await page.back()
  await page.tap('公告')
  expect(page.path).toBe('/pages/public/notice/notice')
})

// Rows give the shop, the expected message and the path. State is judged before status: state 2
// with status 0 reads as under review, not disabled. Numbers may come as strings, and an empty
// array means that there is no shop, which leads to the application form.
test.each([
  [{ id: 1, state: 2, status: 0 }, '审核中，请稍后再试', ME],
  [{ id: 1, state: 0, status: 1 }, '店铺已关闭', ME],
  [{ id: '1', state: '1', status: '0' }, '店铺已禁用', ME],
  [{ id: 1, state: 1, status: -1 }, '店铺已删除', ME],
  [{ id: 1, state: 1, status: 1 }, '', '/pages/merchant/index'],
  [[], '', '/pages/merchant/applyform'],
])('商户中心 with the shop %j', async (store, told, path) => {
  await open(ME, { as: shopper })
  $mStore.setUserInfo({ ...$mStore.userInfo, store })
  await page.tap('商户中心')
  expect(page.toast()).toBe(told)
  expect(page.path).toBe(path)
})

test('an address that is added while choosing one for an order is chosen, and the only default', async () => {
  const item = { type: 'buy_now', data: { sku_id: 3700, num: 1 } }
  const data = [{ merchant_id: 5, item }]
  await open(withQuery('/pages/order/create/order', { data }), { as: shopper })
  await page.tap(page.all('.i-tabler-map-pin')[0])
  expect(page.query).toEqual({ source: '1' })
  await page.tap('新增地址')

  // The number is invalid from the start, yet the missing name is reported first, so this also
  // fixes the order of the checks.
  await page.type('客户手机号码', '12345678901')
  await page.tap('提交')
  expect(page.toast()).toBe('请填写姓名')
  await page.type('客户姓名', '王小明')
  await page.tap('提交')
  expect(page.toast()).toBe('请输入正确的手机号码')
  await page.type('客户手机号码', '+8613912345678')
  await page.tap(page.all('.van-switch')[0])
  await page.tap('提交')

  expect(page.path).toBe('/pages/order/create/order')
  expect(page.text()).toContain('王小明 +8613912345678')
  const mine = platform.db.addresses.filter(({ member_id }) => member_id === 1)
  // Saving with the switch on has to take the default mark from the member's other addresses, so
  // exactly one name remains.
  expect(mine.filter((each) => each.is_default).map((each) => each.realname)).toEqual(['王小明'])
})

test('a new region does not keep the position and house number of a place from the map', async () => {
  const [address] = platform.db.addresses
  const place = { latitude: '32.06', longitude: '118.77', address_street_number: '201室' }
  // The picker shows the second one, because it is the first entry of its list, and none for the third.
  for (const area_id of [320106, 110101, 0]) {
    // The address is the platform's live record and is reset in each round. Province and city are
    // 0, so only area_id tells the region, and a save without touching the picker must keep it and
    // the place.
    Object.assign(address, place, { province_id: 0, city_id: 0, area_id })
    await open('/pages/user/address/manage?type=edit&id=1', { as: shopper })
    await page.tap('提交')
    expect(address).toMatchObject({ ...place, area_id })
  }

  // A wheel is moved, or the region that the wheels show is taken.
  for (const [tapped, province_id] of [['浙江省', 330000] as const, ['确认', 110000] as const]) {
    Object.assign(address, place, { province_id: 0, city_id: 0, area_id: 320106 })
    await open('/pages/user/address/manage?type=edit&id=1', { as: shopper })
    await page.tap('请重新选择地区')
    await page.tap(tapped)
    await page.tap('提交')
    // Position and house number belong to the old place, so they are emptied. This also holds for
    // 确认 without moving a wheel, as it replaces the stored region with the one shown, 110000.
    expect(address).toMatchObject({ province_id, latitude: '', address_street_number: '' })
  }
})

test("a stranger's address is neither shown nor changed", async () => {
  await open('/pages/user/address/manage?type=edit&id=3', { as: shopper })
  expect(page.text()).toContain('重新加载')
  expect(page.all('input')).toHaveLength(0)
  // These requests go past the page, so the platform itself has to refuse them. The record is read
  // afterwards to show that the refused change left no trace.
  await expect($http.get(addressDetail, { id: 3 })).rejects.toThrow()
  const change = { realname: '别人', mobile: '13800000001' }
  await expect($http.put(withQuery(addressUpdate, { id: 3 }), change)).rejects.toThrow()
  expect(platform.db.addresses.find(({ id }) => id === 3)?.realname).toBe('陈嘉宁')
})

/**
 * Months count from zero, so 8 is September. Noon keeps the date clear of midnight, and the
 * division turns milliseconds into seconds.
 */
const day = new Date(2026, 8, 21, 12).getTime() / 1000
const term = { term_of_validity_type: '0', start_time: day, end_time: day }
// Start and end on one day give the one-day wording; 86400 seconds more turn it into a period up
// to the 22nd. Times may be strings, and a max_fetch of "0" means no limit, so no such text
// appears.
test.each<[string, Partial<Coupon>, string, string]>([
  [
    'days',
    { ...term, term_of_validity_type: '1', fixed_term: 7 },
    '领取之日起7天内有效',
    '全场产品使用',
  ],
  [
    'one day',
    { ...term, end_time: String(day), max_fetch: '0' },
    '限2026-09-21当日使用',
    '全场产品使用',
  ],
  [
    'a period',
    { ...term, end_time: day + 86400, range_type: '2', max_fetch: 3, percentage: 40 },
    '使用时间：2026-09-21 - 2026-09-22',
    '部分产品使用 每人限领3 剩余40%',
  ],
])('a coupon for %s', (_, fields, when, usage) => {
  const coupon = { id: 1, type: '1', ...fields }
  expect(couponLines(coupon)).toEqual([when, usage])
})

test('the short title of a product stands in brackets before its description', () => {
  // The title ends at the first closing bracket and the description at the next one, so 烤 and what
  // follows are dropped. Without a closing bracket the rest is all title.
  expect(splitName('【喜饼】手工【现】烤】 四枚')).toEqual({ title: '喜饼', sketch: '手工【现' })
  expect(splitName('【喜饼')).toEqual({ title: '喜饼', sketch: '' })
})
