import { randomBytes } from 'node:crypto'
import type { MemberRecord } from '../../../src/features/member/member'
import { type AtLeast, DAY, now } from '../../core'
import type { Db } from '../../db'
import { menuOf } from '../../menus'
import { memberAccount } from '../accounts/record'
import { levelOf } from '../cards/growth'
import { couponsOf } from '../coupons/rules'
import { orderCounts } from '../orders/record'
import { promoterRecord } from '../promoters/record'
import { applicationOf } from '../shopkeeping/rules'
import { postsOf } from '../staff/rules'
import type { Member } from './samples'

const sessionLife = 30 * DAY

/** Signs a member in and returns the response of every sign-in endpoint. */
export function signIn(db: Db, member: Member) {
  const access_token = randomBytes(24).toString('base64url')
  const expires_at = now() + sessionLife
  db.sessions.push({ token: access_token, member_id: member.id, expires_at, revoked: false })
  return { access_token, expires_at, member: memberRecord(db, member) }
}

/** The member as sent to the app, without secrets. Amounts of money are strings. */
export function memberRecord(db: Db, member: Member) {
  const { password: _, inviter_id, supplier, push, member_card, ...open } = member
  const level = levelOf(db, member)
  const shop = db.merchants.find((merchant) => merchant.id === member.merchant_id)
  const application = applicationOf(db, member)
  return {
    ...open,
    merchant_id: String(member.merchant_id),
    merchant: shop && { id: shop.id, title: shop.title, cover: shop.cover },
    store: shop
      ? { id: shop.id, state: shop.status, status: 1 }
      : application && { id: application.id, state: application.state, status: 1 },
    staff: postsOf(db, member).length,
    promoter: promoterRecord(db, member),
    // Without a card the field is left out: the app takes a card without `status` for a closed one.
    ...(member_card && { member_card }),
    ...(level && { memberLevel: { id: level.id, name: level.name } }),
    account: memberAccount(db, member.id),
    coupon_num: couponsOf(db, member, 1).length,
    cart_num: db.cartItems.filter((item) => item.member_id === member.id).length,
    order_synthesize_num: orderCounts(db, member.id),
    display_config: db.display,
    menuList: menuOf(db, 'member', member),
  } satisfies AtLeast<MemberRecord>
}
