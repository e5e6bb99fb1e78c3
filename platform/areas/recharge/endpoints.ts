/*
 * Answers with the recharge offers in the order of their table, with both amounts written as text
 * by yuanText.
 */
import * as member from '../../../src/api/member'
import { yuanText } from '../../amounts'
import type { Module } from '../../core'

export const rechargeModule: Module = ({ db, get }) => {
  get(member.rechargeConfigIndex, () =>
    db.rechargeOffers.map((offer) => ({
      price: yuanText(offer.price),
      give_price: yuanText(offer.give_price),
    })),
  )
}
