import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { type AddressInfo, createServer } from 'node:net'
import { afterAll, inject } from 'vitest'
import { installByApt, onPath } from '../scripts/apt'

/** WebKit's remote control, and a screen for machines that have none. */
const PROGRAMS = ['WebKitWebDriver', 'Xvfb']

/** Looks for WebKit, the engine of iPhones, and installs it where apt can. */
export function findWebKit(): boolean {
  const isThere = () => PROGRAMS.every(onPath)
  if (!isThere()) installByApt('WebKit', ['webkit2gtk-driver', 'xvfb'])
  if (isThere()) return true
  console.warn('Skipped the journeys in WebKit. They need webkit2gtk-driver and xvfb.')
  return false
}

async function freePort() {
  const server = createServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  await new Promise((closed) => server.close(closed))
  return port
}

const started: ChildProcess[] = []
const endings: (() => Promise<unknown>)[] = []
afterAll(async () => {
  for (const end of endings) await end().catch(() => {})
  for (const program of started.reverse()) program.kill()
})

let driver: Promise<string> | undefined
/** Starts the remote control, and returns its address. */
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
 * A new visitor in WebKit, on a page of the app. Unlike Playwright's `goBack`, `back` does what the
 * browser's own button does.
 */
export async function visitInWebKit(route: string) {
  driver ??= startDriver()
  const sessions = `${await driver}/session`
  const { sessionId } = await send<{ sessionId: string }>('POST', sessions, {
    capabilities: { alwaysMatch: { timeouts: { implicit: 20_000 } } },
  })
  const session = `${sessions}/${sessionId}`
  endings.push(() => send('DELETE', session))
  const post = <T>(path: string, body = {}) => send<T>('POST', `${session}/${path}`, body)

  await post('window/rect', { width: 450, height: 850 })
  await post('url', { url: inject('site') + route })
  return {
    /** Runs a function in the page. It cannot use variables from outside. */
    evaluate: <T>(read: () => T) =>
      post<T>('execute/sync', { script: `return (${read})()`, args: [] }),
    /** Taps the first element with this text, as soon as there is one. */
    async tap(text: string) {
      const value = `//*[text()[normalize-space() = "${text}"]]`
      const element = await post<object>('element', { using: 'xpath', value })
      await post(`element/${Object.values(element)[0]}/click`)
    },
    back: () => post('back'),
  }
}
