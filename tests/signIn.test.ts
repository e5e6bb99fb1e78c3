/*
 * Walks the sign-in, registration, password and outside-account pages as a visitor would, typing
 * into fields and tapping texts, then compares the page path, the store and the platform's
 * database with what should follow. A recurring theme is the way back: sentToSignIn leaves a page
 * with a query below the sign-in form, and the tests check that the visitor lands there again. The
 * in-process platform answers requests, except where respondWith or faults puts another response
 * in its place or holds one back. The pages work on the shared store and stack, so the steps
 * within each test depend on their order.
 */
import { afterEach, describe, expect, test, vi } from 'vitest'
import { loginByPass, registerByPass } from '@/api/signIn'
import { storage, useStack } from '@/kit'
import { $mHelper, $mStore } from '@/utils'
import { lastCode } from '../platform/areas/members/backstage'
import { changeAccount } from '../platform/areas/members/rules'
import { samplePassword } from '../platform/areas/members/samples'
import { changeSetting } from '../platform/areas/settings/backstage'
import { open, page, settled } from './app'
import { faults, pending, platform, respondWith } from './setup'

const MEMBER = '13800000001'
/**
 * Holds the path without its query, because page.path is compared with it while page.query is
 * checked apart.
 */
const LEFT = '/pages/set/helper/detail'

/** A visitor on a page with a query tries something that needs a member. */
async function sentToSignIn() {
  // The encoded ampersand tests the way back: from=a%26b must return as 'a&b', whereas an address
  // rebuilt without encoding would split it into from=a and a second key b.
  const page = await open(`${LEFT}?id=2&from=a%26b`)
  $mHelper.backToLogin()
  await settled()
  expect(page.path).toBe('/pages/public/logintype')
  return page
}

test('a code that fails keeps what was typed; the right one leads back to the page', async () => {
  const page = await sentToSignIn()
  // Keeps the stack entry itself, so that the toBe further down proves the same entry has returned
  // and not a new one with an equal address.
  const left = useStack().below.value
  await page.tap('验证码登陆')
  await page.type('手机号码', MEMBER)
  await page.tap('获取验证码')
  expect(page.text()).toContain('重新发送 (')

  // Three digits fail on length, with a different message from a code of the right length that
  // does not match.
  await page.type('验证码', '000')
  await page.tap('登录')
  expect(page.toast()).toBe('请输入4位验证码')
  const code = lastCode(platform.db, MEMBER) as string
  // Picks four digits that are sure to be wrong: if the code happens to be 0000 it types 1111,
  // otherwise 0000.
  await page.type('验证码', code === '0000' ? '1111' : '0000')
  await page.tap('登录')
  expect(page.toast()).toBe('验证码不正确')
  // Only the code is typed again, so this attempt succeeds only if the number survived both
  // refusals.
  await page.type('验证码', code)
  await page.tap('登录')

  expect($mStore.userInfo.nickname).toBe('晓雨')
  expect(useStack().current.value).toBe(left)
  expect(page.query).toEqual({ id: '2', from: 'a&b' })
  // One step back reaches the index page, which shows that the sign-in form left no entry of its
  // own in between.
  await page.back()
  expect(page.path).toBe('/pages/index/index')
  // The four digits could be part of a price, so look for the code as a whole string.
  expect(Object.values({ ...localStorage }).join()).not.toContain(`"${code}"`)
})

/**
 * Types into whatever page is open, so the caller must have reached the sign-in form first. The
 * number is a parameter, while the password is the one shared by the samples.
 */
async function signInWithPassword(mobile = MEMBER) {
  await page.type('手机号码', mobile)
  await page.type('密码', samplePassword)
  await page.tap('登录')
}

test('who opens a page for members signs in and then comes to it', async () => {
  await open('/pages/set/report/report?mode=1&id=3')
  // Nothing lies below the form here: the refused page was opened directly and has not been put on
  // the stack under it.
  expect([page.path, useStack().below.value]).toEqual(['/pages/public/logintype', null])
  await signInWithPassword()
  expect([page.path, page.query?.id]).toEqual(['/pages/set/report/report', '3'])
})

test('who turns back from the sign-in of a page for members is where they came from', async () => {
  await open('/pages/product/service/index')
  await page.tap('客服热线')
  expect(page.path).toBe('/pages/public/logintype')
  // A single step back must skip the refused page, which would otherwise send the visitor to the
  // form again.
  await page.back()
  expect(page.path).toBe('/pages/product/service/index')
})

