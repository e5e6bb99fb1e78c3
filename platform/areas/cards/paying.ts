import { toCents } from '../../amounts'
import { findOrRefuse, now, refuse } from '../../core'
import type { PayGroup } from '../payments/rules'

export const memberCard: PayGroup<{ id: number; name: string; days: number }> = {
  bill(db, _, data) {
    const { id, name, rules } = findOrRefuse(db.memberCards, data.member_card_id, '会员卡已下架')
    const rule = rules.find((each) => each.validity === data.validity)
    if (!rule) refuse('请选择会员卡期限')
    return { title: name, amount: toCents(rule.price), subject: { id, name, days: rule.days } }
  },
  complete(_, { id, name, days }, { payer }) {
    const end_time = Math.max(now(), payer.member_card?.end_time ?? 0) + days * 86400
    payer.member_card = { id, name, status: 1, end_time }
  },
}
