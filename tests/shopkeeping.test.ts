/*
 * Covers how owners and staff run a shop: applying, products, categories, shop details and phone
 * numbers, along with the member's own profile. Much of it is about saves that must not overwrite
 * newer data, so tests change the platform's rows while a page is open, or hold back a response.
 * Objects taken from `platform.db` are the live rows, so a comparison with an earlier state needs
 * a copy. Several rules are also tried by direct requests, because the platform has to enforce
 * them without the page.
 */
import { expect, test, vi } from 'vitest'
import { memberUpdate, uploadImage } from '@/api/member'
import { merchantMemberIndex } from '@/api/merchantCentre'
import { merchantInfoUpdate } from '@/api/merchants'
import { createProduct, productCateEdit } from '@/api/shop'
import { productChecks } from '@/features/product/editor/rules'
import type { ShopCate } from '@/features/shopkeeping/cates'
import { withQuery } from '@/kit'
import { $http, $mRouter, $mStore, isOne } from '@/utils'
import { lateWrites } from '@/utils/lateWrites'
import { lastCode } from '../platform/areas/members/backstage'
import { actions } from '../platform/areas/shopkeeping/backstage'
import { declineResend, go, labelled, open, page, settled } from './app'
import { last } from './samples'
import { faults, platform } from './setup'

// Cropping needs a canvas, which does not work outside a browser.
vi.mock('@/components/wbo-cropper/index.vue', async () => {
  // Vitest runs this factory before the module's own imports are ready, so `vue` is imported
  // inside it.
  const { h } = await import('vue')
  const cut = { path: '', file: new Blob(['x']) }
  return {
    // The replacement is a functional component: one click hands over a finished picture, as the
    // real one would after cropping.
    default: ({ onOk }: { onOk(picture: typeof cut): void }) =>
      h('i', { 'data-cropper': '', onClick: () => onOk(cut) }),
  }
})

/**
 * The digit at the end is the member's id, so 3 gives 13800000003.
 */
const [SHOPPER, OWNER, STAFF, NEWCOMER] = [1, 3, 4, 9].map((id) => `1380000000${id}`)
/**
 * The order matters: the first action accepts an application, the second refuses it.
 */
const [accept, refuse] = actions

const flip = (title: string) => {
  // The whole text of the row has to equal the title, so a title that is only part of another
  // row's text does not match.
  const row = page.all('.van-cell').find((each) => each.textContent?.trim() === title)
  return page.tap(row?.querySelector('.van-switch') as Element)
}

test('a member applies, is refused, applies again, and sells a first product', async () => {
  const { db } = platform
  await open('/pages/merchant/apply', { as: NEWCOMER })
  expect(page.path).toBe('/pages/merchant/applyform')
  await page.tap('提交')
  expect(page.toast()).toBe('请选职业或手动填写')
  await page.tap('婚礼策划')
  await page.type('例如:', '主持人小满')
  await page.type('您的手机号码', `+86${NEWCOMER}`)
  await page.tap('提交')
  expect(page.text()).toContain('待审核')

  // Runs the platform's own action on the tables, in place of the people who decide on
  // applications.
  refuse.run(db, { id: String(last(db.shopApplications).id), reason: '请写一段介绍' })
  await open('/pages/profile/profile', { as: NEWCOMER })
  await page.tap('商户中心')
  expect(page.text()).toContain('请写一段介绍')
  await page.tap('立即申请')
  await page.type('请介绍一下自己', '主持过三百场婚礼')
  await page.tap('提交')

  accept.run(db, { id: String(last(db.shopApplications).id) })
  await go('/pages/merchant/index')
  await page.tap('发布商品')
  await page.type('例:天津', '司仪小满全程主持')
  await page.tap('平台类目')
  await page.tap('其他')
  await page.tap('店内类目')
  await page.tap('添加')
  await page.type('店铺商品分类名称', '主持')
  await page.tap('提交')
  await page.tap('主持')
  await page.type('元', '1800.5')
  await page.tap('保存')
  // The calendar function is on from the start, so a product without a book is refused until the
  // switch is flipped.
  expect(page.toast()).toBe('您开启了档期功能，所以必须选一个档期本')
  await flip('档期功能')
  await declineResend('保存')
  // The response to the save was lost, but the platform had already stored the product. It must be
  // there exactly once.
  expect(db.products.filter(({ name }) => name === '司仪小满全程主持')).toHaveLength(1)
  await page.back()
  expect(page.path).toBe('/pages/merchant/index')

  const shop = last(db.merchants)
  // The name was typed only in the first application and the introduction only in the second, so
  // the form has to keep its values after a refusal.
  expect(shop).toMatchObject({ title: '主持人小满', description: '主持过三百场婚礼', cate_id: 2 })
  await open(`/pages/product/product?id=${last(db.products).id}`, { as: SHOPPER })
  expect(page.text()).toContain('司仪小满全程主持')
  await page.tap('立即购买')
  // The first tap on the button opens the picker, and the second one confirms the choice in it.
  await vi.waitFor(() => expect(page.all('[data-part="picker"]')).toHaveLength(1))
  await page.tap('立即购买')
  await page.tap('提交订单')
  await vi.waitFor(() =>
    expect(last(db.orders)).toMatchObject({ merchant_id: shop.id, pay: 180050 }),
  )
  expect(last(db.products)).toMatchObject({
    merchant_id: shop.id,
    sku: [{ price: 1800.5, stock: 9998 }],
  })
})

