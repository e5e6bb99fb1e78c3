/*
 * Creates, lists, shows and changes presets for the shops that the caller works for. Creation and
 * update share `fill` for the editable fields, then pass the stored record to `agreePreset` and
 * reply through `answer`. Product data is copied into the preset at creation, so a later update
 * leaves the name and price as they were. A non-zero `order_id` marks a preset as used and blocks
 * changes.
 */
import * as shop from '../../../src/api/shop'
import type { Preset as PresetRecord } from '../../../src/features/preset/preset'
import { money, toCents, yuanText } from '../../amounts'
import {
  type AtLeast,
  add,
  type Call,
  findOrRefuse,
  type Module,
  now,
  refuse,
  text,
} from '../../core'
import { isPast } from '../checkout/baskets'
import { agreePreset } from '../contracts/drafting'
import { worksFor } from '../staff/rules'
import { type Preset, presetCode } from './samples'

/**
 * The keys are the values of the list's `state` parameter. An order outweighs the date: a used
 * preset stays in `used` after its day has passed.
 */
const states: Record<string, (preset: Preset) => boolean> = {
  unuse: (preset) => !preset.order_id && !isPast(preset),
  used: (preset) => preset.order_id > 0,
  pased: (preset) => !preset.order_id && isPast(preset),
}

/** Orders that staff prepare for a customer at an agreed price. */
export const presetsModule: Module = ({ db, get, post, put }) => {
  const mine = (call: Call) =>
    db.presets.filter((preset) => worksFor(db, call.me(), preset.merchant_id))

  const record = (preset: Preset) => {
    // The sums are done in whole cents. With a price of 500, 6 pieces and 2800 to pay, `money` is
    // 280000 - 300000 = -20000 cents, a reduction of 200 yuan; a surcharge is positive.
    const total = toCents(preset.price) * preset.num
    // The code is kept out of the record, so list rows do not carry it; `answer` returns it under
    // `options`.
    const { code, ...open } = preset
    return {
      ...open,
      company_id: preset.merchant_id,
      contract_id: preset.contract_id || '',
      total_price: money(total),
      real_money: yuanText(preset.real_money),
      money: money(toCents(preset.real_money) - total),
    } satisfies AtLeast<PresetRecord>
  }
  const answer = (preset: Preset) => ({
    model: record(preset),
    options: { code: preset.code, contract_code: preset.contract_id ? preset.code : '' },
  })

  /** Reads the fields that staff may set. The product and its price come from the catalogue. */
  const fill = (preset: Preset, body: Call['body']) => {
    const realMoney = Number(body.real_money)
    // Written as a negation so that NaN from unreadable input is refused too.
    if (!(realMoney > 0)) refuse('请填写实付款')
    // "2.9" gives 2, while "0", "-3" and unreadable text give 1.
    preset.num = Math.max(1, Number.parseInt(text(body.num), 10) || 1)
    preset.real_money = toCents(realMoney) / 100
    preset.money_remark = text(body.money_remark)
    // A missing field becomes NaN and therefore 1, so a contract is needed unless the request says
    // 0.
    preset.need_contract = Number(body.need_contract) === 0 ? 0 : 1
    preset.remark = text(body.remark)
    preset.params = body.params
  }

  post(shop.orderPresettingCreate, (call) => {
    const { body } = call
    const product = findOrRefuse(db.products, body.product_id, '商品不存在')
    const sku = findOrRefuse(product.sku, body.sku_id, '规格不存在')
    // The shop is taken from the product and not from the body, so this check must follow the
    // lookup and precede `add`.
    call.worksFor(product.merchant_id)
    const preset = {
      code: presetCode(),
      merchant_id: product.merchant_id,
      salesman_id: call.me().id,
      product_id: product.id,
      sku_id: sku.id,
      name: product.name,
      cover: product.picture,
      price: sku.price,
      is_plan: product.is_plan,
      date: product.is_plan ? text(body.date) : '',
      ampm: product.is_plan ? text(body.ampm) : '',
      book_id: product.plan_book_id,
      contract_id: 0,
      order_id: 0,
      created_at: now(),
    } as Preset
    fill(preset, body)
    // The literal above has no `id`, which the cast hides, so the following steps use the record
    // that `add` returns.
    const stored = add(db.presets, preset)
    agreePreset(db, stored)
    return answer(stored)
  })

  get(shop.orderPresettingList, (call) => {
    const fits = states[call.query.state]
    // A missing or unknown state applies no filter. The result is a new array, so reversing it
    // below does not reorder the table.
    const rows = mine(call).filter((preset) => !fits || fits(preset))
    return { list: call.page(rows.reverse()).map(record), options: {} }
  })
  get(shop.orderPresettingView, (call) => answer(findOrRefuse(mine(call), call.query.id)))
  put(shop.orderPresettingUpdate, (call) => {
    const preset = findOrRefuse(mine(call), call.query.id)
    // When the order closes, the area's `orderClosed` handler resets `order_id`, and the preset
    // can be changed again.
    if (preset.order_id) refuse('该预设订单已使用，不能修改')
    fill(preset, call.body)
    agreePreset(db, preset)
    return answer(preset)
  })
}
