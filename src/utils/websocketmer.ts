import { shallowReactive } from 'vue'
import type { Id } from './values'

/** The route names of the customer-service frames. */
export const $mWebsocketmerConfig = {
  login: 'merchant.login',
  serviceIndex: 'service.index',
  queueUpMatching: 'queueUp.matching',
  queueUpIndex: 'queueUp.index',
  serviceMessage: 'service.message',
  memberClose: 'member.close',
  bubbleTransferring: 'bubble.transferring',
  bubbleClose: 'bubble.close',
  memberConversation: 'member.conversation',
  ruleMessage: 'rule.message',
  conversationAll: 'member.conversationAll',
  ping: 'site.ping',
} as const

/**
 * The customer-service socket, which writes what it receives into the store's chat state. Its
 * client and the emoji list are loaded on the first `send`.
 */
export const $mWebsocketmer = {
  emojiList: shallowReactive<{ url: string; alt: string }[]>([]),
  /** The human agents who are serving the member, one for each shop. The newest one is first. */
  serviceList: shallowReactive<{ merchant_id: Id; member_id: Id }[]>([]),
  /** Sends one frame of JSON text once the socket is connected. Resolves to false if it was lost. */
  send: (text: string): Promise<boolean> =>
    import('./chat/client').then(
      (client) => client.send(text),
      () => false,
    ),
}
