/*
 * Runs the customer-service chat over a socket. `openChat` registers a listener in `db.chats` and
 * returns the handlers for incoming text and for closing. What a member, the robot or an agent
 * says goes through `say`, which stores the line and calls the listeners, so the sender's own
 * socket gets its message back that way and not as a direct reply. The member and shop of the
 * latest frame are kept for the socket and decide what it hears and where its messages go.
 */
import { add, memberOf, now } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import type { ChatMessage } from './samples'

/** A frame in either direction: a route and its parameters. */
export interface Frame {
  route: string
  data: Record<string, unknown>
}

/**
 * The first matching rule wins, so the order matters: "发票多少钱" contains "多少钱" and gets the price
 * answer, not the invoice one.
 */
const robotRules: [RegExp, string][] = [
  [/价|多少钱|费用/, '商品页标注的是当前价格，具体费用以选择规格和档期后的金额为准。'],
  [/档期|日期|预定|预订/, '在商品页点击“立即购买”，选择日期和时间段即可查看档期。'],
  [/退|取消/, '在“我的订单”中打开订单，点击“申请退款”即可提交售后申请。'],
  [/发票/, '订单付款后，可在订单详情中点击“申请开票”。'],
]
const robotGuess = '我还没有学会回答这个问题，您可以点击“转人工”联系客服。'

/** Stores a new chat message and sends it to the open chats. */
export function say(
  db: Db,
  message: Omit<ChatMessage, 'id' | 'created_at'>,
  route = 'service.message',
) {
  // Store first, so that the listeners receive a line with its id and time.
  const line = add(db.messages, { ...message, created_at: now() })
  for (const hear of db.chats) hear(line, route)
}

/** The employee who answers a shop's chat. A shop without staff borrows one from another shop. */
export function agentOf(db: Db, merchantId: number): Member | undefined {
  const serving = db.staff.filter((post) => post.status === 1)
  // The result is undefined if nobody on the staff has status 1.
  const agent = serving.find((post) => post.merchant_id === merchantId) ?? serving[0]
  return db.members.find((member) => member.id === agent?.member_id)
}

/**
 * Handles one customer-service socket. Every frame except "member.close" carries the member's
 * token.
 */
export function openChat(db: Db, send: (frame: Frame) => void) {
  let member: Member | null = null
  let merchantId = 0

  const hear = (line: ChatMessage, route: string) => {
    // Until a frame has identified the member, nothing is passed on. Lines from the member's chats
    // with other shops are sent too; `merchant_id` in the data tells them apart.
    if (line.member_id === member?.id) send({ route, data: entry(db, line) })
  }
  db.chats.add(hear)

  const mine = (
    user_type: ChatMessage['user_type'],
    type: string,
    content: string,
    route?: string,
  ) => {
    // Empty content is dropped without a reply.
    if (member && content)
      say(
        db,
        {
          member_id: member.id,
          merchant_id: merchantId,
          user_type,
          type: type === 'image' ? 'image' : 'text',
          content,
        },
        route,
      )
  }
  const service = () => (merchantId ? 'merchant' : 'backend')

  return {
    receive(text: string) {
      const { route, params, token } = parse(text)
      if (!route) return
      if (route === 'member.close') {
        send({ route, data: { merchant_id: merchantId } })
        return
      }
      // The token is read again on each frame that gets here. One without a valid token also
      // clears the earlier member, so the socket stops hearing messages until the next valid
      // frame.
      member = memberOf(db, token)
      if (!member) {
        send({ route: 'merchant.login', data: { message: '请先登录' } })
        return
      }
      merchantId = Number(params.merchant_id) || 0
      const content = String(params.content ?? '')
      if (route === 'member.conversationAll') {
        // Without an id the page ends at the newest message. With the 12 sample messages, the
        // first page holds ids 3 to 12, and `conversation_id` 3 then returns 1 and 2.
        const before = Number(params.conversation_id) || Number.POSITIVE_INFINITY
        const list = db.messages
          .filter((line) => line.member_id === member?.id && line.merchant_id === merchantId)
          .filter((line) => line.id < before)
          .slice(-10)
          .map((line) => entry(db, line))
        send({ route, data: { merchant_id: merchantId, list } })
      } else if (route === 'rule.message') {
        // Question and answer are both sent under this frame's route instead of the default
        // "service.message".
        mine('member', params.type, content, route)
        const rule = robotRules.find(([words]) => words.test(content))
        mine(service(), 'text', rule?.[1] ?? robotGuess, route)
      } else if (route === 'queueUp.matching') {
        const agent = agentOf(db, merchantId)
        if (!agent) return
        send({ route, data: { merchant_id: merchantId, member_id: agent.id } })
        mine(service(), 'text', `您好，我是客服${agent.nickname}，很高兴为您服务。`)
      } else if (route === 'service.message') {
        mine('member', params.type, content)
      }
    },
    close() {
      db.chats.delete(hear)
    },
  }
}

/** A message as it is sent. `content` is plain text, or a URL if `type` is "image". */
function entry(db: Db, line: ChatMessage) {
  const own = line.user_type === 'member'
  const speaker = own
    ? db.members.find((member) => member.id === line.member_id)
    : agentOf(db, line.merchant_id)
  return {
    ...line,
    member: { nickname: speaker?.nickname ?? '', head_portrait: speaker?.head_portrait ?? '' },
    ...(!own && { serviceNickname: '客服' }),
  }
}

// biome-ignore lint/suspicious/noExplicitAny: a frame's parameters are read one by one
function parse(text: string): { route?: string; params: Record<string, any>; token?: string } {
  try {
    const frame = JSON.parse(text)
    return { route: frame.route, params: frame.params ?? {}, token: frame.token }
  } catch {
    // Without a route `receive` ignores the frame. The text "null" ends here too, because reading
    // `route` from it throws inside the try.
    return { params: {} }
  }
}
