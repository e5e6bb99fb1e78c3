import * as shop from '../../../src/api/shop'
import { type Contract, type Party, partyFields } from '../../../src/features/contract/contract'
import { toCents } from '../../amounts'
import { type Call, type Module, refuse, text, today } from '../../core'
import { typedCents } from '../../fields'
import { setTotal } from '../orders/repricing'
import { worksFor } from '../staff/rules'
import { awaitSignature } from './drafting'
import { contractRecord, revise, sentSignatures, sentSwitches, sentTexts } from './rules'
import type { OrderContract } from './samples'

const SERVICE = [
  'date',
  'ampms',
  'money',
  'money_text',
  'location_name',
  'floor',
  'table',
  'remark',
] as const

const shopChanges = (body: Call['body']): Partial<Contract> => ({
  ...sentTexts(body, [...SERVICE, ...partyFields('b')]),
  ...sentSwitches(body),
})

/** Reads the form for party A's fields. It sends no date, so a new signature gets today's. */
function formChanges(contract: OrderContract, body: Call['body']): Partial<Contract> {
  const sign_a = text(body.sign_a)
  const sign_a_date = sign_a === contract.sign_a ? contract.sign_a_date : sign_a && today()
  const typed = Array.isArray(body.data?.sign) ? body.data.sign : []
  const sign = contract.data?.sign?.map((entry, at) =>
    entry.user === 'a' && entry.isinput ? { ...entry, value: text(typed[at]?.value) } : entry,
  )
  const sign_a_i = text(body.sign_a_i ?? contract.sign_a_i)
  return { sign_a, sign_a_date, sign_a_i, data: { ...contract.data, sign } }
}

/** The contracts of orders. Each party can edit only its own part. */
export const orderContractsModule: Module = ({ db, get, post }) => {
  const orderOf = ({ order_id }: OrderContract) => db.orders.find(({ id }) => id === order_id)

  /** Finds a contract and which of its parties the member belongs to. Refuses if it is neither. */
  function open(call: Call, fits: (contract: OrderContract) => unknown) {
    const me = call.me()
    const contract = db.contracts.find(fits) ?? refuse('合同不存在', 404)
    const parties: Party[] = []
    if (orderOf(contract)?.member_id === me.id) parties.push('a')
    if (worksFor(db, me, contract.merchant_id, 'orders.orderContract')) parties.push('b')
    return parties.length ? { contract, parties } : refuse('合同不存在', 404)
  }

  /**
   * A total entered by the shop also becomes the order's price, so that the signed amount is paid.
   */
  function agreeTotal(call: Call, contract: OrderContract) {
    const total = typedCents(call.body.money, '请填写正确的服务总款')
    if (total === toCents(contract.money)) return
    const order = orderOf(contract) ?? refuse('总款随预设订单的价格，请在预设订单中修改')
    call.worksFor(order.merchant_id, 'orders.orderUpdatePrice')
    setTotal(db, order, total)
  }

  const ofOrder = (id: unknown) => (each: OrderContract) =>
    each.order_id && String(each.order_id) === text(id)
  const withId = (id: unknown) => (each: OrderContract) => String(each.id) === text(id)

  get(shop.contractCustomer, (call) => {
    const { id, mode, code } = call.query
    const preset =
      mode === 'presetting' &&
      db.presets.find((each) => each.code === code && String(each.contract_id) === id)
    if (preset === undefined) refuse('合同不存在', 404)
    // Once a preset order is used, its contract belongs to the new order.
    const { contract } = open(
      call,
      preset && !preset.order_id ? withId(id) : ofOrder(preset ? preset.order_id : id),
    )
    return contractRecord(contract)
  })

  post(shop.contractCheck, (call) => {
    const { contract } = open(call, withId(call.query.id))
    return { isChange: text(call.body.utime) === String(contract.updated_at) ? 0 : 1 }
  })

  post(shop.contractCustomer, (call) => {
    const { body } = call
    // The form for party A's fields sends the order's id, not the contract's.
    const isForm = body.type === 'update'
    const { contract, parties } = open(call, isForm ? ofOrder(body.id) : withId(body.id))
    const order = orderOf(contract)
    if (order?.order_status === -4) refuse('订单已关闭，合同不能修改')
    if (isForm && !parties.includes('a')) refuse('只有甲方可以填写', 403)
    const asShop = !isForm && parties.includes('b')
    if (!asShop && !contract.status_a) refuse('合同已锁定，请联系商家', 403)

    const { sign_a, sign_a_date, sign_b, sign_b_date } = contract
    if (asShop) agreeTotal(call, contract)
    if (isForm) revise(contract, formChanges(contract, body))
    else
      revise(contract, {
        // `agreeTotal` may have cleared the signatures, but here only the request decides which are
        // cleared.
        ...{ sign_a, sign_a_date, sign_b, sign_b_date },
        ...sentTexts(body, partyFields('a')),
        ...sentSignatures(body, parties),
        ...(asShop && shopChanges(body)),
      })
    if (order) awaitSignature(db, order, contract)
  })
}
