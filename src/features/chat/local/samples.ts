/*
 * Builds the messages, senders and envelope results that the local chat shows without a server.
 * Small builders shape the content, `user` and `system` wrap it with an id, and the two
 * conversation functions create new message objects on each call, so a caller may renumber them.
 */
import type { Message, Notice, Said, Sender } from './message'

export const ME: Sender = { uid: 0, username: '小满', face: '/static/img/face.jpg' }
export const AGENT: Sender = {
  uid: 1,
  username: '售后客服008',
  face: '/static/img/im/face/face_2.jpg',
}

/**
 * The id is written after the spread, so one notice can appear under several ids, as `welcome`
 * does with 0 and 7.
 */
export const system = (id: number, notice: Notice): Message => ({
  type: 'system',
  msg: { ...notice, id },
})
export const user = (id: number, userinfo: Sender, time: string, said: Said): Message => ({
  type: 'user',
  msg: { ...said, id, userinfo, time },
})

const welcome: Notice = { type: 'text', content: { text: '欢迎进入售后服务聊天室' } }
const text = (text: string): Said => ({ type: 'text', content: { text } })
const voice = (url: string): Said => ({ type: 'voice', content: { url, length: '00:06' } })
const img = (url: string, w: number, h: number): Said => ({ type: 'img', content: { url, w, h } })
/**
 * A `rid` of 0 makes `opened` report an emptied envelope; any other number yields 0.01.
 */
export const envelope = (blessing: string, rid: number): Said => ({
  type: 'redEnvelope',
  content: { blessing, rid, isReceived: false },
})

/** The older messages that are loaded each time the user scrolls up. */
export const historyPage = (): Message[] => [
  user(1, ME, '12:56', text('你好，收到的喜糖礼盒有两个压坏了，可以补发吗？')),
  user(2, AGENT, '12:57', text('非常抱歉，可以补发的，麻烦您拍张照片给我。')),
  user(3, AGENT, '12:59', voice('/static/voice/1.mp3')),
  user(4, ME, '13:05', voice('/static/voice/2.mp3')),
]

/**
 * The last message must carry the highest id, because the chat numbers new ones from it: after 11
 * comes 12.
 */
export const sampleConversation = (): Message[] => [
  system(0, welcome),
  ...historyPage(),
  user(5, ME, '13:05', img('/static/img/p10.jpg', 200, 200)),
  user(6, AGENT, '12:59', img('/static/img/q.jpg', 1920, 1080)),
  system(7, welcome),
  system(9, { type: 'redEnvelope', content: { text: '售后客服008领取了你的红包' } }),
  user(10, ME, '12:56', envelope('恭喜发财，大吉大利，万事如意', 0)),
  user(11, AGENT, '12:56', envelope('恭喜发财', 1)),
]

/** The content of an opened envelope. */
export const opened = (rid: number) =>
  rid
    ? { from: AGENT.username, blessing: '恭喜发财', money: '0.01' }
    : { from: ME.username, blessing: '恭喜发财，大吉大利', money: '已领完' }
export type Opened = ReturnType<typeof opened>
