/*
 * Tests accounts by sending requests straight to the platform, with no page in between. The paths
 * come from the client's own API modules, so both ends are checked against the same addresses.
 * Most tests sign in one or two members by password, pass the access token along and compare the
 * answer's code or message. Where codes or tokens run out, the clock is moved instead of waiting.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { lastCode, revokeSessions } from '../../platform/areas/members/backstage'
import { samplePassword } from '../../platform/areas/members/samples'
import * as common from '../../src/api/common'
import * as member from '../../src/api/member'
import * as site from '../../src/api/signIn'
import { platform } from '../setup'
import { askWith } from './ask'

/**
 * An empty token means that the request is made by a visitor.
 */
const get = (path: string, token = '') => askWith(token, 'GET', path)
const post = (path: string, body: object, token = '') => askWith(token, 'POST', path, body)

/**
 * The id becomes the last digit of the mobile number, so it must be a single digit that belongs to
 * a sample member.
 */
async function signIn(id: number): Promise<string> {
  const mobile = `1380000000${id}`
  const { data } = await post(site.loginByPass, { mobile, password: samplePassword })
  return data.access_token
}

// Runs after failed tests too, so a shifted clock does not leak into the next one.
afterEach(() => vi.useRealTimers())

test.each([
  ['revoked', () => revokeSessions(platform.db, 1)],
  ['expired', () => vi.setSystemTime(Date.now() + 31 * 86400_000)],
])('a %s token opens nothing of its member, yet what is open to all', async (_, end) => {
  // Only Date is faked. Real timers keep running, so awaited requests still finish.
  vi.useFakeTimers({ toFake: ['Date'] })
  const token = await signIn(1)
  expect((await get(member.memberInfo, token)).data.nickname).toBe('晓雨')
  end()
  expect((await get(member.memberInfo, token)).code).toBe(401)
  // Checking a dead token is not an error: the answer succeeds with an empty token.
  expect((await post(site.verifyAccessToken, { token }, token)).data.token).toBe('')
  expect((await get(`${common.configList}?field=app_name`, token)).data.app_name).toBe('Pomari')
})

test('a new member registers with the code that was sent, once and in time', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const mobile = '13900000000'
  const form = { mobile, password: 'secret1', password_repetition: 'secret1', promo_code: 'x' }
  const send = () => post(site.smsCode, { mobile, usage: 'register' })
  // The default is evaluated at each call, so register() uses the latest code, also after a new
  // one was sent.
  const register = (code = lastCode(platform.db, mobile)) =>
    post(site.registerByPass, { ...form, code })

  // The code must not appear in the answer to the request that sends it.
  expect(JSON.stringify(await send())).not.toContain(lastCode(platform.db, mobile))
  expect((await register('wrong')).message).toBe('验证码不正确')
  // 301 seconds later even the right code is refused, and a new one has to be sent.
  vi.setSystemTime(Date.now() + 301_000)
  expect((await register()).message).toBe('验证码已过期，请重新获取')
  await send()
  expect((await register()).code).toBe(200)
  expect((await send()).message).toBe('该手机号码已注册')

  const record = await post(site.loginByPass, { mobile, password: 'secret1' })
  expect(JSON.stringify(record)).not.toContain('password')
  expect((await post(site.loginByPass, { mobile, password: 'secret2' })).code).toBe(400)
  // a code works only for its own purpose and only once
  expect((await post(site.loginBySmsCode, { mobile, code: '' })).message).toBe('请先获取验证码')
})

test('an outside account signs in only the member who bound it', async () => {
  // Posts the consent form and reads the code out of the returned page. A code can be exchanged
  // once, so each sign-in needs a new consent.
  const consent = async () => {
    const page = await platform.fetch(
      new Request('http://localhost/api/local/consent', {
        method: 'POST',
        headers: { 'content-type': 'application/x-www-form-urlencoded' },
        body: 'account=wx-1001&state=s',
      }),
    )
    return /"code":"([^"]+)"/.exec(await page.text())?.[1]
  }
  const enter = async (code?: string) =>
    post(`${site.thirdPartyWechatOpenPlatform}?code=${code}`, {})

  const code = await consent()
  const { login, user_info } = (await enter(code)).data
  expect(login).toBe(false)
  expect((await enter(code)).message).toBe('授权已失效，请重新授权')

  const [first, second] = [await signIn(1), await signIn(3)]
  // The same account data without its ticket. Binding is refused without it, since the other
  // fields alone do not prove consent.
  const { ticket: _, ...forged } = user_info
  expect((await post(site.authLogin, forged, second)).code).toBe(400)
  expect((await post(site.authLogin, user_info, first)).code).toBe(200)
  // The account is bound to member 1 by now, so the same data cannot bind it to another.
  expect((await post(site.authLogin, user_info, second)).code).toBe(400)

  const again = (await enter(await consent())).data
  expect(again).toMatchObject({ login: true, user_info: { member: { id: 1 } } })
})

