/*
 * Feeds the app HTML that it didn't write and checks what is left of it on a help page, after an
 * import into the editor, and after an edit that is saved. Scripts and handlers in the samples
 * call steal(), so a single word reveals one that got through. Answers are replaced by routes, and
 * therefore the server's own texts don't matter.
 */
import { expect, test } from 'vitest'
import { helperView } from '../src/api/common'
import { createProduct } from '../src/api/shop'
import { visit } from './browser'

test('foreign HTML keeps its text and loses what runs, asks or restyles', async () => {
  const content = `<h3 onclick="steal()">标题</h3><script>steal()</script><style>*{color:red}</style>
    <img src="/favicon.svg" onerror="steal()"><a href="javascript:steal()">一</a>
    <a href="https://example.com/">二</a><iframe srcdoc="steal()"></iframe>
    <img src="/favicon.svg" usemap="#"><map><area shape="default" href="https://steal.example/"></map>
    <form action="https://example.com/"><input name="password"></form><svg onload="steal()"></svg>`
  const page = await visit('/')
  await page.route(`**${helperView}*`, (route) =>
    route.fulfill({ json: { code: 200, message: '', data: { id: 1, title: '帮助', content } } }),
  )
  await page.goto('/pages/set/helper/detail?id=1')
  // The direct parent of the heading is the element that holds the cleaned text.
  const text = page.locator(':has(> h3)', { hasText: '标题' })
  const html = await text.innerHTML()
  expect(html).not.toMatch(/steal|<(script|style|iframe|form|input|svg)/)
  expect(html).toContain('loading="lazy"')
  expect(html).toContain('href="https://example.com/"')
})

test('the detail editor takes a file as its text, and keeps its own for one it cannot read', async () => {
  const page = await visit('/pages/merchant/product/editor')
  const text = page.locator('[contenteditable]')
  // The import asks for confirmation before it opens the chooser, so the waiting starts ahead of
  // both clicks. A string becomes UTF-8 bytes, while an array is passed on byte by byte.
  async function bring(name: string, content: string | number[]) {
    const chooser = page.waitForEvent('filechooser')
    await page.getByLabel('导入').click()
    await page.getByRole('button', { name: /^确[认定]$/ }).click()
    await (await chooser).setFiles({ name, mimeType: 'text/plain', buffer: Buffer.from(content) })
  }

  await bring('a.html', '<title>名</title><h3 onclick="steal()">菜单</h3><script>steal()</script>')
  await expect.poll(() => text.innerHTML()).toMatch(/^<h3>菜单(<br>)?<\/h3>$/)

  // In a plain text, < is an ordinary character, and \r\n must make one new paragraph, not two.
  await bring('a.txt', '凉菜<热菜\r\n甜品')
  await expect.poll(() => text.locator('p').allTextContents()).toEqual(['凉菜<热菜', '甜品'])

  // These bytes are not valid UTF-8, as 0xb2 can't begin a character. The import must report this
  // and leave the previous text in place.
  await bring('gbk.txt', [0xb2, 0xcb, 0xb5, 0xa5])
  await page.getByText('失败').waitFor()
  expect(await text.textContent()).toBe('凉菜<热菜甜品')
})

test('an edited detail text keeps its player and its colours, and runs neither', async () => {
  const player = '<iframe src="/player" onload="steal()"></iframe>'
  const words = '<font color="red" size="5">特价</font>'
  const page = await visit('/', { as: '13800000003' })
  // Reading gets the server's product with another text, while saving is answered here, so the
  // stored product stays unchanged.
  await page.route(`**${createProduct}*`, async (route) => {
    if (route.request().method() === 'PUT') return route.fulfill({ json: { code: 200 } })
    const json = await (await route.fetch()).json()
    json.data.model.intro = `<style>p{margin:0}</style><p>${player}</p><p>${words}菜单</p>`
    return route.fulfill({ json })
  })
  await page.goto('/pages/merchant/product/edit?type=edit&id=1')
  // The text contains a style element, and the editor must warn of the loss before anything is
  // edited.
  await page.getByText('保存会丢失').waitFor()
  const text = page.locator('[contenteditable]')
  expect(await text.innerHTML()).not.toMatch(/steal|iframe/)
  await text.getByText('菜单').click()
  // Without a change, the editor could send back the text it was given, and the test would prove
  // little.
  await page.keyboard.type('!')
  const saved = page.waitForRequest((request) => request.method() === 'PUT')
  await page.getByRole('button', { name: '保存' }).click()
  const { intro } = (await saved).postDataJSON().model
  // The player was absent from the editor's HTML but must return in the saved text exactly as it
  // was, including its attributes.
  for (const part of [player, words, '菜单!']) expect(intro).toContain(part)
})
