import { signIn } from '../../platform/areas/members/record'
import { platform } from '../setup'

/**
 * Calls the platform without the app. The fields are sent in the body, or in the query of a GET.
 */
export async function askWith(token: string, method: string, path: string, fields: object = {}) {
  const inBody = method === 'POST' || method === 'PUT'
  const url = new URL(`http://localhost/api${path}`)
  if (!inBody)
    for (const [name, value] of Object.entries(fields)) url.searchParams.set(name, String(value))
  const request = new Request(url, {
    method,
    headers: { 'content-type': 'application/json', 'x-api-key': token },
    body: inBody ? JSON.stringify(fields) : undefined,
  })
  const { code, message, data } = await (await platform.fetch(request)).json()
  return { code, message, data }
}

/** Calls the platform as the member with this id, or as a visitor if it is 0. */
export function ask(id: number, method: string, path: string, fields?: object) {
  const member = platform.db.members.find((each) => each.id === id)
  return askWith(member ? signIn(platform.db, member).access_token : '', method, path, fields)
}
