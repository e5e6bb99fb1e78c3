/*
 * Sizes the window, finds and fills form fields by name, taps buttons within one venue or card and
 * reads back the last write, for tests that drive the booking pages.
 */
import { onTestFinished, vi } from 'vitest'
import { transport } from '@/utils/transport'
import { enter, holding, page, settled } from './app'
import { last } from './samples'
import { platform } from './setup'

export function resize(width: number) {
  Object.assign(globalThis, { innerWidth: width })
  dispatchEvent(new Event('resize'))
}

export const newest = () => last(platform.db.plans)
export const field = (name: string) => page.all(`[name="${name}"]`)[0] as HTMLInputElement
export async function fill(name: string, value: string) {
  enter(field(name), value)
  await settled()
}
export const buttonIn = (element: Element, text: string) =>
  holding('', text, [...element.querySelectorAll('button')])
export const tapPart = (venue: string, part: string) =>
  page.tap(buttonIn(holding('.venue', venue), part))
export const tapOnCard = (text: string, button: string) =>
  page.tap(buttonIn(holding('article', text), button))

/** Records the test's requests. The returned function gives the last one that was a write. */
export function watchWrites() {
  const send = vi.spyOn(transport, 'send')
  // Without this the spy, and the calls it has recorded, would outlast the test.
  onTestFinished(() => send.mockRestore())
  return () => {
    const [{ url, body }] = last(send.mock.calls.filter(([{ method }]) => method !== 'GET'))
    const query = Object.fromEntries(new URL(url).searchParams)
    // The JSON round trip drops members that are undefined, so a test can compare the body with
    // toEqual as plain data.
    return { query, body: JSON.parse(JSON.stringify(body)) }
  }
}
