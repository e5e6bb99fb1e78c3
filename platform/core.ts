import dayjs from 'dayjs'
import type { Context } from 'hono'
import type { Member } from './areas/members/samples'
import type { Merchant } from './areas/shops/samples'
import type { Right } from './areas/staff/rules'
import type { Db } from './db'

/** A refusal whose message the user can read. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly status: 400 | 401 | 403 | 404 | 409 | 413 = 400,
  ) {
    super(message)
  }
}

export function refuse(message: string, status?: Refusal['status']): never {
  throw new Refusal(message, status)
}

/** An app's record type for an answer that carries more fields than the app reads so far. */
export type AtLeast<T> = T extends readonly (infer Row)[]
  ? AtLeast<Row>[]
  : T extends object
    ? { [Name in keyof T]: AtLeast<T[Name]> } | (T & Record<string, unknown>)
    : T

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
  /** the signed-in member's own among `rows`, in a new list; refuses a visitor */
  mine<T extends { member_id: number }>(rows: readonly T[]): T[]
  /** the shop that the signed-in member owns; refuses everybody else */
  myShop(): Merchant
  /** the signed-in member, if they own this shop or are its staff (with `right`); refuses others */
  worksFor(shopId: unknown, right?: Right): Member
  /** the asked page of `rows` (`page` from 1) */
  page<T>(rows: readonly T[], size?: number): T[]
  context: Context
}

export type Answer = (call: Call) => unknown

export interface RouteOptions {
  /** takes only these calls, from an address that another area answers otherwise */
  when?(call: Call): unknown
  /** the most bytes of an upload: only a member may send one, and no more of it is read */
  upload?: number
  /** the upload carries its own proof, which the endpoint checks, in place of a member's token */
  ownProof?: boolean
}

type Route = (path: string, answer: Answer, options?: RouteOptions) => void

export interface Routes {
  db: Db
  get: Route
  post: Route
  put: Route
  del: Route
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

/** One shop's rows, in a new list. */
export const inShop = <T extends { merchant_id: number }>(rows: readonly T[], shopId: number) =>
  rows.filter((row) => row.merchant_id === shopId)

/** The highest id that a table has ever held: a link to a deleted record must open no other. */
const highestIds = new WeakMap<readonly unknown[], number>()

function highestId(rows: readonly unknown[]): number {
  return rows.reduce<number>((highest, row) => {
    const { id } = row as { id?: unknown }
    return typeof id === 'number' ? Math.max(highest, id) : highest
  }, highestIds.get(rows) ?? 0)
}

/** The ids that `rows` has given out stay taken in the list that follows it. */
export function keepIdsOf(rows: readonly unknown[], next = rows) {
  highestIds.set(next, highestId(rows))
}

export const nextId = (rows: readonly { id: number }[]) => highestId(rows) + 1

/** Adds a record under the next free id. */
export function add<T extends { id: number }>(rows: T[], record: Omit<T, 'id'>): T {
  const row = { ...record, id: nextId(rows) } as T
  rows.push(row)
  return row
}

export function remove<T>(rows: T[], row: T) {
  keepIdsOf(rows)
  const at = rows.indexOf(row)
  if (at >= 0) rows.splice(at, 1)
}

/** Unix seconds. */
export const now = () => Math.floor(Date.now() / 1000)

/** A day, in seconds. */
export const DAY = 86400

/** "2025-06-18" of Unix seconds. */
export const dayOf = (seconds: number) => dayjs.unix(seconds).format('YYYY-MM-DD')

export const today = () => dayOf(now())

/** When a sample happened: so many days ago, each day at another hour. */
export const daysAgo = (days: number) =>
  now() - Math.round(days * DAY) - ((Math.round(days) * 7919) % 9000)

/** The time of day, for people. */
export const clock = (seconds: number) => new Date(seconds * 1000).toLocaleTimeString('zh-CN')

/** What the app sent as a text, trimmed; anything that is no text or number counts as empty. */
export const text = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? String(value).trim() : ''

/** Whether one of the texts holds what was searched for, in either case. All hold an empty search. */
export const mentions = (sought: unknown, ...texts: (string | undefined)[]) =>
  texts.join('\n').toLowerCase().includes(text(sought).toLowerCase())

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
