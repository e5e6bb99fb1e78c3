import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { type AddressInfo, createServer } from 'node:net'
import { afterAll, inject, onTestFinished, vi } from 'vitest'

async function freePort() {
  const server = createServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  await new Promise((closed) => server.close(closed))
  return port
}

const started: ChildProcess[] = []
afterAll(() => {
  for (const program of started.reverse()) program.kill()
})

let driver: Promise<string> | undefined
/** Starts the WebDriver and returns its URL. */
async function startDriver() {
  const screen = spawn('Xvfb', ['-displayfd', '1', '-screen', '0', '1024x1024x24'], {
    stdio: ['ignore', 'pipe', 'ignore'],
  })
  started.push(screen)
  const [display] = await once(screen.stdout, 'data')
  const port = await freePort()
  const env = { ...process.env, DISPLAY: `:${String(display).trim()}` }
  started.push(spawn('WebKitWebDriver', [`--port=${port}`], { env, stdio: 'ignore' }))
  const address = `http://127.0.0.1:${port}`
  while (!(await fetch(`${address}/status`).catch(() => null)))
    await new Promise((resolve) => setTimeout(resolve, 50))
  return address
}

async function send<T>(method: string, address: string, body?: object): Promise<T> {
  const answer = await fetch(address, { method, body: body && JSON.stringify(body) })
  const { value } = await answer.json()
  if (!answer.ok) throw new Error(`${value.error}: ${value.message}`)
  return value
}

/**
 * Opens a page of the app in a new WebKit browser, at a full address if it comes from another server.
 * Unlike Playwright's `goBack`, `back` does the same as the browser's own button.
 */
export async function visitInWebKit(route: string) {
  driver ??= startDriver()
  const sessions = `${await driver}/session`
  const { sessionId } = await send<{ sessionId: string }>('POST', sessions, {
    capabilities: { alwaysMatch: { timeouts: { implicit: 30_000 } } },
  })
  const session = `${sessions}/${sessionId}`
  // WebKit allows only one session at a time.
  onTestFinished(() => send('DELETE', session))
  const post = <T>(path: string, body = {}) => send<T>('POST', `${session}/${path}`, body)

  await post('window/rect', { width: 450, height: 850 })
  await post('url', { url: new URL(route, inject('site')).href })
  /** Runs a function in the page. The function cannot use variables from outside. */
  const evaluate = <T, Args extends unknown[]>(read: (...args: Args) => T, ...args: Args) =>
    post<T>('execute/sync', { script: `return (${read})(...arguments)`, args })

  return {
    evaluate,
    /** Taps the first element with this text as soon as nothing covers it. */
    async tap(text: string) {
      const value = `//*[text()[normalize-space() = "${text}"]]`
      const element = await post<Element>('element', { using: 'xpath', value })
      const isFree = (target: Element) => {
        const { left, top, width, height } = target.getBoundingClientRect()
        return target.contains(document.elementFromPoint(left + width / 2, top + height / 2))
      }
      await vi.waitUntil(() => evaluate(isFree, element), { timeout: 15_000 })
      await post(`element/${Object.values(element)[0]}/click`)
    },
    back: () => post('back'),
  }
}
