import { watch } from 'vue'
import { memberInfo } from '@/api/member'
import { keepSocket } from '@/kit/socket'
import { registry } from '@/pages'
import { $mConfig } from '../config'
import { $http, passOver } from '../http'
import { $mStore, type ImEntry } from '../store'
import { asList, asRecord, type Id, int, readJson } from '../values'
import { $mWebsocketmer, $mWebsocketmerConfig as routes } from '../websocketmer'
import { emojiList } from './emoji'

/** our choice: a received frame holds `route` and `data`, and repeats the member's own lines */
interface Frame {
  route?: string
  params?: { merchant_id?: number | string; conversation_id?: number | string }
  data?: unknown
}

/** A chat message as the server sends it. */
interface Line extends Omit<ImEntry, 'tip'> {
  type?: 'text' | 'image'
  merchant_id?: number | string
}

$mWebsocketmer.emojiList.push(...emojiList)
const pictures = new Map(emojiList.map(({ alt, url }) => [alt, url]))

/** How long a frame waits for a connection, in milliseconds. */
const PATIENCE = 5000
/** Frames that are waiting for a connection. `settle` says whether it opened in time. */
const waiting = new Set<{ route?: string; settle(isConnected: boolean): void }>()
/** The request for the open conversation. It tells the server which shop's messages to send. */
let joined: Frame | null = null
/** The id of the human agent who is serving this member, by shop id. */
const agents = new Map<number, number | string>()

const socket = keepSocket({
  // our choice: the path of the customer-service socket
  url: () => `${$mConfig.websocketUrl}/service`,
  timeout: registry.networkTimeout.connectSocket,
  onOpen() {
    // After a reconnect, request the latest messages again to get those that were missed.
    if (joined && ![...waiting].some(({ route }) => route === routes.conversationAll))
      socket.send(JSON.stringify({ ...joined, token: $mStore.accessToken }))
    for (const frame of waiting) frame.settle(true)
  },
  onMessage: (text) => receive(readJson<Frame>(text, {})),
})

/** Resolves to true if the frame was sent. A frame that was not sent is never retried. */
export async function send(text: string): Promise<boolean> {
  const { route, params = {} } = readJson<Frame>(text, {})
  if (route === routes.conversationAll) {
    joined = { route, params: { merchant_id: params.merchant_id } }
    showAgent()
  }
  if (socket.connected) {
    // A socket stays open for a while after the network is gone, and silently drops what is sent.
    if (navigator.onLine) socket.send(text)
    return navigator.onLine
  }
  if (!socket.alive) socket.open()
  return new Promise((resolve) => {
    const late = setTimeout(() => frame.settle(false), PATIENCE)
    const frame = {
      route,
      settle(isConnected: boolean) {
        clearTimeout(late)
        waiting.delete(frame)
        if (isConnected) socket.send(text)
        resolve(isConnected)
      },
    }
    waiting.add(frame)
  })
}

// Reconnect at once: the socket may have died unnoticed, or be up to a minute from its next retry.
addEventListener('online', () => joined && socket.open())

// The next chat may be with another shop, so no conversation is open until it requests its
// messages.
watch(
  () => $mStore.isImPanel,
  () => {
    joined = null
  },
  { flush: 'sync' },
)

// The next member must not receive the previous member's messages.
watch(
  () => $mStore.accessToken,
  () => {
    socket.close()
    for (const frame of waiting) frame.settle(false)
    joined = null
    agents.clear()
    showAgent()
    $mStore.$patch({ imHistory: [], imNoRead: 0, isStuffServiceList: [] })
  },
  { flush: 'sync' },
)

const shopInView = () => int(joined?.params?.merchant_id)

function showAgent() {
  const member_id = agents.get(shopInView())
  const { serviceList } = $mWebsocketmer
  serviceList.splice(0, serviceList.length, ...(member_id ? [{ member_id }] : []))
}

function receive({ route, data }: Frame) {
  const {
    merchant_id = shopInView(),
    member_id,
    list = data,
  } = asRecord<{ merchant_id?: Id; member_id: Id; list?: unknown }>(data)
  const inView = $mStore.isImPanel && !!joined && int(merchant_id) === shopInView()

  if (route === routes.conversationAll && inView) merge(asList<Line>(list))
  else if (route === routes.serviceMessage || route === routes.ruleMessage) {
    const line = asRecord<Line>(data)
    // A frame without content only acknowledges what was sent.
    if (!line.content) return
    if (inView) $mStore.addImHistory(draw(line))
    else if (line.user_type !== 'member') $mStore.addImNoRead()
  } else if (route === routes.queueUpMatching || route === routes.memberClose) {
    const isStuff = route === routes.queueUpMatching
    // A frame without an agent only says that the member is in the queue.
    if (isStuff && !member_id) return
    if (isStuff) agents.set(int(merchant_id), member_id)
    else agents.delete(int(merchant_id))
    showAgent()
    $mStore.setIsStuffService({ merchant_id, isStuff })
  } else if (route === routes.login && $mStore.hasLogin) {
    // The token may have expired. Any request finds out, and ends the sign-in only if it has.
    $http.quiet.get(memberInfo).catch(passOver)
  }
}

/** Merges a page of messages in one update: older ones go in front, and missed ones at the end. */
function merge(lines: Line[]) {
  const held = $mStore.imHistory
  const ids = new Set(held.map(({ id }) => id))
  // If the page does not overlap the loaded messages, there may be a gap that could never be
  // filled. The loaded messages are dropped then, and can be fetched again as history.
  const isAfterGap = lines.length > 0 && held.every(({ id }) => int(id) < int(lines[0].id))
  const known = isAfterGap && held.some(({ id }) => id) ? [] : held
  const fresh = lines.filter(({ id }) => !ids.has(id))
  const first = known.find(({ id }) => id)?.id
  const isOlder = ({ id }: Line) => first === undefined || int(id) < int(first)
  $mStore.imHistory = [
    ...fresh.filter(isOlder).map(draw),
    ...known,
    ...fresh.filter((line) => !isOlder(line)).map(draw),
  ]
}

const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** Converts a message to HTML. The text is escaped; only pictures, emoji and line breaks become tags. */
function draw({ type, content, ...line }: Line): ImEntry {
  const text = escapeHtml(String(content ?? ''))
  if (type === 'image') return { ...line, content: `<img src="${text}">` }
  const rich = text
    .replace(/\[\p{Script=Han}+\]/gu, (alt) => {
      const url = pictures.get(alt)
      return url ? `<img src="${url}" alt="${alt}" width="24" height="24">` : alt
    })
    .replace(/\n/g, '<br>')
  return { ...line, content: rich }
}
