/*
 * Operates single controls in the browser and checks what quick, repeated or early touches do to
 * them, and how they cope with slow or failing requests. Each test opens its own page and sends
 * real input, so focus, layout and what lies under the finger all count. Where a request, an
 * answer or a file chooser matters, the waiting begins before the click that causes it, or the
 * event could be missed.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { opinionCreate, uploadImage } from '../src/api/member'
import { customIndexList } from '../src/api/shop'
import { withQuery } from '../src/kit/route'
import { DESK, PHONE, visit } from './browser'

type Box = NonNullable<Awaited<ReturnType<Locator['boundingBox']>>>

test.each([
  ['a phone that is held sideways', PHONE],
  ['a wide screen', DESK],
])('a signature comes out upright and sharp on %s', async (_, size) => {
  const page = await visit('/pages/article/contract/signing', { as: '13800000001', size })
  const pad = page.locator('#autograph')
  const confirm = page.getByText('确定')
  // The pad is still empty, so this must ask for a signature and leave the page usable for the
  // lines below.
  await confirm.click()
  await page.getByText('请签名').waitFor()

  const { x, y, width, height } = (await pad.boundingBox()) as Box
  const isTurned = height > width
  /** A position on the pad, from 0 to 1, as seen by the person who signs. */
  const at = (across: number, down: number): [number, number] =>
    isTurned
      ? [x + width * (1 - down), y + height * across]
      : [x + width * across, y + height * down]
  // With a turned pad, the start [0.1, 0.3] lies at 70 % of the box's width and 10 % of its
  // height.
  async function line(from: [number, number], to: [number, number]) {
    await page.mouse.move(...at(...from))
    await page.mouse.down()
    await page.mouse.move(...at(...to), { steps: 5 })
    await page.mouse.up()
  }
  await line([0.1, 0.3], [0.5, 0.3])
  await line([0.1, 0.6], [0.5, 0.6])
  // Undo must take back the line at 0.6 and keep the one at 0.3.
  await page.getByLabel('撤销').click()

  const sent = page.waitForResponse((response) => response.url().includes(uploadImage))
  await confirm.click()
  const { data } = await (await sent).json()
  // The uploaded picture is loaded again and drawn on a canvas, which gives access to its pixels.
  const picture = await page.evaluate(async (url) => {
    const image = new Image()
    image.src = url
    await image.decode()
    const canvas = document.createElement('canvas')
    Object.assign(canvas, { width: image.width, height: image.height })
    const context = canvas.getContext('2d') as CanvasRenderingContext2D
    context.drawImage(image, 0, 0)
    // Dark red values count as ink. A transparent pixel reads as 0 and would count too, so the
    // picture needs a light, opaque background.
    const isInked = (across: number, down: number) =>
      context.getImageData(image.width * across, image.height * down, 1, 1).data[0] < 128
    // The first point is on the line that stays and the second on the one taken back. The other
    // two would be inked if the picture were mirrored sideways or upside down.
    const inked = [isInked(0.3, 0.3), isInked(0.3, 0.6), isInked(0.7, 0.3), isInked(0.3, 0.7)]
    return { width: image.width, height: image.height, inked }
  }, data.url)
  // The picture lies on its long side even if the pad stands upright: a pad of 300 by 600 must
  // give 1200 by 600, two pixels for each one of the layout.
  const [long, short] = isTurned ? [height, width] : [width, height]
  expect(picture).toEqual({
    width: long * 2,
    height: short * 2,
    inked: [true, false, false, false],
  })
})

test('the second tap of a double tap neither closes nor chooses in what the first one opened', async () => {
  const page = await visit('/pages/set/feedback/feedback', { as: '13800000001' })
  await page.getByRole('button', { name: '快速键入' }).dblclick()
  // If the second tap had closed the list, this text could not be clicked.
  await page.getByText('偶发性崩溃').click()
  expect(await page.locator('textarea').inputValue()).toBe('偶发性崩溃')
})

test('a form waits for pictures that the picker hands over after the next touch', async () => {
  const page = await visit('/pages/set/feedback/feedback', { as: '13800000001' })
  await page.locator('textarea').fill('图片在此')
  const opened = page.waitForEvent('filechooser')
  await page.getByLabel('添加图片').click()
  const picker = await opened
  const sent = page.waitForRequest((request) => request.url().includes(opinionCreate))
  await page.getByRole('button', { name: '提交' }).click()
  // The spinner shows that the form was submitted while the picker had not yet handed over a file.
  await page.locator('button[type=submit] .van-loading').waitFor()
  await picker.setFiles('public/static/emoji/46.png')
  // The covers are a JSON text within the JSON body, so they are parsed a second time.
  expect(JSON.parse((await sent).postDataJSON().covers)).toHaveLength(1)
})

test('the months of a date sheet turn without moving the button under the finger', async () => {
  const page = await visit('/pages/product/list')
  await page.locator('button:has(.i-tabler-calendar-event)').click()
  const next = page.getByLabel('下个月')
  // A set keeps equal heights once. If the sheet grew and shrank with the number of weeks in a
  // month, the button would leave several.
  const places = new Set<number | undefined>()
  for (let month = 0; month < 12; month++) {
    await next.click()
    places.add((await next.boundingBox())?.y)
  }
  expect([...places]).toHaveLength(1)
})

