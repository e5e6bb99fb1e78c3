/*
 * Checks what happens when things end or arrive at an awkward time: a sign-in that ends in one tab
 * while another goes on, answers that come late, settings that fail, and panes that leave the
 * view. Most tests hold an answer back with a promise from `faults` and release it by hand, which
 * fixes the order of events without waiting for real time. The results are read from `$mStore`,
 * from `storage`, which other tabs share, or from the text of the page.
 */
import { expect, test, vi } from 'vitest'
import { createApp, defineComponent, h, KeepAlive, nextTick, ref } from 'vue'
import { onReachBottom, onShow, PAGE, storage, useStack } from '@/kit'
import type { OpenPage } from '@/kit/stack'
import { $http, $mRouter, $mStore } from '@/utils'
import { initConfigList } from '@/utils/settings'
import { add, now } from '../platform/core'
import { open, page, settled, shows, turn } from './app'
import { inDays } from './days'
import { faults, platform } from './setup'

const HELP = '/pages/set/helper/index'

test("a sign-in that ends takes the member's things with it, but never a newer member's", () => {
  $mStore.login({ access_token: 'old', member: { id: 1 } })
  storage.set('money', '88.00')
  $mStore.logout()
  expect(storage.get('money')).toBeUndefined()

  $mStore.login({ access_token: 'old', member: { id: 1 } })
  // written by another tab
  const newer = { accessToken: 'new', userInfo: { id: 2 }, cartNum: 3 }
  // Writes past `$mStore`, whose memory still holds member 1. This tab now differs from the
  // storage, just as when another tab has signed in.
  for (const [key, value] of Object.entries(newer)) storage.set(key, value)
  // Neither this update nor the logout may touch the storage, because what lies there now belongs
  // to the newer sign-in. Only this tab's own state ends.
  $mStore.setUserInfo({ id: 1 })
  $mStore.logout()
  expect($mStore.hasLogin).toBe(false)
  for (const [key, value] of Object.entries(newer)) expect(storage.get(key)).toEqual(value)

  $mStore.login({ access_token: 'newest', member: { id: 2 } })
  // The same member signs in again and keeps the cart count. The sign-in of member 1 below is a
  // change of member, and the count goes.
  expect(storage.get('cartNum')).toBe(3)
  $mStore.login({ access_token: 'newest', member: { id: 1 } })
  expect(storage.get('cartNum')).toBeUndefined()
})

test('a late refusal of an old token does not end the newer sign-in', async () => {
  // Does nothing until the fault handler has run and put the real resolver here. The request must
  // therefore have reached the handler before `refuse()` is called, or `late` would never settle.
  let refuse = () => {}
  faults.set('late', () => {
    const refusal = Response.json({ code: 401, message: '' })
    return new Promise((resolve) => (refuse = () => resolve(refusal)))
  })
  $mStore.login({ access_token: 'old', member: { id: 1 } })
  const late = $http.quiet.get('/late')
  // The token changes while the first request is under way. Its 401 speaks of the old token and
  // must not sign out the new one.
  $mStore.login({ access_token: 'new', member: { id: 1 } })
  refuse()
  await expect(late).rejects.toThrow()
  expect($mStore.accessToken).toBe('new')
})

test('a page in view shows nothing of a member whose sign-in ends under it', async () => {
  await open('/pages/order/order', { as: '13800000001' })
  await shows('立即支付')
  $mStore.logout()
  await settled()
  await shows('请先登录')
  expect(page.text()).not.toContain('立即支付')
})

// The id '1' is a text and the signed-in member's id a number, yet both mean the same member, so
// nothing is reloaded.
test.each([
  ['the same member', { id: '1' }, 0],
  ['another one', { id: 2 }, 1],
  ['nobody', undefined, 1],
])(
  'after %s has signed in in another tab (%o), the app starts anew %i times',
  async (_, now, times) => {
    await open('/pages/order/order', { as: '13800000001' })
    // Replaces the real reload, which would end the test, and counts the calls.
    const reload = vi.spyOn(location, 'reload').mockReturnValue()
    await turn('hidden')
    // The storage changes while the page is hidden, so the app can notice it only when it comes
    // into view again.
    storage.set('userInfo', now)
    await turn('visible')
    expect(reload).toHaveBeenCalledTimes(times)
    reload.mockRestore()
    document.documentElement.hidden = false
  },
)

