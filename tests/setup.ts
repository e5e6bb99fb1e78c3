import { closeToast } from 'vant/es/toast'
import { afterEach, beforeEach, expect, vi } from 'vitest'
import { parse, transport } from '@/utils/transport'
import { createPlatform, type Platform } from '../platform'
import { LocalSocket } from './socket'

/** The platform for the current test. Each test gets a new one. */
export let platform: Platform
/** Responses that replace the platform's for the next requests, by a part of the URL. */
export const faults = new Map<string, () => Promise<Response>>()
let running = 0
/** The number of requests without a response so far. */
export const pending = () => running

transport.send = async ({ method, url, headers, body }) => {
  const isForm = body instanceof FormData
  const request = new Request(url, {
    method,
    headers: isForm ? headers : { ...headers, 'content-type': 'application/json' },
    body: isForm ? body : body && JSON.stringify(body),
  })
  running++
  try {
    const fault = [...faults].find(([part]) => url.includes(part))?.[1]
    const answer = await (fault ? fault() : platform.fetch(request))
    const date = answer.headers.get('date')
    return { status: answer.status, data: parse(await answer.text()), date }
  } finally {
    running--
  }
}

/** Requests with `part` in their URL get this `data` instead of the platform's. */
export const respondWith = (part: string, data: unknown) =>
  faults.set(part, async () => Response.json({ code: 200, message: '', data }))

/** The platform handles the next write, or the next request to `part`, but the response is lost. */
export function loseNextAnswer(part?: string) {
  const { send } = transport
  transport.send = async (request) => {
    if (part ? !request.url.includes(part) : request.method === 'GET') return send(request)
    transport.send = send
    await send(request)
    return Promise.reject('timeout')
  }
}

// Allow more time than by default, because responses are slow on a busy machine.
const { waitFor } = vi
vi.waitFor = (check, options) => waitFor(check, options ?? { timeout: 15_000, interval: 20 })

globalThis.WebSocket = LocalSocket as never

// Vue only warns about faults that break a page later, such as two rows with the same key.
const { warn } = console
const warnings: string[] = []
console.warn = (...texts: unknown[]) => {
  if (`${texts[0]}`.startsWith('[Vue warn]')) warnings.push(`${texts[0]}`)
  else warn(...texts)
}

beforeEach(() => {
  platform = createPlatform()
})

const { setTimeout: later } = globalThis

afterEach(async () => {
  // Errors that are about to be reported still belong to this test.
  await new Promise((told) => later(told))
  faults.clear()
  localStorage.clear()
  clearPage()
  expect(warnings.splice(0)).toEqual([])
})

/** Clears the page. The dialog and the image preview stay, because they are created only once. */
export function clearPage() {
  closeToast(true)
  for (const each of [...document.body.children])
    if (!each.matches('.van-popup:not(.van-toast)')) each.remove()
}
