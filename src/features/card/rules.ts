import { fromCents, isOne, type Num, toCents } from '@/utils'
import type { Addition, Card, CardHolder, CardOffer, Level, PayRule } from './types'

export const PURCHASE_PAGE = '/pages/user/account/tovip'
export const CENTRE_PAGE = '/pages/user/account/center'

/** "还有N天到期", where a day that has begun counts. It is empty if the end is unknown or past. */
export function expiryText({ level_expiration_time }: CardHolder) {
  const days = Math.ceil((Number(level_expiration_time) - Date.now() / 1000) / 86400)
  return days > 0 ? `还有${days}天到期` : ''
}

export const yearPrice = ({ card }: CardOffer): Num =>
  (card?.pay_rule?.find(({ validity }) => validity === 'year') ?? card?.pay_rule?.[0])?.price ?? 0

/** The text on a level above the member's own. */
export function upgradeText(level: Level, next: Level | undefined, rights: number) {
  const more = rights ? `，享【会员秒杀】等${rights}项权益` : ''
  return `成长值达 ${(next ?? level).growth} 可升级 ${next?.name ?? ''}${more}`
}

export const offeredAdditions = (card?: Card): Addition[] =>
  isOne(card?.pay_addition?.status)
    ? Object.values(card?.pay_addition?.rule ?? {}).filter(({ status }) => isOne(status))
    : []

export const centsOf = (priced: readonly { price: Num }[]) =>
  priced.reduce((sum, { price }) => sum + toCents(price), 0)

const VALIDITIES: Record<string, [word: string, days: number] | undefined> = {
  forever: ['永久', 3650],
  year: ['金', 365],
  yearo: ['超级年', 365],
  half: ['6个月', 180],
  quarter: ['季', 90],
  week: ['周', 7],
}

/**
 * A price with the texts that a shop's workspace generates itself instead of using the server's.
 */
export function plainRule({ validity, price, remark }: PayRule): PayRule {
  const [word, days] = VALIDITIES[validity] ?? ['月', 30]
  const every = `仅${fromCents(Math.round(toCents(price) / days))}元/天`
  return { validity, price, title: remark, remark: `${word}卡会员`, every }
}

/** The offer as shown in a shop's workspace, without add-ons, reading time and verification. */
export const plainOffer = ({ card, levelEquity }: CardOffer): CardOffer => ({
  levelEquity,
  card: card && {
    id: card.id,
    type: 1,
    content: card.content,
    pay_rule: card.pay_rule?.map(plainRule),
  },
  options: {
    agreement: {
      title: '会员服务协议',
      url: '/pages/user/account/protocol?type=protocol_member_card',
    },
  },
})
