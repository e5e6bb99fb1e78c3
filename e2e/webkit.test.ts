import { describe, expect, inject, test } from 'vitest'
import { visitInWebKit } from './webkit'

describe.runIf(inject('webkit'))('in the engine of iPhones', () => {
  test('back closes the open popup on the first page of a tab, and then leaves the app', async () => {
    const page = await visitInWebKit('/pages/product/product?id=1')
    const state = () =>
      page.evaluate(() => {
        const picker = document.querySelector<HTMLElement>('[data-part="picker"]')
        return `${location.pathname} ${picker?.offsetHeight ? 'open' : 'closed'}`
      })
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
    const loadMore = () =>
      page.evaluate(() => {
        const list = document.querySelector('.page-scroller')
        list?.scrollTo(0, list.scrollHeight)
        return document.querySelectorAll('.product-card h3').length
      })
    await expect.poll(loadMore, { timeout: 20_000 }).toBeGreaterThan(50)
    /** The first whole card on the screen, and where it is. */
    const place = () =>
      page.evaluate(() => {
        const cards = [...document.querySelectorAll('.product-card h3')]
        const top = (card?: Element) => Math.round(card?.getBoundingClientRect().top ?? 0)
        const first = cards.find((card) => top(card) > 200)
        return { name: first?.textContent?.trim() ?? '', top: top(first) }
      })

    await page.evaluate(() => document.querySelector('.page-scroller')?.scrollBy(0, -4000))
    const left = await place()
    await page.tap(left.name)
    await expect.poll(() => page.evaluate(() => location.pathname)).toBe('/pages/product/product')
    await page.back()
    await expect.poll(place).toEqual(left)
  })
})
