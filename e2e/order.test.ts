/*
 * Takes orders from checkout to payment against the running server, and checks that nobody orders
 * or pays twice by accident. The first test follows a whole purchase and compares sums and free
 * places before and after. The later ones provoke what goes wrong with slow answers and double
 * taps: they hold back an answer, or stop the page's clock between two taps. The booking at the
 * top is shared by the checkout's data and the count of places.
 */
import dayjs from 'dayjs'
import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { refundMoney } from '../src/api/bike'
import { couponReceive } from '../src/api/member'
import { getProductPlan, orderItemsCreate } from '../src/api/shop'
import { withQuery } from '../src/kit/route'
import { visit } from './browser'

/**
 * Counting from today keeps the booked day in the future whenever the tests run.
 */
const day = dayjs().add(40, 'day')
const feast = { sku_id: 400, num: 20, plan: day.format('YYYY-MM-DD'), ampm: '晚宴', isplan: 1 }
const data = [
  { merchant_id: 5, item: { type: 'buy_now', data: { sku_id: 3700, num: 2 } } },
  { merchant_id: 1, item: { type: 'buy_now', data: feast } },
]

/**
 * Asks the server how many bookings the evening of that day can still take. The result is
 * undefined if the plan has no such slot.
 */
async function placesLeft(page: Page) {
  const query = { id: 4, start_time: day.startOf('day').unix() }
  const answer = await page.request.get(`/api${withQuery(getProductPlan, query)}`)
  const slots: { n: string; lmt: number; cnt: number }[] = (await answer.json()).data.plan
  const slot = slots.find(({ n }) => n === feast.ampm)
  return slot && slot.lmt - slot.cnt
}

test('two shops in one checkout are paid together, partly from the balance', async () => {
  const page = await visit('/', { as: '13800000002' })
  const token = await page.evaluate(() => JSON.parse(localStorage['pomari:accessToken']))
  // This request bypasses the app's own code, so the token has to be read from the storage and
  // sent by hand.
  await page.request.post(`/api${couponReceive}`, {
    data: { id: 1 },
    headers: { 'x-api-key': token },
  })
  const places = (await placesLeft(page)) as number

  await page.goto(withQuery('/pages/order/create/order', { data }))
  // covered pages stay in the document
  const view = page.locator('.page:visible')
  const [cakes, dinner] = ['甜禾喜糖铺', '锦绣花园酒店'].map((hasText) =>
    page.locator('section.card', { hasText }),
  )
  await cakes.getByText('配送方式').click()
  await page.getByText('买家自提').click()
  await page.getByText('确认', { exact: true }).click()
  await cakes.getByText('东街口店').waitFor()

  await dinner.getByText('点击使用优惠券').click()
  await page.getByText('婚宴定金立减券').click()
  await dinner.getByText('本次不开具发票').click()
  await view.getByText('新增发票').click()
  await view.getByText('公司', { exact: true }).click()
  await view.getByPlaceholder('请输入发票抬头').fill('嘉宁设计有限公司')
  await view.getByPlaceholder('请输入发票税号').fill('91320100MA1XXXXX0A')
  await view.getByPlaceholder('请输入地址及电话').fill('南京市太平南路300号')
  await view.getByText('提交', { exact: true }).click()
  // The new invoice is only in the list so far; this click chooses it for the dinner.
  await view.getByText('嘉宁设计有限公司').click()
  await dinner.getByText('电子发票 - 公司 - 嘉宁设计有限公司').waitFor()

  // two boxes without freight, and 20 tables less the coupon plus 6 % tax
  const sum = (176 + (20 * 2988 - 300) * 1.06).toFixed(2)
  // 20 × 2988 − 300 is 59460, with tax 63027.60, and with the boxes 63203.60. Number() drops the
  // last zero, as the checkout shows ¥63203.6, while the page after the payment shows both
  // decimals.
  await page.getByText(`¥${Number(sum)}`).waitFor()
  await view.getByText('提交订单').click()

  await view.getByText('普通支付').waitFor()
  // The switch adds the balance to the payment. It covers 20000, which leaves 43203.60 for the
  // cashier.
  await view.getByRole('switch').click()
  await view.getByText('微信支付', { exact: true }).click()
  await view.getByText('确认支付').click()
  await page.getByText(`¥${(Number(sum) - 20000).toFixed(2)}`).waitFor()
  await page.getByText('支付', { exact: true }).last().click()

  await page.getByText('支付成功！').waitFor()
  await view.getByText(`¥${sum}`).waitFor()
  await view.getByText('查看订单').click()
  const orders = view.locator('article')
  // allInnerTexts() doesn't wait, so the second order must be there first.
  await orders.nth(1).waitFor()
  const [first, second] = (await orders.allInnerTexts()).slice(0, 2)
  // The two orders may come in either order, so their texts are searched together.
  expect([first, second].join()).toContain('锦绣良缘婚宴')
  for (const text of [first, second]) expect(text).not.toContain('立即支付')
  // The 20 tables are one booking and use up one place.
  expect(await placesLeft(page)).toBe(places - 1)

  await page.reload()
  await orders.nth(1).waitFor()
  expect((await orders.allInnerTexts())[0]).toBe(first)
})

