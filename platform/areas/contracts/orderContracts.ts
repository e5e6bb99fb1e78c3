import * as shop from '../../../src/api/shop'
import { type Contract, type Party, partyFields } from '../../../src/features/contract/contract'
import { toCents } from '../../amounts'
import { type Call, type Module, now, refuse, text } from '../../core'
import { typedCents } from '../../fields'
import { setTotal } from '../orders/repricing'
import { worksFor } from '../staff/rules'
import { awaitSignature } from './drafting'
import { checkVersion, contractRecord, revise, SIGNATURES, sentSwitches, sentTexts } from './rules'
import type { OrderContract } from './samples'

/** Seconds that a buyer reads before signing. */
const READING_TIME = 10
const SERVICE = ['date', 'ampms', 'location_name', 'floor', 'table', 'remark'] as const

function shopChanges(body: Call['body']): Partial<Contract> {
  return {
    ...sentTexts(body, [...SERVICE, ...partyFields('a'), ...partyFields('b'), ...SIGNATURES.b]),
    ...sentSwitches(body),
  }
}

function buyerChanges(contract: OrderContract, body: Call['body']): Partial<Contract> {
  if (!contract.status_a) refuse('合同已锁定，请联系商家', 403)
  const isSigning = SIGNATURES.a.some((name) => body[name] && body[name] !== contract[name])
  if (isSigning && (!contract.read_at || now() < contract.read_at + READING_TIME))
    refuse('阅读时间还没到不能提交')
  const typed = Array.isArray(body.data?.sign) ? body.data.sign : []
  const sign = contract.data?.sign?.map((entry, at) =>
    entry.user === 'a' && entry.isinput && typed[at]
      ? { ...entry, value: text(typed[at].value) }
      : entry,
  )
  return {
    ...sentTexts(body, [...partyFields('a'), ...SIGNATURES.a]),
    data: { ...contract.data, sign },
  }
}

const newIn = (contract: Contract, sent: Partial<Contract>): Partial<Contract> =>
  Object.fromEntries(
    Object.entries(sent).filter(([name, value]) => value !== contract[name as keyof Contract]),
  )

/** The contract of an order, of which each side writes only its own part. */
export const orderContractsModule: Module = ({ db, get, post }) => {
  const orderOf = ({ order_id }: OrderContract) => db.orders.find(({ id }) => id === order_id)

  /** The contract that `fits`, with the parties that the member is in it; it has none for strangers. */
  function open(call: Call, fits: (contract: OrderContract) => unknown) {
    const me = call.me()
    const contract = db.contracts.find(fits) ?? refuse('合同不存在', 404)
    const parties: Party[] = []
    if (orderOf(contract)?.member_id === me.id) parties.push('a')
    if (worksFor(db, me, contract.merchant_id, 'orders.orderContract')) parties.push('b')
    return parties.length ? { contract, parties } : refuse('合同不存在', 404)
  }

  /** A total that the shop has typed becomes the order's price: what is signed is what is paid. */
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
    // Once a preset is used, its contract lives on in the order.
    const { contract, parties } = open(
      call,
      preset && !preset.order_id ? withId(id) : ofOrder(preset ? preset.order_id : id),
    )
    if (parties.includes('a')) contract.read_at ||= now()
    return contractRecord(contract)
  })

  post(shop.contractCheck, (call) => {
    const { contract } = open(call, withId(call.query.id))
    return { isChange: text(call.body.utime) === String(contract.updated_at) ? 0 : 1 }
  })

  post(shop.contractCustomer, (call) => {
    const { body } = call
    // The form of party A's lines names the order.
    const isForm = body.type === 'update'
    const { contract, parties } = open(call, isForm ? ofOrder(body.id) : withId(body.id))
    const order = orderOf(contract)
    if (order?.order_status === -4) refuse('订单已关闭，合同不能修改')
    if (isForm && !parties.includes('a')) refuse('只有甲方可以填写', 403)
    checkVersion(contract, body)

    const asShop = !isForm && parties.includes('b')
    const asBuyer = parties.includes('a') && (!asShop || contract.status_a)
    const changes = newIn(contract, {
      ...(asBuyer && buyerChanges(contract, body)),
      ...(asShop && shopChanges(body)),
    })
    // The contract follows a new price at once: what came back untouched must not undo that.
    if (asShop) agreeTotal(call, contract)
    revise(contract, changes, parties)
    if (order) awaitSignature(db, order, contract)
  })
}
