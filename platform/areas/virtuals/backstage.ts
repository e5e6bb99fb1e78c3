/*
 * Lists the stored codes with their orders and times of use, with a fixed text for codes not yet
 * used.
 */
import type { View } from '../../area'
import { clock } from '../../core'

export const views: View[] = [
  {
    title: '全部核销码',
    heads: ['订单编号', '核销码', '使用时间'],
    rows: (db) =>
      db.virtualCodes.map((each) => [
        each.order_id,
        each.code,
        each.uses.map(clock).join('、') || '未使用',
      ]),
  },
]
