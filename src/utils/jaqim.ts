import { $mConfig } from './config'
import { readJson } from './values'

type Handler<T> = (value: T) => unknown

/** A message to a member or a group. Extra fields are sent unchanged. */
export interface ImMessage {
  source?: string
  target?: string
  content?: string
  msgType?: string
  [name: string]: unknown
}

const isBlank = (value: unknown) => !String(value ?? '').trim()

let connection: WebSocket | null = null
/** The arguments of the last `init`, kept for reconnecting. */
let account: { token: string; host: string } | undefined
let report: Handler<unknown> | undefined

function connect() {
  if (!account) return
  const { token, host } = account
  connection?.close()
  connection = isBlank(token)
    ? null
    : new WebSocket(`${host}/chat?token=${encodeURIComponent(token)}`)
}

function receive(text: string, handler: Handler<ImMessage>) {
  const frame = readJson<{ type?: number; code?: number; data?: string }>(text, {})
  // Code 1000 means "connected", which the open event has already reported.
  if (frame.type === 1 && frame.code !== 1000) report?.(frame)
  if (frame.type === 2 && frame.data) handler(readJson(frame.data, {}))
}

function send(message: ImMessage, type: 'single' | 'group') {
  if (connection?.readyState !== WebSocket.OPEN) return
  const missing = ['source', 'target', 'content'].find((name) => isBlank(message[name]))
  if (missing) console.warn(`参数${missing}无效`)
  else connection.send(JSON.stringify({ ...message, msgType: message.msgType ?? 'text', type }))
}

/**
 * The client of the messaging server, which no page uses yet. Handlers attach to the current
 * connection, so register them again after a reconnect.
 */
export const $jaqim = {
  /** Connects with a token, to `host` if one is given and otherwise to the configured server. */
  init(given: string | { token?: string; host?: string }) {
    const { token = '', host = '' } = typeof given === 'string' ? { token: given } : given
    account = { token, host: host || $mConfig.imUrl }
    connect()
  },
  /**
   * A function is registered as the error handler. Any other value is passed to that handler as an
   * error.
   */
  onerror(given: unknown) {
    if (typeof given !== 'function') return void report?.(given)
    report = given as Handler<unknown>
    connection?.addEventListener('error', report)
  },
  onsuccess(handler: Handler<Event>) {
    connection?.addEventListener('open', handler)
  },
  onmessage(handler: Handler<ImMessage> = () => {}) {
    if (typeof handler !== 'function') return
    connection?.addEventListener('message', ({ data }) => receive(String(data), handler))
  },
  onclose(handler: Handler<CloseEvent>) {
    connection?.addEventListener('close', handler)
  },
  close(handler: Handler<CloseEvent>) {
    $jaqim.onclose(handler)
    connection?.close()
  },
  reconnect: connect,
  sendSingle: (message: ImMessage) => send(message, 'single'),
  sendGroup: (message: ImMessage) => send(message, 'group'),
}
