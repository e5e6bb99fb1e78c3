/*
 * Sells cards through a payment group. `bill` validates the request and sets the price, `check`
 * repeats the trial rule for the payer, and `complete` extends the card and stores it. The
 * `Purchase` built by `bill` carries the card, days and add-ons to the other two.
 */
import { toCents } from '../../amounts'
import { add, findOrRefuse, refuse } from '../../core'
import type { Db } from '../../db'
import { readList } from '../../fields'
import type { Member } from '../members/samples'
import type { PayGroup } from '../payments/rules'
import { isVerified } from '../verifications/rules'
import { growToCardLevel } from './growth'
import { cardEnd, endAfter, heldCard } from './rules'
import type { MemberCard } from './samples'

interface Purchase {
  card: MemberCard
  days: number
  isTrial: boolean
  additions: string[]
}

function giveShopCard(db: Db, member: Member, { id, name }: MemberCard, end_time: number) {
  member.member_card = { id, name, status: 1, end_time }
  growToCardLevel(db, member)
}

function giveDatingCard(db: Db, member: Member, { card, additions }: Purchase, end_time: number) {
  const held =
    heldCard(db, member, card.type) ??
    add(db.heldCards, { member_id: member.id, type: card.type, end_time, additions: [] })
  // A renewal reuses the member's record for this card type: its end moves and the new add-ons
  // join the earlier ones.
  held.end_time = end_time
  held.additions.push(...additions)
  if (card.type === 2) member.is_datingSingle = 1
  if (card.type === 3) member.is_datingAgent = 1
}

function refuseSecondTrial(db: Db, member: Member, { card, isTrial }: Purchase) {
  // A member who has ever held this card type has a non-zero end, so an expired card rules out the
  // trial too.
  if (isTrial && cardEnd(db, member, card.type)) refuse('体验卡仅限首次开通')
}

export const memberCard: PayGroup<Purchase> = {
  everyWay: true,
  bill(db, member, data) {
    const card = findOrRefuse(db.memberCards, data.member_card_id, '会员卡已下架')
    const rule = card.rules.find((each) => each.validity === data.validity)
    if (!rule) refuse('请选择会员卡期限')
    if (card.verify && !isVerified(db, member)) refuse('请先完成实名认证')
    // The set keeps a repeated code from being charged twice.
    const additions = [...new Set(readList<string>(data.addition))]
    const priceOf = (code: string) =>
      toCents((card.additions.find((each) => each.code === code) ?? refuse('增值服务已下架')).price)
    // In cents: a year at 599 yuan with an add-on at 68 gives 59900 + 6800 = 66700.
    const amount = additions.reduce((sum, code) => sum + priceOf(code), toCents(rule.price))
    const subject = { card, days: rule.days, isTrial: !rule.price, additions }
    refuseSecondTrial(db, member, subject)
    return { title: card.name, amount, subject }
  },
  check: (db, purchase, { payer }) => refuseSecondTrial(db, payer, purchase),
  complete(db, purchase, { payer }) {
    // Must be read before the card is written: with 7 days left, buying 31 more ends the card 38
    // days from now.
    const end = endAfter(db, payer, purchase.card.type, purchase.days)
    if (purchase.card.type === 1) giveShopCard(db, payer, purchase.card, end)
    else giveDatingCard(db, payer, purchase, end)
  },
}
