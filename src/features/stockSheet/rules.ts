import type { Facts } from '@/components/fact-rows/fact'
import { filledFacts } from '@/components/fact-rows/fact'
import { formatExactly } from '@/utils'
import { formatDate } from '@/utils/filters'
import { can, type Rights } from '@/utils/rights'
import type { Route } from '@/utils/router'
import { type Id, int } from '@/utils/values'
import type { Payee, SheetLine, Signer, StockOrder } from './types'

export const KITCHEN_TYPE = 30

export const NO_PAYEE = {
  receiver_unit_id: '',
  receiver_unit: '',
  receiver: '',
  mobile: '',
  receiver_type: '',
} satisfies Payee

const MANAGER_LABELS: Record<number, string> = {
  1: '入库确认',
  2: '出库确认',
  3: '出库确认',
  10: '财务确认',
  11: '财务确认',
  20: '财务确认',
}

/** The time, place and customer of a sheet. Cards and pages have different labels for the place. */
export function headFacts(sheet: StockOrder, on: 'card' | 'page' | 'kitchen'): Facts {
  const { target_name, target_cate_name, location, location_name } = sheet
  const place = [location, location_name].filter(Boolean)
  return filledFacts({
    使用时间: sheet.use_time,
    服务日期: sheet.date,
    目标库房: target_name && target_name + (target_cate_name ? `[${target_cate_name}]` : ''),
    客户: sheet.name,
    ...(on === 'card'
      ? { 服务地点: location && place.join(' ') }
      : {
          地点: place.join('-'),
          桌号: on === 'kitchen' ? sheet.names : '',
          收款方式: sheet.pay_type_name,
        }),
    收款单位: sheet.receiver_unit,
    收款人: sheet.receiver,
  })
}

/** The author of the sheet and everybody who has signed a step, in the order of the steps. */
export function signatures(
  sheet: StockOrder,
  on: 'card' | 'page',
  labels: Partial<Record<Signer, string>> = {},
): Facts {
  const [colon, format] = on === 'page' ? [':', formatExactly] : ['', formatDate]
  const steps = [
    [labels.creater ?? '经办人:', sheet.creater, sheet.created_at],
    ['审批人:', sheet.signer, sheet.signed_at],
    [labels.manager ?? `${MANAGER_LABELS[int(sheet.type)] ?? ''}:`, sheet.manager, sheet.manage_at],
    ['领取人:', sheet.confirmer, sheet.confirmed_at],
    [`还回人${colon}`, sheet.returner, sheet.return_at],
    [`还回确认${colon}`, sheet.rmanager, sheet.rmanage_at],
    [labels.deleter ?? '作废人', sheet.deleter, sheet.delete_at],
  ] as const
  return steps.map(
    ([label, name, time], at) =>
      (!!name || !at) && { label, value: `${name ?? ''} ${format(time)}`.trim() },
  )
}

/** Whether the storeroom had less than the requested quantity. */
export const isShort = ({ stock, num }: SheetLine) => Number.parseFloat(String(stock)) < Number(num)

/**
 * A line's price and the dimensions by which it is multiplied, as parts between which the text can
 * wrap.
 */
export function priceParts({ price, width, length }: SheetLine): string[] {
  if (!Number(price)) return []
  const sizes = [width, length].map(Number).filter(Boolean)
  return [`${Number(price)}${Number(width) ? '元' : ''}`, ...sizes.map((size) => `×${size}`)]
}

/** The id of the line's catalogue item, or 0. */
export const itemOf = (line: SheetLine) => int(line.product_id) || int(line.after_product_id)

const VOUCHER_BUILDER = '/pages/staff/erp/inout/select'
const REQUEST_PICKER = '/pages/store/category/select'

export const sheetRoute = (
  sheet: Pick<StockOrder, 'id' | 'merchant_id'>,
  display?: string,
): Route => ({
  route: '/pages/staff/stock/odetail',
  query: { mid: sheet.merchant_id, display, id: sheet.id },
})

/** The route of a shop's list of sheets. */
export const recordsRoute = (mid: Id, display: string): Route => ({
  route: '/pages/staff/stock/order',
  query: { display, mid },
})

/** The route of the page for creating a sheet. */
export const builderRoute = (mchid?: Id, display?: string): Route => ({
  route: display === 'erp' ? VOUCHER_BUILDER : REQUEST_PICKER,
  query: { mchid, display },
})

const EDITED_AS: Record<string, string | undefined> = {
  editThis: 'erp',
  erpOrderEdit: 'erp',
  editThisStock: 'stock',
  stockOrderEdit: 'stock',
}

/** The route of the editor for an action, or undefined if the action is a step to sign. */
export function reopenRoute(sheet: StockOrder, code: string): Route | undefined {
  if (!EDITED_AS[code]) return undefined
  const { route, query } = builderRoute(sheet.merchant_id, EDITED_AS[code])
  return { route, query: { ...query, id: sheet.id, oid: sheet.plan_id } }
}

const ITEM_RIGHTS: Record<string, string> = { '-1': 'erpGoodsAdd', 0: '11', 1: 'erpGoodsAdd' }

/**
 * The route of a line's item, or of the form that creates an item from it. It is undefined without
 * the right.
 */
export function itemRoute(
  sheet: StockOrder,
  line: SheetLine,
  rights: Rights | undefined,
  mode?: string,
): Route | undefined {
  if (!can(rights, ITEM_RIGHTS[sheet.mode])) return undefined
  // If the goods have already left the storeroom, the new item starts without stock.
  const num = sheet.manager && int(sheet.type) !== 1 ? 0 : line.num
  const id = itemOf(line)
  return {
    route: '/pages/staff/stock/edit',
    query: { mid: sheet.merchant_id, mode, ...(id ? { id } : { tmpl: line.id, num }) },
  }
}
