import { balanceOf, changeAccount } from '../platform/areas/members/rules'
import type { Member } from '../platform/areas/members/samples'
import { platform } from './setup'

export const moneyOf = (member: Member) => balanceOf(platform.db, member)
export const pointsOf = (member: Member) => balanceOf(platform.db, member, 'integral')

export const topUp = (member: Member, yuan: number) =>
  changeAccount(platform.db, member, 'money', yuan, '余额充值')
