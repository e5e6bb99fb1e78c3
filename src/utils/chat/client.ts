import { watch } from 'vue'
import { memberInfo } from '@/api/member'
import { appShown } from '@/kit'
import { keepSocket } from '@/kit/socket'
import { registry } from '@/pages'
import { $mConfig } from '../config'
import { $http, passOver } from '../http'
import { $mStore, type ImEntry } from '../store'
import { asList, asRecord, type Id, int, readJson, sameId } from '../values'
import { $mWebsocketmer, $mWebsocketmerConfig as routes } from '../websocketmer'
import { emojiList } from './emoji'

const { serviceList } = $mWebsocketmer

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

/** How long to wait for a connection, and then for the answer to a message, in milliseconds. */
const PATIENCE = 5000
type Settle = (outcome: boolean) => void
/** The frames that are waiting for a connection, with their routes. */
const unsent = new Map<Settle, string | undefined>()
/** The messages that the server has not answered yet. */
const unanswered = new Map<Settle, string | undefined>()
/** The request for the open conversation. It tells the server which shop's messages to send. */
let joined: Frame | null = null

/** Resolves to what `settle` tells the queue, or to `otherwise` if that takes too long. */
function waitIn(queue: typeof unsent, route: string | undefined, otherwise: boolean) {
  return new Promise<boolean>((resolve) => {
    queue.set(resolve, route)
    setTimeout(() => queue.delete(resolve) && resolve(otherwise), PATIENCE)
  })
}
function settle(queue: typeof unsent, outcome: boolean) {
  const waiting = [...queue.keys()]
  queue.clear()
  for (const resolve of waiting) resolve(outcome)
}

const socket = keepSocket({
  // our choice: the path of the customer-service socket
  url: () => `${$mConfig.websocketUrl}/service`,
  timeout: registry.networkTimeout.connectSocket,
  onOpen() {
    // After a reconnect, request the latest messages again to get those that were missed.
    if (joined && ![...unsent.values()].includes(routes.conversationAll))
      socket.send(JSON.stringify({ ...joined, token: $mStore.accessToken }))
    settle(unsent, true)
  },
  onLost: () => settle(unanswered, false),
  onMessage: (text) => receive(readJson<Frame>(text, {})),
})

/**
 * Resolves to true once the frame was sent. A message must also be answered, or the connection hold
 * for a moment. A frame that was lost is never sent again.
 */
export async function send(text: string): Promise<boolean> {
  const { route, params = {} } = readJson<Frame>(text, {})
  if (route === routes.conversationAll)
    joined = { route, params: { merchant_id: params.merchant_id } }
  if (!socket.connected) {
    if (!socket.alive) socket.open()
    if (!(await waitIn(unsent, route, false))) return false
  }
  // A socket stays open for a while after the network is gone, and silently drops what is sent.
  if (!navigator.onLine) return false
  const isMessage = route === routes.serviceMessage || route === routes.ruleMessage
  const isHeard = !isMessage || waitIn(unanswered, route, true)
  socket.send(text)
  return isHeard
}

// Reconnect at once: the socket may have died unnoticed, or be up to a minute from its next retry.
const reconnect = () => joined && socket.open()
addEventListener('online', reconnect)
watch(appShown, (shown) => shown && reconnect())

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
    settle(unsent, false)
    joined = null
    serviceList.splice(0)
    $mStore.$patch({ imHistory: [], imNoRead: 0, isStuffServiceList: [] })
  },
  { flush: 'sync' },
)

const shopInView = () => int(joined?.params?.merchant_id)

function receive({ route, data }: Frame) {
  const {
    merchant_id = shopInView(),
    member_id,
    list = data,
  } = asRecord<{ merchant_id?: Id; member_id: Id; list?: unknown }>(data)
  const inView = $mStore.isImPanel && !!joined && int(merchant_id) === shopInView()

  if (route === routes.conversationAll && inView) merge(asList<Line>(list))
  else if (route === routes.serviceMessage || route === routes.ruleMessage) {
    settle(unanswered, true)
    const line = asRecord<Line>(data)
    // A frame without content only acknowledges what was sent.
    if (!line.content) return
    if (inView) isHeld(line) || $mStore.addImHistory(draw(line))
    else if (line.user_type !== 'member') $mStore.addImNoRead()
  } else if (route === routes.queueUpMatching || route === routes.memberClose) {
    const isStuff = route === routes.queueUpMatching
    // A frame without an agent only says that the member is in the queue.
    if (isStuff && !member_id) return
    const others = serviceList.filter((each) => int(each.merchant_id) !== int(merchant_id))
    serviceList.splice(0, Infinity, ...(isStuff ? [{ merchant_id, member_id }] : []), ...others)
    $mStore.setIsStuffService({ merchant_id, isStuff })
  } else if (route === routes.login && $mStore.hasLogin) {
    const refused = new Map(unanswered)
    unanswered.clear()
    // The token may have expired. Any request finds out, and ends the sign-in only if it has.
    $http.quiet
      .get(memberInfo)
      .catch(passOver)
      .then(() => settle(refused, false))
  }
}

/** Whether the chat already shows a line, which may arrive again after a reconnect. */
const isHeld = ({ id }: Line) => !!id && $mStore.imHistory.some((each) => sameId(each.id, id))

/** Merges a page of messages in one update: older ones go in front, and missed ones at the end. */
function merge(lines: Line[]) {
  const held = $mStore.imHistory
  // If the page does not overlap the loaded messages, there may be a gap that could never be
  // filled. The loaded messages are dropped then, and can be fetched again as history.
  const isAfterGap = lines.length > 0 && held.every(({ id }) => int(id) < int(lines[0].id))
  const known = isAfterGap && held.some(({ id }) => id) ? [] : held
  const fresh = lines.filter((line) => !isHeld(line))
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