test('Enter sends a form whose button stays at the foot of the page', async () => {
  const page = await visit('/pages/merchant/product/edit?type=add', { as: '13800000003' })
  await page.locator('form input[type=text]').first().press('Enter')
  // An appearing toast is the proof that the key press reached the form's handler.
  await page.locator('.van-toast').waitFor()
})

test('a start without a network says so once', async () => {
  const page = await visit('/pages/cart/cart', { as: '13800000001' })
  await page.route('**/api/**', (route) => route.abort())
  // Waiting until the network is quiet gives a second message time to appear, as count() below
  // doesn't wait.
  await page.reload({ waitUntil: 'networkidle' })
  await page.getByText('重新加载').waitFor()
  expect(await page.getByText('网络连接失败').count()).toBe(1)
})

test('what the browser refuses to load again comes with a reload, after one question', async () => {
  const page = await visit('/pages/set/set', { as: '13800000001' })
  // The number of questions also steers the route below: the file stays unusable until the second
  // question has been asked.
  const questions: string[] = []
  // No browser imports a text, as older ones import no file that has failed once.
  await page.route('**/question-*.js', (route) =>
    questions.length < 2 ? route.fulfill({ contentType: 'text/plain' }) : route.continue(),
  )
  // push returns the new length, so the first question is declined and a later one accepted.
  page.on('dialog', (question) =>
    questions.push(question.message()) === 1 ? question.dismiss() : question.accept(),
  )
  const clear = page.getByText('清除缓存', { exact: true })
  const asked = () => expect.poll(() => questions.length)
  await clear.click()
  await asked().toBe(1)
  // After the declined question, a further failure must bring only a message, not another
  // question.
  await clear.click()
  await page.getByText('没有打开，请检查网络').waitFor()

  await page.reload()
  await clear.click()
  await asked().toBe(2)
  // Accepting the second question has reloaded the page, and the route now lets the real file
  // through.
  await clear.click()
  await page.getByText('确定要清除缓存吗').waitFor()
  expect(questions).toHaveLength(2)
})

test('a tab that is still loading lets the next one be opened', async () => {
  const page = await visit('/', { as: '13800000001' })
  await page.locator('.tab-bar').waitFor()
  // This handler never answers, so the requests of each opened tab stay pending for the whole
  // test.
  await page.route('**/api/**', () => {})
  for (const tab of ['分类', '发现', '首页']) {
    await page.locator('.tab-bar').getByText(tab).click()
    await page.locator('[aria-current=page]', { hasText: tab }).waitFor()
  }
})

test('a double tap takes one venue out of a choice, not also the one that moves up', async () => {
  const msData = [1, 2, 3].map((id) => ({ id, name: `${id}号厅` }))
  const route = withQuery('/pages/staff/apply/plan/location', { msData })
  const page = await visit(route, { as: '13800000004' })
  const venues = page.getByLabel('去掉')
  const { width, height } = (await venues.first().boundingBox()) as Box
  // On the ×, where the next one arrives.
  await venues.first().dblclick({ delay: 60, position: { x: width - 10, y: height / 2 } })
  // Had the second click counted as well, one venue would be left.
  expect(await venues.count()).toBe(2)
})

test('a double tap takes one line out of a basket, not also the one that moves up', async () => {
  const page = await visit('/pages/store/category/select?mchid=1', { as: '13800000004' })
  // Three different products give three lines, each of which a single tap on the minus removes.
  for (const at of [0, 1, 2]) await page.getByLabel('增加').nth(at).click()
  await page.getByLabel('已选').click()
  const lines = page.locator('.picked-line')
  await lines.first().getByLabel('减少').dblclick({ delay: 60 })
  expect(await lines.count()).toBe(2)
})

test('the × of a search bar can be tapped after the search, and brings the whole list back', async () => {
  const page = await visit('/pages/product/list?keyword=没有这种商品')
  // The keyword fits no product, so the sales figures awaited below can only come from the whole
  // list.
  await page.locator('.van-field__clear').tap()
  await page.getByText('已售').first().waitFor()
})

test('a carousel moves although its slides arrived while another tab was open', async () => {
  const page = await visit('/pages/category/category')
  const tab = (name: string) => page.locator('.tab-bar').getByText(name).click()
  // The request for the slides is the cue to switch tabs: its answer goes on only after the home
  // page has been covered.
  await page.route(`**${customIndexList}?*`, async (route) => {
    await tab('分类')
    await route.continue()
  })
  await tab('首页')
  const track = page.locator('[data-page="/pages/index/index"] .van-swipe__track').first()
  // The track is hidden behind the other tab at this moment, so the test waits for its presence,
  // not its visibility.
  await track.waitFor({ state: 'attached' })
  await tab('首页')
  await expect
    .poll(async () => (await track.boundingBox())?.x, { timeout: 15_000 })
    .toBeLessThan(-300)
})

test('a popup takes the focus, and gives it back when it closes', async () => {
  const page = await visit('/pages/product/product?id=1')
  const opener = page.getByRole('button', { name: '立即购买' })
  // contains() is also true for the element itself, so this works for a focused button and for a
  // popup with the focus somewhere inside.
  const hasFocus = (element: Locator) =>
    element.evaluate((each) => each.contains(document.activeElement))
  // press() focuses the button before it sends the key, so there is a focus to give back.
  await opener.press('Enter')
  const popup = page.getByRole('dialog')
  await expect.poll(() => hasFocus(popup)).toBe(true)
  await page.keyboard.press('Escape')
  await expect.poll(() => hasFocus(opener)).toBe(true)
})
