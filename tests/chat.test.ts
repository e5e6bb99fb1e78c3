/*
 * Drives the customer chats from the page down to the socket: the live service with its robot and
 * agents, and the sample conversation with its echo, envelopes and voice clips. Members act
 * through the page, while agentSays and revokeSessions change the server's side behind its back.
 * Connection trouble is made by spying on LocalSocket or navigator, and timers are faked where a
 * delay has to run out. The last tests call the message helpers directly.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { replaceEmoji } from '@/features/chat/local/emoji'
import { clipLength, setPicSize } from '@/features/chat/local/message'
import { faceOf } from '@/features/chat/service/entry'
import { storage, useStack } from '@/kit'
import { record } from '@/kit/device/recorder'
import { $mRouter, $mStore } from '@/utils'
import { agentSays } from '../platform/areas/chat/backstage'
import { revokeSessions } from '../platform/areas/members/backstage'
import { signIn } from '../platform/areas/members/record'
import { labelled, open, page, settled, shows, turn } from './app'
import { memberWith } from './samples'
import { faults, platform } from './setup'
import { LocalSocket } from './socket'

// Vitest hoists this above the imports, so pages get the mocked recorder, too. The test of the
// talk strip gives record its result.
vi.mock('@/kit/device/recorder')
// Spies on LocalSocket.prototype and navigator are shared by all tests; left in place, they would
// break the connections of the next one.
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const MEMBER = '13800000001'
const CHAT = '/pages/product/service/service'
const title = () => useStack().current.value?.title.value
const lines = () => page.all('[role="log"] article')
const field = () => page.all('textarea')[0] as HTMLTextAreaElement
/**
 * Needs fake timers. Running them first and settling afterwards lets the page show what the timers
 * have set off.
 */
async function pass(milliseconds: number) {
  await vi.advanceTimersByTimeAsync(milliseconds)
  await settled()
}
async function write(text: string) {
  await page.type('请输入消息', text)
  await page.tap('发送')
}

test('a member is served by the robot, then by an agent, and finds the older lines', async () => {
  const sent = vi.spyOn(LocalSocket.prototype, 'send')
  // Parsing an empty string throws, so a test fails here if nothing was sent at all.
  const lastFrame = () => JSON.parse(sent.mock.lastCall?.[0] ?? '')
  await open('/pages/merchant/service/service?merchant_id=1', { as: MEMBER })
  await shows('当前由机器人精灵为您服务')
  await shows('周六见')
  // Opening brings ten lines; the older ones come with pulling down.
  expect([title(), lines().length]).toEqual(['机器人客服', 10])
  await page.pullDown()
  await shows('五月的宴会厅')

  await write('<b>发票</b>')
  await shows('申请开票')
  // The tags can be read in the page's text, so a member's input is shown as text and not taken as
  // markup.
  expect(page.text()).toContain('<b>发票</b>')
  expect([lastFrame().route, field().value]).toEqual(['rule.message', ''])

  await page.tap('转人工')
  expect(title()).toBe('人工客服')
  await write('在吗')
  expect(lastFrame()).toMatchObject({
    route: 'service.message',
    params: { content: '在吗', merchant_id: '1', type: 'text', member_id: 4 },
  })

  await page.tap(labelled('更多'))
  await page.tap('结束服务')
  expect([title(), lastFrame()]).toEqual(['机器人客服', { route: 'member.close' }])
})

test('a text that cannot go out stays in the field, and is not sent behind the back', async () => {
  await open(CHAT, { as: MEMBER })
  await shows('当前由机器人精灵为您服务')
  // Only these two are faked, so everything else that takes time runs as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // Turns every attempt to open into a close, so reconnecting keeps failing, while other events,
  // close among them, still reach their listeners. It has to be a function expression, since an
  // arrow function would not get the socket as this.
  const refused = vi.spyOn(LocalSocket.prototype, 'dispatchEvent').mockImplementation(function (
    this: LocalSocket,
    event,
  ) {
    if (event.type !== 'open') return EventTarget.prototype.dispatchEvent.call(this, event)
    this.close()
    return true
  })
  for (const socket of LocalSocket.all) socket.close()
  await write('还有档期吗')
  // Time enough for the sending to give up, which has to leave the text and show the message.
  await pass(5000)
  expect([field().value, page.toast()]).toEqual(['还有档期吗', '网络连接失败，请稍后重试'])

  refused.mockRestore()
  await page.tap('发送')
  // With fake timers on, waitFor moves them forward itself between its checks.
  await vi.waitFor(() => expect(field().value).toBe(''))
  // Exactly one record: the failed attempt was not queued to go out by itself once the connection
  // came back.
  expect(platform.db.messages.filter(({ content }) => content === '还有档期吗')).toHaveLength(1)
})

