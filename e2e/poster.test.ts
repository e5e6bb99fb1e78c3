/*
 * Serves a portrait from a small local server that imitates an object store, and checks that the
 * poster can still use it after a plain image has put it in the browser's cache.
 */
import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, onTestFinished, test } from 'vitest'
import { memberUpdateEx } from '../src/api/member'
import { visit } from './browser'

test('the poster has a portrait that another page has already shown', async () => {
  // Many object stores allow other sites to read a picture only if the request names its origin.
  const store = createServer(({ headers }, answer) => {
    // Caching lets the browser reuse an answer that was given without the permission below.
    answer.setHeader('Cache-Control', 'max-age=600')
    answer.setHeader('Content-Type', 'image/svg+xml')
    if (headers.origin) answer.setHeader('Access-Control-Allow-Origin', '*')
    answer.end('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>')
  }).listen(0, '127.0.0.1')
  onTestFinished(() => void store.close())
  // Port 0 lets the system pick a free one, which is known only once the server listens.
  await once(store, 'listening')
  const head_portrait = `http://127.0.0.1:${(store.address() as AddressInfo).port}/me.svg`

  // No other journey draws this member's poster.
  const page = await visit('/', { as: '13800000008' })
  const headers = {
    'x-api-key': await page.evaluate(() => JSON.parse(localStorage['pomari:accessToken'])),
  }
  await page.request.put(`/api${memberUpdateEx}`, { headers, data: { head_portrait } })

  // A plain image names no origin, so the answer that gets cached carries no permission.
  await page.setContent(`<img src="${head_portrait}">`)
  await expect.poll(() => page.evaluate(() => document.images[0].naturalWidth)).toBe(9)
  await page.goto('/pages/distribution/spread/promote')
  // A canvas with a picture that may not be read can't be exported, so this JPEG proves that the
  // portrait was loaded with permission.
  await page.locator('img[src^="data:image/jpeg"]').waitFor()
})
