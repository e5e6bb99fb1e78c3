/*
 * Checks the rules that areas share: routing, record ids, staff rights, menus, campaign lists and
 * socket upgrades. Some tests build a database of their own from the platform's areas plus a small
 * trial area, others change the shared platform's records directly.
 */
import { EventEmitter } from 'node:events'
import { expect, test } from 'vitest'
import { campaignRows } from '../../platform/areas/campaigns/record'
import { codesOf } from '../../platform/areas/staff/rules'
import { add, type Module, remove } from '../../platform/core'
import { createDb } from '../../platform/db'
import { menuOf } from '../../platform/menus'
import { createServer } from '../../platform/server'
import { takeSockets } from '../../platform/sockets'
import { platform } from '../setup'

test('two areas share an address only where one names the calls that it takes', async () => {
  const serve = (...endpoints: Module[]) => createServer(createDb([{ title: '', endpoints }])).app
  const plain: Module = ({ get }) => get('/a', () => 'plain')
  const dating: Module = ({ get }) => get('/a', () => 'dating', { when: ({ query }) => query.card })
  // Two unconditional handlers for one address are refused while the server is being built, so a
  // clash shows at start and not at the first request.
  expect(() => serve(plain, dating, plain)).toThrow('GET /api/a')

  const db = createDb([...platform.db.areas, { title: '', endpoints: [plain, dating] }])
  const { app } = createServer(db)
  const ask = async (path: string) => (await (await app.request(path)).json()).data
  // The plain handler is registered first, yet the request with a card reaches the conditional
  // one.
  expect([await ask('/api/a'), await ask('/api/a?card=2')]).toEqual(['plain', 'dating'])
})

test('the id of a deleted record is given to no other', () => {
  const { db } = platform
  const addOne = () => add(db.notices, db.notices[0])
  const first = addOne()
  remove(db.notices, first)
  const second = addOne()
  // This removal bypasses remove(), and the id is still not reused. An id derived from the highest
  // one in the list would fail here.
  db.notices = db.notices.filter((each) => each !== second)
  expect([second.id, addOne().id]).toEqual([first.id + 1, first.id + 2])
})

test.each([
  ['the owner', 3, 1, ['cook', 'buy'], false],
  ['an employee', 4, 1, ['buy'], true],
  ['an applicant', 4, 3, [], false],
  ['a shopper', 1, 1, [], false],
] as const)('rights and the staff menu of %s', (_, id, status, codes, hasEntry) => {
  const entry = { title: '采购', icon: '', url: '/buy', right: 'trial.buy' } as const
  const rights = { trial: { title: '厨房', list: { cook: '掌勺', buy: '采购' } } }
  const db = createDb([...platform.db.areas, { title: '', rights, menus: { staff: [entry] } }])
  // The same code under another area must not leak in: 'cook' is held for 'other', so the employee
  // has just 'buy' in 'trial'. The owner's codes come from the full list of rights.
  Object.assign(db.staff[0], { status, auth: { trial: ['buy'], other: ['cook'] } })
  const member = db.members[id - 1]
  expect([codesOf(db, member, 1, 'trial'), codesOf(db, member, 2, 'trial')]).toEqual([codes, []])
  expect(JSON.stringify(menuOf(db, 'staff', member)).includes('/buy')).toBe(hasEntry)
})

test('a campaign shows once it has begun, in its own shop and area', () => {
  const { db } = platform
  db.campaigns = db.campaigns.filter(({ type }) => type === 'discount').slice(0, 1)
  const shown = (query = {}) => campaignRows(db, 'discount', query)
  const [{ merchant_id }] = shown()
  expect(shown({ merchant_id })).toHaveLength(1)
  expect([shown({ merchant_id: merchant_id + 1 }), shown({ city: '拉萨市' })]).toEqual([[], []])
  // Start times are in seconds, so this moves the start by one day, into the future.
  db.campaigns[0].start_time += 86400
  expect(shown()).toEqual([])
})

test('a socket request for an address that is no URL leaves the server running', () => {
  const server = new EventEmitter()
  takeSockets(server, platform.db)
  // The URL parser throws on '//'. Listeners run synchronously inside emit, so an uncaught error
  // would surface here.
  expect(() => server.emit('upgrade', { url: '//' })).not.toThrow()
})
