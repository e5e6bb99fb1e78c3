import { $mConfig } from './config'
import { readJson } from './values'

type Handler<T> = (value: T) => unknown

/** A message between two members or to a group; what else it holds travels as it is. */
export interface ImMessage {
  source?: string
  target?: string
  content?: string
  msgType?: string
  [name: string]: unknown
}

const isBlank = (value: unknown) => !String(value ?? '').trim()

let connection: WebSocket | null = null
/** where `init` last connected to */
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
  // 1000: the server accepted the connection, which its open event already told.
  if (frame.type === 1 && frame.code !== 1000) report?.(frame)
  if (frame.type === 2 && frame.data) handler(readJson(frame.data, {}))
}

function send(message: ImMessage, type: 'single' | 'group') {
  if (connection?.readyState !== WebSocket.OPEN) return
  const missing = ['source', 'target', 'content'].find((name) => isBlank(message[name]))
  if (missing) console.warn(`参数${missing}无效`)
  else connection.send(JSON.stringify({ ...message, msgType: message.msgType ?? 'text', type }))
}

/** The client of the messaging server. Handlers belong to the connection that is open when they are given. */
export const $jaqim = {
  /** Connects with a token, to the server that the record names or else to the app's own. */
  init(given: string | { token?: string; host?: string }) {
    const { token = '', host = '' } = typeof given === 'string' ? { token: given } : given
    account = { token, host: host || $mConfig.imUrl }
    connect()
  },
  /** Keeps a handler for errors; anything else is an error and goes to the handler kept. */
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
