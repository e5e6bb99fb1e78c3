import { expect, test } from 'vitest'
import { helperView } from '../src/api/common'
import { visit } from './browser'

test('foreign HTML keeps its text and loses what runs, asks or restyles', async () => {
  const content = `<h3 onclick="steal()">标题</h3><script>steal()</script><style>*{color:red}</style>
    <img src="/favicon.svg" onerror="steal()"><a href="javascript:steal()">一</a>
    <a href="https://example.com/">二</a><iframe srcdoc="steal()"></iframe>
    <form action="https://example.com/"><input name="password"></form><svg onload="steal()"></svg>`
  const page = await visit('/')
  await page.route(`**${helperView}*`, (route) =>
    route.fulfill({ json: { code: 200, message: '', data: { id: 1, title: '帮助', content } } }),
  )
  await page.goto('/pages/set/helper/detail?id=1')
  const text = page.locator(':has(> h3)', { hasText: '标题' })
  const html = await text.innerHTML()
  expect(html).not.toMatch(/steal|<(script|style|iframe|form|input|svg)/)
  expect(html).toContain('loading="lazy"')
  expect(html).toContain('href="https://example.com/"')
})
