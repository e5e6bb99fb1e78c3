import type { EventEmitter } from 'node:events'
import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { type WebSocket, WebSocketServer } from 'ws'
import { openChat } from './areas/chat/socket'
import type { Db } from './db'

const beat = 30_000

/** Accepts the app's WebSockets. Others, such as the dev server's own, are left alone. */
export function takeSockets(server: EventEmitter, db: Db) {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 64 * 1024 })
  server.on('upgrade', (request: IncomingMessage, stream: Duplex, head: Buffer) => {
    // `new URL` is avoided: any web site can send an invalid path, and a throw would end the
    // server.
    const [pathname] = (request.url ?? '').split('?')
    if (pathname !== '/socket' && pathname !== '/socket/service') return
    sockets.handleUpgrade(request, stream, head, (socket) => {
      keepAlive(socket)
      if (pathname === '/socket') return
      const chat = openChat(db, (frame) => socket.send(JSON.stringify(frame)))
      socket.on('message', (text) => chat.receive(String(text)))
      socket.on('close', chat.close)
    })
  })
}

/** Networks drop a silent connection. */
function keepAlive(socket: WebSocket) {
  const timer = setInterval(() => socket.ping(), beat)
  timer.unref()
  socket.on('close', () => clearInterval(timer))
  socket.on('error', () => socket.terminate())
}