// The expected texts are functions because the table is built while tests are collected, whereas
// platform.db has to be read when the case runs.
test.each([
  ['/pages/set/invoice/invoice', () => platform.db.invoices[0].title],
  ['/pages/user/account/bill', () => '退回押金'],
])('what a visitor was refused on %s is there after the sign-in', async (route, row) => {
  // Gives the first member a money entry carrying the text that the bill case looks for; the
  // invoice case runs it too but does not depend on it.
  changeAccount(platform.db, platform.db.members[0], 'money', 100, '退回押金')
  await open(route)
  expect(page.text()).toContain('请先登录')
  await page.tap('登录')
  await signInWithPassword()
  expect(page.path).toBe(route)
  expect(page.text()).not.toContain('请先登录')
  expect(page.text()).toContain(row())
})

test('a response without the member signs nobody in', async () => {
  // The response carries a token but no member, so a check on the token alone would wrongly count
  // as signed in.
  respondWith('/site/login', { access_token: 'token' })
  await open('/pages/public/logintype')
  await signInWithPassword()
  expect([page.path, $mStore.hasLogin]).toEqual(['/pages/public/logintype', false])
})

// Three rounds share one pattern: send a sign-in, leave, do something else, then release the
// response. The first continues on another page, the second has a new form open, and the third has
// already signed in member 2.
test('a late sign-in moves nobody, gives way to a newer one, and ends a form opened since', async () => {
  // Each held request replaces this with its own resolve function, so calling it releases the
  // latest one.
  let answer = () => {}
  /** Signs in as a member, but goes back before the response. */
  async function giveUp(mobile: string) {
    // Taken from the platform directly, so that a released request gets a genuine sign-in
    // response.
    const { fetch } = platform
    faults.set('/site/login', async () => {
      await new Promise<void>((resolve) => (answer = resolve))
      return fetch(
        new Request(`http://localhost/api${loginByPass}`, {
          method: 'POST',
          headers: { 'content-type': 'application/json' },
          body: JSON.stringify({ mobile, password: samplePassword }),
        }),
      )
    })
    await page.type('手机号码', mobile)
    await page.type('密码', samplePassword)
    page.all('button[type=submit]')[0].click()
    // Going back before the request is under way would leave nothing to answer late, so the test
    // waits until one is pending.
    await vi.waitFor(() => expect(pending()).toBeGreaterThan(0))
    useStack().pressBack()
    // Removes the delay for requests still to come; the one already waiting inside the handler
    // stays held until answer is called.
    faults.clear()
  }
  await sentToSignIn()
  await giveUp(MEMBER)
  // The order page first refuses the visitor in place. After the late response the path is
  // unchanged, but the page has loaded the member's orders.
  useStack().push('/pages/order/order')
  await vi.waitFor(() => expect(page.text()).toContain('请先登录'))
  answer()
  await settled()
  expect([page.path, $mStore.userInfo.id]).toEqual(['/pages/order/order', 1])
  expect(page.text()).toContain('订单号')

  await sentToSignIn()
  await giveUp(MEMBER)
  // Opens a second form after the first was given up. The late response signs the member in and
  // must close this form too, which leads back to the page below.
  $mHelper.backToLogin()
  answer()
  await settled()
  expect([page.path, $mStore.userInfo.id]).toEqual([LEFT, 1])

  await sentToSignIn()
  await giveUp(MEMBER)
  const late = answer
  $mHelper.backToLogin()
  // Waits until exactly one number field is in the document, so that the typing cannot end up in
  // the form that was just left.
  await vi.waitFor(() => expect(page.all('[placeholder*="手机号码"]')).toHaveLength(1))
  await page.type('手机号码', '13800000002')
  await page.type('密码', samplePassword)
  page.all('button[type=submit]')[0].click()
  await vi.waitFor(() => expect($mStore.userInfo.id).toBe(2))
  // Member 1's response arrives after member 2 has signed in; the id must stay 2, although the
  // late response itself is a success.
  late()
  await settled()
  expect($mStore.userInfo.id).toBe(2)
})

test('consent comes first, and once it is given the refused sign-in goes on', async () => {
  // With this setting at '0' the form starts without consent, so both registering and signing in
  // are refused at first.
  changeSetting(platform.db, 'app_agreement_default_select', '0')
  await open('/pages/public/logintype')
  await page.tap('注册')
  expect(page.path).toBe('/pages/public/logintype')
  await signInWithPassword()
  expect([page.toast(), $mStore.hasLogin]).toEqual(['请先阅读协议并同意协议', false])
  await page.tap('《隐私协议》')
  expect(page.path).toBe('/pages/set/about/detail')
  await page.back()
  // Consent alone completes the sign-in, with no second tap on the button. The form was opened
  // directly, so there is no page to go back to and the member lands on the profile.
  await page.tap('同意')
  expect([page.path, $mStore.hasLogin]).toEqual(['/pages/profile/profile', true])
})

