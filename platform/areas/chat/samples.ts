/** One line of a member's conversation with a shop, or with the platform (`merchant_id` 0). */
export interface ChatMessage {
  id: number
  member_id: number
  merchant_id: number
  user_type: 'member' | 'merchant' | 'backend'
  type: 'text' | 'image'
  content: string
  created_at: number
}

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

/** The first member once asked the first shop. */
export function messages(): ChatMessage[] {
  const yesterday = Math.floor(Date.now() / 1000) - 86400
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
