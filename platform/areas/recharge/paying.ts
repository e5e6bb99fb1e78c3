/*
 * Tops up a member's balance: bill checks the requested amount, and complete credits the sum paid
 * and then any bonus as a separate entry.
 */
import { rechargeBonus, toCents } from '../../amounts'
import { refuse } from '../../core'
import { changeAccount } from '../members/rules'
import type { PayGroup } from '../payments/rules'

const most = toCents(100000)

export const recharge: PayGroup<null> = {
  noBalance: '充值不能使用预存款支付',
  bill(db, _, data) {
    const amount = toCents(Number(data.money))
    if (db.settings.is_open_recharge !== '1') refuse('暂未开放充值')
    // The test is negated so that NaN, which fails both comparisons, is refused too.
    if (!(amount > 0 && amount <= most)) refuse('请输入正确的充值金额')
    return { title: '余额充值', amount, subject: null }
  },
  complete(db, _, { payer, outside }) {
    const bonus = rechargeBonus(db.rechargeOffers, outside)
    changeAccount(db, payer, 'money', outside, '余额充值')
    if (bonus) changeAccount(db, payer, 'money', bonus, '充值赠送')
  },
}