test('an earlier consent, once withdrawn, does not come back with an agreement that is read', async () => {
  // This stored flag makes the form open with its consent mark already pressed, as the next check
  // confirms.
  storage.set('notFirstTimeLogin', true)
  await open('/pages/public/logintype')
  // Looks the mark up at each use, so that a check does not rely on an element from before the
  // page changed.
  const mark = () => page.all('[aria-pressed]')[0]
  expect(mark().getAttribute('aria-pressed')).toBe('true')
  await page.tap(mark())
  await page.tap('暂不使用')
  await page.tap(mark())
  await page.tap('《用户协议》')
  await page.back()
  // The first step back leaves the agreement; after the second the sign-in form must still be
  // there, because the next step types into it.
  await page.back()
  await signInWithPassword()
  expect([page.toast(), $mStore.hasLogin]).toEqual(['请先阅读协议并同意协议', false])
  await page.tap('同意')
  expect($mStore.hasLogin).toBe(true)
})

describe('registration', () => {
  const fill = async (mobile: string) => {
    await page.type('手机号码', mobile)
    await page.tap('获取验证码')
    // The code exists only once it has been requested, so reading it from the database must follow
    // the tap above.
    await page.type('验证码', lastCode(platform.db, mobile) ?? '')
    await page.type('请输入密码', 'secret1')
    await page.type('确认密码', 'secret1')
  }

  test('a new member signs in next, with the number filled in, and the promoter is known', async () => {
    await sentToSignIn()
    await page.tap('注册')
    const promoter = platform.db.members[6]
    await page.type('邀请码', promoter.promo_code)
    await fill('13900000000')
    await page.tap(page.all('button[type=submit]')[0])
    expect(page.toast()).toBe('请勾选同意注册协议，即可注册哦')
    await page.tap('同意')
    await page.tap(page.all('button[type=submit]')[0])
    expect(platform.db.members.at(-1)).toMatchObject({
      mobile: '13900000000',
      inviter_id: promoter.id,
    })

    expect(page.path).toBe('/pages/public/logintype')
    // Only the password is typed, since the number has been carried over from the registration.
    await page.type('密码', 'secret1')
    await page.tap('登录')
    // The page that sent the visitor to sign in is still the target after the detour through
    // registration, query included.
    expect([page.path, page.query?.id]).toEqual([LEFT, '2'])
  })

  test('that is answered after the visitor has left leads nowhere', async () => {
    await sentToSignIn()
    await page.tap('注册')
    await fill('13900000000')
    await page.tap('同意')
    // Starts as an empty function and is replaced by resolve when the registration request
    // arrives.
    let answer = (_: Response) => {}
    faults.set(registerByPass, () => new Promise((resolve) => (answer = resolve)))
    // Not awaited yet, because the response is released further down; awaiting it here would risk
    // waiting for that very response.
    const sending = page.tap(page.all('button[type=submit]')[0])
    await vi.waitFor(() => expect(pending()).toBeGreaterThan(0))
    useStack().pressBack()
    answer(Response.json({ code: 200, data: null }))
    await sending
    // One step must be enough to reach the first page. Had the late success opened another sign-in
    // form, this step would end on that form instead.
    await page.back()
    expect(page.path).toBe(LEFT)
  })

  test('an invitation to the dating channel sends a known number on to sign in', async () => {
    const { promo_code, nickname } = platform.db.members[4]
    await open(`/pages/public/registering?promo_code=${promo_code}&direct=auto`)
    expect(page.text()).toContain(nickname)
    await page.type('手机号码', MEMBER)
    // Asking for a code with a number that already has an account leads to the sign-in form, which
    // keeps the number and carries mode=dating.
    await page.tap('获取验证码')
    expect([page.path, page.query?.mode]).toEqual(['/pages/public/logintype', 'dating'])
    await page.type('密码', samplePassword)
    await page.tap('登录')
    await page.tap('同意')
    expect(page.path).toBe('/pages/bedate/index')
  })
})

test.each([
  ['/pages/public/logintype', 'close_login', '登录', '暂未开放登录，敬请期待～'],
  ['/pages/public/register', 'close_register', '注册', '暂未开放注册，敬请期待～'],
])('%s says that it is closed and keeps what was typed', async (route, setting, button, text) => {
  changeSetting(platform.db, setting, '1')
  await open(route)
  await page.type('手机号码', MEMBER)
  await page.tap(button)
  expect(page.toast()).toBe(text)
  // The cast is needed to read value, which a plain Element does not have; the first input is the
  // number field.
  expect((page.all('input')[0] as HTMLInputElement).value).toBe(MEMBER)
})

