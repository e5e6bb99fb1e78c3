/*
 * Reads and changes a member's balances directly in the platform's database, without the app;
 * money is kept there in cents, while points are returned undivided.
 */
import { toCents } from '../platform/amounts'
import { balanceOf, changeAccount } from '../platform/areas/members/rules'
import type { Member } from '../platform/areas/members/samples'
import { platform } from './setup'

/** In yuan, as the pages show it. */
export const moneyOf = (member: Member) => balanceOf(platform.db, member) / 100
export const pointsOf = (member: Member) => balanceOf(platform.db, member, 'integral')

export const topUp = (member: Member, yuan: number) =>
  changeAccount(platform.db, member, 'money', toCents(yuan), '余额充值')
