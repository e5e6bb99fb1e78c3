import { fromCents, type Id, int, type Num, toCents } from '@/utils'

/** What staff agree with a customer. */
export interface PresetTerms {
  date: string
  ampm: string
  /** one piece, and all of them, at the product's own price */
  price: Num
  num: number
  total_price: Num
  /** what the customer pays, and how far that is from `total_price` */
  real_money: string
  money?: Num
  /** the kind of payment, such as a deposit */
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
  /** 1: the customer signs before paying */
  need_contract: Num
  company_id?: Id
  merchant_id?: Id
  salesman_id?: Id
  created_at: Num
  /** the checkout's hand-off */
  params?: unknown
}

function calcingMoney(terms: PresetTerms) {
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
