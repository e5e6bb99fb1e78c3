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
 * The customer-service socket. What it hears fills the store's chat state. The client behind it and
 * the emoji are loaded with the first frame.
 */
export const $mWebsocketmer = {
  emojiList: shallowReactive<{ url: string; alt: string }[]>([]),
  /** the first is the human agent who serves the conversation in view */
  serviceList: shallowReactive<{ member_id: number | string }[]>([]),
  /** Sends the JSON text of one frame, as soon as there is a connection; false when none came. */
  send: (text: string): Promise<boolean> =>
    import('./chat/client').then(
      (client) => client.send(text),
      () => false,
    ),
}
