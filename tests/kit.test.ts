/*
 * Tests the parts that carry the app's navigation and memory: routes as text, the page stack, and
 * the storage on the device. The stack tests run on a fake browser history, where `press` plays
 * the user's back and forward buttons and `stack.push` or `stack.back` plays the app. They compare
 * the stack's current page with the address in the history, since both must agree after each move.
 * Comparing with `toBe` shows that a page is the same open one and not a new copy.
 */
import { describe, expect, test, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { readRoute, storage, withQuery } from '@/kit'
import type { AddressBar, Mark } from '@/kit/history'
import { createStack } from '@/kit/stack'
import { registry } from '@/pages'

describe('routes', () => {
  // Writes a query into a route and reads it back. Characters such as &, = and % have a meaning in
  // a route, so they survive only if both directions agree on the encoding.
  test.each([
    ['special characters', { keyword: '100% & #1 "中"+=?' }],
    ['records', { data: JSON.stringify([{ name: 'a&b=c', list: ['}'] }]), mode: 'quick' }],
  ])('bring back %s', (_, query) => {
    expect(readRoute(withQuery('/pages/order/detail', query)).query).toEqual(query)
  })

  // The raw JSON holds an & and, inside a quoted text, the characters }] before its real end.
  // Cutting at the first & or the first }] would therefore break it. `50%` is no valid escape, and
  // `decodeURIComponent` would throw on it.
  test('read the raw JSON of older links, and texts that only look encoded', () => {
    const data = '[{"name":"A&B","note":"say \\"}]\\" = 5"}]'
    expect(readRoute(`pages/a/b?data=${data}&mode=quick&sale=50%`)).toEqual({
      path: '/pages/a/b',
      query: { data, mode: 'quick', sale: '50%' },
    })
  })
})

/** A fake browser history, so that a test can use the back and forward buttons. */
function fakeAddress() {
  // Entry 0 lies before the first page and is marked with depth -1. The app starts on entry 1,
  // which has no mark yet.
  const entries: { route: string; mark: Mark | null }[] = [
    { route: '/', mark: { key: '', depth: -1 } },
    { route: '/', mark: null },
  ]
  let at = 1
  let isLeft = false
  let moved: (route: string, mark: Mark | null) => void = () => {}
  const address: AddressBar = {
    get start() {
      return entries[at]
    },
    push: (route, mark) => {
      // Moves one entry ahead and drops everything from there on, as a browser discards its
      // forward entries when a new page is visited.
      entries.splice(++at, Infinity, { route, mark })
    },
    replace: (route, mark) => {
      entries[at] = { route, mark }
    },
    // Goes back without calling the handler, unlike `press`. When a route and a mark are given,
    // they overwrite the entry it lands on.
    back: (steps, route, mark) => {
      at -= steps
      if (route && mark) entries[at] = { route, mark }
    },
    leave: () => press(-1),
    forward: (steps) => {
      at += steps
    },
    onMove: (handler) => {
      moved = handler
    },
  }
  // A step from entry 1 to entry 0 is still reported to the stack, which may return to entry 1 or
  // leave. `leave` presses once more, and 0 - 1 = -1 counts as having left the app.
  const press = (steps: number) => {
    isLeft = at + steps < 0
    if (isLeft) return
    at += steps
    moved(entries[at].route, entries[at].mark)
  }
  return {
    address,
    press,
    route: () => entries[at].route,
    isFirst: () => at === 1,
    isLeft: () => isLeft,
  }
}

describe('the page stack', () => {
  const empty = defineComponent({ render: () => h('p') })
  // Passing a browser that was used before imitates a reload: the history is kept, but the new
  // stack knows none of the old pages.
  const start = (browser = fakeAddress()) => {
    const stack = createStack({
      registry,
      load: async () => empty,
      address: browser.address,
    })
    stack.start()
    const path = () => stack.current.value?.route
    return { stack, browser, path }
  }
  const detail = (id: number) => `/pages/order/detail?id=${id}`

  test('keeps the pages below and follows the browser', () => {
    const { stack, browser, path } = start()
    stack.push(detail(1))
    const first = stack.current.value
    stack.push(detail(2))
    browser.press(-1)
    expect(stack.current.value).toBe(first)
    browser.press(1)
    expect(path()).toBe(detail(2))
    stack.push('/pages/notify/notify')
    expect(path()).toBe('/pages/notify/notify')
    expect(browser.route()).toBe('/pages/notify/notify')
    // A push of this route leaves nothing to go back to, which `back` reports with false, although
    // two detail pages were visited before.
    expect(stack.back()).toBe(false)
  })

  test('the back button closes what lies open before the page, and a page may refuse it', () => {
    const { stack, browser, path } = start()
    stack.push(detail(1))
    const page = stack.current.value
    const open = ref(true)
    // The layer removes itself when it is closed. If it stayed in `layers`, the next press would
    // meet it again and never reach the page.
    page?.layers.push(() => {
      open.value = false
      page.layers.pop()
    })
    const refuses = vi.fn(() => true)
    const stop = page?.on('backPress', refuses)
    browser.press(-1)
    // The first press only closes the layer. The browser has already gone back by then, so the
    // stack must restore the address, too.
    expect([open.value, path(), browser.route()]).toEqual([false, detail(1), detail(1)])
    browser.press(-1)
    // One call after two presses: the page is not asked while a layer is still open to be closed.
    expect([refuses.mock.calls.length, path()]).toEqual([1, detail(1)])
    stop?.()
    browser.press(-1)
    expect(path()).toBe('/pages/index/index')
    const stay = stack.current.value?.on('backPress', refuses)
    browser.press(-1)
    // Refusing on the home page brings the history from entry 0 back to entry 1, so the app is
    // neither left nor moved.
    expect([browser.isLeft(), browser.isFirst()]).toEqual([false, true])
    stay?.()
    browser.press(-1)
    expect(browser.isLeft()).toBe(true)
  })

  test('a detour ends on the page that it left, or puts the page it leads to in its place', () => {
    const { stack, browser, path } = start()
    const isDetour = (path: string) => path.startsWith('/pages/public/')
    const detour = () => {
      stack.push('/pages/public/logintype')
      stack.push('/pages/public/register')
    }
    stack.push(detail(1))
    const left = stack.current.value
    detour()
    // The detour leads back to the page it started from, so that page is shown again as the same
    // object, with whatever state it has.
    stack.endDetour(detail(1), isDetour)
    expect(stack.current.value).toBe(left)
    expect(browser.route()).toBe(detail(1))
    detour()
    // The target is another page this time and takes the place of both detour pages. One step back
    // therefore reaches the page that was left, not the sign-in.
    stack.endDetour(detail(2), isDetour)
    expect([path(), browser.route()]).toEqual([detail(2), detail(2)])
    browser.press(-1)
    expect(stack.current.value).toBe(left)
    detour()
    stack.endDetour('/pages/notify/notify', isDetour)
    expect([path(), browser.route()]).toEqual(['/pages/notify/notify', '/pages/notify/notify'])
  })

  test('after a reload the way back leads through the browser, and home is its first page', () => {
    const { stack, browser } = start()
    for (const id of [1, 2, 3]) stack.push(detail(id))
    const { stack: reloaded, path } = start(browser)
    // This handler would refuse the browser's button, but the app's own `back` must still reach
    // detail 2.
    reloaded.current.value?.on('backPress', () => true)
    expect([reloaded.back(), path()]).toEqual([true, detail(2)])
    reloaded.push('/pages/index/index')
    // Three details were visited, yet home goes back to entry 1 of the history instead of being
    // added behind them.
    expect(browser.isFirst()).toBe(true)
    expect([reloaded.back(), path()]).toEqual([false, '/pages/index/index'])
  })

  test('a jump in the history finds the pages that are still open', () => {
    const { stack, browser, path } = start()
    const home = stack.current.value
    for (const id of [1, 2]) stack.push(detail(id))
    browser.press(-2)
    browser.press(2)
    // The jump forward opens detail 2 again without detail 1, so no page is known directly below
    // it. Home is still open, and the next jump finds the same object.
    expect([path(), stack.below.value]).toEqual([detail(2), null])
    browser.press(-2)
    expect(stack.current.value).toBe(home)
  })

  test('a double tap opens one page; an unregistered route none', () => {
    const { stack } = start()
    stack.push(detail(1))
    stack.push(detail(1))
    expect(stack.push('/pages/nowhere')).toBe(false)
    // Home and one detail make two. Neither the repeated push nor the unknown route adds a page.
    expect(stack.all.value).toHaveLength(2)
  })
})

test('a value that finds no room on the device lives as long as the app, and leaves no old one', () => {
  const disk = new Map([['pomari:area', '"Nanjing"']])
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => disk.get(key) ?? null,
    removeItem: (key: string) => disk.delete(key),
    // Every write fails as if the device were full. The new value must then live in memory and the
    // old one must go from the disk, or the next start would read Nanjing again.
    setItem() {
      throw new DOMException('', 'QuotaExceededError')
    },
  })
  storage.set('area', 'Suzhou')
  expect([storage.get('area'), disk.size]).toEqual(['Suzhou', 0])
  vi.unstubAllGlobals()
})
