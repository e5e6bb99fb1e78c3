/*
 * Keeps a whole chat in one reactive list that starts with the sample conversation. New messages
 * are appended through `screenMsg`, whether typed, recorded, picked, handed over by another page
 * or echoed by the agent, while history is put in front. Ids grow at the end and shrink at the
 * start, so both ends of the list must keep the lowest and highest id.
 */
import dayjs from 'dayjs'
import { onUnmounted, ref } from 'vue'
import { onShow, previewImages, storage } from '@/kit'
import { imageInfo, pickImages } from '@/kit/device/media'
import { vibrate } from '@/kit/device/phone'
import { PICK } from '../bar'
import { useLater } from '../useLater'
import type { Clip, Envelope, Message, Said, Sender, UserMsg } from './message'
import {
  AGENT,
  envelope,
  historyPage,
  ME,
  type Opened,
  opened,
  sampleConversation,
  system,
  user,
} from './samples'

const HAND_OFF = 'redEnvelopeData'

/** A sample chat that stays on the device. The agent repeats every message. */
export function useLocalChat() {
  const later = useLater()
  const msgList = ref(sampleConversation())
  // Reads the last message, so the list must never be empty.
  const nextId = () => msgList.value[msgList.value.length - 1].msg.id + 1
  const clock = () => dayjs().format('H:mm')

  function screenMsg(message: Message) {
    msgList.value.push(message)
    if (message.type === 'user' && message.msg.userinfo.uid !== ME.uid) vibrate()
  }
  function sendMsg(said: Said) {
    const time = clock()
    screenMsg(user(nextId(), ME, time, said))
    // The id is taken when the echo appears, since other messages may have been added during the
    // three seconds. The time stays that of the sending.
    later(3000, () => screenMsg(user(nextId(), AGENT, time, said)))
  }

  onShow(() => {
    const handed = storage.get<{ blessing: string }>(HAND_OFF)
    if (!handed) return
    // Ranges from 1 to 1000, never 0, which would open as an emptied envelope.
    const rid = 1 + Math.floor(Math.random() * 1000)
    screenMsg(user(nextId(), ME, clock(), envelope(handed.blessing, rid)))
    storage.remove(HAND_OFF)
  })

  /** The object URLs of pictures and recordings, which are released when the page closes. */
  const files: string[] = []
  onUnmounted(() => {
    for (const url of files) URL.revokeObjectURL(url)
  })

  let isHistoryLoading = false
  const isOpening = ref(false)
  const redenvelopeData = ref<Opened>()

  return {
    msgList,
    isOpening,
    redenvelopeData,
    sendMsg,

    loadHistory() {
      if (isHistoryLoading) return
      isHistoryLoading = true
      later(1000, () => {
        for (const message of historyPage()) {
          // Ids count down from the first message, so that they stay unique.
          message.msg.id = msgList.value[0].msg.id - 1
          msgList.value.unshift(message)
        }
        isHistoryLoading = false
      })
    },

    sendVoice(file: Blob, length: Clip['length']) {
      const url = URL.createObjectURL(file)
      files.push(url)
      sendMsg({ type: 'voice', content: { url, length } })
    },

    async getImage(source: 'album' | 'camera') {
      for (const { path: url } of await pickImages({ count: PICK, source })) {
        // Registered before measuring, so the URL is released even if the picture cannot be read
        // and is skipped.
        files.push(url)
        const size = await imageInfo(url).catch(() => null)
        if (size) sendMsg({ type: 'img', content: { url, w: size.width, h: size.height } })
      }
    },

    showPic({ id }: UserMsg) {
      // The preview needs a position among the pictures alone, not in the whole list.
      const pictures = msgList.value.flatMap(({ msg }) => (msg.type === 'img' ? [msg] : []))
      previewImages(
        pictures.map(({ content }) => content.url),
        pictures.findIndex((each) => each.id === id),
        { showIndex: false },
      )
    },

    openRedEnvelope(content: Envelope, { uid, username }: Sender) {
      isOpening.value = true
      later(200, () => {
        isOpening.value = false
        redenvelopeData.value = opened(content.rid)
        // An emptied or already received envelope still opens, but adds no further notice.
        if (!content.rid || content.isReceived) return
        content.isReceived = true
        const text = `你领取了${uid === ME.uid ? '自己' : username}的红包`
        screenMsg(system(nextId(), { type: 'redEnvelope', content: { text } }))
      })
    },
  }
}
