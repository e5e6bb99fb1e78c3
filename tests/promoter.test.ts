/*
 * Covers what a promoter or supplier does: sharing a poster, earning from an order, viewing
 * figures and levels, and applying with a form. Drawing, the QR code and the map are replaced by
 * mocks, so tests inspect what is handed to them. The first test follows one chain through pages
 * and platform, where each step uses the record that the step before created. The poster, figure
 * and icon cases mostly call plain functions, and the last test fills in a form described by data.
 */
import icons from 'virtual:menu-icons'
import { describe, expect, test, vi } from 'vitest'
import { payCreate } from '@/api/common'
import { distributionPosterIndex } from '@/api/promoter'
import { informationFigures } from '@/features/promoter/information'
import { drawPoster } from '@/features/promoter/poster/draw'
import {
  layoutPoster,
  type PosterEntry,
  referralRoute,
  twoLines,
} from '@/features/promoter/poster/layout'
import { withQuery } from '@/kit'
import { qrImage } from '@/kit/device/qr'
import { ownIcons, styleKitIcons } from '@/kit/icons/families'
import { $http, $mConfig, $mHelper, $mRouter, HttpError } from '@/utils'
import { ofMember } from '../platform/areas/accounts/holders'
import { lastCode } from '../platform/areas/members/backstage'
import { passTime } from '../platform/areas/orders/rules'
import { changeSetting } from '../platform/areas/settings/backstage'
import { availableTo } from '../platform/areas/withdrawals/rules'
import { topUp } from './accounts'
import { open, page, settled } from './app'
import { last } from './samples'
import { faults, platform, respondWith } from './setup'

// The drawing yields a fixed name and the code a fixed image. What the tests read are the recorded
// arguments: the layout here and the link in the mock below.
vi.mock('@/features/promoter/poster/draw', () => ({ drawPoster: vi.fn(async () => 'poster.jpg') }))
vi.mock('@/kit/device/qr', () => ({ qrImage: vi.fn(() => 'code.svg') }))
// The rest of the module stays real; only the presence of a map and the choice of a place are
// fixed.
vi.mock('@/kit/device/location', async (original) => ({
  ...(await original<object>()),
  hasMap: true,
  choosePlace: async () => ({ name: '夫子庙', latitude: 32.02, longitude: 118.79 }),
}))

/**
 * The last digit is also the member's id in the assertions below: 7 gives 13800000007, which is
 * member 7.
 */
const [PROMOTER, SUPPLIER, NEWCOMER] = [7, 8, 9].map((id) => `1380000000${id}`)
const POSTER = '/pages/distribution/spread/promote'
const APPLICATION = '/pages/supplier/index/merchant'

test("a poster's code leads into the promoter's team, and a paid order earns once", async () => {
  const { db } = platform
  const mobile = '13900000000'
  await open(POSTER, { as: PROMOTER })
  const [link] = last(vi.mocked(qrImage).mock.calls)

  // The code holds a full address. Without the host it is a route that open can take, as if the
  // code had been scanned.
  await open(link.replace($mConfig.hostUrl, ''))
  await page.type('手机号码', mobile)
  await page.tap('获取验证码')
  await page.type('验证码', lastCode(db, mobile) ?? '')
  await page.type('请输入密码', 'secret1')
  await page.type('确认密码', 'secret1')
  await page.tap('同意')
  await page.tap(page.all('button[type=submit]')[0])
  const joined = last(db.members)
  expect(joined.mobile).toBe(mobile)
  await open('/pages/distribution/agent/agent', { as: PROMOTER })
  expect(page.text()).toContain(joined.nickname)

  // The new member has no address of their own, so a seeded one is handed over for the order.
  db.addresses[0].member_id = joined.id
  const cakes = { merchant_id: 5, item: { type: 'buy_now', data: { sku_id: 3700, num: 2 } } }
  await open(withQuery('/pages/order/create/order', { data: [cakes] }), { as: mobile })
  await page.tap('提交订单')
  const order = last(db.orders)
  const earned = () => db.commissions.filter(({ buyer_id }) => buyer_id === joined.id)
  // Read before the payment, so the final check measures just what this order adds to the amount
  // available to the promoter.
  const before = availableTo(db, ofMember(7))
  expect([order.member_id, earned()]).toEqual([joined.id, []])

  const payment = {
    order_group: 'order',
    pay_type: 5,
    data: JSON.stringify({ order_id: order.id }),
  }
  topUp(joined, 5000)
  await $http.post(payCreate, payment)
  // A second payment of the same order must be refused, otherwise the promoter would earn twice.
  // One commission in state 0 is left.
  await expect($http.post(payCreate, payment)).rejects.toThrow()
  expect(earned()).toMatchObject([{ state: 0 }])
  // Marks the order as received at a time long past, so that the next run of passTime can settle
  // the commission.
  Object.assign(order, { order_status: 3, sign_time: 1 })
  passTime(db)
  // The second run must change nothing: the commission is already settled, and the available
  // amount may rise only once.
  passTime(db)
  // Five per cent, rounded down: a pay of 1999 would give 99, not 99.95.
  const amount = Math.floor(order.pay * 0.05)
  expect(earned()).toMatchObject([{ member_id: 7, state: 1, amount }])
  expect(availableTo(db, ofMember(7))).toBe(before + amount)
})

