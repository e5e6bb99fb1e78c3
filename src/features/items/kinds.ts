import { erpProductList, productList } from '@/api/shop'
import { NO_PAYEE } from '@/features/stockSheet/rules'
import type { Choice, Display, SheetHead } from '@/features/stockSheet/types'
import { plainLine, voucherLine } from './lines'
import type { BasketLine, Item } from './types'

/** The differences between the item pickers. */
export interface PickerKind {
  /** stock items, services with entered prices, or expenses with calculated amounts */
  builds: 'request' | 'service' | 'voucher'
  display: Display
  rowsUrl: string
  /** the head of a new sheet */
  head: SheetHead
  lineOf: (item: Item) => BasketLine
  /** the type that each right allows; without it, the server's list is used */
  typesByRight?: Record<string, Choice>
  /** the right that is needed for saving, in addition to an available type */
  saveRight?: string
  /** the right and display for the links to the saved sheets and to the form for a new item */
  records: { right: string; display: Display }
  newItem: { right: string; text: string; mode?: Display }
  texts: { counted: string; noCates: string; noRows: string }
  /** shows the quantity in each sub-storeroom */
  showsStocks?: boolean
  /**
   * Each tap on "+" adds another line, so that an item can have several sizes and prices. Typing a
   * quantity never removes a line.
   */
  repeats?: boolean
}

export const NO_TARGET = {
  target_id: '',
  target_name: '',
  target_cate_id: '',
  target_cate_name: '',
}
/**
 * The fields that are cleared together with the lines. The date, the target and the payee are kept
 * for the next sheet.
 */
export const CLEARED = { use_time: '', type: '', names: '', money: '', remark: '' }
const BLANK = { ...CLEARED, create_date: '' }

export const STOCK_REQUEST: PickerKind = {
  builds: 'request',
  display: 'stock',
  rowsUrl: productList,
  head: { ...BLANK, ...NO_TARGET, mode: 0, mode_name: '非收支', date: '' },
  lineOf: plainLine,
  typesByRight: {
    stockImportApply: { name: '入库', value: 1 },
    stockTakeReturn: { name: '申领', value: 2 },
    stockBuy: { name: '申购', value: 3 },
  },
  records: { right: 'stockInOutList', display: 'stock' },
  newItem: { right: 'stockGoodsAdd', text: '物品' },
  texts: { counted: '物品', noCates: '暂无物品分类~', noRows: '暂无物品' },
  showsStocks: true,
}

export const PRICING: PickerKind = { ...STOCK_REQUEST, display: 'pricing', showsStocks: false }

export const SERVICES: PickerKind = {
  builds: 'service',
  display: 'service',
  rowsUrl: productList,
  head: { ...BLANK, mode: 0, mode_name: '服务项目', plan_id: '' },
  lineOf: plainLine,
  saveRight: 'erpOutOrder',
  records: { right: 'erpInOutList', display: 'stock' },
  newItem: { right: 'erpGoodsAdd', text: '服务', mode: 'service' },
  texts: { ...STOCK_REQUEST.texts, counted: '服务项目' },
}

export const EVENT_SERVICES: PickerKind = {
  ...SERVICES,
  head: { ...SERVICES.head, tamplate_from: 'local' },
}

export const COUNTED_VOUCHER: PickerKind = {
  builds: 'voucher',
  display: 'erp',
  rowsUrl: erpProductList,
  head: {
    ...BLANK,
    ...NO_PAYEE,
    receiver_type: 1,
    mode: -1,
    mode_name: '支出',
    date: '',
    plan_id: '',
  },
  lineOf: voucherLine,
  saveRight: 'erpOutOrder',
  records: { right: 'erpInOutList', display: 'erp' },
  newItem: { right: 'erpGoodsAdd', text: '服务', mode: 'erp' },
  texts: { counted: '项目', noCates: '暂无分类~', noRows: '暂无数据' },
}

export const VOUCHER: PickerKind = {
  ...COUNTED_VOUCHER,
  head: { ...COUNTED_VOUCHER.head, data_local: 'local' },
  repeats: true,
}