test('a text stays in the field if the connection breaks before the server answers', async () => {
  await open(CHAT, { as: MEMBER })
  await shows('当前由机器人精灵为您服务')
  // Swallows each frame, so the page believes the text is on its way but no answer can come.
  const lost = vi.spyOn(LocalSocket.prototype, 'send').mockReturnValue()
  await write('还有档期吗')
  for (const socket of LocalSocket.all) socket.close()
  await vi.waitFor(() => expect(page.toast()).toBe('网络连接失败，请稍后重试'))
  // A single call shows that the text was not sent again without the member's doing.
  expect([lost.mock.calls.length, field().value]).toEqual([1, '还有档期吗'])
})

test.each([
  ['refused', '还有档期吗'],
  ['answered', ''],
])('a text that was %s before a new sign-in leaves "%s" in the field', async (fate, left) => {
  await open(CHAT, { as: MEMBER })
  await shows('当前由机器人精灵为您服务')
  if (fate === 'answered') await write('还有档期吗')
  // In the answered case the text is through before the session ends, and asking for an agent runs
  // into the lost session instead. In the refused case the text itself does, and must survive the
  // sign-in.
  revokeSessions(platform.db, 1)
  await (fate === 'answered' ? page.tap('转人工') : write('还有档期吗'))
  $mStore.login(signIn(platform.db, memberWith(MEMBER)))
  // Returns from signing in to the chat that was left, where the field is then checked.
  $mRouter.back()
  await shows('当前由机器人精灵为您服务')
  expect(field().value).toBe(left)
})

test('without a network the service neither changes nor says so', async () => {
  await open(CHAT, { as: MEMBER })
  await shows('当前由机器人精灵为您服务')
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  await page.tap('转人工')
  expect(page.text()).not.toContain('正在为您转接')
  expect(page.toast()).toBe('网络连接失败，请稍后重试')

  // Back online just long enough to reach an agent, since ending the service offline can only be
  // tried from there.
  onLine.mockReturnValue(true)
  await page.tap('转人工')
  onLine.mockReturnValue(false)
  await page.tap(labelled('更多'))
  await page.tap('结束服务')
  expect(title()).toBe('人工客服')
  expect(page.text()).not.toContain('已结束')
})

// Each case gives a reason to catch up without a close event: the network's return, the app's
// return, or a token that changed in storage meanwhile.
test.each([
  ['the network was gone', () => dispatchEvent(new Event('online'))],
  ['the app was in the background', () => turn('hidden').then(() => turn('visible'))],
  [
    'the member signed in anew in another tab',
    async () => {
      await turn('hidden')
      storage.set('accessToken', signIn(platform.db, memberWith(MEMBER)).access_token)
      await turn('visible')
    },
  ],
])('all that was said while %s can be read afterwards', async (_, comeBack) => {
  await open(`${CHAT}?merchant_id=1`, { as: MEMBER })
  await shows('周六见')
  // The connection is lost without a close event.
  platform.db.chats.clear()
  // Twelve lines are more than the ten that come at once, so the first has to be reached by
  // pulling down. 第1句 is not part of 第11句 or 第12句, so finding it proves that very line.
  for (let count = 1; count <= 12; count++) agentSays(platform.db, 1, 1, `第${count}句`)
  await comeBack()
  await shows('第12句')
  await page.pullDown()
  await shows('第1句')
})

test("one shop's lines never show in another's chat", async () => {
  await open(`${CHAT}?merchant_id=1`, { as: MEMBER })
  await shows('周六见')
  // Pushed on top, so the first shop's chat stays below in the stack and is there to return to.
  $mRouter.push({ route: CHAT, query: { merchant_id: 2 } })
  await settled()
  agentSays(platform.db, 1, 1, '第一家店的话')
  await shows('当前由机器人精灵为您服务')
  // The line for shop 1 arrives while the chat of shop 2 is in front, and may show only after
  // going back.
  expect(lines()).toEqual([])
  await page.back()
  await shows('第一家店的话')
})

test('the contact page leads to an answer, and keeps its ways when it cannot be loaded', async () => {
  await open('/pages/product/service/index?merchant_id=1')
  await page.tap('2. 可以自带酒水吗？')
  await shows('不收取开瓶费')

  // fetch rejects with a TypeError when the network fails, and this does the same.
  faults.set('questions', () => Promise.reject(new TypeError('offline')))
  await open('/pages/merchant/service/list', { as: MEMBER })
  expect(page.text()).toContain('暂无常见问题')
  await page.tap('平台投诉电话')
  expect(page.toast()).toBe('还未配置热线电话哦')
  await page.tap('客服热线')
  expect([page.path, page.query]).toEqual([CHAT, {}])
})

