/*
 * Drives the chat without a network: openChat() gets a callback for outgoing frames, and receive()
 * is fed JSON text. Answers arrive synchronously, so they can be read right after sending.
 */
import { expect, test } from 'vitest'
import { agentSays } from '../../platform/areas/chat/backstage'
import { type Frame, openChat } from '../../platform/areas/chat/socket'
import { revokeSessions } from '../../platform/areas/members/backstage'
import { signIn } from '../../platform/areas/members/record'
import { platform } from '../setup'

test('a member hears their own conversation only, until their sign-in ends', () => {
  const { db } = platform
  const join = (id: number) => {
    const token = signIn(db, db.members[id - 1]).access_token
    const heard: Frame[] = []
    const chat = openChat(db, (frame) => heard.push(frame))
    const send = (route: string, params: object = {}) => {
      // The array is emptied in place and returned, so index 0 is the first answer to this
      // message, and frames that come later still appear in it.
      heard.length = 0
      chat.receive(JSON.stringify({ route, params: { merchant_id: 1, ...params }, token }))
      return heard
    }
    return { heard, send }
  }
  const [guest, stranger] = [join(1), join(2)]
  const rows = (frame: Frame) => frame.data.list as { id: number }[]

  const newest = rows(guest.send('member.conversationAll')[0])
  // The first row's id asks for what came before it: 10 messages, then the remaining 2.
  const older = rows(guest.send('member.conversationAll', { conversation_id: newest[0].id })[0])
  expect([newest.length, older.length]).toEqual([10, 2])
  expect(rows(stranger.send('member.conversationAll')[0])).toEqual([])

  stranger.heard.length = 0
  guest.send('service.message', { content: '在吗' })
  agentSays(db, 1, 1, '在的')
  expect(guest.heard.map((frame) => frame.data.content)).toEqual(['在吗', '在的'])
  expect(stranger.heard).toEqual([])

  revokeSessions(db, 1)
  // The token is checked with each message, so a socket that is already open loses access too.
  expect(guest.send('service.message', { content: '还在吗' })[0].route).toBe('merchant.login')
})
