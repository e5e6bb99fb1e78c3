import { withQuery } from '@/kit'

/** A page of a console, from its site's root. */
export type ConsolePath = `/${string}`

export const isOwnOrigin = (address: string) => address.startsWith(`${location.origin}/`)

/**
 * The address of a console's page, which carries the member's token; empty where the token must not
 * go. Only the app's own origin, where the local platform answers, may do without https.
 */
export function consoleAddress(site: string, path: ConsolePath, query: object): string {
  const isSafe = site.startsWith('https://') || isOwnOrigin(site)
  return isSafe ? withQuery(site + path, query) : ''
}
