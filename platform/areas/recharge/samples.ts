/*
 * Supplies four sample offers, whose bonus grows with the price.
 */
import type { RechargeOffer } from '../../amounts'

export const rechargeOffers = (): RechargeOffer[] => [
  { price: 100, give_price: 0 },
  { price: 500, give_price: 20 },
  { price: 1000, give_price: 60 },
  { price: 5000, give_price: 400 },
]
