/*
 * Issues the codes of a paid order and works out their present state. A row stores only its limit
 * and uses; stateOf derives the rest from the order and line that sourceOf finds, so a refund
 * voids a code without touching its row.
 */
import { randomInt } from 'node:crypto'
import type { WriteOffCode } from '../../../src/features/virtual/code'
import { money } from '../../amounts'
import { add, findOrRefuse, now } from '../../core'
import type { Db } from '../../db'
import { notify } from '../members/rules'
import type { Order } from '../orders/samples'
import { codeFields, linesWithCode, type VirtualCode } from './samples'

/**
 * The upper bound is exclusive, so a code has twelve digits and no leading zero. A clash is drawn
 * again, because staff find a code by its digits alone.
 */
function newCode(db: Db): string {
  const code = String(randomInt(1e11, 1e12))
  return db.virtualCodes.some((each) => each.code === code) ? newCode(db) : code
}

/**
 * Creates one code per line, with the number of pieces in its limit. An order that is not paid in
 * full yields no lines and so no codes. Call it once per order, since each call adds new rows.
 */
export function issueCodes(db: Db, order: Order) {
  for (const line of linesWithCode(order)) {
    const { id } = add(db.virtualCodes, {
      ...codeFields(order, line),
      code: newCode(db),
      uses: [],
      created_at: now(),
    })
    notify(db, order.member_id, {
      title: '核销码已发放',
      content: `“${line.product_name}”的核销码已发放，使用时请向商家出示。`,
      target_type: 'order_virtual',
      target_id: id,
    })
  }
}

function sourceOf(db: Db, code: VirtualCode) {
  const order = findOrRefuse(db.orders, code.order_id)
  return { order, line: findOrRefuse(order.lines, code.line_id) }
}

/** 0 usable, 1 used up, -1 void after a refund */
export function stateOf(db: Db, code: VirtualCode) {
  // Checked first, so a used-up code stays 1 even after a refund. With a limit of 3, two uses
  // still leave it usable and the third ends it.
  if (code.uses.length >= code.limit) return 1
  const { order, line } = sourceOf(db, code)
  return line.refund_status === 5 || order.order_status === -4 ? -1 : 0
}

export function codeRecord(db: Db, code: VirtualCode): WriteOffCode {
  const { order, line } = sourceOf(db, code)
  const { product_name, product_picture, sku_name } = line
  // Uses are appended, so the last one is the latest redemption.
  const { uses } = code
  return {
    id: code.id,
    code: code.code,
    state: String(stateOf(db, code)),
    confine_use_number: String(code.limit),
    use_number: uses.length,
    created_at: code.created_at,
    verification: uses.length ? { created_at: uses[uses.length - 1] } : null,
    product_name,
    orderProduct: { product_name, product_picture, sku_name, price: money(line.price) },
    order: { receiver_mobile: order.receiver?.mobile ?? '' },
    group: 'shop',
    group_text: '商城',
    product_group: 'virtual',
    remark: code.access ? JSON.stringify(code.access) : '',
    redirect: `/pages/product/product?id=${line.product_id}`,
  }
}
