import { expect, test } from 'vitest'
import { visit } from './browser'

test('the way back from a console passes over the steps that were taken in it', async () => {
  const page = await visit('/pages/merchant/index', { as: '13800000003' })
  const view = page.locator('.page:visible')
  await view.getByText('商户客服').click()
  await page.frameLocator('iframe').getByText('您好').waitFor()
  const [, frame] = page.frames()
  for (const step of ['first', 'second']) await frame.goto(`${frame.url()}&${step}`)

  await view.getByLabel('返回').click()
  await expect.poll(() => new URL(page.url()).pathname).toBe('/pages/merchant/index')
})
