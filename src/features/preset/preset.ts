import { fromCents, type Id, int, type Num, toCents } from '@/utils'

/** The terms that staff agree with a customer. */
export interface PresetTerms {
  date: string
  ampm: string
  /** the product's ordinary price for one piece, and for all pieces */
  price: Num
  num: number
  total_price: Num
  /** the amount that the customer pays, and its difference from `total_price` */
  real_money: string
  money?: Num
  /** the purpose of the payment, such as a deposit */
  money_remark: string
  remark: string
}

/** An order that staff have prepared for a customer. */
export interface Preset extends PresetTerms {
  id: number
  name: string
  cover: string
  product_id: Id
  contract_id: Id
  /** 1: the customer must sign a contract before paying */
  need_contract: Num
  company_id?: Id
  merchant_id?: Id
  salesman_id?: Id
  created_at: Num
  /** the item that the checkout page starts with */
  params?: unknown
}

/** Computes what follows from the number and the agreed price. */
export function calcingMoney(terms: PresetTerms) {
  const total = terms.num * toCents(terms.price)
  const paid = Number.parseFloat(terms.real_money)
  terms.total_price = fromCents(total)
  terms.money = Number.isNaN(paid) ? undefined : (toCents(paid) - total) / 100
}

export function calcNum(terms: PresetTerms, typed: string) {
  terms.num = Math.max(1, int(typed))
  calcingMoney(terms)
}

export function calcMoney(terms: PresetTerms, typed: string) {
  terms.real_money = typed
  calcingMoney(terms)
}

export const hasContract = (preset: Preset) => int(preset.contract_id) > 0
