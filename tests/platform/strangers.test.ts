import { expect, test } from 'vitest'
import { createPlatform, type Platform } from '../../platform'
import { gather } from '../../platform/area'
import { signIn } from '../../platform/areas/members/record'
import { balanceOf, changeAccount } from '../../platform/areas/members/rules'
import { type Member, newMember } from '../../platform/areas/members/samples'
import { settlePayment } from '../../platform/areas/payments/rules'
import { add, memberOf, nextId, Refusal } from '../../platform/core'
import type { Db } from '../../platform/db'
import { payCreate } from '../../src/api/common'

type Row = Record<string, unknown>

const rowsOf = (db: Db, table: string) => db[table as keyof Db] as unknown as Row[]

/** The tables that the areas declare as private, with their secret fields. */
const privateTables = (db: Db) =>
  db.areas.flatMap((area) =>
    Object.values(area.private ?? {}).flatMap((tables) =>
      Object.entries(tables as Record<string, string[]>),
    ),
  )

/** The same value with `mark` added, so that it can be found in any response. */
function marked(value: unknown, mark: string): unknown {
  if (typeof value === 'string') return mark
  if (Array.isArray(value)) return value.map((each) => marked(each, mark))
  if (!value || typeof value !== 'object') return value
  return Object.fromEntries(Object.entries(value).map(([name, each]) => [name, marked(each, mark)]))
}

/**
 * Marks a field in these rows and returns the rows that contain it. For "lines.location" these are
 * the lines.
 */
function markField(rows: Row[], [name, ...below]: string[], mark: string): Row[] {
  if (below.length)
    return markField(
      rows.flatMap((row) => (row[name] ?? []) as Row[]),
      below,
      mark,
    )
  for (const row of rows) row[name] = marked(row[name], mark)
  return rows
}

/** One id for each different row state. Ids start at 1 in every table, so there are few in all. */
function oneOfEachKind(rows: Row[]) {
  const state = (row: Row) =>
    Object.keys(row)
      .filter((name) => /stat(us|e)$/.test(name))
      .map((name) => row[name])
      .join()
  return new Map(rows.map((row) => [state(row), row.id] as const).reverse()).values()
}

/** Adds private records that the samples do not contain. */
function addRareRows(db: Db) {
  add(db.reports, db.opinions[0])
  for (const order of db.orders) {
    add(db.peerPays, { order_id: order.id, leave_word: '' })
    for (const line of order.lines) line.fleet = { from: '', to: '', hour: 0, distance: 0 }
  }
}

/** A platform in which every private value is marked. */
function markedPlatform() {
  const platform = createPlatform()
  const { db } = platform
  addRareRows(db)
  const [owner] = db.members
  Object.assign(owner, { realname: 'SECRET-members', mobile: 'SECRET-members' })
  const watched = new Map([['members', new Set([owner as unknown as Row])]])
  const ids = new Set<unknown>([''])
  for (const [table, fields] of privateTables(db)) {
    const rows = rowsOf(db, table)
    expect(rows, `${table} needs a sample row`).not.toEqual([])
    watched.set(table, new Set(rows))
    const parts = fields.map((field) => markField(rows, field.split('.'), `SECRET-${table}`))
    for (const holders of [rows, ...parts])
      for (const id of oneOfEachKind(holders)) ids.add(id ?? '')
  }
  return { platform, watched, ids }
}

interface Asker {
  name: string
  member?: Member
  /** the shop named in this member's requests */
  shop: number
}

/** Calls an endpoint with an id under all the parameter names that are used for ids. */
function questioner({ db, fetch }: Platform) {
  const idNames = ['id', 'ids', 'order_product_id', 'notify_id', 'notify_ids']
  for (const [table] of privateTables(db))
    idNames.push(
      `${table
        .replace(/(ss)es$|s$/, '$1')
        .replace(/[A-Z]/g, '_$&')
        .toLowerCase()}_id`,
    )
  const tokens = new Map<Member, string>()
  const tokenOf = (member: Member) => {
    // One of the endpoints signs the member out.
    if (!memberOf(db, tokens.get(member))) tokens.set(member, signIn(db, member).access_token)
    return tokens.get(member) as string
  }

  return async (
    { method, path }: Platform['routes'][number],
    id: unknown,
    { member, shop }: Asker,
    more: object = {},
  ) => {
    const { out_trade_no } = db.orders.find((order) => order.id === id) ?? db.orders[0]
    const named = Object.fromEntries(idNames.map((name) => [name, id]))
    const fields = {
      ...named,
      member_id: db.members[0].id,
      merchant_id: shop,
      mid: shop,
      // Fields that forms require, so that the requests are not refused merely because these are
      // missing.
      realname: '生人',
      name: '生人',
      title: '生人',
      mobile: '13900000000',
      phone: '13900000000',
      num: 1,
      real_money: 2,
      out_trade_no,
      data: JSON.stringify({ ...named, out_trade_no }),
      evaluate: JSON.stringify([{ order_product_id: id }]),
      ...more,
    }
    const query = new URLSearchParams(
      Object.entries(fields).map(([name, value]) => [name, `${value}`]),
    )
    const request = new Request(`http://localhost${path}?${query}`, {
      method,
      headers: { 'content-type': 'application/json', 'x-api-key': member ? tokenOf(member) : '' },
      body: method === 'GET' ? undefined : JSON.stringify({ ...fields, model: fields }),
    })
    const answer = await fetch(request)
    return { status: answer.status, marks: (await answer.text()).match(/SECRET-\w+/g) ?? [] }
  }
}

