import { toCents } from '../../amounts'
import { add, findOrRefuse } from '../../core'
import type { Db } from '../../db'
import { presetPrice } from '../checkout/baskets'
import { tellBuyer } from '../orders/rules'
import type { Order } from '../orders/samples'
import type { Preset } from '../presets/samples'
import type { Product } from '../products/samples'
import { revise } from './rules'
import { amountsOf, fromTemplate, type OrderContract, type Template } from './samples'

/** The active template for a product's contracts, from its shop or from the platform. */
export const templateOf = (db: Db, { contract_id, merchant_id }: Product) =>
  db.contractTemplates.find(
    (each) => each.id === contract_id && each.status && [0, merchant_id].includes(each.merchant_id),
  )

function draft(db: Db, template: Template, merchant_id: number): OrderContract {
  const name_b = template.name_b || findOrRefuse(db.merchants, merchant_id).title
  return { ...fromTemplate(template), name_b, merchant_id, order_id: 0 }
}

/** Updates the amounts. If they differ, nobody has signed them, so both signatures are cleared. */
function setAmounts(contract: OrderContract, amounts: ReturnType<typeof amountsOf>) {
  const isSigned = (name: 'money' | 'pre_money') =>
    toCents(contract[name]) === toCents(amounts[name])
  if (isSigned('money') && isSigned('pre_money')) return
  const unsigned = { sign_a: '', sign_a_i: '', sign_a_date: '', sign_b: '', sign_b_date: '' }
  revise(contract, { ...amounts, ...unsigned, ...(contract.sign_a && { status_a: 1 }) })
}

/**
 * Creates a preset order's contract, which staff may fill in and sign before there is a customer,
 * or updates its amounts.
 */
export function agreePreset(db: Db, preset: Preset) {
  const price = presetPrice({ money: toCents(preset.price) * preset.num, rest: 0 }, preset)
  const amounts = amountsOf(price.money, price.rest)
  if (preset.contract_id) return setAmounts(findOrRefuse(db.contracts, preset.contract_id), amounts)
  const template = templateOf(db, findOrRefuse(db.products, preset.product_id))
  if (!template) return
  const terms = { ...amounts, date: preset.date, ampms: preset.ampm }
  preset.contract_id = add(db.contracts, {
    ...draft(db, template, preset.merchant_id),
    ...terms,
  }).id
}

/** Creates the contract that a new order needs. */
export function draftFor(db: Db, order: Order) {
  if (!order.contract_count) return
  const amounts = amountsOf(order.pay, order.rest)
  const preset = db.presets.find(({ id }) => id === order.preset_id)
  const covered = order.lines.flatMap((line) => {
    const template = templateOf(db, findOrRefuse(db.products, line.product_id))
    return !line.gift_flag && (preset || template) ? [{ line, template }] : []
  })
  const [{ line, template }] = covered
  const agreed = preset
    ? structuredClone(findOrRefuse(db.contracts, preset.contract_id))
    : {
        ...draft(db, template as Template, order.merchant_id),
        ...amounts,
        date: line.planDate,
        ampms: line.planTime,
      }
  const buyer = findOrRefuse(db.members, order.member_id)
  const contract = add(db.contracts, {
    ...agreed,
    order_id: order.id,
    order_sn: order.order_sn,
    location_name: agreed.location_name || line.location,
    name_a: agreed.name_a || buyer.realname,
    name_a_phone: agreed.name_a_phone || buyer.mobile,
  })
  // The order may include freight or tax that were not part of the preset order's amounts.
  setAmounts(contract, amounts)
  for (const each of covered) each.line.contract_id = contract.id
}

/** An order can be paid only while the buyer's signature is valid. */
export function awaitSignature(db: Db, order: Order, contract: OrderContract) {
  const wasSigned = !order.contract_count
  order.contract_count = contract.sign_a ? 0 : 1
  if (wasSigned && !contract.sign_a) tellBuyer(db, order, '合同内容已更新', '请重新阅读并签字。')
}

export function followPrice(db: Db, order: Order) {
  const contract = db.contracts.find(({ order_id }) => order_id === order.id)
  if (!contract) return
  setAmounts(contract, amountsOf(order.pay, order.rest))
  awaitSignature(db, order, contract)
}