describe('the poster', () => {
  // skip_url wins over the promoter's own page, and the register page is the last resort. A
  // missing leading slash is added, an existing query is continued with &, and a mode that is
  // empty or undefined becomes shopping.
  test.each([
    ['', '', undefined, '/pages/public/register?promo_code=A1&type=1&mode=shopping'],
    ['', 'pages/a', 'dating', '/pages/a?promo_code=A1&type=1&mode=dating'],
    ['/pages/b?id=2', 'pages/a', '', '/pages/b?id=2&promo_code=A1&type=1&mode=shopping'],
  ])('links to "%s", else "%s"', (skip_url, qr_code_skip_url, mode, route) => {
    expect(referralRoute({ skip_url }, { promo_code: 'A1', qr_code_skip_url }, mode)).toBe(route)
  })

  const image = { status: '1', type: 'image' }
  // Only the string "1" switches an entry on; the number 1 is skipped. A skipped entry still holds
  // its position, so the picture after it is laid out as the second, with the logo at width 180. A
  // dx of "0" is taken as 0, while a dy that is the number 0 falls back to 100.
  test.each<[string, PosterEntry[], object[]]>([
    ['a code in its corner', [{ ...image, type: 'qrcode' }], [{ src: 'qr', x: 660, y: 963 }]],
    ['the mini program first', [{ ...image, value: 'own' }], [{ src: 'mini', width: 300 }]],
    ['skipped entries count', [{ ...image, status: 1 }, image], [{ src: 'logo', width: 180 }]],
    ['no unknown kind', [{ ...image, type: 'video' }], []],
    ['"0" but not 0', [{ ...image, type: 'text', dx: '0', dy: 0 }], [{ x: 0, y: 100, size: 50 }]],
  ])('places %s', (_, config, items) => {
    const pictures = { qrCode: 'qr', miniProgramUrl: 'mini', appLogo: 'logo' }
    // The height "x" cannot be read as a number, so these positions also rest on the fallback for
    // it.
    expect(layoutPoster({ width: '1000', height: 'x', config }, pictures).items).toMatchObject(
      items,
    )
  })

  test.each([
    ['一二三', ['一二三']],
    ['一二三四五六', ['一二三', '四五六']],
    ['一二💐四五六七', ['一二💐', '四五…']],
  ])('wraps %s', (text, lines) => {
    // The measure allows three characters a line. Spreading counts code points, so the emoji is
    // one and is not cut in half; 四五六七 does not fit the second line and ends as 四五….
    expect(twoLines(text, (line) => [...line].length <= 3)).toEqual(lines)
  })

  test("shows the site's own logo where it names no picture", async () => {
    changeSetting(platform.db, 'app_logo', 'https://site.example/logo.png')
    respondWith(distributionPosterIndex, { poster: { config: [image] } })
    await open(POSTER, { as: PROMOTER })
    // The configured entry has no value, so its source must come from the site's setting.
    expect(vi.mocked(drawPoster).mock.lastCall?.[0].items).toMatchObject([
      { src: 'https://site.example/logo.png' },
    ])
  })

  test('that could not be drawn cannot be saved, and is drawn anew', async () => {
    // Only the first drawing fails. The tap on 重新生成 gets the default result of the mock, and until
    // then saving must not even ask for confirmation.
    vi.mocked(drawPoster).mockRejectedValueOnce('no picture')
    await open(POSTER, { as: PROMOTER })
    expect(page.toast()).toBe('海报生成失败')
    await page.tap('保存图片')
    expect(page.text()).not.toContain('是否保存海报到相册')
    await page.tap('重新生成')
    expect(page.all('img[src="poster.jpg"]')).toHaveLength(1)
  })
})

// With the switch off, just the first figure is left; with it on, the three regional ones follow.
// Level 4 yields an empty text here.
test.each([
  [1, ['0.00', '是', '', '秦淮区']],
  [0, ['0.00']],
])("an agent's figures with the regional switch at %i", (on, values) => {
  const figures = informationFigures({
    display_config: { platform_function_del_region_level: on },
    promoter: {
      user_brokerage: 0,
      accumulate_brokerage: '0.00',
      is_regional_agent: '1',
      regional_agent_level: 4,
      regional_agent_address_name: '秦淮区',
    },
  })
  expect(figures.map(({ value }) => value)).toEqual(values)
})

