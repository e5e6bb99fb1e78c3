import { withQuery } from '@/kit'

/** The path of a console's page, starting at the site's root. */
export type ConsolePath = `/${string}`

export const isOwnOrigin = (address: string) => address.startsWith(`${location.origin}/`)

/**
 * The URL of a console's page, including the member's token. It is empty if the token must not be
 * sent there: only the app's own origin, which serves the local platform, may use plain HTTP.
 */
export function consoleAddress(site: string, path: ConsolePath, query: object): string {
  const isSafe = site.startsWith('https://') || isOwnOrigin(site)
  return isSafe ? withQuery(site + path, query) : ''
}
