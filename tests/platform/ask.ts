import { signIn } from '../../platform/areas/members/record'
import { platform } from '../setup'

/** Calls the platform without the app. The fields travel in the body or, where there is none, in the query. */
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

/** Asks as the member with this id; 0 is a visitor. */
export function ask(id: number, method: string, path: string, fields?: object) {
  const member = platform.db.members.find((each) => each.id === id)
  return askWith(member ? signIn(platform.db, member).access_token : '', method, path, fields)
}