/**
 * Passes on its own, so a refusal below comes from the fields that a row adds or replaces.
 */
const valid = { platformCateId: 1, cate_id: 2, name: '草坪', price: '0', stock: '1' }
/**
 * `distance` is left out, which makes the hire settings incomplete. The last row adds it as '0'
 * and gets a message of its own.
 */
const hire = { is_fleet: 1, distance_limit: 0, distance_price: 5, hour_limit: 2, hour_price: 9 }
test.each([
  [{ price: '+0.5', market_price: '' }, undefined],
  [{ cate_id: '', name: '' }, '请选择店内类目'],
  [{ price: '5.' }, '售卖价必须是个数字'],
  [{ cost_price: '1,000' }, '成本价必须是个数字'],
  [{ is_plan: '1', plan_book_id: '0' }, '您开启了档期功能，所以必须选一个档期本'],
  [hire, '您开启了婚车功能，婚车功能的相关配置不能空'],
  [{ ...hire, distance: '0' }, '每几公里必须是大于0的数字'],
])('a product with %j is refused with %s', (fields, message) => {
  // The checks give a list in a fixed order, and the first message in it is the one shown. Without
  // category and name, the category is named first. `undefined` means that nothing was found.
  expect(productChecks({ ...valid, ...fields }).find(Boolean)).toBe(message)
})

test('a product that is saved right after opening stays as it was, but for what was sold', async () => {
  const own = platform.db.products.filter(({ merchant_id }) => merchant_id === 1)
  // One product with several variants and one with a single variant, since both kinds have to
  // survive an unchanged save.
  const kinds = [own.find(({ sku }) => sku.length > 1), own.find(({ sku }) => sku.length === 1)]
  for (const product of kinds as typeof own) {
    await open(`/pages/merchant/product/edit?type=edit&id=${product.id}`, { as: OWNER })
    // Something is sold after the page has loaded. Saving the stock that the page still holds
    // would undo this sale.
    product.sku[0].stock -= 1
    // `product` is the live row, so without a copy it would be compared with itself.
    const before = structuredClone(product)
    await page.tap('保存')
    expect(page.toast()).toBe('修改成功！')
    expect(product).toMatchObject(before)
  }
})

test('a product is not put on sale by a disabled book', async () => {
  const { db } = platform
  const [product] = db.products
  const book = db.books.find(({ id }) => id === product.plan_book_id)
  Object.assign(book ?? {}, { status: 0 })
  const save = async () => {
    await open(`/pages/merchant/product/edit?type=edit&id=${product.id}`, { as: OWNER })
    await page.tap('立即上架')
    await page.tap('保存')
    return page.toast()
  }
  // The same steps pass at first and are refused once `product_status` is 0. The disabled book
  // therefore stops only a product that is off sale from going on sale.
  expect(await save()).toBe('修改成功！')
  product.product_status = 0
  expect(await save()).toBe('档期本已禁用，请先启用它')
})

test('a new category is stored as its switches stood', async () => {
  await open('/pages/merchant/cates/edit?type=add', { as: OWNER })
  await page.type('店铺商品分类名称', '主持')
  await flip('首页显示')
  // Read before the form is sent, because the page may be gone afterwards. The fields in `stored`
  // below are listed in the order in which the switches stand on the page.
  const shown = page.all('.van-switch').map((each) => each.getAttribute('aria-checked') === 'true')
  await page.tap('提交')
  const { data } = await $http.get<ShopCate>(productCateEdit, {
    id: last(platform.db.productCates).id,
  })
  const { index_block_status, cate_block_status, stock_status, erp_status, status } = data
  const stored = [index_block_status, cate_block_status, stock_status, erp_status, status]
  expect(stored.map(isOne)).toEqual(shown)
})

