/*
 * Runs the home page against a simulated platform whose data, answers and failures each test can
 * change, and then checks two plain functions that read scanned codes and addresses. A page test
 * prepares `platform`, `faults` or `storage` before it calls `open`, because the page fetches its
 * data while it starts. It then waits for a text that only the expected state shows, and only
 * afterwards asserts that something else is absent. Opening the page a second time within a test
 * stands for the next start of the app.
 */
import dayjs from 'dayjs'
import { expect, onTestFinished, test, vi } from 'vitest'
import { areaOfAddress, wholeCountry } from '@/features/area/areas'
import { readScanned } from '@/features/home/header/scan'
import { storage } from '@/kit'
import { $mConfig, $mHelper } from '@/utils'
import { open, page, settled } from './app'
import { faults, platform } from './setup'

/** The visible products. While a category is open, the home area stays in the document, hidden. */
const names = () =>
  page
    .all('.product-card h3')
    .filter((title) => !title.closest('[style*="display: none"]'))
    .map((title) => title.textContent)
/** Some parts of the home page load their code only when they are rendered. */
const soon = { timeout: 10_000 }
/**
 * Repeats the check until it passes or ten seconds are over. An absence proves nothing while the
 * page is still loading, so the tests call this before they assert that a text is missing.
 */
const shown = (text: string) => vi.waitFor(() => expect(page.text()).toContain(text), soon)
const inFuzhou = {
  ...wholeCountry(),
  city: '福州市',
  cityName: '福州市',
  select_type: 0 as const,
}

// Forces the unlucky order of two answers: the request for the old area starts first and is
// answered last. The list must then still hold the products of the new area alone.
test('products of the area before never show under the new one', async () => {
  platform.db.settings.is_open_index_decoration = '0'
  storage.set('localLocationData', inFuzhou)
  await open('/pages/index/index')
  await shown('最新发布')
  expect(names().join()).not.toContain('锦绣厅')
  const answer = platform.fetch
  // The promise runs its callback at once, so `release` is already the real resolver when the
  // first request arrives. The empty function only gives the variable a value until then.
  let release = () => {}
  const held = new Promise<void>((resolve) => {
    release = resolve
  })
  // Holds back only the requests that name the old city and passes on all others at once. That is
  // how the answer for the whole country overtakes the one for Fuzhou.
  platform.fetch = async (request: Request) => {
    const isOld = new URL(request.url).searchParams.get('city') === '福州市'
    if (isOld) await held
    return answer(request)
  }
  page
    .all('header button')
    .find((button) => button.textContent?.trim() === '婚宴酒店')
    ?.click()
  // The area changes after the category was tapped, so a request with the old city is already
  // waiting when the new one is sent.
  page.all('[aria-label^="切换区域"]')[0].click()
  const wholeCountryButton = await vi.waitFor(() => {
    const found = page.all('.van-popup button').find((each) => each.textContent?.trim() === '全国')
    if (!found) throw new Error('The sheet is not open yet')
    return found
  }, soon)
  wholeCountryButton.click()
  await shown('锦绣厅')
  // The old answer may go only after the new products are in view. Released earlier, it would
  // arrive in the normal order and the test would prove nothing.
  release()
  await settled()
  expect(names().slice(0, 2).join()).toContain('锦绣厅')
  // A late answer that was appended instead of dropped would leave the first two names correct, so
  // the length is checked as well.
  expect(names()).toHaveLength(10)

  // The request for the home area was sent with the old value, too.
  await page.tap(page.all('[aria-label="首页"]')[0])
  expect(names().join()).toContain('锦绣厅')
})

test('the site decides how the home is drawn, and an unknown block is left out', async () => {
  // Inserts the unknown block at index 1 and removes nothing, so the blocks around it still have
  // to be drawn.
  platform.db.decorations[0].component.splice(1, 0, { component: 'QvToBeInvented', props: {} })
  await open('/pages/index/index')
  await shown('立即领取')
  expect(page.text()).not.toContain('最新发布')

  // With '0' the page shows the standard home, recognised by 最新发布, instead of the decorated one,
  // recognised by 立即领取. Each half of the test checks that the other text is missing.
  platform.db.settings.is_open_index_decoration = '0'
  await open('/pages/index/index')
  await shown('最新发布')
  expect(page.text()).not.toContain('立即领取')
  await page.scrollToEnd()
  expect(names().length).toBeGreaterThan(20)
})