test('a forgotten password is replaced with the code that goes to the number', async () => {
  await open('/pages/public/password')
  await page.type('手机号码', MEMBER)
  await page.tap('获取验证码')
  await page.type('验证码', lastCode(platform.db, MEMBER) ?? '')
  await page.type('请输入密码', 'another1')
  await page.type('确认密码', 'another1')
  await page.tap('找回密码')
  expect(page.path).toBe('/pages/public/logintype')
  // Signing in with the new password is the proof that it was stored, and the number is again
  // already filled in.
  await page.type('密码', 'another1')
  await page.tap('登录')
  expect($mStore.userInfo.nickname).toBe('晓雨')
})

describe('an outside account', () => {
  afterEach(() => vi.restoreAllMocks())

  /** Taps the WeChat button and gives consent as `account` in the window that opens. */
  async function agree(account: string) {
    // Reports a window that stays open without opening one; the address the page wanted to show is
    // read from the recorded call.
    const consent = vi.spyOn(window, 'open').mockReturnValue({ closed: false } as Window)
    await page.tap(page.all('[aria-label=微信登录]')[0])
    const address = new URL(String(consent.mock.calls[0][0]))
    const state = address.searchParams.get('state') ?? ''
    const request = new Request(address, {
      method: 'POST',
      body: new URLSearchParams({ account, state }),
    })
    // Cuts the JSON argument out of the script in the consent page: from postMessage({"a":1},
    // location.origin) it takes {"a":1}. Without a match the data becomes an empty object.
    const answer = /postMessage\((.*), location/.exec(await (await platform.fetch(request)).text())
    const data = JSON.parse(answer?.[1] ?? '{}')
    const say = (origin: string, data: object) =>
      dispatchEvent(new MessageEvent('message', { origin, data }))
    // Two messages that must be ignored come first: one with the right data from a foreign origin,
    // and one from the right origin whose state is overwritten after the spread.
    say('https://elsewhere.example', data)
    say(location.origin, { ...data, state: 'guessed' })
    await settled()
    expect([page.path, $mStore.hasLogin]).toEqual(['/pages/public/logintype', false])
    say(location.origin, data)
    await settled()
    vi.restoreAllMocks()
  }
  // Yields undefined while no binding exists, which is how a test tells that an account is still
  // unbound.
  const owner = (account: string) =>
    platform.db.bindings.find((each) => each.oauth_client_user_id === account)?.member_id

  test('signs in the member who has bound it', async () => {
    await sentToSignIn()
    await agree('wx-1002')
    expect([$mStore.userInfo.id, page.path]).toEqual([2, LEFT])
  })

  test('that nobody has bound is bound by the visit opened for it, never by a later one', async () => {
    await sentToSignIn()
    await agree('wx-1001')
    await page.tap('确定')
    expect(page.path).toBe('/pages/public/login')
    // Leaving the page opened for the binding gives the binding up, so the sign-in that follows
    // signs in member 1 and binds nothing.
    await page.back()
    await signInWithPassword()
    expect([$mStore.userInfo.id, owner('wx-1001')]).toEqual([1, undefined])

    // This also ends the session from the first round, since agree expects nobody to be signed in
    // before the real message.
    await sentToSignIn()
    await agree('wx-1001')
    await page.tap('确定')
    await signInWithPassword()
    expect([page.path, owner('wx-1001')]).toEqual([LEFT, 1])
  })

  test('is not taken from a link that brings a code nobody here asked for', async () => {
    const request = new Request('http://localhost/api/local/consent', {
      method: 'POST',
      body: new URLSearchParams({ account: 'wx-1002', state: 's', redirect: '/back' }),
    })
    const answer = await platform.fetch(request)
    // Takes the part after the question mark, so /back?code=7&state=s yields '7'; without a
    // location header the code is null.
    const code = new URLSearchParams(answer.headers.get('location')?.split('?')[1]).get('code')
    await open(`/pages/public/logintype?code=${code}&state=s`)
    expect($mStore.hasLogin).toBe(false)
    // The same code and state now work, which shows that the stored state decides and that the
    // first visit did not use up the code.
    storage.set('consentState', 's')
    await open(`/pages/public/logintype?code=${code}&state=s`)
    expect($mStore.userInfo.id).toBe(2)
  })
})
