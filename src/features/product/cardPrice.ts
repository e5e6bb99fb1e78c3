import { fromCents, int, type Num, toCents } from '@/utils/values'
import type { ProductRow } from './types'

export interface CardPrice {
  amount: string
  /** text before the amount, such as "券后" */
  label?: string
  /** text after the amount, if other SKUs cost more */
  more?: string
  /** a higher price that is crossed out */
  struck?: string
  /**
   * the price for others; `amount` is then the price for card holders and shown with their badge
   */
  forOthers?: string
}

/** Which price a card shows. By default it is the best one with a membership card or a coupon. */
export interface PriceTerms {
  /** shows the product's ordinary price to everybody */
  isPlain?: boolean
  /** the price in the campaign that the card belongs to */
  campaign?: Num
  deposit?: Num
}

type Priced = Partial<Omit<ProductRow, 'id'>>

/** The price for any product card, or undefined if the merchant only gives quotes. */
export function cardPrice(row: Priced, terms: PriceTerms = {}): CardPrice | undefined {
  if (int(row.is_close_price)) return undefined
  // A deposit is a part of the price, not a reduction of it.
  const deposit = toCents(terms.deposit)
  if (deposit > 0) return { amount: fromCents(deposit), label: '定金' }
  if (row.price === undefined) return undefined

  const price = toCents(row.price)
  const withFormer = (cents: number, former: number) => ({
    amount: fromCents(cents),
    struck: former > cents ? fromCents(former) : undefined,
  })
  // A campaign can also give the product away, so only a missing price is none.
  if ((terms.campaign ?? '') !== '') return withFormer(toCents(terms.campaign), price)

  const plain = withFormer(price, toCents(row.market_price))
  if (terms.isPlain) return plain

  const more = row.more_price_text
  const member = toCents(row.member_discount_price)
  if (member > 0 && member < price)
    return { amount: fromCents(member), forOthers: plain.amount, more }
  const after = toCents(row.coupon_after_money)
  return after > 0
    ? { ...plain, amount: fromCents(after), label: row.coupon_after_label, more }
    : { ...plain, more }
}
