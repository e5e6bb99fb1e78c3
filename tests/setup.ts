import { closeToast } from 'vant/es/toast'
import { afterEach, beforeEach, vi } from 'vitest'
import { parse, transport } from '@/utils/transport'
import { createPlatform, type Platform } from '../platform'
import { LocalSocket } from './socket'

/** The platform that answers the current test: a new one for each. */
export let platform: Platform
/** What the next requests meet instead of the platform, by a part of their address. */
export const faults = new Map<string, () => Promise<Response>>()
let running = 0
/** Requests that have not been answered yet. */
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
    return { status: answer.status, data: parse(await answer.text()) }
  } finally {
    running--
  }
}

/** Requests with `part` in their address get this `data` instead of the platform's. */
export const respondWith = (part: string, data: unknown) =>
  faults.set(part, async () => Response.json({ code: 200, message: '', data }))

/** The next write, or request to `part`, is done by the platform, but its answer never comes. */
export function loseNextAnswer(part?: string) {
  const { send } = transport
  transport.send = async (request) => {
    if (part ? !request.url.includes(part) : request.method === 'GET') return send(request)
    transport.send = send
    await send(request)
    return Promise.reject('timeout')
  }
}

// What a person would wait for comes late on a busy machine, and at once on an idle one.
const { waitFor } = vi
vi.waitFor = (check, options) => waitFor(check, options ?? { timeout: 15_000, interval: 20 })

globalThis.WebSocket = LocalSocket as never

beforeEach(() => {
  platform = createPlatform()
})

const { setTimeout: later } = globalThis

afterEach(async () => {
  // A failure that is about to be told belongs to this test's window.
  await new Promise((told) => later(told))
  faults.clear()
  localStorage.clear()
  clearPage()
})

/** Empties the page, but for the one dialog and the one preview: they are drawn again in their place. */
export function clearPage() {
  closeToast(true)
  for (const each of [...document.body.children])
    if (!each.matches('.van-popup:not(.van-toast)')) each.remove()
}
