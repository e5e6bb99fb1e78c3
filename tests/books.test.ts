/*
 * Tests how merchants edit their books and time parts, and how footprints of viewed products are
 * listed and deleted. The pages are opened as the shop's owner and tapped through, and the result
 * is read from the platform's data, the messages on the page or the last write. Taps depend on
 * their order, since one opens the picker in which the next one chooses.
 */
import dayjs from 'dayjs'
import { describe, expect, test } from 'vitest'
import { slotsOf } from '../platform/areas/books/slots'
import { open, page } from './app'
import { watchWrites } from './bookingPages'
import { platform, respondWith } from './setup'

const OWNER = { as: '13800000003' }
const bookOf = (id: number) => platform.db.books.find((book) => book.id === id)
const flip = (title: string) => {
  // Finds the row by its title and taps the switch inside it, as the switch itself is not looked
  // up by text.
  const row = page.all('.van-cell').find((cell) => cell.textContent?.includes(title))
  return page.tap(row?.querySelector('.van-switch') as Element)
}
async function tapAll(...texts: string[]) {
  // One tap at a time: the text to tap next may appear only once the previous tap has taken
  // effect.
  for (const text of texts) await page.tap(text)
}

describe('the book editor', () => {
  test('saves a new book with what every picker handed back', async () => {
    await open('/pages/merchant/books/index', OWNER)
    await tapAll('添加', '提交')
    expect(page.toast()).toBe('请填写档期本名称')
    await page.type('档期本名称', '百合厅')

    // The start is refused while it lies after the current end, and so is an end before the
    // current start. Raising the end to 23:00 first makes 19:00 a valid start.
    await tapAll('接单时间', '19:00')
    expect(page.toast()).toBe('开始时间不能大于结束时间')
    await tapAll('结束接单', '7:00')
    expect(page.toast()).toBe('结束时间不能小于开始时间')
    await tapAll('23:00', '开始接单', '19:00', '确定')
    await tapAll('订单时长', '2个小时', '订单之间的间隔时间', '1个小时')
    await tapAll('不接单日期', '周五', '周一', '确定')
    await tapAll('订单数量每天不能超过', '4', '同时间段不能超过', '2')
    await tapAll('档期状态', '待定', '确定')
    await flip('自定义时间段')
    await tapAll('时间段', '晚宴', '确定')
    expect(page.text()).toContain('开始时间:19:00 结束时间:23:00')
    await page.tap('提交')

    // The pickers' texts are stored as numbers: 2 hours as a unit of 120 minutes, 1 hour as a gap
    // of 60. Friday was tapped before Monday, yet the days are stored in order.
    expect(platform.db.books.at(-1)).toMatchObject({
      title: '百合厅',
      merchant_id: 1,
      status: 0,
      start_at: 19,
      end_at: 23,
      unit: 120,
      gap: 60,
      disable_date_id: ['1', '5'],
      max_order_count: 4,
      limit: 2,
      cate: ['待定'],
      ampms: ['晚宴'],
    })
    expect(page.path).toBe('/pages/merchant/books/index')
    expect(page.text()).toContain('百合厅')
  })

  test('leaves one day of the week open', async () => {
    // Days 0 to 5 are closed already, which leaves Saturday as the last open day. It can be closed
    // only after Sunday has been opened again.
    await open('/pages/merchant/books/week?type=1&dates=["0","1","2","3","4","5"]', OWNER)
    await page.tap('周六')
    expect(page.toast()).toBe('每天不接单，这平台没有意义了')
    await tapAll('周日', '周六')
    expect(page.all('[aria-pressed=true]').map((row) => row.textContent?.trim())).toContain('周六')
  })

  test('changes the tapped table though one before it is removed', async () => {
    await open('/pages/merchant/books/edit?type=edit&id=1', OWNER)
    await page.tap('2号桌 10')
    // Removing 主桌 moves the tapped table up by one place. The 12 must still go to 2号桌, not to the
    // table that now has its old position.
    await page.tap(page.all('[aria-label="删除主桌"]')[0])
    await page.type('容纳数', '12')
    await tapAll('添加', '提交')
    expect(bookOf(1)?.multi_table.map(({ name, text }) => name + text)).toEqual([
      '1号桌10',
      '2号桌12',
      '3号桌10',
    ])
  })

  test('leaves a number that was stored as a free text as it is', async () => {
    // The texts are not plain numbers. Saving a form in which nothing was touched must not convert
    // or drop them.
    const typed = { sort: -1, hold_min: '10桌', hold_max: '20桌' }
    Object.assign(bookOf(1) ?? {}, typed)
    await open('/pages/merchant/books/edit?type=edit&id=1', OWNER)
    await page.tap('提交')
    expect(page.toast()).toBe('修改成功！')
    expect(bookOf(1)).toMatchObject(typed)
  })

  test("offers no form for another shop's book", async () => {
    await open('/pages/merchant/books/edit?type=edit&id=4', OWNER)
    expect(page.text()).toContain('档期本不存在或已删除')
    expect(page.text()).not.toContain('提交')
  })
})

test('a time part that is renamed stays booked, and in its book', async () => {
  const { db } = platform
  // Looks for a current evening booking in book 1 whose part is about to be renamed.
  const plan = db.plans.find(
    (each) => each.book_id === 1 && each.ampm === '晚宴' && each.status === '1' && !each.copy_to,
  )
  db.bookTimes[1].book_id = 1
  const lastWrite = watchWrites()
  await open('/pages/merchant/time/edit?type=edit&id=2', OWNER)
  await page.type('时间段名称', '夜宴')
  await page.tap('提交')
  const day = dayjs.unix(plan?.date_time ?? 0).format('YYYY-MM-DD')
  // The day's second slot has the new name and still counts one booking, so the rename has reached
  // the booking as well.
  expect(slotsOf(db, db.books[0], day)[1]).toMatchObject({ n: '夜宴', cnt: 1 })
  expect(lastWrite().body).toMatchObject({ name: '夜宴', book_id: 1 })
})

test('a new time part is not saved before its part of the day is chosen', async () => {
  // A pid of 0 means that no part of the day is chosen yet, so it must not pass as a choice.
  respondWith('plan-book-time/editing', { model: { name: '', pid: 0 }, ampm: { 1: '上午' } })
  await open('/pages/merchant/time/edit?type=add', OWNER)
  await page.type('时间段名称', '早茶')
  await page.tap('提交')
  expect(page.toast()).toBe('请选系统时间段')
})

test('a product that was looked at is among the footprints until it is deleted', async () => {
  const { db } = platform
  // Emptied first, so that the one visit below is the only footprint and deleting it leaves none.
  db.footprints = []
  await open('/pages/product/product?id=1', OWNER)
  await open('/pages/merchants/plan/index', OWNER)
  expect(page.text()).toContain(db.products[0].name)
  await page.tap(page.all('[aria-label="删除"]')[0])
  expect(db.footprints).toEqual([])
  expect(page.text()).toContain('暂无足迹列表')
})