test('the sample agent repeats what is sent, and an envelope is received once', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await open('/pages/order/conversation')
  await write('<b>[微笑]')
  await pass(3000)
  // The last two lines are the member's own and the agent's copy. Each shows one picture for the
  // code, and the copy still has the tag as text.
  const echo = lines().slice(-2)
  expect(echo.map((line) => line.querySelectorAll('[alt="[微笑]"]').length)).toEqual([1, 1])
  expect(echo[1].textContent).toMatch(/售后客服008.*<b>/)

  for (const blessing of ['恭喜发财', '恭喜发财，大吉大利，万事如意', '恭喜发财']) {
    const bubbles = page.all('article button')
    // Compares the whole text, because one blessing begins with the other.
    await page.tap(bubbles.find((each) => each.textContent?.trim() === blessing) as Element)
    await pass(200)
  }
  // The first and third taps are on the same envelope, yet one notice is all that may result.
  expect(page.text().match(/你领取了.*?的红包/g)).toEqual(['你领取了售后客服008的红包'])

  // Stands for the return from writing an envelope: the page picks it up on show and must remove
  // it from storage, or the next show would send it again.
  storage.set('redEnvelopeData', { blessing: '百年好合' })
  useStack().current.value?.emit('show')
  await page.tap('百年好合')
  await pass(200)
  expect(page.text()).toContain('你领取了自己的红包')
  expect(storage.get('redEnvelopeData')).toBeUndefined()
})

// start is the moment the microphone is ready, a number is the finger's height on the screen, and
// other words are pointer events. From 700, a move to 400 is 300 up and discards the clip; back at
// 690 it counts again. The last value is the number of clips sent.
test.each([
  ['held and lifted', ['start', 'up'], 1],
  ['lifted before the microphone has started', ['up', 'start'], 0],
  ['slid up', ['start', 400, 'up'], 0],
  ['slid up and back', ['start', 400, 690, 'up'], 1],
  ['cancelled by the system', ['start', 'cancel'], 0],
] as const)('the talk strip, %s, frees the microphone', async (_, steps, clips) => {
  let start = () => {}
  const stop = vi.fn()
  // The clip is finished only by calling stop, as the test needs to see who calls it.
  const clip = new Promise<Blob>((done) => stop.mockImplementation(() => done(new Blob())))
  vi.mocked(record).mockReturnValue(
    new Promise((started) => {
      start = () => started({ stop, clip })
    }),
  )
  vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:clip')
  await open('/pages/order/conversation')
  const own = () => page.all('article.flex-row-reverse').length
  const before = own()
  await page.tap(labelled('语音'))
  const strip = page.all('.touch-none')[0]
  // A made-up event has no active pointer that could be captured, so capturing is replaced by an
  // empty function.
  strip.setPointerCapture = () => {}
  const touch = (kind: string, clientY = 700) =>
    strip.dispatchEvent(new PointerEvent(`pointer${kind}`, { isPrimary: true, clientY }))

  touch('down')
  for (const step of steps) {
    if (step === 'start') start()
    else if (typeof step === 'number') touch('move', step)
    else touch(step)
    await settled()
  }
  // stop must run exactly once in each case, even when the finger was lifted before recording
  // began; otherwise the microphone would stay in use.
  expect([stop.mock.calls.length, own() - before]).toEqual([1, clips])
})

// Brackets without a known code stay as text, and [abc] and [] remain separate pieces. In [[哭]]
// only the inner pair forms a code.
test.each([
  ['[微笑]好', ['/static/img/emoji/100.gif', '好']],
  ['[[哭]]', ['[', '/static/img/emoji/105.gif', ']']],
  ['[abc][][bye][彩带]', ['[abc]', '[]', '/static/img/emoji/139.gif', '/static/img/emoji/218.png']],
])('the codes in %s become pictures', (text, pieces) => {
  expect(replaceEmoji(text).map((piece) => piece.url ?? piece.text)).toEqual(pieces)
})

// The longer side is brought down to 175 and the other follows: 1080 × 175 / 1920 = 98.4375, and
// 100 × 175 / 350 = 50. A picture that already fits is not enlarged.
test.each([
  [1920, 1080, 175, 98.4375],
  [100, 350, 50, 175],
  [80, 60, 80, 60],
])('a picture of %i by %i is drawn at %d by %d', (w, h, ...size) => {
  expect(setPicSize({ url: '', w, h }, 175)).toMatchObject({ w: size[0], h: size[1] })
})

test('a clip tells its length in minutes and seconds', () => {
  expect([0, 75].map(clipLength)).toEqual(['00:00', '01:15'])
})

test('of a style from outside only the picture is taken', () => {
  // The url has to be picked out from between other declarations, and it takes precedence over the
  // member's own portrait.
  const avatar = "position:fixed;background-image: url('/a.png');top:0"
  const member = { head_portrait: '/b.png', nickname: '' }
  expect(faceOf({ content: '', avatar, member })).toBe('/a.png')
})
