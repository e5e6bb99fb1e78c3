import { expect, test } from 'vitest'
import { createPlatform } from '../../platform'
import { signIn } from '../../platform/areas/members/record'
import type { Member } from '../../platform/areas/members/samples'
import { memberOf } from '../../platform/core'

/** What belongs to one member alone, with the fields that nobody else may read. */
const PRIVATE = {
  addresses: ['realname', 'mobile', 'address_details'],
  invoices: ['title', 'duty_paragraph'],
  orders: ['buyer_message', 'receiver', 'invoice', 'pickup'],
  notices: ['content'],
  opinions: ['content', 'contact_way'],
  reports: ['content', 'contact_way'],
  bindings: ['nickname', 'oauth_client_user_id'],
  cartItems: [],
  coupons: [],
  collects: [],
} as const
type Kind = keyof typeof PRIVATE
const kinds = Object.keys(PRIVATE) as Kind[]

/** The same value with a text in it that can be found again wherever it shows. */
function marked(value: unknown, mark: string): unknown {
  if (typeof value === 'string') return mark
  if (!value || typeof value !== 'object') return value
  return Object.fromEntries(Object.entries(value).map(([name, each]) => [name, marked(each, mark)]))
}

test('no endpoint shows or changes what belongs to another member', async () => {
  const { db, fetch, routes } = createPlatform()
  const owner = db.members[0]
  const stranger = db.members[db.members.length - 1]
  const rowsOf = (kind: Kind): { id: number; member_id: number }[] => db[kind]

  Object.assign(owner, { realname: 'SECRET-member', mobile: 'SECRET-member' })
  db.reports.push({ ...db.opinions[0] })
  const ids = new Set<number>()
  for (const kind of kinds)
    for (const row of rowsOf(kind)) {
      ids.add(row.id)
      row.member_id = owner.id
      for (const field of PRIVATE[kind])
        Object.assign(row, { [field]: marked(row[field as never], `SECRET-${kind}`) })
    }
  for (const order of db.orders) {
    // A friend who is asked to pay sees what was bought, but neither where nor when it is needed.
    db.peerPays.push({ id: 1000 + order.id, order_id: order.id, leave_word: '' })
    for (const line of order.lines) {
      ids.add(line.id)
      const trip = { from: 'SECRET-lines', to: 'SECRET-lines', hour: 0, distance: 0 }
      Object.assign(line, { location: 'SECRET-lines', planDate: 'SECRET-lines', fleet: trip })
    }
  }

  async function ask(method: string, path: string, id: number, who?: Member): Promise<string> {
    const { out_trade_no } = db.orders.find((order) => order.id === id) ?? db.orders[0]
    const fields: Record<string, unknown> = {
      // What forms can't do without: a refusal must not come from them.
      realname: '生人',
      mobile: '13900000000',
      title: '生人',
      num: 1,
      member_id: owner.id,
      out_trade_no,
      order_group: 'order',
      pay_type: 5,
      data: JSON.stringify({ order_id: id, out_trade_no }),
      evaluate: JSON.stringify([{ order_product_id: id }]),
    }
    for (const name of ['id', 'ids', 'order_id', 'order_product_id', 'notify_id', 'notify_ids'])
      fields[name] = id
    const query = new URLSearchParams(fields as Record<string, string>)
    const request = new Request(`http://localhost${path}?${query}`, {
      method,
      headers: {
        'content-type': 'application/json',
        'x-api-key': who ? signIn(db, who).access_token : '',
      },
      body: method === 'GET' ? undefined : JSON.stringify(fields),
    })
    return (await fetch(request)).text()
  }

  const held = () =>
    JSON.stringify([
      owner,
      kinds.map((kind) =>
        rowsOf(kind).filter((row) => ids.has(row.id) && row.member_id === owner.id),
      ),
    ])

  let before = held()
  const open = new Set<string>()
  for (const { method, path } of routes)
    for (const id of ids)
      for (const who of [stranger, undefined]) {
        const [shown] = /SECRET-\w+/.exec(await ask(method, path, id, who)) ?? []
        if (shown) open.add(`${method} ${path} shows ${shown}`)
        const after = held()
        if (after !== before) open.add(`${method} ${path} changes it`)
        before = after
      }
  expect([...open]).toEqual([])

  // The same questions do find everything when its owner asks them.
  const found = new Set<string>()
  for (const { method, path } of routes)
    if (method === 'GET')
      for (const id of ids)
        for (const [mark] of (await ask(method, path, id, owner)).matchAll(/SECRET-\w+/g))
          found.add(mark)
  const all = ['member', 'lines', ...kinds.filter((kind) => PRIVATE[kind].length)]
  expect([...found].sort()).toEqual(all.map((name) => `SECRET-${name}`).sort())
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