test('a product that could not be loaded cannot be saved over', async () => {
  // The same address serves loading and saving. A form that failed to load would hold no values,
  // so it must offer no button to save them.
  faults.set(createProduct, () => Promise.reject('network'))
  await open('/pages/merchant/product/edit?type=edit&id=1', { as: OWNER })
  expect(page.all('button').map((each) => each.textContent?.trim())).not.toContain('保存')
})

test('a save takes neither figures nor the things of another shop', async () => {
  const { db } = platform
  const [[shop], [product]] = [db.merchants, db.products]
  await open('/pages/merchant/index', { as: OWNER })
  const forged = { title: '别家', status: 0, match_point: 5, certification_status: '0', qq: 'wx' }
  // Of the forged fields only `qq` may change, and title, status, points and certification stay.
  // The copy is made before the request, because `shop` is the live row.
  const kept = { ...shop, qq: 'wx', email: '' }
  await $http.put(withQuery(merchantInfoUpdate, { id: 1 }), { ...shop, ...forged })
  expect(shop).toEqual(kept)

  const url = withQuery(createProduct, { id: 1 })
  const { data } = await $http.get<{ model: object; platformCateId: number }>(url)
  // Sends back the whole loaded model with a few fields replaced, as a save from the editor would,
  // but without the checks of the page.
  const put = (fields: object) =>
    $http.put(url, { model: { ...data.model, platformCateId: data.platformCateId, ...fields } })
  // Kept as a plain number before the save, because the row itself may change.
  const { total_sales } = product
  await put({ total_sales: 99999, merchant_id: 2 })
  expect(product).toMatchObject({ total_sales, merchant_id: 1 })
  const foreign = db.books.find(({ merchant_id }) => merchant_id !== 1)
  await expect(put({ is_plan: 1, plan_book_id: foreign?.id })).rejects.toThrow('本店的档期本')
  await expect(put({ cate_id: 201 })).rejects.toThrow('店内类目')
})

test('a parent is picked under any kind, and never from below the category itself', async () => {
  const named = (title: string) =>
    platform.db.productCates.find((each) => each.merchant_id === 1 && each.title === title)
  await open('/pages/merchant/cates/index?mode=stock&mid=1', { as: STAFF })
  await page.tap(labelled('编辑花艺道具'))
  await page.tap('父级')
  // The category being edited must not be offered as its own parent.
  expect(labelled('编辑花艺道具')).toBeUndefined()
  await page.tap('桌椅布草')
  await page.tap('提交')
  const [parent, child] = [named('桌椅布草'), named('花艺道具')]
  expect(child?.pid).toBe(parent?.id)

  const put = (query: object) =>
    $http.put(withQuery(productCateEdit, query), { ...parent, pid: child?.id })
  // The child now lies below the parent, so making it the parent's parent would close a circle.
  // The platform has to refuse this even when the page is bypassed.
  await expect(put({ id: parent?.id, display: 'stock' })).rejects.toThrow('不能选自己或下级')
  // Without `display` the request is not about stock categories, and this staff member has no
  // right to it.
  await expect(put({ id: named('场地')?.id })).rejects.toThrow('您暂无权限')
})

test('the picker hands a product to the rule editor', async () => {
  const newest = last(platform.db.products.filter(({ merchant_id }) => merchant_id === 1))
  await open('/pages/merchant/exrule/edit?type=add', { as: OWNER })
  await page.tap('关联商品')
  await page.tap(newest.name)
  expect(page.path).toBe('/pages/merchant/exrule/edit')
  expect(
    page
      .all('.van-field')
      .map((each) => each.textContent)
      .join(),
  ).toContain(newest.name)
})

test('what a dialog was refused or left with travels with no later save', async () => {
  const [shop] = platform.db.merchants
  const { mobile, area_id } = shop
  await open('/pages/merchant/info/info', { as: OWNER })
  await page.tap('手机号')
  await page.type('请填写', '')
  await page.tap('确认')
  // The emptied number is refused and then cancelled. If it stayed in the page's data, the later
  // save of the pictures would carry it along.
  expect(page.toast()).toBe('手机号不能为空')
  await page.tap('取消')
  await page.tap(labelled('删除图片'))
  await page.tap('保存图片')
  expect(shop).toMatchObject({ mobile, area_id })
  expect(shop.environment).toHaveLength(3)
})

test('a shop picture that was added elsewhere survives later saves of the open page', async () => {
  const [shop] = platform.db.merchants
  await open('/pages/merchant/info/info', { as: OWNER })
  // The open page still holds the older list of pictures. Saving that list with another field
  // would remove the new one.
  shop.environment = [...(shop.environment ?? []), '/new.png']
  // Two saves are needed, because the second starts from whatever the first has left in the page.
  for (const qq of ['first', 'second']) {
    await page.tap('微信')
    await page.type('请填写', qq)
    await page.tap('确认')
  }
  expect(shop).toMatchObject({ qq: 'second', environment: expect.arrayContaining(['/new.png']) })
})