test('one retry brings a record and the list that failed beside it', async () => {
  // The 77 points are a number to look for: they appear only if the list was loaded again as well
  // as the record.
  const sign = { member_id: 1, sign_date: inDays(0), integral: 77, created_at: now() }
  add(platform.db.signs, sign)
  faults.set('/', () => Promise.reject('offline'))
  await open('/pages/marketing/activity/sign-in', { as: '13800000001' })
  faults.clear()
  // Taps only the first of the retry buttons. That one tap must also repeat the request that
  // another part of the page has lost.
  await page.tap(page.all('button').filter((each) => each.textContent?.includes('重新加载'))[0])
  await shows('获得：77积分')
})

test('settings that come late do not overwrite newer ones', async () => {
  await open(HELP)
  let answerLate = () => {}
  faults.set('app_name', () => {
    // The fault removes itself on its first use, so the first request hangs and the second one is
    // answered by the platform.
    faults.clear()
    return new Promise((resolve) => {
      answerLate = () => resolve(Response.json({ code: 200, data: { app_name: '旧名' } }))
    })
  })
  const first = initConfigList()
  await initConfigList()
  answerLate()
  // The old answer has been processed completely after this line. Checking the name earlier would
  // miss a late overwrite.
  await first
  expect($mStore.globalConfig.appName).toBe('Pomari')
})

test('a page that waits for the settings opens without them, and adapts when they come', async () => {
  await open(HELP)
  let answerLate = () => {}
  faults.set('app_name', () => {
    return new Promise((resolve) => {
      const data = { style_login_type: 'one' }
      answerLate = () => resolve(Response.json({ code: 200, data }))
    })
  })
  // Is not awaited, because its answer is released only further down and the test would wait for
  // itself.
  initConfigList()
  $mRouter.push({ route: '/pages/public/password' })
  await shows('找回密码')
  expect(page.text()).not.toContain('GET BACK')
  answerLate()
  await shows('GET BACK')
})

test('settings that failed with an expired token are requested again', async () => {
  await open(HELP, { as: '13800000001' })
  // The name changes after the page has opened, so only a request that succeeds after the 401 can
  // bring it.
  platform.db.settings.app_name = '囍事'
  faults.set('app_name', async () => {
    // Lets the repeated request through to the platform. With the fault in place, each attempt
    // would meet the same 401.
    faults.clear()
    return Response.json({ code: 401, message: '登录已过期' })
  })
  await initConfigList()
  expect($mStore.globalConfig.appName).toBe('囍事')
})

test('a pane hears its page only while it is the one in view', async () => {
  await open(HELP)
  const page = useStack().current.value as OpenPage
  const heard: string[] = []
  const panes = ['a', 'b'].map((name) =>
    defineComponent(() => {
      onShow(() => heard.push(`${name} shown`))
      onReachBottom(() => heard.push(`${name} bottom`))
      return () => h('p')
    }),
  )
  const at = ref(0)
  // `KeepAlive` does not unmount the pane that is switched away, so its handlers would still hear
  // the page unless they were paused. `provide` hands the open page to the panes.
  const app = createApp(() => h(KeepAlive, () => h(panes[at.value]))).provide(PAGE, page)
  app.mount(document.createElement('div'))
  for (const next of [1, 0]) {
    at.value = next
    // The switch is rendered in the next tick. Without this wait, `reachBottom` would still go to
    // the pane before.
    await nextTick()
    page.emit('reachBottom')
  }
  app.unmount()
  // Pane a is shown on mounting. The loop then shows b and a in turn, and each hears only the one
  // `reachBottom` that comes while it is in view.
  expect(heard).toEqual(['a shown', 'b shown', 'b bottom', 'a shown', 'a bottom'])
})
