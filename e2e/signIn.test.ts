/*
 * Signs members in by SMS code, by password and through an outside account, and checks what is
 * left afterwards: the page, the typed text and the stored token. The /backstage page plays the
 * part of other people: it shows the SMS code and revokes sign-ins.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { visit } from './browser'

/**
 * %26 is an encoded ampersand, so the value of from is a&b. Decoding the address once too often on
 * the way through sign-in would cut it to a, and the wait for this address would fail.
 */
const LEFT = '/pages/set/feedback/feedback?from=a%26b'
/**
 * All journeys share one platform. No other journey uses this member, whose sign-ins are revoked.
 */
const MEMBER = '13800000009'

/** Reads the SMS code on the backstage page. */
async function lastCode(page: Page) {
  const text = await (await page.request.get('/backstage')).text()
  return new RegExp(`${MEMBER}</td><td>(\\d{4})</td>`).exec(text)?.[1] ?? ''
}

/** Submits the backstage form with this title. */
async function backstage(page: Page, title: string, fields: Record<string, string>) {
  const staff = await page.context().newPage()
  await staff.goto('/backstage')
  const form = staff.locator('form', { hasText: title })
  for (const [name, value] of Object.entries(fields))
    await form.locator(`[name=${name}]`).fill(value)
  // Wait for the response, because the tab might otherwise be closed during its navigation.
  await Promise.all([staff.waitForEvent('load'), form.locator('button').click()])
  await staff.close()
}

const signedIn = (page: Page) => page.evaluate(() => !!localStorage.getItem('pomari:accessToken'))

test('a visitor signs in for what they are doing, and stays signed in until it is revoked', async () => {
  const page = await visit('/')
  await page.goto(LEFT)
  const content = page.locator('textarea')
  await content.fill('日历打不开')
  await page.getByRole('button', { name: '提交' }).click()

  await page.getByText('验证码登陆').click()
  await page.getByPlaceholder('请输入手机号码').fill(MEMBER)
  await page.getByText('获取验证码').click()
  // The code is read from /backstage only after the resend label has appeared, because it might
  // not exist there any earlier.
  await page.getByText('重新发送').waitFor()
  await page.getByPlaceholder('请输入验证码').fill(await lastCode(page))
  await page.getByRole('button', { name: '登录', exact: true }).click()

  await page.waitForURL(`**${LEFT}`)
  expect(await content.inputValue()).toBe('日历打不开')
  // A single step back has to reach the home page, so sign-in must not leave entries of its own in
  // the history.
  await page.goBack()
  await page.waitForURL(/\/(pages\/index\/index)?$/)

  await page.reload()
  await page.locator('.tab-bar').waitFor()
  expect(await signedIn(page)).toBe(true)
  await backstage(page, '让会员的登录失效', { member: '9' })
  // Revoking happens on the platform, while the token is still stored in the browser. It goes only
  // some time after the reload, hence the poll.
  await page.reload()
  await expect.poll(() => signedIn(page)).toBe(false)
})

test('the next member on a phone sees nothing of the last one, whose answers a cache may keep', async () => {
  const page = await visit('/pages/public/logintype')
  for (const [mobile, name] of [
    ['13800000002', '嘉宁'],
    ['13800000001', '晓雨'],
  ]) {
    await page.getByPlaceholder('请输入手机号码').fill(mobile)
    await page.getByPlaceholder('请输入密码').fill('pomari123')
    await page.getByRole('button', { name: '登录', exact: true }).click()
    await page.getByText(name).waitFor()
    // Clears the stored sign-in but not the browser's HTTP cache, so an answer cached for 嘉宁 could
    // still surface for 晓雨.
    await page.evaluate(() => localStorage.clear())
    await page.goto('/pages/public/logintype')
  }
})

test.each(['a browser', 'an in-app browser'])(
  'the consent screen of an outside account signs in the member in %s',
  async (where) => {
    const page = await visit('/pages/public/logintype')
    if (where === 'an in-app browser')
      // A web view without several windows opens everything in its only one.
      await page.evaluate(() => {
        window.open = (address) => {
          location.assign(String(address))
          return window
        }
      })
    // Listening for the popup starts before the click, or its event could be missed. In the other
    // case this is the page itself, which await passes through unchanged.
    const opened = where === 'a browser' ? page.waitForEvent('popup') : page
    await page.getByLabel('微信登录').click()
    await (await opened).getByText('嘉宁').click()
    await page.waitForURL('**/pages/profile/profile')
    expect(await signedIn(page)).toBe(true)
  },
)
