import { art } from '../../art'
import { DAY, now } from '../../core'

/** A shop's document for its staff, who can share it with a customer. */
export interface InternalDocument {
  id: number
  merchant_id: number
  title: string
  cover: string
  synopsis: string
  /** HTML */
  content: string
  author_name: string
  updated_at: number
}

/** Lets the member with this phone number read a document until `expires_at`. */
export interface DocumentGrant {
  id: number
  document_id: number
  mobile: string
  expires_at: number
}

const texts = [
  {
    title: '婚宴菜单与内部报价',
    cover: art('hall', 'menu', { wide: true }),
    synopsis: '三档婚宴菜单的菜品、可替换项和折扣底线。',
    content:
      '<p>百年好合宴：八冷十热，每桌 2888 元。</p><p>满二十桌可换两道热菜，并赠送婚房一晚。</p>',
  },
  {
    title: '宴会当天服务流程',
    cover: '',
    synopsis: '从迎宾到送客，各岗位的时间节点。',
    content:
      '<p>开席前三小时完成摆台，前一小时核对桌数。</p><p>仪式结束后十分钟内上第一道热菜。</p>',
  },
]

export const documents = (): InternalDocument[] =>
  texts.map((text, at) => ({
    id: at + 1,
    merchant_id: 1,
    ...text,
    author_name: '周志强',
    updated_at: now() - (2 + at * 9) * DAY,
  }))
