/*
 * Checks in WebKit what rests on the browser's own history, page cache and script loading. Each
 * test opens a browser of its own and reads the page through evaluate, mostly in a poll, because a
 * tap or a step back can return before the app has caught up.
 */
import { once } from 'node:events'
import { createServer, request } from 'node:http'
import type { AddressInfo } from 'node:net'
import { describe, expect, inject, onTestFinished, test, vi } from 'vitest'
import { visitInWebKit } from './webkit'

describe.runIf(inject('hasWebKit'))('in the engine of iPhones', () => {
  test('back closes the open popup on the first page of a tab, and then leaves the app', async () => {
    const page = await visitInWebKit('/pages/product/product?id=1')
    const state = () =>
      page.evaluate(() => {
        // A picker that is missing and one that is hidden, with a height of 0, both count as
        // closed.
        const picker = document.querySelector<HTMLElement>('[data-part="picker"]')
        return `${location.pathname} ${picker?.offsetHeight ? 'open' : 'closed'}`
      })
    // The second round shows that the popup still works after back has closed it. The last step
    // back then shows that neither round left an extra entry in the history.
    for (const _ of ['first', 'again']) {
      await page.tap('立即购买')
      await expect.poll(state).toBe('/pages/product/product open')
      await page.back()
      await expect.poll(state).toBe('/pages/product/product closed')
    }
    await page.back()
    await expect.poll(() => page.evaluate(() => location.href)).toBe('about:blank')
  })

  test('a long product list keeps its place while a product is open', async () => {
    const page = await visitInWebKit('/pages/product/list')
    // Scrolls to the end and counts in one go, so each poll also prompts the list to load further
    // products.
    const loadMore = () =>
      page.evaluate(() => {
        const list = document.querySelector('.page-scroller')
        list?.scrollTo(0, list.scrollHeight)
        return document.querySelectorAll('.product-card h3').length
      })
    await expect.poll(loadMore, { timeout: 20_000 }).toBeGreaterThan(50)
    await page.evaluate(() => document.querySelector('.page-scroller')?.scrollBy(0, -4000))

    const name = await page.evaluate(() => {
      const cards = [...document.querySelectorAll('.product-card h3')]
      const inView = cards.find((card) => card.getBoundingClientRect().top > 200)
      return inView?.textContent?.trim() ?? ''
    })
    // Looks the card up by name each time, because its element may be a new one after the return.
    // A missing card gives 0.
    const top = () =>
      page.evaluate((name) => {
        const cards = [...document.querySelectorAll('.product-card h3')]
        const card = cards.find((each) => each.textContent?.trim() === name)
        return card?.getBoundingClientRect().top ?? 0
      }, name)
    // Cards get their real heights when they come into view, which can shift the others slightly.
    let left = 0
    // Waits until two readings in a row agree: 412, 405, 405 ends at the third, with left at 405.
    await vi.waitUntil(
      async () => {
        const before = left
        left = await top()
        return left === before
      },
      { interval: 300, timeout: 15_000 },
    )

    await page.tap(name)
    await expect.poll(() => page.evaluate(() => location.pathname)).toBe('/pages/product/product')
    await page.back()
    await expect.poll(async () => Math.abs((await top()) - left)).toBeLessThan(50)
  })

  test('the browser’s own copy of a page keeps what was typed, unless somebody else has signed in', async () => {
    const page = await visitInWebKit('/pages/set/feedback/feedback')
    const typed = () => page.evaluate(() => document.querySelector('textarea')?.value)
    await expect.poll(typed).toBe('')
    await page.evaluate(() => {
      // Setting the value from a script fires no input event, so the app does not hear of the
      // text, and only the browser's kept copy can bring it back.
      Object.assign(document.querySelector('textarea') as object, { value: '夜间模式' })
    })
    // With a stored record that has no id, the text must survive; with id 1, somebody has signed
    // in meanwhile and the text must be gone.
    for (const [member, left] of [
      [{}, '夜间模式'],
      [{ id: 1 }, ''],
    ] as const) {
      await page.evaluate(() => location.assign('/pages/set/helper/index'))
      await expect.poll(typed).toBeNull()
      await expect.poll(() => page.evaluate(() => !!document.querySelector('.van-cell'))).toBe(true)
      await page.evaluate(
        (record) => localStorage.setItem('pomari:userInfo', JSON.stringify(record)),
        member,
      )
      await page.back()
      await expect.poll(typed).toBe(left)
    }
  })

  test('scripts that a broken connection has cost come again, for a start and for a page', async () => {
    let isBroken = true
    // Passes requests on to the site, but cuts the connection for scripts while isBroken is set.
    // The flag is read at each request, so changing it affects the very next one.
    const line = createServer((asked, answer) => {
      if (isBroken && asked.url?.endsWith('.js')) return asked.socket.destroy()
      const { method, headers, url = '' } = asked
      const passed = request(new URL(url, inject('site')), { method, headers }, (sent) => {
        answer.writeHead(sent.statusCode ?? 500, sent.headers)
        sent.pipe(answer)
      })
      asked.pipe(passed)
    }).listen(0, '127.0.0.1')
    onTestFinished(() => void line.close())
    await once(line, 'listening')
    const { port } = line.address() as AddressInfo

    const page = await visitInWebKit(`http://127.0.0.1:${port}/pages/category/category`)
    const text = () => page.evaluate(() => document.body.textContent ?? '')
    isBroken = false
    await page.evaluate(() => location.reload())
    // The outline, which is there before the app, has the same tabs.
    await expect.poll(text).toContain('婚宴酒店')

    // Set before the tap, because the code of 发现 is fetched only then.
    isBroken = true
    await page.tap('发现')
    await expect.poll(text).toContain('页面没有打开')
    isBroken = false
    await page.tap('重新加载')
    await expect.poll(text).toContain('图文')
  })
})