/** Members who own none of the sample records. */
function strangers(db: Db): Asker[] {
  const join = () => add(db.members, newMember(nextId(db.members), '', ''))
  const [former, rival] = [join(), join()]
  add(db.staff, { ...createPlatform().db.staff[0], member_id: former.id, status: 0 })
  rival.merchant_id = add(db.merchants, structuredClone(db.merchants[0])).id
  add(db.staff, {
    ...createPlatform().db.staff[0],
    member_id: rival.id,
    merchant_id: rival.merchant_id,
  })
  return [
    { name: 'a visitor', shop: 1 },
    { name: 'a former employee', member: former, shop: 1 },
    { name: "another shop's owner", member: rival, shop: 1 },
    { name: "another shop's owner in their own shop", member: rival, shop: rival.merchant_id },
  ]
}

test('no endpoint shows or changes what belongs to another member or shop', async () => {
  const { platform, watched, ids } = markedPlatform()
  const { db, routes } = platform
  const ask = questioner(platform)
  const askers = strangers(db)
  // Any visitor may increase a view counter.
  const held = (table: string, rows: Set<Row>) =>
    JSON.stringify(
      rowsOf(db, table)
        .filter((row) => rows.has(row))
        .map((row) => ({ ...row, view: 0 })),
    )
  for (const area of db.areas) area.passTime?.(db)
  const before = new Map([...watched].map(([table, rows]) => [table, held(table, rows)]))

  const open = new Set<string>()
  /** Sends the requests of every member for every id, and records what was revealed or changed. */
  async function attempt(
    where: string,
    send: (id: unknown, asker: Asker) => ReturnType<typeof ask>,
  ) {
    for (const asker of askers)
      for (const id of ids) {
        const { status, marks } = await send(id, asker)
        for (const mark of marks) open.add(`${where} shows ${mark} to ${asker.name}`)
        if (status === 401 && id) break
      }
    for (const [table, rows] of watched) {
      const after = held(table, rows)
      if (after !== before.get(table)) open.add(`${where} changes ${table}`)
      before.set(table, after)
    }
  }

  for (const route of routes)
    await attempt(`${route.method} ${route.path}`, (id, asker) => ask(route, id, asker))

  const [payRoute] = routes.filter(({ path }) => path.endsWith(payCreate))
  // With one cent in the balance, payments that combine it with WeChat Pay are tested as well.
  for (const order_group of gather(db.areas, (area) => area.payGroups).keys())
    await attempt(`paying ${order_group}`, async (id, asker) => {
      const { member } = asker
      if (member && !balanceOf(db, member)) changeAccount(db, member, 'money', 1, '')
      const paying = { order_group, pay_type: 1 }
      const answer = await ask(payRoute, id, asker, paying)
      for (const payment of db.payments)
        try {
          settlePayment(db, payment, 'paid')
        } catch (failure) {
          // A refused second payment must not hide the report of what the first one changed.
          if (!(failure instanceof Refusal)) throw failure
        }
      return answer
    })
  expect([...open]).toEqual([])
}, 120_000)

test('the same questions do find what is private when its owner asks them', async () => {
  const { platform } = markedPlatform()
  const ask = questioner(platform)
  const [member] = platform.db.members
  member.merchant_id = 1
  const found = new Set<string>()
  for (const route of platform.routes.filter(({ method }) => method === 'GET'))
    for (const mark of (await ask(route, 1, { name: 'the owner', member, shop: 1 })).marks)
      found.add(mark)
  const tables = ['members', 'addresses', 'invoices', 'orders', 'notices', 'reports', 'presets']
  expect([...found]).toEqual(expect.arrayContaining(tables.map((table) => `SECRET-${table}`)))
})

test.each([
  ['http://localhost', false],
  ['https://elsewhere.example', true],
])('forms for staff are taken from their own page only: %s', async (origin, isRefused) => {
  const { db, fetch } = createPlatform()
  const session = signIn(db, db.members[0]).access_token
  const action = '让会员的登录失效'
  const body = new URLSearchParams({ member: String(db.members[0].id) })
  const request = new Request(`http://localhost/backstage/${action}`, { method: 'POST', body })
  request.headers.set('origin', origin)
  await fetch(request)
  expect(!!memberOf(db, session)).toBe(isRefused)
})