test('what belongs to one member is closed to the next', async () => {
  const [owner, stranger] = [await signIn(1), await signIn(3)]
  await post(member.opinionCreate, { type: '2', content: '日历打不开', covers: '["a"]' }, owner)
  const [opinion] = (await get(member.opinionList, owner)).data
  expect(opinion).toMatchObject({ content: '日历打不开', covers: ['a'] })

  const [notice] = (await get(member.notifyIndex, owner)).data
  const refused = await Promise.all([
    get(`${member.opinionDetail}?id=${opinion.id}`, stranger),
    get(`${member.invoiceDetail}?id=1`, stranger),
    get(`${member.notifyRead}?notify_id=${notice.notify_id}`, stranger),
    askWith(stranger, 'PUT', `${member.memberUpdate}?id=1`, { nickname: '别人' }),
    askWith(stranger, 'DELETE', `${member.invoiceDel}?id=1`, {}),
  ])
  // A foreign record answers 404, as if it did not exist; changing another member's profile gives
  // 403.
  expect(refused.map((answer) => answer.code)).toEqual([404, 404, 404, 403, 404])
})

test('a code can not be guessed, not even by asking for new ones', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const mobile = '13800000001'
  // Requests a new code before every try. Without an argument it enters the code stored last,
  // which is the right one.
  const enter = async (code?: string) => {
    await post(site.smsCode, { mobile, usage: 'login' })
    return (await post(site.loginBySmsCode, { mobile, code: code ?? lastCode(platform.db) })).code
  }
  for (let tries = 0; tries < 5; tries++) await enter('wrong')
  // After five wrong tries even the right code fails, so a new code does not reset the count. It
  // works again 301 seconds later.
  expect(await enter()).toBe(400)
  vi.setSystemTime(Date.now() + 301_000)
  expect(await enter()).toBe(200)
})

// Just the first redirect is followed, with the state added. URL parsing drops a tab and resolves
// a dot segment, so the others could all come to start with two slashes, which name a host and not
// a path. They get a plain page with status 200.
test.each([
  ['/pages/a?b=1', '/pages/a?b=1&state=s'],
  ['//elsewhere.example', null],
  ['/.//elsewhere.example', null],
  ['/\t/elsewhere.example', null],
  ['//', null],
])('the consent page returns to this site only: %j', async (redirect, location) => {
  const body = new URLSearchParams({ redirect, state: 's' })
  const answer = await platform.fetch(
    new Request('http://localhost/api/local/consent', { method: 'POST', body }),
  )
  expect([answer.status, answer.headers.get('location')]).toEqual([location ? 302 : 200, location])
})

// The last column is the number of bytes that may be read before the refusal: a visitor is turned
// away sooner than a member.
test.each([
  ['a visitor', 401, 1e6],
  ['a member', 413, 12e6],
])('an endless upload of %s is not read to its end', async (_, code, most) => {
  let sent = 0
  const body = new ReadableStream({
    // Called when the reader wants more, so sent tells how far the upload was read. Closing at
    // twice the limit lets the test end even if everything is read.
    pull(stream) {
      sent += 1e5
      if (sent > 2 * most) stream.close()
      else stream.enqueue(new Uint8Array(1e5))
    },
  })
  const headers = {
    'content-type': 'multipart/form-data',
    'x-api-key': code === 401 ? '' : await signIn(1),
  }
  // Fetch requires duplex 'half' for a request whose body is a stream.
  const init = { method: 'POST', headers, body, duplex: 'half' }
  const answer = await platform.fetch(
    new Request(`http://localhost/api${member.uploadImage}`, init),
  )
  expect(answer.status).toBe(code)
  expect(sent).toBeLessThan(most)
})
