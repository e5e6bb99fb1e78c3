/*
 * Passes addresses to the callback that the app gave to the mocked `onAppLink`, and checks which
 * page opens.
 */
import { expect, test, vi } from 'vitest'
import { onAppLink } from '@/kit/device/system'
import { $mConfig } from '@/utils'
import { open, settled } from './app'

vi.mock('@/kit/device/system', async (original) => ({
  ...(await original<object>()),
  onAppLink: vi.fn(),
}))

const HOME = '/pages/index/index'

// The third address merely begins with `hostUrl`; its host is a different one, so it leads home.
test.each([
  [`${$mConfig.hostUrl}/pages/product/product?id=1`, '/pages/product/product', { id: '1' }],
  [`${$mConfig.hostUrl}/pages/nowhere`, HOME, {}],
  [`${$mConfig.hostUrl}.example.com/pages/product/product?id=1`, HOME, {}],
])('a phone that hands over %s shows %s', async (address, path, query) => {
  const page = await open(HOME)
  vi.mocked(onAppLink).mock.lastCall?.[0](address)
  await settled()
  expect([page.path, page.query]).toEqual([path, query])
})
