/*
 * Answers requests for a member's log, a shop's account and a shop's money log. The holder comes
 * from call.me() or call.myShop(), not from the query, which only selects among that holder's
 * rows.
 */
import * as member from '../../../src/api/member'
import * as centre from '../../../src/api/merchantCentre'
import type { Module } from '../../core'
import { ofMember, ofShop } from './holders'
import { logOf } from './log'
import { movementRows, shopAccount } from './record'
import type { CreditKind } from './samples'

const kinds: Record<string, CreditKind> = { 1: 'money', 2: 'growth' }

const frozen_text = {
  title: '冻结金额',
  text: '已付款、尚未完成的订单',
  explain:
    '<h3>货款何时到账？</h3><p>顾客付款后，货款由平台保管。顾客确认收货满7天、订单完成后，货款转入当前资产，即可申请提现。</p>',
}

export const accountsModule: Module = ({ db, get }) => {
  get(member.creditsLogList, (call) => {
    // A credit_type of 1 reads money and 2 reads growth; 3, or none at all, falls back to
    // integral.
    const log = logOf(db, ofMember(call.me().id), kinds[call.query.credit_type] ?? 'integral')
    return call.page(movementRows(log, call.query.num_type))
  })

  get(centre.merchantAccount, (call) => ({
    account: shopAccount(db, call.myShop().id),
    frozen_text,
  }))

  get(centre.creditsLogList, (call) => {
    const log = logOf(db, ofShop(call.myShop().id), 'money')
    return { models: call.page(movementRows(log, call.query.num_type)) }
  })
}
