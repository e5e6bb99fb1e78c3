/*
 * Checks helpers directly, without opening a page. Form rules and rights run from tables, one
 * expectation per row. The menu test compares the built-in entries with the page registry. The
 * host test has to set the environment before it imports the configuration.
 */
import { expect, test, vi } from 'vitest'
import { readRoute } from '@/kit/route'
import { registry } from '@/pages'
import { $mConstDataConfig } from '@/utils/constData'
import { $mFormRule } from '@/utils/formRule'
import { $mGraceChecker } from '@/utils/graceChecker'
import { newestOnly } from '@/utils/newestOnly'
import { can } from '@/utils/rights'

const mobile = '13812345678'
const promoter = { mobile, realname: '欧阳小满', identity_card: '11010519491231002X' }

// The last column is the expected message, and '' means that the record passes. `𠮷` takes two
// UTF-16 units, so a plain `length` would count it as two characters. In the last row the day 31
// became 13, which is still a real date, so only the check character at the end gives it away.
test.each<[keyof typeof $mFormRule, object, string]>([
  ['sendCodeRule', {}, '手机号不能为空'],
  ['sendCodeRule', { mobile: '   ' }, '手机号不能为空'],
  ['sendCodeRule', { mobile: 13812345678 }, ''],
  ['sendCodeRule', { mobile: `+86${mobile}` }, ''],
  ['sendCodeRule', { mobile: '12812345678' }, '手机号格式不正确'],
  ['sendCodeRule', { mobile: `${mobile}9` }, '手机号格式不正确'],
  ['loginByPassRule', { mobile, password: '12345' }, '请输入6-18位密码'],
  ['loginByPassRule', { mobile, password: '1'.repeat(18) }, ''],
  ['loginByPassRule', { mobile, password: '1'.repeat(19) }, '请输入6-18位密码'],
  ['registerRule', { mobile, code: '123', password: '1' }, '请输入4位验证码'],
  ['loginByCodeRule', { mobile, code: '12345' }, '请输入4位验证码'],
  ['loginByCodeRule', { mobile, code: '0123' }, ''],
  ['updateUserInfoRule', { nickname: '𠮷' }, '请输入2-12位昵称'],
  ['promoterApplyRule', promoter, ''],
  ['promoterApplyRule', { ...promoter, identity_card: '11010519491231002x' }, ''],
  ['promoterApplyRule', { ...promoter, identity_card: '110105491231002' }, ''],
  ['promoterApplyRule', { ...promoter, identity_card: '110105194912310021' }, '身份证格式不正确'],
  ['promoterApplyRule', { ...promoter, identity_card: '11010519491213002X' }, '身份证格式不正确'],
])('%s of %j says "%s"', (rules, record, message) => {
  const passed = $mGraceChecker.check(record, $mFormRule[rules])
  expect(passed ? '' : $mGraceChecker.error).toBe(message)
})

test.each([
  [undefined, false],
  [{}, false],
  [{ auth: null }, false],
  [{ auth: ['order.detail'] }, false],
  [{ auth: ['order'] }, true],
])('the rights %j allow "order": %s', (rights, isAllowed) => {
  expect(can(rights, 'order')).toBe(isAllowed)
})

test('every built-in menu entry leads to a registered page', () => {
  const routes: string[] = []
  // `JSON.stringify` serves as a walker here: it hands the replacer each nested entry. Returning
  // `value` is what makes it descend further.
  JSON.stringify($mConstDataConfig, (key, value) => {
    if (key === 'url' && value.startsWith('/')) routes.push(readRoute(value).path)
    return value
  })
  const paths = registry.pages.map((page) => page.path)
  // Without this, an empty list of routes would pass the next check.
  expect(routes.length).toBeGreaterThan(0)
  expect(routes.filter((route) => !paths.includes(route))).toEqual([])
})

test('a host that is set with a "/" at its end gives the same addresses', async () => {
  vi.stubEnv('VITE_API_HOST', 'https://api.example.com/')
  vi.stubEnv('VITE_WEB_HOST', 'https://m.example.com/')
  // A module that was loaded before would keep the old addresses, so the import below has to
  // evaluate it again.
  vi.resetModules()
  const { $mConfig } = await import('@/utils/config')
  vi.unstubAllEnvs()
  expect($mConfig).toMatchObject({
    baseUrl: 'https://api.example.com/api',
    hostUrl: 'https://m.example.com',
    websocketUrl: 'wss://api.example.com:9501',
    consoleUrl: 'https://api.example.com',
  })
})

test('only the newest request counts, each list for itself', () => {
  const [requests, others] = [newestOnly(), newestOnly()]
  expect(requests.hasBegun()).toBe(false)
  // `begin` returns a function that tells whether a later `begin` has followed on the same guard.
  // The first one turns from false to true at the second call, while `others.begin()` outdates
  // neither.
  const isFirstOutdated = requests.begin()
  expect([isFirstOutdated(), requests.hasBegun()]).toEqual([false, true])
  const isSecondOutdated = requests.begin()
  others.begin()
  expect([isFirstOutdated(), isSecondOutdated()]).toEqual([true, false])
})
