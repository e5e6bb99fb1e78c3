/*
 * Walks the built app through a purchase, from search to checkout and back through the browser's
 * history, and counts the product requests that the standard home page sends. The first journey
 * gathers its expectations on the way: the chosen day and the price read from the picker must
 * reappear on checkout.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { configList } from '../src/api/common'
import { indexList } from '../src/api/shop'
import { visit } from './browser'

/**
 * No month has more than 31 days, so this day lies in a later month and the picker has to be
 * paged: from 30 January to 4 March in a common year takes two clicks.
 */
const day = dayjs().add(33, 'day')

test('a feast is searched, chosen for a day, and checkout shows exactly that choice', async () => {
  const page = await visit('/', { as: '13800000001' })
  // covered pages stay in the document
  const view = page.locator('.page:visible')
  await view.getByText('搜酒店').click()
  await view.getByRole('searchbox').fill('婚宴')
  await page.keyboard.press('Enter')

  const cards = view.locator('.product-card h3')
  await view.getByLabel('单列显示').click()
  await view.getByText('综合').click()
  await view.getByText('价格升序').click()
  await expect
    .poll(() => cards.allInnerTexts())
    .toEqual(['百年好合闽菜婚宴', '锦绣良缘婚宴', '花好月圆婚宴'])
  await view.getByText('热门').click()
  await expect.poll(() => cards.allInnerTexts()).toEqual(['锦绣良缘婚宴'])
  await cards.click()

  await view.getByRole('button', { name: '立即购买' }).click()
  const picker = page.locator('[data-part="picker"]')
  await picker.getByText('至尊席').click()
  // Read after 至尊席 is chosen, so that it is the price of that option. Checkout must show it 20
  // times over, ¥20000 for 1000; 备2 adds nothing to the expected amount.
  const price = await picker.locator('header b').innerText()
  for (let month = dayjs(); month.isBefore(day, 'month'); month = month.add(1, 'month'))
    await picker.getByLabel('下个月').click()
  await picker.getByLabel(day.format('YYYY-MM-DD')).click()
  await picker.getByRole('spinbutton').fill('20')
  await picker.getByText('备2').click()
  await picker.getByText('午宴').click()
  await picker.getByText('立即购买').click()

  async function showsChoice() {
    const texts = [
      '锦绣良缘婚宴',
      '至尊席',
      'x 20',
      `${day.format('YYYY-MM-DD')} 午宴`,
      `¥${Number(price) * 20}`,
    ]
    for (const text of texts) await view.locator('section.card').getByText(text).first().waitFor()
  }
  await showsChoice()

  // The list is restored, and the URL alone is enough to restore the selection.
  await page.goBack()
  await page.goBack()
  await expect.poll(() => cards.allInnerTexts()).toEqual(['锦绣良缘婚宴'])
  await page.goForward()
  await page.goForward()
  await showsChoice()
})

test('the standard home requests more products only when it is scrolled', async () => {
  // Starting on another page leaves time to set up the route and the listener before the home page
  // sends its first request.
  const page = await visit('/pages/set/helper/index')
  const data = { is_open_index_decoration: '0' }
  await page.route(`**${configList}*`, (route) =>
    route.fulfill({ json: { code: 200, message: '', data } }),
  )
  // The list is not cleared between the starts, so the second ['1'] means that the restart asked
  // for nothing more.
  const pages: (string | null)[] = []
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url())
    if (pathname.endsWith(indexList)) pages.push(searchParams.get('page'))
  })
  // At the second start, the stored home page is shown while its code is still loading.
  for (const asked of [['1'], ['1']]) {
    await page.goto('/')
    await page.getByText('更多为您推荐').waitFor()
    // Gives a premature request for page 2 time to show up before the check.
    await page.waitForLoadState('networkidle')
    expect(pages).toEqual(asked)
  }
  await page.getByText('更多为您推荐').hover()
  await page.mouse.wheel(0, 9000)
  await expect.poll(() => pages).toEqual(['1', '2'])
})