/** The server handles the next request to `path`, but answers only when the returned function is called. */
async function holdAnswer(page: Page, path: string) {
  let answer = () => {}
  const isDue = new Promise<void>((resolve) => {
    answer = resolve
  })
  const hold = async (route: Route) => {
    // The request is sent on at once, so the order exists on the server while the page still waits
    // for the answer.
    const response = await route.fetch()
    await isDue
    // The page may have gone by the time of the answer, and fulfilling its request would then
    // throw.
    await route.fulfill({ response }).catch(() => {})
  }
  await page.route(`**${path}*`, hold, { times: 1 })
  return answer
}

test('a checkout that was covered when its order was made asks before a second one', async () => {
  const route = withQuery('/pages/order/create/order', { data: data.slice(0, 1) })
  const page = await visit(route, { as: '13800000001' })
  const view = page.locator('.page:visible')
  const answer = await holdAnswer(page, orderItemsCreate)
  await view.getByText('提交订单').click()
  // The shop's name leads to another page, which covers the checkout before its answer arrives.
  await view.getByText('甜禾喜糖铺').click()
  answer()
  await page.getByText('订单已提交').waitFor()
  // The reload clears the page's memory, so the warning must rest on something that outlives it.
  await page.reload()
  await page.goBack()
  await view.getByText('提交订单').click()
  await page.getByText('再次提交可能造成重复').waitFor()
})

test('an order whose payment app never reports can be paid again, after one question', async () => {
  const page = await visit('/pages/user/money/pay?order_id=11', { as: '13800000002' })
  const view = page.locator('.page:visible')
  await view.getByText('微信支付', { exact: true }).click()
  await view.getByText('确认支付').click()
  await page.getByText('演示收银台').waitFor()
  // The returned function is never called, so the app hears nothing about the payment.
  await holdAnswer(page, '/cashier/settle')
  await page.keyboard.press('Escape')
  await page.getByText('演示收银台').waitFor({ state: 'detached' })
  await view.getByText('确认支付').click()
  await page.getByText('再次支付', { exact: true }).click()
  await page.getByText('演示收银台').waitFor()
})

test('a double tap on the cart opens the checkout, but does not submit it', async () => {
  const page = await visit('/pages/cart/cart', { as: '13800000001' })
  const orders: string[] = []
  page.on('request', (request) => {
    if (request.url().includes(orderItemsCreate)) orders.push(request.url())
  })
  await page.getByText('全选').click()
  // Without the transition, the second tap comes early enough even on a slow machine.
  await page.emulateMedia({ reducedMotion: 'reduce' })
  // From here on the page's timers run only through runFor, so to the app both taps happen at the
  // same moment, however slow the machine is.
  await page.clock.pauseAt(Date.now() + 5000)
  // The place is noted now, because the second tap must hit the same spot after the button has
  // gone.
  const button = await page.getByRole('button', { name: '结算' }).boundingBox()
  const { x, y } = button as NonNullable<typeof button>
  await page.mouse.click(x + 40, y + 15)
  await page.getByText('提交订单').waitFor()
  await page.mouse.click(x + 40, y + 15)
  // A submission that was merely delayed by a timer gets the chance to show up before the count.
  await page.clock.runFor(100)
  expect(orders).toEqual([])
})

test('a double tap on a rental opens its settlement, but does not settle it', async () => {
  const page = await visit('/pages/cycle/order/detail?id=15', { as: '13800000004' })
  const settlements: string[] = []
  page.on('request', (request) => {
    if (request.url().includes(refundMoney)) settlements.push(request.url())
  })
  const button = page.getByRole('button', { name: '结账', exact: true })
  // A trial click waits until the button can be clicked, but doesn't press it. The page must be
  // ready before its clock stops.
  await button.click({ trial: true })
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.clock.pauseAt(Date.now() + 5000)
  await button.click()
  const confirm = page.getByText('确定结账')
  await confirm.waitFor({ state: 'attached' })
  // By the second tap, the sheet has finished opening.
  await page.clock.runFor(350)
  await page.locator('.van-popup:not([class*="-enter-"])', { has: confirm }).click({ trial: true })
  // Without force, the click would wait for whatever shields the button, and would no longer be an
  // early tap.
  await confirm.click({ force: true })
  await page.clock.runFor(100)
  expect(settlements).toEqual([])
})