test('the level view marks its level and leaves out what is personal', async () => {
  await open('/pages/distribution/spread/spread', { as: PROMOTER })
  expect(page.text()).toMatch(/何俊杰.*当前佣金.*区代.*市代.*省代.*申请记录.*已通过.*拒绝/)
  await open('/pages/distribution/spread/spread?level=市代', { as: PROMOTER })
  expect(page.text()).not.toMatch(/何俊杰|当前佣金|申请记录/)
  // A row's text is its cells run together without gaps, and exactly one row may carry the mark.
  expect(page.all('tr.text-accent').map((row) => row.textContent)).toEqual(['市代100000.001'])
})

describe("a provider's centre", () => {
  test('sends who is no promoter to apply, but not out of a page opened meanwhile', async () => {
    // Only the timeouts are faked, and they still advance with real time, so the waiting inside
    // settled and waitFor goes on working.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
    try {
      await open('/pages/merchants/index/index', { as: NEWCOMER })
      expect(page.toast()).toBe('您还没入驻')
      $mRouter.push({ route: '/pages/merchants/plan/index' })
      await settled()
      // Time passes while another page is on top, and the delayed redirect must not replace it. It
      // happens only after the return to the centre.
      await vi.advanceTimersByTimeAsync(1000)
      expect(page.path).toBe('/pages/merchants/plan/index')
      await page.back()
      await vi.waitFor(() => expect(page.path).toBe(APPLICATION), 3000)
    } finally {
      // Runs even when an assertion fails, so that faked timeouts do not leak into later tests.
      vi.useRealTimers()
    }
  })

  test("takes one person's application, with a place from the map", async () => {
    changeSetting(platform.db, 'addressSelectType', '2')
    await open('/pages/supplier/index/index', { as: SUPPLIER })
    await page.tap('供货商 | 服务商信息')
    await page.tap('提交')
    expect(page.toast()).toBe('请选职业')
    await page.tap('婚礼策划')
    await page.type('例如:', '郑师傅')
    await page.type('您的手机号码', SUPPLIER)
    // Turning the position into an address fails. The chosen place must be kept all the same, with
    // its name as details and the city left empty.
    faults.set('location-to-address', () => Promise.reject('network'))
    await page.tap('选择地址')
    faults.clear()
    // Set up just before the submit, so the first recorded call is the application itself.
    const post = vi.spyOn($http, 'post')
    await page.tap('提交')
    const [, body] = post.mock.calls[0]
    expect(body).toMatchObject({ address_details: '夫子庙', latitude: '32.02', city_id: '' })
    expect(body).toHaveProperty('area_id', expect.any(Number))
    // The page must not send fields that this application does not use, not even empty ones.
    for (const name of ['banner', 'password', 'store_pid']) expect(body).not.toHaveProperty(name)
    expect(last(platform.db.shopApplications)).toMatchObject({ member_id: 8, title: '郑师傅' })
    expect(page.path).toBe('/pages/supplier/index/index')
  })
})

test("the retry of a promoter's orders brings their totals, too", async () => {
  await open('/pages/distribution/index', { as: '13800000007' })
  // All reads fail while the tab opens, list and totals alike. After the restore, a single retry
  // has to bring both.
  const get = vi.spyOn($http, 'get').mockRejectedValue(new HttpError('网络连接失败'))
  await page.tap('自推订单')
  get.mockRestore()
  await page.tap('重新加载')
  expect(page.text()).toContain('总订单量：5')
})

test('every icon of the gallery has a drawing, and stands there once', () => {
  const names = [...ownIcons, ...styleKitIcons]
  // Keeps the names that have no drawing or have stood earlier in the list, since indexOf finds
  // the first position: a repeat at 5 of a name at 2 gives 2 < 5. An empty result passes.
  expect(names.filter((name, at) => !icons.has(name) || names.indexOf(name) < at)).toEqual([])
})

test('a described form is delivered only when every rule passes; 0 is a choice', async () => {
  // The form delivers its data through this log, so the recorded calls show whether and with what
  // it was submitted.
  const log = vi.spyOn($mHelper, 'log').mockReturnValue()
  // Hides the imported faults within this test; here it lists the messages shown beside the
  // fields.
  const faults = () => page.all('[role=alert]').map((each) => each.textContent?.trim())
  await open('/pages/form/form')
  await page.tap('提交')
  expect(faults()).toHaveLength(7)
  await page.type('请输入姓名', '小满')
  await page.type('自我介绍', '你好')
  // The labels are tapped in this order and split at spaces, so a label containing a space could
  // not be used here. Only one hobby is among them, which leaves a single rule unmet at the
  // submit.
  const steps = '日期时间 下一步 确认 16~20岁 跑步 选择城市 确认 选择技能 确认 提交'
  for (const text of steps.split(' ')) await page.tap(text)
  expect([faults(), log.mock.calls]).toEqual([['请至少勾选两个兴趣爱好'], []])
  await page.tap('游泳')
  await page.tap('提交')
  // Choices are delivered as positions or codes. Skills is 0, the first option, and has to pass as
  // chosen instead of counting as empty.
  expect(log.mock.calls).toMatchObject([
    [['表单提交数据', { name: '小满', age: 2, hobby: [0, 1], city: '10001', skills: 0 }]],
  ])
})
