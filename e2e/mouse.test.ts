/*
 * Runs the app in desktop windows with a mouse and measures the layout. The first test drags a
 * carousel and a strip of coupons, and makes sure that a drag is not taken for a click. The other
 * two check sizes: after a resize behind a covering page, and in a window just wide enough for the
 * booking editor.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { visit } from './browser'

/** Presses near the element's right edge and moves `by` pixels to the left, without letting go. */
async function dragLeft(element: Locator, by: number) {
  // Hovering scrolls the element into view, so the rectangle is read only afterwards.
  await element.hover()
  const { mouse } = element.page()
  const { right, top, height } = await element.evaluate((each) =>
    each.getBoundingClientRect().toJSON(),
  )
  const [x, y] = [right - 60, top + height / 2]
  await mouse.move(x, y)
  await mouse.down()
  await mouse.move(x - by, y, { steps: 8 })
}

test('in a desktop window the home page is a column whose carousel and strips a mouse drags', async () => {
  const page = await visit('/', { mouse: true, size: { width: 800, height: 800 } })
  const slides = page.locator('.van-swipe:has(.van-swipe-item + .van-swipe-item img)').first()
  const coupons = page.locator('.overflow-x-auto', { hasText: '立即领取' })
  await coupons.waitFor()

  const scroller = page.locator('.page-scroller')
  expect(await scroller.evaluate((each) => each.clientWidth)).toBe(375)
  // offsetHeight includes a horizontal scroll bar and clientHeight does not, so 0 means that no
  // bar takes up room.
  expect(await coupons.evaluate((each: HTMLElement) => each.offsetHeight - each.clientHeight)).toBe(
    0,
  )

  // Returns how far the track is from a slide's resting place. With a frame 350 wide, a track
  // moved by 570 gives 220, whichever slide was showing.
  const offSlide = () =>
    slides.evaluate((frame) => {
      const track = frame.firstElementChild as Element
      const moved = frame.getBoundingClientRect().left - track.getBoundingClientRect().left
      return Math.abs(Math.round(moved)) % frame.clientWidth
    })
  // The slide follows the mouse while it is dragged, and then snaps into place.
  await dragLeft(slides, 220)
  await expect.poll(offSlide).toBe(220)
  await page.mouse.up()
  await expect.poll(offSlide).toBe(0)

  // The distance is chosen to exceed what the strip hides, so it must stop at its right end.
  await dragLeft(coupons, 500)
  await page.mouse.up()
  const hidden = await coupons.evaluate((each) => ({
    left: each.scrollLeft,
    right: each.scrollWidth - each.clientWidth - each.scrollLeft,
  }))
  expect(hidden.left).toBeGreaterThan(0)
  // Scroll positions can be fractions, so less than one pixel counts as the end.
  expect(hidden.right).toBeLessThan(1)

  // Neither drag has opened another page, and the next click works.
  await page.locator('.tab-bar').getByText('分类').click()
  await page.waitForURL('**/pages/category/category')
})

test('tab panes fit a window that was resized while their page was covered', async () => {
  const size = { width: 450, height: 800 }
  const page = await visit('/pages/order/order', { as: '13800000001', mouse: true, size })
  await page.getByText('订单详情').first().click()
  await page.waitForURL('**/pages/order/detail?*')
  await page.setViewportSize({ ...size, width: 800 })
  // One frame passes before the way back, so that the resize takes effect while the orders are
  // still covered.
  await page.evaluate(() => new Promise(requestAnimationFrame))
  await page.goBack()

  const pane = page.locator('.tab-panes .van-swipe-item').first()
  await expect.poll(async () => (await pane.boundingBox())?.width).toBe(375)
})

test('the narrowest window with room for the booking editor shows every time part of a venue', async () => {
  const size = { width: 1001, height: 800 }
  const page = await visit('/pages/staff/apply/plan/location', {
    as: '13800000004',
    mouse: true,
    size,
  })
  const part = page.getByRole('button', { name: '晚宴' }).first()
  // The result is the button's right edge less that of its section, so a negative number means
  // that the button ends inside it.
  const hidden = await part.evaluate((each) => {
    const shop = each.closest('section') as Element
    return each.getBoundingClientRect().right - shop.getBoundingClientRect().right
  })
  expect(hidden).toBeLessThan(0)
})
