import * as member from '../../../src/api/member'
import type { Module } from '../../core'

export const rechargeModule: Module = ({ db, get }) => {
  get(member.rechargeConfigIndex, () =>
    db.rechargeOffers.map((offer) => ({
      price: offer.price.toFixed(2),
      give_price: offer.give_price.toFixed(2),
    })),
  )
}
