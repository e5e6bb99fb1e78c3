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

/** One of the app's record types, for a response that has more fields than the app reads. */
export type AtLeast<T> = T extends readonly (infer Row)[]
  ? AtLeast<Row>[]
  : T extends object
    ? { [Name in keyof T]: AtLeast<T[Name]> } | (T & Record<string, unknown>)
    : T

type Fields = Record<string, string>

/** One request, as an endpoint sees it. */
export interface Call {
  /** The query parameters. Every value is a string. */
  query: Fields
  /** The parsed body. It is empty when none was sent. */
  // biome-ignore lint/suspicious/noExplicitAny: what the app sends is checked by each endpoint
  body: Record<string, any>
  /** who is signed in, or null */
  viewer: Member | null
  /** the signed-in member; refuses a visitor */
  me(): Member
  /** The rows that belong to the signed-in member, in a new list. It refuses a visitor. */
  mine<T extends { member_id: number }>(rows: readonly T[]): T[]
  /** the shop that the signed-in member owns; refuses everybody else */
  myShop(): Merchant
  /** the signed-in member, if they own this shop or are its staff (with `right`); refuses others */
  worksFor(shopId: unknown, right?: Right): Member
  /** The requested page of `rows`. The `page` parameter counts from 1. */
  page<T>(rows: readonly T[], size?: number): T[]
  context: Context
}

export type Answer = (call: Call) => unknown

export interface RouteOptions {
  /** Handles only the matching requests, on a path that another area also serves. */
  when?(call: Call): unknown
  /** The maximum size of an upload in bytes. Uploads need a member, unless `ownProof` is set. */
  upload?: number
  /** The upload needs no member's token, because the endpoint checks its own credential. */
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

/** A group of endpoints. An endpoint's return value becomes the response's `data`. */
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

/**
 * The highest id that each table has held. Ids are not reused, so old links open no other record.
 */
const highestIds = new WeakMap<readonly unknown[], number>()

function highestId(rows: readonly unknown[]): number {
  return rows.reduce<number>((highest, row) => {
    const { id } = row as { id?: unknown }
    return typeof id === 'number' ? Math.max(highest, id) : highest
  }, highestIds.get(rows) ?? 0)
}

/** Remembers the highest id of `rows` for `next`, the list that replaces it. */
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

/** Formats Unix seconds as "2025-06-18". */
export const dayOf = (seconds: number) => dayjs.unix(seconds).format('YYYY-MM-DD')

export const today = () => dayOf(now())

/** A timestamp for sample data, `days` ago. The time of day varies from day to day. */
export const daysAgo = (days: number) =>
  now() - Math.round(days * DAY) - ((Math.round(days) * 7919) % 9000)

/** Formats the time of day for display. */
export const clock = (seconds: number) => new Date(seconds * 1000).toLocaleTimeString('zh-CN')

/** A sent value as a trimmed string. Anything but a string or a number becomes empty. */
export const text = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? String(value).trim() : ''

/**
 * Whether any of the texts contains the keyword, ignoring case. An empty keyword always matches.
 */
export const mentions = (sought: unknown, ...texts: (string | undefined)[]) =>
  texts.join('\n').toLowerCase().includes(text(sought).toLowerCase())

/** Parses a value that may be sent as a JSON string. Invalid JSON gives undefined. */
// biome-ignore lint/suspicious/noExplicitAny: what the app sends is checked where it is read
export function fromJson(value: unknown): any {
  if (typeof value !== 'string') return value
  try {
    return JSON.parse(value)
  } catch {
    return undefined
  }
}

/** The member of this token, or null when it is unknown, expired or revoked. */
export function memberOf(db: Db, token?: string): Member | null {
  const session = db.sessions.find((each) => each.token === token)
  if (!session || session.revoked || session.expires_at <= now()) return null
  return db.members.find((each) => each.id === session.member_id) ?? null
}
