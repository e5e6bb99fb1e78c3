/*
 * Defines what a sheet with its lines and signatures looks like, and builds a set of sample sheets
 * for shop 1. The handwritten ones are completed with defaults and ids first, because the receipts
 * are derived from them and the orders placed ahead are numbered after both. The two HEAD lists
 * feed the Sheet type as well as readSheet, so a name added there becomes a stored and submitted
 * field at once.
 */
import type { SetMenu } from '../../../src/features/stockSheet/types'
import { dayOf, nextId, now } from '../../core'
import { plans } from '../bookings/samples'
import { eventReceipts } from '../erp/samples'
import { orderedAhead } from '../restaurants/orderedAhead'
import { stockItems } from './catalogue'

export interface StoredLine {
  /** unique among the lines of all sheets; negative if the item was typed by hand */
  id: number
  /**
   * 0 for an item typed by hand. Stock movements then use after_product_id.
   */
  product_id: number
  /**
   * The catalogue item created from this line, set by fileLine; 0 until then.
   */
  after_product_id: number
  name: string
  /**
   * May be a fraction; storeroom sums round to four decimals.
   */
  num: number
  unit: string
  picture: string
  stock?: number
  barcode?: string
  price?: string
  price_origin?: string
  type?: number
  width?: string
  length?: string
  money?: string
  remark?: string
  data?: SetMenu | []
}

/** The text fields of a sheet. */
export const HEAD_TEXTS = [
  'create_date',
  'use_time',
  'date',
  'remark',
  'name',
  'names',
  'location',
  'location_name',
  'target_name',
  'target_cate_name',
  'receiver_unit',
  'receiver',
  'mobile',
  'pay_type',
  'pay_type_name',
] as const
/**
 * The numeric fields of a sheet. readSheet stores 0 or blank as undefined.
 */
export const HEAD_IDS = [
  'plan_id',
  'target_id',
  'target_cate_id',
  'receiver_unit_id',
  'receiver_type',
] as const

export type Step = 'sign' | 'manage' | 'receive' | 'return' | 'returnManage' | 'void'
/**
 * `at` is in seconds.
 */
export interface Signature {
  name: string
  at: number
}

export interface Sheet
  extends Partial<Record<(typeof HEAD_TEXTS)[number], string>>,
    Partial<Record<(typeof HEAD_IDS)[number], number>> {
  id: number
  merchant_id: number
  /** the member who created it */
  member_id: number
  made: Signature
  /** -1 an expense, 1 income, 0 neither */
  mode: -1 | 0 | 1
  type: number
  money: string
  list: StoredLine[]
  /**
   * A step counts as signed once its key is present. Editing the sheet empties this.
   */
  steps: Partial<Record<Step, Signature>>
  /** how many times it has been edited */
  revision?: number
}

export function stockSheets(): Sheet[] {
  const items = stockItems()
  // Without an upcoming booking this is undefined, and spreading `ofEvent` below then adds
  // nothing.
  const event = plans().find(({ merchant_id, date_time }) => merchant_id === 1 && date_time > now())
  const ofEvent = event && {
    plan_id: event.root_id,
    name: `${event.member_name} ${event.member2_name}`.trim(),
    location: event.location,
    date: dayOf(event.date_time),
  }
  const by = (name: string, hoursAgo: number) => ({ name, at: now() - hoursAgo * 3600 })

  let lineId = 0
  // The counter rises for typed items too, so the ids differ even without their sign: the fourth
  // call gives 4 or -4. `fields` comes last and overrides the defaults.
  function line(name: string, num: number, fields: Partial<StoredLine> = {}): StoredLine {
    const item = items.find((each) => each.name === name)
    lineId += 1
    return {
      id: item ? lineId : -lineId,
      product_id: item?.id ?? 0,
      after_product_id: 0,
      name,
      num,
      unit: item?.unit ?? '个',
      picture: item?.covers[0] ?? '',
      ...fields,
    }
  }

  // The calls of line() number the lines in the order written here. The line with type 1 is
  // charged by area: 15 × 6 × 3 = 270.00, which with 120.00 makes the sheet's 390.00.
  const sheets: (Partial<Sheet> & Pick<Sheet, 'type' | 'made'>)[] = [
    {
      type: 1,
      made: by('吴婷', 200),
      money: '2710.00',
      remark: '旺季前补货',
      list: [line('香槟色桌布', 20), line('香槟玫瑰', 30)],
      steps: { sign: by('周志强', 198), manage: by('吴婷', 170) },
    },
    {
      type: 2,
      made: by('吴婷', 120),
      remark: '客户改为室内，重新开单',
      list: [line('仿真花拱门', 1)],
      steps: { void: by('吴婷', 118) },
    },
    {
      ...ofEvent,
      type: 20,
      mode: 1,
      made: by('吴婷', 96),
      money: '5000.00',
      pay_type_name: '微信',
      remark: '定金',
      steps: { sign: by('周志强', 95), manage: by('周志强', 95) },
    },
    {
      ...ofEvent,
      type: 12,
      made: by('吴婷', 72),
      list: [
        line('婚礼主持', 1, { price: '2800', money: '2800.00' }),
        line('迎宾礼仪', 4, { price: '260', money: '1040.00', remark: '16:30 到岗' }),
      ],
    },
    {
      ...ofEvent,
      type: 11,
      mode: -1,
      made: by('吴婷', 48),
      money: '390.00',
      receiver_unit_id: 2,
      receiver_type: 1,
      receiver_unit: '金彩广告制作',
      receiver: '马建军',
      list: [
        line('背景喷绘', 1, { price: '15', type: 1, width: '6', length: '3', money: '270.00' }),
        line('迎宾水牌', 1, { price: '120', money: '120.00' }),
      ],
    },
    {
      type: 3,
      made: by('吴婷', 26),
      money: '360.00',
      remark: '签到台用',
      list: [line('亚克力席位牌', 30, { stock: 0 })],
    },
    {
      ...ofEvent,
      type: 2,
      made: by('吴婷', 5),
      use_time: ofEvent && `${ofEvent.date} 14:00`,
      remark: '午后进场布置',
      list: [line('金色竹节椅', 200), line('路引花柱', 12), line('LED帕灯', 16)],
      steps: { sign: by('周志强', 3) },
    },
  ]
  // The sheet is spread last, so its own values win over these defaults.
  const own = sheets.map(
    (sheet, at): Sheet => ({
      id: at + 1,
      merchant_id: 1,
      member_id: 4,
      mode: 0,
      money: '',
      create_date: dayOf(sheet.made.at),
      list: [],
      steps: {},
      ...sheet,
    }),
  )
  const all = [...eventReceipts(own), ...own]
  return [...orderedAhead(nextId(all)), ...all]
}
