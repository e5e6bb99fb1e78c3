import axios, { type InternalAxiosRequestConfig } from 'axios'
import { closeToast } from 'vant/es/toast'
import { afterEach, beforeEach } from 'vitest'
import { createPlatform, type Platform } from '../platform'
import { LocalSocket } from './socket'

/** The platform that answers the current test: a new one for each. */
export let platform: Platform
/** What the next requests meet instead of the platform, by a part of their address. */
export const faults = new Map<string, () => Promise<Response>>()
let running = 0
/** Requests that have not been answered yet. */
export const pending = () => running

axios.defaults.adapter = async (config: InternalAxiosRequestConfig) => {
  const url = axios.getUri(config)
  const request = new Request(new URL(url, 'http://localhost'), {
    method: config.method?.toUpperCase(),
    headers: config.headers.toJSON() as Record<string, string>,
    body: config.data ?? undefined,
  })
  running++
  try {
    const fault = [...faults].find(([part]) => url.includes(part))?.[1]
    const response = await (fault ? fault() : platform.fetch(request))
    const text = await response.text()
    let data: unknown = text
    try {
      data = JSON.parse(text)
    } catch {
      // a body that is no JSON reaches the client as it is
    }
    return { data, status: response.status, statusText: '', headers: {}, config }
  } finally {
    running--
  }
}

globalThis.WebSocket = LocalSocket as never

beforeEach(() => {
  platform = createPlatform()
})

afterEach(() => {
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
