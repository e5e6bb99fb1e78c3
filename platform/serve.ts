import type { EventEmitter } from 'node:events'
import { getRequestListener } from '@hono/node-server'
import { createPlatform } from './index'
import { takeSockets } from './sockets'

/** Creates a platform that handles the requests and WebSockets of a local HTTP server. */
export function servePlatform(server: EventEmitter | null) {
  const { db, fetch } = createPlatform()
  // This fills all tables now, so that the samples' times count from the server's start.
  Object.values(db)
  if (server) takeSockets(server, db)
  // The adapter must not replace the global `Request` and `Response` classes.
  const answer = getRequestListener(fetch, { overrideGlobalObjects: false })
  return { db, serves: (url = '') => /^\/(api|backstage)(\/|\?|$)/.test(url), answer }
}
