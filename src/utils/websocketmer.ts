import { shallowReactive } from 'vue'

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
  /** Holds the human agent who is serving the open conversation, if there is one. */
  serviceList: shallowReactive<{ member_id: number | string }[]>([]),
  /** Sends one frame of JSON text once the socket is connected. Resolves to false if it could not. */
  send: (text: string): Promise<boolean> =>
    import('./chat/client').then(
      (client) => client.send(text),
      () => false,
    ),
}