test('a change made while another is on its way does not undo it', async () => {
  await open('/pages/user/userinfo/userinfo', { as: SHOPPER })
  await page.tap('昵 称')
  await page.type('请填写', '雨')
  await page.tap('确认')
  expect(page.toast()).toBe('请输入2-12位昵称')

  const { put } = $http
  let release = () => {}
  // Only the first save is held back until `release` is called. Later ones go straight to the real
  // `put`, which was taken before the spy replaced it.
  const slow = vi.spyOn($http, 'put').mockImplementationOnce(async (url, body) => {
    await new Promise<void>((resolve) => (release = resolve))
    return put(url, body)
  })
  await page.type('请填写', '小雨点')
  await page.tap('确认')
  await page.tap('取消')
  await page.tap('性 别')
  await page.tap('确认')
  release()
  await settled()
  expect(slow.mock.calls.filter(([url]) => url.startsWith(memberUpdate))).toHaveLength(2)
  // The second save concerns another field, but it has to carry the new nickname. With the old one
  // it would undo the change that was still on its way.
  expect(slow.mock.lastCall?.[1]).toMatchObject({ nickname: '小雨点' })
  slow.mockRestore()
})

test('a portrait is saved, and undoes nothing, when its upload ends after the page was left', async () => {
  const [member] = platform.db.members
  let answer = (_: Response) => {}
  const upload = vi.fn(() => new Promise<Response>((resolve) => (answer = resolve)))
  faults.set(uploadImage, upload)
  await open('/pages/user/userinfo/userinfo', { as: SHOPPER })
  page.all('[data-cropper]')[0].click()
  await vi.waitFor(() => expect(upload).toHaveBeenCalled())
  // The page is left while the upload is still waiting for `answer`.
  $mRouter.back()
  // The page has to be gone before the upload ends, or the test would not cover the late case.
  await vi.waitFor(() => expect(document.querySelector('[data-cropper]')).toBeNull())
  // The name changes after the page has loaded it, so a save of the page's whole record would
  // bring back the old one.
  member.nickname = '小雨点'
  const before = lateWrites.value
  answer(Response.json({ code: 200, message: '', data: { url: '/new.png' } }))
  await vi.waitFor(() => expect($mStore.userInfo.head_portrait).toBe('/new.png'))
  expect(member).toMatchObject({ head_portrait: '/new.png', nickname: '小雨点' })
  // The pages in view, which were loaded before, reload once.
  expect(lateWrites.value).toBe(before + 1)
})

// The rows are found by functions, because the platform does not exist yet when the table is
// built. The shop gets a number that differs from its owner's.
test.each([
  ['/pages/user/userinfo/mobile', () => platform.db.members[2]],
  [
    '/pages/merchant/info/mobile',
    () => Object.assign(platform.db.merchants[0], { mobile: '13900000001' }),
  ],
])('%s binds a new number after the old one has proved itself', async (route, find) => {
  const holder = find()
  // Runs once for the old number and once for the new one. Each time the code comes from the
  // platform's tables, in place of a text message.
  const prove = async (button: string) => {
    await page.tap('获取验证码')
    await page.type('请输入验证码', lastCode(platform.db) ?? '')
    await page.tap(button)
  }
  await open(route, { as: OWNER })
  await prove('下一步')
  await page.type('请输入手机号码', '13700001234')
  await prove('修改手机号')
  expect(holder.mobile).toBe('13700001234')
})

test('a late answer leads to the application form, but not in place of the next page', async () => {
  await open('/pages/profile/profile', { as: NEWCOMER })
  // Does nothing until the request arrives, which then puts its `resolve` here. The response can
  // thus be given after the next page has opened.
  const late = vi.fn((_: Response) => {})
  const asked = vi.fn(() => new Promise<Response>((resolve) => late.mockImplementation(resolve)))
  faults.set(merchantMemberIndex, asked)
  $mRouter.push({ route: '/pages/merchant/apply' })
  await vi.waitFor(() => expect(asked).toHaveBeenCalled())
  $mRouter.push({ route: '/pages/set/about/about' })
  await vi.waitFor(() => expect(page.path).toBe('/pages/set/about/about'))
  // Empty data means that the member has no shop, which leads to the application form. By now
  // another page is on top, so only the entry below it may be replaced, as `back` shows.
  late(Response.json({ code: 200, message: '', data: {} }))
  await settled()
  expect(page.path).toBe('/pages/set/about/about')
  await page.back()
  expect(page.path).toBe('/pages/merchant/applyform')
})