test("the flash-sale block requests another date's sales and returns to today's", async () => {
  // The block is rendered when it comes close to the screen. The test window has no layout.
  class AlwaysNear {
    constructor(private tell: (entries: object[]) => void) {}
    /**
     * Reports an intersection as soon as something is observed, whatever the element is, so the
     * block renders without any scrolling.
     */
    observe = () => this.tell([{ isIntersecting: true }])
    disconnect() {}
  }
  vi.stubGlobal('IntersectionObserver', AlwaysNear)
  // Registered before the first step that can fail, so the stub is removed even when an
  // expectation throws.
  onTestFinished(() => void vi.unstubAllGlobals())
  const [layout] = platform.db.decorations
  layout.component = layout.component.filter(({ component }) => component === 'QvHomeSecKill')
  await open('/pages/index/index')
  await shown('马上抢')
  const sales = () => page.all('article h4').map(({ textContent }) => textContent)
  const today = sales()
  // The tabs are found by their date text. On 31 December this taps '01-01', and the step back
  // below taps '12-31'.
  await page.tap(dayjs().add(1, 'day').format('MM-DD'))
  // Waits until the other day's sales are in view. Without this, the final comparison could pass
  // on a list that had never changed.
  await shown('距开始')
  await page.tap(dayjs().format('MM-DD'))
  expect(sales()).toEqual(today)
})

// Each row changes one thing, the area or the member, and leaves the other undefined. What was
// kept from the last home must not be shown in either case.
test.each([
  ['in another area', inFuzhou, undefined],
  ['to another member', undefined, '13800000002'],
])('the next start shows the last home without a network, but not %s', async (_, area, as) => {
  await open('/pages/index/index')
  // The first visit has succeeded by now. From here on the requests of the home fail, so whatever
  // the next start shows must have been kept from that visit.
  faults.set('/index/', () => Promise.reject(new Error('offline')))
  await open('/pages/index/index')
  await shown('立即领取')

  if (area) storage.set('localLocationData', area)
  await open('/pages/index/index', { as })
  expect(page.text()).not.toContain('立即领取')
  await shown('重新加载')
})

const site = $mConfig.hostUrl
// Tells two failures apart. A request without an answer says nothing about the layout, so the one
// in view stays, while an answer with code 422 says that there is none.
test('a lost response keeps the layout in view, and a refusal brings the standard home', async () => {
  await open('/pages/index/index')
  await shown('立即领取')
  faults.set('/index/custom', () => Promise.reject(new Error('offline')))
  await page.pullDown()
  expect(page.text()).toContain('立即领取')

  // `Response.json` answers with HTTP status 200 here, so the refusal can only be recognised by
  // the `code` in the body.
  faults.set('/index/custom', async () => Response.json({ code: 422, message: '未装修' }))
  await page.pullDown()
  await shown('最新发布')
})

// A link of the site itself gets the sharer's code, joined with & when it already has a query, and
// its %26 must stay encoded. A link to another host is passed on unchanged.
test.each([
  ['', `${site}/pages/index/index?promo_code=`],
  [site, `${site}/pages/index/index?promo_code=`],
  [
    `${site}/pages/product/list?keyword=a%26b`,
    `${site}/pages/product/list?keyword=a%26b&promo_code=`,
  ],
  ['https://apps.example/pomari', 'https://apps.example/pomari'],
])('the home is shared by the link that the operator gave it: %s', async (given, shared) => {
  const promoter = '13800000007'
  platform.db.storefront.share.share_link = given
  const openPanel = vi.spyOn($mHelper, 'handleAppShare').mockImplementation(() => {})
  await open('/pages/index/index', { as: promoter })
  await page.tap(page.all('[aria-label="分享"]')[0])
  const code = platform.db.members.find(({ mobile }) => mobile === promoter)?.promo_code
  // Puts the member's real code behind the bare `promo_code=` of the table. The foreign link
  // contains no such text, so `replace` leaves it as it is.
  const link = shared.replace('promo_code=', `promo_code=${code}`)
  expect(openPanel.mock.lastCall?.[0]).toBe(link)
})

// Only a link whose host is exactly the site's opens a page. `${site}.evil.example` begins with
// the same characters and the next row carries the site in its query, so neither a prefix test nor
// a search for the site would do.
test.each([
  [`${site}/pages/product/product?id=3`, { page: { route: '/pages/product/product?id=3' } }],
  [site, { page: { route: '/pages/index/index' } }],
  [`${site}/pages/unknown`, null],
  [`${site}.evil.example/pages/product/product`, null],
  [`https://evil.example/?${site}/pages/product/product`, null],
  ['https://evil.example/pom_7', null],
  ['A pom_7&id=1', { page: { route: '/pages/public/operate', query: { code: 'A pom_7&id=1' } } }],
  ['20251226', { code: '20251226' }],
])('the scanned text %s', (text, target) => {
  expect(readScanned(text)).toEqual(target)
})

// A part that the address lacks is an empty text: 北京市 stands without a province, and 文昌市 without a
// district. A text that holds no known area gives undefined, which `area &&` hands on to the
// comparison.
test.each([
  ['广东省深圳市南山区科技园区一路', ['广东省', '深圳市', '南山区']],
  ['北京市朝阳区建国路', ['', '北京市', '朝阳区']],
  ['海南省文昌市文城镇', ['海南省', '文昌市', '']],
  ['太平洋', undefined],
])('the area of the address %s', (address, names) => {
  const area = areaOfAddress(address)
  expect(area && [area.province, area.city, area.area]).toEqual(names)
})
