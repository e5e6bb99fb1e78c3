/*
 * Defines chat messages and frequent questions and builds their sample records from two short
 * lists. A record's id and, for messages, the speaker and time come from its position in the list,
 * so the order of the entries matters.
 */
import { DAY, now } from '../../core'

/** A message between a member and a shop, or the platform (`merchant_id` 0). */
export interface ChatMessage {
  /**
   * The chat history is paged by this id, so later messages need higher ids.
   */
  id: number
  member_id: number
  merchant_id: number
  user_type: 'member' | 'merchant' | 'backend'
  type: 'text' | 'image'
  content: string
  created_at: number
}

/**
 * The speakers alternate, starting with the member, so one inserted entry swaps the speaker of
 * those after it.
 */
const talk = [
  '您好，请问明年五月的宴会厅还有空档吗？',
  '您好，五月还有三个周末有档期，请问大概多少桌？',
  '二十八桌左右，希望是带舞台的厅。',
  '锦绣厅可以摆三十桌，自带舞台和灯光。',
  '可以先去看看场地吗？',
  '当然可以，每天上午十点到晚上八点都能参观。',
  '这周六下午方便吗？',
  '方便的，我帮您登记周六下午两点。',
  '停车方便吗？',
  '酒店有两百个免费车位，参观当天报手机号即可。',
  '好的，谢谢。',
  '不客气，周六见！',
]

/** The first member's earlier chat with the first shop. */
export function messages(): ChatMessage[] {
  // Messages are 60 seconds apart, so the twelfth comes 11 * 60 = 660 seconds after the first.
  const yesterday = now() - DAY
  return talk.map((content, index) => ({
    id: index + 1,
    member_id: 1,
    merchant_id: 1,
    user_type: index % 2 ? 'merchant' : 'member',
    type: 'text',
    content,
    created_at: yesterday + index * 60,
  }))
}

/** A frequent question of a shop, or of the platform (`merchant_id` 0). */
export interface Question {
  id: number
  merchant_id: number
  title: string
  content: string
}

const asked: [merchant_id: number, title: string, answer: string][] = [
  [
    0,
    '如何查看和预订档期？',
    '在商品页点击“立即购买”，选择日期和时间段，即可看到当天是否还有空档。',
  ],
  [0, '付了定金后，尾款什么时候付？', '订单详情中会显示应付的尾款，请在与商家约定的日期前付清。'],
  [0, '婚期有变，可以改期或退款吗？', '改期请先联系商家；需要退款时，在订单中点击“申请退款”。'],
  [0, '如何申请发票？', '订单付款后，在订单详情中点击“申请开票”，选择发票抬头即可。'],
  [0, '优惠券为什么不能使用？', '请确认订单金额达到使用门槛，且商品在优惠券的适用范围和有效期内。'],
  [1, '可以先参观宴会厅吗？', '每天上午十点到晚上八点都可以参观，提前一天联系客户经理即可。'],
  [1, '可以自带酒水吗？', '可以，婚宴不收取开瓶费，酒水可提前一天送到酒店寄存。'],
]

export const questions = (): Question[] =>
  asked.map(([merchant_id, title, answer], at) => ({
    id: at + 1,
    merchant_id,
    title,
    content: `<p>${answer}</p>`,
  }))
