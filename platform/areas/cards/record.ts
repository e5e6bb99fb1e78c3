/*
 * Builds the data that the app shows about cards: the member centre and the offer of one card with
 * its price rules, add-ons and agreement. Stored prices are in yuan and go out as text, while
 * calculations are done in cents. Guests get the general data, and a viewer's own level, savings
 * and locked benefits are added on top.
 */
import type { CardCentre, CardOffer, PayRule } from '../../../src/features/card/types'
import { money, toCents, yuanText } from '../../amounts'
import type { AtLeast } from '../../core'
import type { Db } from '../../db'
import { memberAccount } from '../accounts/record'
import type { Member } from '../members/samples'
import { trialCoupon } from '../persons/record'
import { findProducts, productRow } from '../products/record'
import { levelOf } from './growth'
import { cardEnd } from './rules'
import { type CardRule, equities, levels, type MemberCard, terms } from './samples'

/**
 * The duration shown for a rule's `validity`. A code that is missing here leaves the rule without
 * a remark.
 */
const spans: Record<string, string> = {
  week: '7天',
  month: '1个月',
  quarter: '3个月',
  half: '6个月',
  year: '12个月',
  forever: '永久',
}

function ruleRecord(db: Db, card: MemberCard, rule: CardRule, viewer: Member | null): PayRule {
  // `days` is held back from the client, and `price` is replaced by its text form. The price per
  // day is rounded to whole cents: 238 yuan for 366 days is 23800 / 366, or 65 cents. A free rule
  // shows a label instead of a daily price. For card type 2, the coupon goes with rules longer
  // than 365 days, such as the 366-day year.
  const { days, price, ...open } = rule
  const { agreeCode, back, verify } = card
  return {
    ...open,
    agreeCode,
    back,
    verify,
    price: yuanText(price),
    remark: spans[rule.validity],
    ...(price
      ? { every: `${money(Math.round(toCents(price) / days))}元/天` }
      : { priceDisplay: 0, display: '免费' }),
    ...(!price && { footer: '仅限首次开通' }),
    ...(card.type === 2 && days > 365 && { coupon: trialCoupon(db, viewer) }),
    ...(card.type === 4 && {
      after: '想先认识红娘？',
      afterUrlText: '去看看',
      afterUrl: '/pages/dating/index',
    }),
  }
}

/** How much a card holder has saved, compared with the list prices of all paid orders. */
const savedBy = (db: Db, member: Member) =>
  db.orders
    .filter((order) => order.member_id === member.id && order.order_status > 0)
    .flatMap((order) => order.lines)
    .reduce((sum, line) => sum + Math.max(0, line.original - line.price * line.num), 0)

function holderRecord(db: Db, member: Member) {
  // A member without a card has no level and counts as level 1, which locks all four benefits. At
  // level 2, the two that start at levels 3 and 4 remain locked.
  const current_level = levelOf(db, member)?.level ?? 1
  const { user_growth, accumulate_growth } = memberAccount(db, member.id)
  return {
    member: { current_level, level_expiration_time: cardEnd(db, member, 1) },
    memberAccount: { user_growth, accumulate_growth, economize_money: money(savedBy(db, member)) },
    lockIds: equities.filter(({ level }) => level > current_level).map(({ id }) => id),
  }
}

/** The member centre's data about the shop's card. */
export function centreRecord(db: Db, viewer: Member | null) {
  const discounted = findProducts(db, { is_open_member_discount: '1' }).slice(0, 6)
  return {
    level: levels,
    product: discounted.map((product) => productRow(db, product)),
    ...(viewer && holderRecord(db, viewer)),
  } satisfies AtLeast<CardCentre>
}

/** A card that is for sale. */
export function offerRecord(db: Db, card: MemberCard, viewer: Member | null) {
  // Optional parts follow the card's own fields: the agreement popup needs `agreeCode`, and the
  // identity step needs `verify`. A card without `agreeCode`, such as type 4, falls back to the
  // general member agreement and its title. The benefits belong to the shop's card, so other types
  // get an empty list.
  const { id, type, content, additions, agreeCode, verify } = card
  return {
    card: {
      id,
      type,
      content,
      pay_rule: card.rules.map((rule) => ruleRecord(db, card, rule, viewer)),
      pay_addition: {
        status: additions.length ? 1 : 0,
        title: '增值服务',
        rule: Object.fromEntries(additions.map((each) => [each.code, { ...each, status: 1 }])),
        ...(agreeCode && { popupAgree: 1, popupAgreeTime: 5 }),
        ...(verify && { verify: 1, verifyTitle: '身份认证', verifyCode: verify }),
      },
    },
    options: {
      card: { title: `开通${card.name}` },
      agreement: {
        code: agreeCode ?? 'protocol_member_card',
        title: terms.get(agreeCode ?? '')?.title ?? '会员服务协议',
        url: '/pages/user/account/protocol?type=protocol_member_card',
        start: '我已阅读并同意',
      },
    },
    levelEquity: type === 1 ? equities : [],
  } satisfies AtLeast<CardOffer>
}
