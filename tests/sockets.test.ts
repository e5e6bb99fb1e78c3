/*
 * Runs both chat clients over LocalSocket, so frames travel without a network. The first test
 * follows one service conversation through the store: history, matching, sending, a broken
 * connection and a revoked session. The second feeds frames by hand to the direct-message client
 * and checks which handler receives them.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { $jaqim, $mStore, $mWebsocketmer, $mWebsocketmerConfig as routes } from '@/utils'
import { agentSays } from '../platform/areas/chat/backstage'
import { revokeSessions } from '../platform/areas/members/backstage'
import { open, page, settled } from './app'
import { platform } from './setup'
import { LocalSocket } from './socket'

const MEMBER = '13800000001'
afterEach(() => vi.useRealTimers())

test('a conversation fills the store, also after the connection broke', async () => {
  // Fakes setTimeout alone, so that the test decides when the delayed reconnection runs while
  // microtasks go on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await open('/pages/index/index', { as: MEMBER })
  $mStore.setIsImPanel(true)
  const send = async (route: string, params: object = {}) => {
    const frame = { route, params: { merchant_id: 1, ...params }, token: $mStore.accessToken }
    await $mWebsocketmer.send(JSON.stringify(frame))
    await settled()
  }
  const shown = () => $mStore.imHistory.map(({ content }) => content)

  await send(routes.conversationAll)
  expect(shown()).toHaveLength(10)
  // Asks for what precedes the oldest line held: two more make 12, and they go to the front.
  await send(routes.conversationAll, { conversation_id: $mStore.imHistory[0].id })
  expect(shown()).toHaveLength(12)
  expect(shown()[0]).toContain('五月的宴会厅')

  await send(routes.queueUpMatching)
  expect($mWebsocketmer.serviceList).toEqual([{ merchant_id: 1, member_id: 4 }])
  expect($mStore.isStuffServiceList).toEqual([{ merchant_id: 1, isStuff: true }])
  // Markup must come back escaped as text, while the emoticon in brackets becomes an image.
  await send(routes.serviceMessage, { content: '<b>在吗</b>[微笑]' })
  expect(shown().at(-1)).toMatch(/^&#60;b&#62;在吗&#60;\/b&#62;<img src="[^"]+" alt="\[微笑\]"/)

  agentSays(platform.db, 1, 2, '另一家店')
  expect([shown().length, $mStore.imNoRead]).toEqual([14, 1])

  // The line below is spoken while no socket is open, so it can reach the store only after the
  // timer has reconnected.
  for (const socket of LocalSocket.all) socket.close()
  agentSays(platform.db, 1, 1, '断线时说的')
  await settled()
  vi.runOnlyPendingTimers()
  await settled()
  expect(shown().slice(-2)).toEqual([expect.stringContaining('在吗'), '断线时说的'])

  revokeSessions(platform.db, 1)
  await send(routes.serviceMessage, { content: '还在吗' })
  expect([$mStore.hasLogin, page.path, shown()]).toEqual([false, '/pages/public/logintype', []])
  expect([$mStore.imNoRead, $mStore.isStuffServiceList]).toEqual([0, []])
})

test('the client of direct messages tells accepted, refused and received frames apart', async () => {
  const [report, read] = [vi.fn(), vi.fn()]
  $jaqim.onerror(report)
  $jaqim.init(' ')
  $jaqim.init({ token: 'a&b', host: 'ws://im.example' })
  $jaqim.onmessage(read)
  await settledSockets()
  const socket = [...LocalSocket.all].at(-1) as LocalSocket
  expect(socket.url).toBe('ws://im.example/chat?token=a%26b')

  const refused = { type: 1, code: 1001 }
  // Code 1000 calls no handler, 1001 hands the whole frame to onerror, and type 2 passes on its
  // data parsed from the JSON string.
  const frames = [{ type: 1, code: 1000 }, refused, { type: 2, data: '{"content":"你好"}' }]
  for (const frame of frames) socket.hear(JSON.stringify(frame))
  expect(report.mock.calls).toEqual([[refused]])
  expect(read.mock.calls).toEqual([[{ content: '你好' }]])

  const sent = vi.spyOn(socket, 'send')
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  $jaqim.sendSingle({ source: '1', target: ' ', content: '在吗' })
  $jaqim.sendGroup({ source: '1', target: '2', content: '在吗', extra: 1 })
  expect(warn.mock.calls).toEqual([['参数target无效']])
  expect(JSON.parse(sent.mock.calls[0][0])).toMatchObject({
    type: 'group',
    msgType: 'text',
    extra: 1,
  })
})

/**
 * One microtask is enough, because the socket queued its own opening earlier, in its constructor.
 */
const settledSockets = () => new Promise<void>((resolve) => queueMicrotask(resolve))
