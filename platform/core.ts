import { type Context, Hono } from 'hono'
import type { Member } from './areas/members/samples'
import type { Db } from './db'

/** A refusal whose message the user can read. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly status: 400 | 401 | 403 | 404 | 409 = 400,
  ) {
    super(message)
  }
}

export function refuse(message: string, status?: Refusal['status']): never {
  throw new Refusal(message, status)
}

type Fields = Record<string, string>

/** One request, as an endpoint sees it. */
export interface Call {
  /** the address' query; every value is a text */
  query: Fields
  /** the body's record; empty when none was sent */
  // biome-ignore lint/suspicious/noExplicitAny: what the app sends is checked by each endpoint
  body: Record<string, any>
  /** who is signed in, or null */
  viewer: Member | null
  /** the signed-in member; refuses a visitor */
  me(): Member
  /** the asked page of `rows` (`page` from 1) */
  page<T>(rows: readonly T[], size?: number): T[]
  context: Context
}

type Answer = (call: Call) => unknown

export interface Routes {
  db: Db
  get(path: string, answer: Answer): void
  post(path: string, answer: Answer): void
  put(path: string, answer: Answer): void
  del(path: string, answer: Answer): void
  /** a form endpoint: GET reads, POST creates, PUT updates */
  form(path: string, answers: { get?: Answer; post?: Answer; put?: Answer }): void
}

/** A group of endpoints. What an endpoint returns travels as the answer's `data`. */
export type Module = (routes: Routes) => void

/** The record with this id (as text or number), or a refusal. */
export function findOrRefuse<T extends { id: number | string }>(
  rows: readonly T[],
  id: unknown,
  message = '内容不存在或已删除',
): T {
  return rows.find((row) => String(row.id) === String(id)) ?? refuse(message, 404)
}

export function nextId(rows: readonly { id: number }[]): number {
  return rows.reduce((highest, row) => Math.max(highest, row.id), 0) + 1
}

/** Adds a record under the next free id. */
export function add<T extends { id: number }>(rows: T[], record: Omit<T, 'id'>): T {
  const row = { ...record, id: nextId(rows) } as T
  rows.push(row)
  return row
}

export function remove<T>(rows: T[], row: T) {
  const at = rows.indexOf(row)
  if (at >= 0) rows.splice(at, 1)
}

/** Unix seconds. */
export const now = () => Math.floor(Date.now() / 1000)

/** What the app sent as a text, trimmed; anything that is no text or number counts as empty. */
export const text = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? String(value).trim() : ''

/** A record or list that may travel as JSON text; undefined for a text that is none. */
// biome-ignore lint/suspicious/noExplicitAny: what the app sends is checked where it is read
export function fromJson(value: unknown): any {
  if (typeof value !== 'string') return value
  try {
    return JSON.parse(value)
  } catch {
    return undefined
  }
}

/** Who holds this token, or null when it is unknown, expired or revoked. */
export function memberOf(db: Db, token?: string): Member | null {
  const session = db.sessions.find((each) => each.token === token)
  if (!session || session.revoked || session.expires_at <= now()) return null
  return db.members.find((each) => each.id === session.member_id) ?? null
}

export function createServer(db: Db, modules: Module[]): Hono {
  const app = new Hono().basePath('/api')

  const answer = (handler: Answer) => async (context: Context) => {
    const token = context.req.header('x-api-key')
    // A dead token makes its holder a visitor: what is open to all stays open at the next start.
    const viewer = memberOf(db, token)
    const query = context.req.query()
    const call: Call = {
      query,
      body: await readBody(context),
      viewer,
      me: () => viewer ?? refuse(token ? '登录已过期，请重新登录' : '请先登录', 401),
      page: (rows, size = 10) => {
        const page = Math.max(1, Number.parseInt(query.page ?? '1', 10) || 1)
        return rows.slice((page - 1) * size, page * size)
      },
      context,
    }
    const data = await handler(call)
    if (data instanceof Response) return data
    return context.json({ code: 200, message: 'OK', data: data ?? null })
  }

  const routes: Routes = {
    db,
    get: (path, handler) => void app.get(path, answer(handler)),
    post: (path, handler) => void app.post(path, answer(handler)),
    put: (path, handler) => void app.put(path, answer(handler)),
    del: (path, handler) => void app.delete(path, answer(handler)),
    form(path, answers) {
      if (answers.get) routes.get(path, answers.get)
      if (answers.post) routes.post(path, answers.post)
      if (answers.put) routes.put(path, answers.put)
    },
  }
  for (const module of modules) module(routes)

  app.notFound((context) =>
    context.json({ code: 404, message: '本地平台还没有这个接口', data: null }, 404),
  )
  app.onError((error, context) => {
    if (error instanceof Refusal)
      return context.json({ code: error.status, message: error.message, data: null }, error.status)
    console.error(error)
    return context.json({ code: 500, message: '服务器开小差了，请稍后再试', data: null }, 500)
  })
  return app
}

async function readBody(context: Context): Promise<Call['body']> {
  if (context.req.method === 'GET') return {}
  const type = context.req.header('content-type') ?? ''
  if (type.includes('json')) return (await context.req.json().catch(() => null)) ?? {}
  if (type.includes('form')) return await context.req.parseBody()
  return {}
}
