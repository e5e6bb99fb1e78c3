import { asList, type Id, isEmptyRecord, type Num } from '@/utils/values'

/** A product in a flash sale. Times are Unix seconds. */
export interface SaleEntry {
  id: Id
  sec_kill_id: Id
  sales: Num
  product_stock: Num
  start_time: number
  end_time: number
  /** `schedule`: the per cent already sold */
  product: {
    id: Id
    name: string
    picture: string
    price: Num
    sec_kill_price: Num
    schedule?: Num
  }
}

export interface SaleGroup {
  id: Id
  title: string
  products?: SaleEntry[]
}

/** our choice: the response of `secKillProduct`, which is requested for one `date` */
export interface FlashDay {
  dates?: { date: string; text: string }[]
  /** the day of the sales in `list`; today if the request had no date */
  date?: string
  list?: SaleGroup[]
}

/** The groups with something to buy. The server still lists an offer whose product was deleted. */
export const withProducts = (groups: unknown) =>
  asList<SaleGroup>(groups)
    .map((group) => ({
      ...group,
      products: asList<SaleEntry>(group.products).filter(({ product }) => !isEmptyRecord(product)),
    }))
    .filter(({ products }) => products.length)

/** How much of a sale is sold, in per cent and as a text. */
export function soldShare({ sales, product_stock }: Pick<SaleEntry, 'sales' | 'product_stock'>) {
  const sold = Number(sales) || 0
  const left = Number(product_stock) || 0
  if (!left) return { percent: 100, text: '100% 已售' }
  const percent = (100 * sold) / (sold + left)
  return { percent, text: `已抢${percent.toFixed(2)}%` }
}
