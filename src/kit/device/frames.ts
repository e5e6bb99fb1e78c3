import { nativeShell } from './native'
import { webAddress } from './phone'

/**
 * In a native shell, lets frames load only the given sites, also after a link or a redirect. The
 * shell's bridge on iOS accepts messages from every frame, so a framed site could call the plugins
 * and read the member's token. The policy does not reach frames that those sites embed themselves.
 */
export function limitFramesTo(sites: string[]) {
  if (!nativeShell) return
  const origins = sites.filter(webAddress).map((site) => new URL(site).origin)
  const policy = document.createElement('meta')
  policy.httpEquiv = 'Content-Security-Policy'
  policy.content = `frame-src ${[...new Set(origins)].join(' ')}`
  document.head.append(policy)
}
