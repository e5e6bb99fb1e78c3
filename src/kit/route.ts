/** The decoded query parameters of a route. */
export type Query = Record<string, string>

/**
 * Appends an encoded query to a path. Build every route and request URL with it, so that "&", "#",
 * quotes and Chinese survive. Objects and arrays become JSON; null and undefined are left out.
 */
export function withQuery(path: string, query: object = {}): string {
  const pairs: string[] = []
  for (const [name, value] of Object.entries(query)) {
    if (value === undefined || value === null) continue
    const text = typeof value === 'object' ? JSON.stringify(value) : String(value)
    pairs.push(`${encodeURIComponent(name)}=${encodeURIComponent(text)}`)
  }
  if (!pairs.length) return path
  return path + (path.includes('?') ? '&' : '?') + pairs.join('&')
}

/** Splits a route into the registered path (with its leading "/") and its decoded query. */
export function readRoute(route: string): { path: string; query: Query } {
  const mark = route.indexOf('?')
  const path = (mark < 0 ? route : route.slice(0, mark)).replace(/^\/*/, '/').replace(/\/+$/, '')
  return { path: path || '/', query: mark < 0 ? {} : readQuery(route.slice(mark + 1)) }
}

function readQuery(text: string): Query {
  const query: Query = {}
  let at = 0
  while (at < text.length) {
    let end = text.indexOf('&', at)
    const equals = text.indexOf('=', at)
    if (equals >= 0 && (end < 0 || equals < end)) {
      // Older links and the server's menus contain unencoded JSON, which may itself contain "&".
      const jsonEnd = endOfJson(text, equals + 1)
      if (jsonEnd > 0) end = text.indexOf('&', jsonEnd)
    }
    if (end < 0) end = text.length
    const pair = text.slice(at, end)
    const split = pair.indexOf('=')
    const name = decode(split < 0 ? pair : pair.slice(0, split))
    if (name) query[name] = split < 0 ? '' : decode(pair.slice(split + 1))
    at = end + 1
  }
  return query
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** The index after the unencoded JSON that starts at `from`, or 0 if there is none. */
function endOfJson(text: string, from: number): number {
  if (text[from] !== '{' && text[from] !== '[') return 0
  let depth = 0
  let quoted = false
  for (let i = from; i < text.length; i++) {
    const char = text[i]
    if (quoted) {
      if (char === '\\') i++
      else if (char === '"') quoted = false
    } else if (char === '"') quoted = true
    else if (char === '{' || char === '[') depth++
    else if ((char === '}' || char === ']') && --depth === 0) return i + 1
  }
  return 0
}
