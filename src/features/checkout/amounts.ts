import { isOne, withoutFloatError } from '@/utils/values'
import type { Block } from './types'

const number = (amount: unknown) => Number(amount) || 0

/** Drops all digits after the second decimal. */
export const floor = (amount: unknown) => Math.floor(withoutFloatError(number(amount) * 100)) / 100

/** The buyer's settings that affect the amounts. */
export interface Terms {
  /** a presale is paid in full at once */
  isFull: boolean
  /** the buyer's number of points */
  points: number
}

/** The amounts of one merchant's part, in yuan. */
export interface Figures {
  goods: number
  maxUsePoint: number
  maxUsePointFee: number
  /** the points that are actually used */
  use_point: number
  invoiceAmount: number
}

const goodsMoney = ({ preview, full_payment }: Block, { isFull }: Terms) =>
  number(isFull ? full_payment : preview.product_money)

const worth = ({ point_config }: Block) => number(point_config?.convert_rate)

/** How many points can still reduce the price. It is 0 for products that are bought with points. */
function offsetLimit(block: Block, terms: Terms): number {
  if (!isOne(block.products[0]?.point_exchange_type)) return 0
  const left = Math.max(0, goodsMoney(block, terms) - number(block.discountAmount))
  const needed = worth(block) ? Math.floor(withoutFloatError(left / worth(block))) : 0
  return Math.min(Math.floor(Number(block.max_use_point) || 0), needed)
}

/**
 * The amounts of each merchant's part. All parts share the buyer's points, so those that one part
 * uses are not available to the next.
 */
export function figuresOf(blocks: Block[], terms: Terms): Figures[] {
  const price = blocks.reduce((sum, { preview }) => sum + (Number(preview.point) || 0), 0)
  let left = Math.max(0, Math.floor(terms.points) - price)
  const used = blocks.map((block) => {
    if (!block.isUsePoint) return 0
    const points = Math.min(block.use_point, offsetLimit(block, terms), left)
    left -= points
    return points
  })
  return blocks.map((block, at) => {
    const goods = goodsMoney(block, terms)
    const maxUsePoint = block.isUsePoint ? used[at] : Math.min(offsetLimit(block, terms), left)
    const rate = Number(block.invoice?.order_invoice_tax) || 0
    const taxed = goods - number(block.discountAmount)
    return {
      goods,
      maxUsePoint,
      maxUsePointFee: withoutFloatError(maxUsePoint * worth(block)),
      use_point: used[at],
      invoiceAmount: block.invoiceItem?.id ? floor((taxed * rate) / 100) : 0,
    }
  })
}

/** The total of all parts and of a hired car's trip. It is the text "0.00" if nothing is due. */
export function realAmount(blocks: Block[], figures: Figures[], hireFees: unknown[] = []): string {
  const parts = blocks.map(({ discountAmount, shippingMoney }, at) => {
    const { goods, maxUsePointFee, use_point, invoiceAmount } = figures[at]
    const off = number(discountAmount) + (use_point ? maxUsePointFee : 0)
    return goods - off + invoiceAmount + number(shippingMoney)
  })
  const fees = hireFees.map((fee) => Math.max(0, number(fee)))
  const sum = floor([...parts, ...fees].reduce((all, part) => all + part, 0))
  return sum > 0 ? String(sum) : '0.00'
}

/** Types of orders with special prices, for which no coupon can be used. */
export const WITHOUT_COUPONS: unknown[] = ['combination', 'wholesale', 'group_buy']
