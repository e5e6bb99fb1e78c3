import { computed, onUnmounted, ref } from 'vue'
import { uploadImage } from '@/api/member'
import { onMemberChange, useBusy, useTitle } from '@/composables'
import { confirm, onPullDown, onShow } from '@/kit'
import { pickImages } from '@/kit/device/media'
import {
  $http,
  $mHelper,
  $mStore,
  $mWebsocketmer,
  type Id,
  int,
  passOver,
  $mWebsocketmerConfig as routes,
  sameId,
} from '@/utils'
import { rememberMember } from '@/utils/store'
import { PICK } from '../bar'
import { useLater } from '../useLater'

/** The chat page that was shown last. The store can hold the messages of only one chat. */
let holder: symbol | undefined

/**
 * The member's chat with a shop's chatbot or agent, or with the platform's if `merchantId` is 0.
 */
export function useServiceChat(merchantId: Id) {
  const self = Symbol('chat')
  const later = useLater()
  const textMsg = ref('')
  const isStuffService = computed(() =>
    $mStore.isStuffServiceList.some((each) => each.isStuff && sameId(each.merchant_id, merchantId)),
  )
  useTitle(() => (isStuffService.value ? '人工客服' : '机器人客服'))

  const notice = (content: string) =>
    holder === self && $mStore.addImHistory({ tip: true, content })

  async function deliver(frame: object) {
    const token = $mStore.accessToken
    const isSent = await $mWebsocketmer.send(JSON.stringify(frame))
    // With an expired sign-in, the sign-in page opens instead.
    if (!isSent && token === $mStore.accessToken) $mHelper.toast('网络连接失败，请稍后重试')
    return isSent
  }
  const ask = (route: string, params: object) =>
    deliver({ route, params, token: $mStore.accessToken })

  /** Requests the newest messages, or those before a message. */
  const setImHistory = (conversation_id?: Id) =>
    holder === self &&
    ask(routes.conversationAll, {
      merchant_id: int(merchantId) ? merchantId : undefined,
      conversation_id,
    })

  function initData() {
    if (!$mStore.hasLogin) return
    holder = self
    // This makes a chat on a covered page release the store first.
    $mStore.setIsImPanel(false)
    $mStore.clearImHistory()
    $mStore.setIsImPanel(true)
    later(500, setImHistory)
    later(800, () => isStuffService.value || notice('当前由机器人精灵为您服务'))
  }
  initData()
  onShow(() => holder === self || initData())
  onPullDown(
    () => new Promise((done) => later(500, () => done(setImHistory($mStore.imHistory[0]?.id)))),
  )
  onUnmounted(() => {
    if (holder !== self) return
    holder = undefined
    $mStore.setIsImPanel(false)
  })

  /** Sends a message. It appears in the chat when the server sends it back. */
  function sendMessage(content: string, type: 'text' | 'image' = 'text') {
    const agent = $mWebsocketmer.serviceList.find((each) => sameId(each.merchant_id, merchantId))
    return deliver({
      token: $mStore.accessToken,
      route: isStuffService.value ? routes.serviceMessage : routes.ruleMessage,
      params: {
        content,
        merchant_id: merchantId,
        type,
        member_id: isStuffService.value ? agent?.member_id : undefined,
      },
    })
  }

  onMemberChange(initData)

  const { btnLoading: sending, run } = useBusy()
  const { run: changeService } = useBusy()
  /** how many pictures are being uploaded */
  const uploads = ref(0)

  return {
    textMsg,
    isStuffService,
    sending,
    uploads,

    /** Removes the text from the field only once it has arrived, and keeps what was typed since. */
    sendText: () =>
      run(async () => {
        const text = textMsg.value
        if (text && (await sendMessage(text))) textMsg.value = textMsg.value.replace(text, '')
      }),

    async getImage(source: 'album' | 'camera') {
      const isTheirs = rememberMember()
      const picked = await pickImages({ count: PICK, source })
      const coming = picked.map(({ file, path }) => {
        URL.revokeObjectURL(path)
        uploads.value++
        return $http
          .upload(uploadImage, { filePath: file })
          .catch(passOver)
          .finally(() => uploads.value--)
      })
      // The uploads run in parallel, but the chat keeps the order of picking.
      for (const upload of coming) {
        const answer = await upload
        if (answer && isTheirs()) sendMessage(answer.data.url, 'image')
      }
    },

    swiftStuffService: () =>
      changeService(async () => {
        if (await ask(routes.queueUpMatching, { merchant_id: merchantId }))
          notice('正在为您转接人工服务，请稍候...')
      }),

    endSession: () =>
      changeService(async () => {
        if (!(await deliver({ route: routes.memberClose }))) return
        $mStore.setIsStuffService({ isStuff: false, merchant_id: merchantId })
        notice('人工客服服务已结束，现在由机器人精灵为您服务')
      }),

    async clearChatList() {
      if (!(await confirm('是否清空聊天记录？'))) return
      $mStore.clearImHistory()
      $mHelper.toast('聊天记录已清空')
    },
  }
}
