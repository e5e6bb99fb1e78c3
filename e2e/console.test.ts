/*
 * Opens the customer service console, which is a frame inside a page of the app, and checks what
 * the frame may do to the page around it. One test walks on inside the frame and then leaves it,
 * the other pretends to be a native shell.
 */
import { expect, test } from 'vitest'
import { visit } from './browser'

test('the way back from a console passes over the steps that were taken in it', async () => {
  const page = await visit('/pages/merchant/index', { as: '13800000003' })
  const view = page.locator('.page:visible')
  await view.getByText('商户客服').click()
  await page.frameLocator('iframe').getByText('您好').waitFor()
  const [, frame] = page.frames()
  // Each address adds an entry to the history that page and frame share, so a single step back
  // would only move the frame.
  for (const step of ['first', 'second']) await frame.goto(`${frame.url()}&${step}`)

  await view.getByLabel('返回').click()
  await expect.poll(() => new URL(page.url()).pathname).toBe('/pages/merchant/index')
})

test('a native shell frames no foreign site, neither from a link nor from inside a console', async () => {
  const page = await visit('/', { as: '13800000003' })
  // The script runs at the start of later page loads, so the bridge exists from the next goto on.
  await page.addInitScript('window.webkit = { messageHandlers: { bridge: { postMessage() {} } } }')
  const foreign = 'https://foreign.example/'
  await page.route(foreign, (route) => route.fulfill({ contentType: 'text/html', body: '' }))

  await page.goto(`/pages/public/url?url=${foreign}`)
  await page.getByText('在浏览器中打开').waitFor()
  expect(await page.getByText('继续访问').count()).toBe(0)

  await page.goto('/pages/merchant/service/index')
  await page.frameLocator('iframe').getByText('您好').waitFor()
  const refusal = page.waitForEvent('console', (line) => line.text().includes('frame-src'))
  await page.frames()[1].evaluate((address) => location.assign(address), foreign)
  await refusal
})
