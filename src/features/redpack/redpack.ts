import type { Facts } from '@/components/fact-rows/fact'
import type { Choice } from '@/components/option'
import { type Id, isOne, type Num } from '@/utils'

/** A shop's budget for red packets. */
export interface RedpackDraft {
  red_name: string
  /** set once, and paid from the owner's balance */
  pay_money: Num
  give_type?: Num
  /** 1: each contains `give_money`; 2: each contains an amount from `min_price` to `give_money` */
  give_money_type?: Num
  give_money?: Num
  min_price?: Num
  day_join_num?: Num
  all_join_num?: Num
  red_wishing: Num
  url?: Num
  status?: Num
}

export interface Redpack extends RedpackDraft {
  id: Id
  /** the remaining budget */
  balance: Num
  already_give: Num
  pay_time_name: string
  give_money_type_name: string
  status_name: string
}

type ChoiceName = 'pay_money' | 'coupon_type' | 'give_money_type' | 'red_wishing' | 'url' | 'ok_no'

/** The labels of the editor's fields and their options. */
export interface RedpackOptions
  extends Record<ChoiceName, { label: string; data: Choice[] }>,
    Record<'give_money' | 'min_price' | 'max_price' | 'submit', { label: string }> {
  title: { label: string; display_title: string; display_footer: string }
  /** 1: this limit can be set */
  editable: { day_join_num?: Num; all_join_num?: Num }
}

export const packetName = ({ red_name }: Partial<RedpackDraft>) => `${red_name ?? ''}红包`

export const redpackFacts = (packet: Redpack): Facts => [
  { label: '活动预算：', value: packet.pay_money },
  { label: '活动余额：', value: packet.balance },
  { label: '红包类型：', value: packet.give_money_type_name },
  isOne(packet.give_money_type)
    ? { label: '红包金额：', value: packet.give_money }
    : { label: '红包范围：', value: `${packet.min_price} - ${packet.give_money}` },
  { label: '开启状态：', value: packet.status_name },
  { label: '已发金额：', value: packet.already_give },
  { label: '支付时间：', value: packet.pay_time_name },
]
