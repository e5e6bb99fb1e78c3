/*
 * Turns the state of a checkout into display data: labelled facts for a part's amounts and for the
 * trip, and product lines in the shape of an order line. The functions read the checkout without
 * changing it. A fact whose condition fails is handed to kept as false, so the order of the array
 * is the order of the rows.
 */
import { type Fact, kept, money } from '@/components/fact-rows/fact'
import { above0 } from '@/features/order/rows'
import type { OrderLine } from '@/features/order/types'
import { formatMoney, int } from '@/utils'
import { floor } from './amounts'
import type { BlockPreview, PreviewLine } from './types'
import type { Checkout } from './useCheckout'

/**
 * The minus sign goes in front of the formatted text, so the amount must come in positive.
 */
const off = (label: string, amount: unknown): Fact => ({
  label,
  value: `-${formatMoney(amount)}`,
  accent: true,
})

/**
 * The amounts of one merchant's part. For a preset order, staff see all discounts with the same
 * label.
 */
export function amountRows(checkout: Checkout, at: number, isPreset: boolean): Fact[] {
  const { preview, fleet_info, isfleet, items, figures } = checkout
  const item = items[at]
  const block = item.preview
  const { goods, invoiceAmount } = figures[at]
  // With a full price of 1000 and 300 for the goods, 700 remains to be paid later.
  const rest = floor(Number(block.full_payment) - goods)
  // The campaigns of the whole checkout decide this, not those of the part, which are listed
  // below.
  const isShippingMoneyShow = !JSON.stringify(preview?.marketing_details ?? []).includes(
    'full_mail',
  )
  const discount = (!isPreset && item.default?.preSetting?.moneyLabel) || '优惠金额'
  return kept([
    money('总价', block.preview.product_original_money),
    isfleet && above0(fleet_info.fleet_hour) && money('超时费', fleet_info.hour_fee),
    isfleet && above0(fleet_info.distance_km) && money('超距费', fleet_info.distance_fee),
    above0(block.discountAmount) && off(discount, block.discountAmount),
    ...(block.marketing_details ?? []).map(
      ({ marketing_type, marketing_name, discount_money }): Fact => {
        if (marketing_type === 'full_mail') return { label: '运费', value: marketing_name }
        // Points given are a gain rather than a deduction, so they skip this branch and get no
        // minus sign.
        if (marketing_type !== 'give_point') return off(marketing_name, discount_money)
        return { label: marketing_name, value: `${Number(discount_money) || 0}积分` }
      },
    ),
    isShippingMoneyShow && above0(block.shippingMoney) && money('运费', block.shippingMoney),
    above0(invoiceAmount) && money('发票税费', invoiceAmount),
    (checkout.isPresale || !!item.default?.preSetting) && rest > 0 && money('待付尾款', rest),
  ])
}

/** The trip of a hired car. */
export function tripRows({ fleet_info }: Checkout): Fact[] {
  const { address_from_details, address_to_details, fleet_hour, distance_km } = fleet_info
  return kept([
    { mark: '发', label: '出发地址', value: address_from_details || '请选择地址' },
    { mark: '至', label: '目的地址', value: address_to_details || '请选择地址' },
    { mark: '用', label: '使用时长', value: `${fleet_hour}小时` },
    !!distance_km && { mark: '距', label: '距离', value: `${distance_km}km` },
  ])
}

/**
 * Converts a line of the preview for the component that shows order lines. The date is shown
 * separately.
 */
export function asOrderLine(line: PreviewLine, block: BlockPreview): OrderLine {
  // With istable 1, a line with gift_flag 0 gets is_table '1', and a gift with gift_flag 1 gets
  // '0'.
  const isSpared = above0(block.istable) && !int(line.gift_flag)
  const fields: Partial<OrderLine> = {
    ...line,
    price: String(Number(line.price)),
    product_original_money: String(line.product_original_money),
    isplan: 0,
    is_table: isSpared ? '1' : '0',
    table_num: block.table,
    is_table_money: above0(block.isTableMoney) ? '1' : '0',
  }
  // The cast hides fields of OrderLine that are not set here; a component reading one of them gets
  // undefined.
  return fields as OrderLine
}
