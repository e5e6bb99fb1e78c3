import type { AddressInfo } from 'node:net'
import { preview } from 'vite'
import type { TestProject } from 'vitest/node'
import { findChromium } from '../scripts/chromium'
import { buildLocally, LOCAL_BUILD } from '../scripts/local-build'
import { findWebKit } from '../scripts/webkit'

/** What docs/server.md recommends for the real site. An inline script in a page would not run. */
const POLICY = "frame-ancestors 'self'; script-src 'self'; object-src 'none'; base-uri 'none'"

/** The journeys run the built app, served together with the local platform. */
export default async function serve(project: TestProject) {
  // Looks for Chromium once for all journeys.
  process.env.CHROMIUM_PATH = findChromium()
  const hasWebKit = findWebKit()
  if (!hasWebKit) console.warn('Skipping the journeys in WebKit: no webkit2gtk-driver and xvfb')
  project.provide('hasWebKit', hasWebKit)
  process.env.NODE_ENV = 'production'
  await buildLocally()
  const server = await preview({
    build: { outDir: LOCAL_BUILD },
    preview: {
      port: 0,
      host: '127.0.0.1',
      headers: { 'content-security-policy': POLICY },
    },
    logLevel: 'warn',
  })
  const { port } = server.httpServer.address() as AddressInfo
  project.provide('site', `http://127.0.0.1:${port}`)
  return () => server.close()
}

declare module 'vitest' {
  export interface ProvidedContext {
    site: string
    hasWebKit: boolean
  }
}
