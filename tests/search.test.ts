/*
 * Runs the search page on ten stored words while its own request fails.
 */
import { expect, test } from 'vitest'
import { storage } from '@/kit'
import { open, page } from './app'
import { faults } from './setup'

test('searches are kept, newest first and each once, also without a network', async () => {
  storage.set('OldKeys', ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h', 'i', 'j'])
  faults.set('get-search-page', async () => Response.error())
  await open('/pages/public/search/search?type=order')
  // Nothing is typed yet, so the page stays.
  await page.tap('搜索')
  expect(page.path).toBe('/pages/public/search/search')
  await page.tap('c')
  await page.back()
  await page.type('搜', '50% & #1')
  await page.tap('搜索')
  expect([page.path, page.query]).toEqual(['/pages/order/search', { keyword: '50% & #1' }])
  // `c` moves to the front, the typed text goes before it, and `j` drops out as the eleventh.
  const kept = ['50% & #1', 'c', 'a', 'b', 'd', 'e', 'f', 'g', 'h', 'i']
  expect(storage.get('OldKeys')).toEqual(kept)
})
