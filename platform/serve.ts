import type { EventEmitter } from 'node:events'
import { getRequestListener } from '@hono/node-server'
import { createPlatform } from './index'
import { takeSockets } from './sockets'

/** A platform for a server on this machine: answers its requests and takes its sockets. */
export function servePlatform(server: EventEmitter | null) {
  const { db, fetch } = createPlatform()
  // Samples tell their times from the server's start, not from whenever they are first asked for.
  Object.values(db)
  if (server) takeSockets(server, db)
  // The server's own classes for requests and answers stay as they are.
  const answer = getRequestListener(fetch, { overrideGlobalObjects: false })
  return { db, serves: (url = '') => /^\/(api|backstage)(\/|\?|$)/.test(url), answer }
}
