/*
 * Imitates a browser WebSocket in memory: sockets whose address ends in /service talk to the
 * platform's chat, and hear delivers a frame to the listeners.
 */
import { openChat } from '../platform/areas/chat/socket'
import { platform } from './setup'

/** A WebSocket that is connected to the current test's platform. */
export class LocalSocket extends EventTarget {
  static readonly OPEN = 1
  /** the open sockets */
  static all = new Set<LocalSocket>()
  readyState = 0
  private chat?: ReturnType<typeof openChat>

  constructor(readonly url: string) {
    super()
    LocalSocket.all.add(this)
    queueMicrotask(() => {
      // A socket closed before this microtask runs already has readyState 3 and must not open
      // afterwards.
      if (this.readyState) return
      this.readyState = LocalSocket.OPEN
      if (url.endsWith('/service'))
        this.chat = openChat(platform.db, (frame) => this.hear(JSON.stringify(frame)))
      this.dispatchEvent(new Event('open'))
    })
  }

  hear(data: string) {
    this.dispatchEvent(new MessageEvent('message', { data }))
  }

  send(text: string) {
    this.chat?.receive(text)
  }

  close() {
    if (this.readyState > 1) return
    this.readyState = 3
    this.chat?.close()
    LocalSocket.all.delete(this)
    queueMicrotask(() => this.dispatchEvent(new Event('close')))
  }
}
