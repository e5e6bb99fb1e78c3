import { DAY, now } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import type { CardType } from './samples'

export const heldCard = (db: Db, member: Member, type: CardType) =>
  db.heldCards.find((each) => each.member_id === member.id && each.type === type)

/** When a member's card of this type ends or ended, or 0 if the member never had one. */
export const cardEnd = (db: Db, member: Member, type: CardType) =>
  (type === 1 ? member.member_card : heldCard(db, member, type))?.end_time ?? 0

/** Buying a card again extends it from its current end. */
export const endAfter = (db: Db, member: Member, type: CardType, days: number) =>
  Math.max(now(), cardEnd(db, member, type)) + days * DAY
