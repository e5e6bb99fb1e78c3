import dayjs from 'dayjs'
import { type Amounts, type ItemType, type ShippingType, toCents } from '../../amounts'
import { DAY, now } from '../../core'
import { products } from '../products/samples'
import { bikes, newRental, type Rental, rentalLine } from '../rentals/samples'

/** The type of an order that staff enter at a table. Anybody who scans its code can pay it. */
export const OPEN_ORDER = 99

/** A buyer's order from one shop. Money is in cents. */
export interface Order {
  id: number
  order_sn: string
  /** shared by all orders of one checkout */
  out_trade_no: string
  /** the buyer */
  member_id: number
  merchant_id: number
  type: ItemType
  /** 0, or `OPEN_ORDER` */
  order_type: number
  /** 0 unpaid, 202 the rest of a presale is due, 1 paid, 2 shipped, 3 received, 4 completed, -4 closed */
  order_status: 0 | 202 | 1 | 2 | 3 | 4 | -4
  amounts: Amounts
  /** the first payment, whether due or already paid, and the amount due after it */
  pay: number
  rest: number
  /** the payments that were received */
  receipts: DatedReceipt[]
  /** how it was paid; empty while unpaid */
  payment_explain: string
  /** price effects of campaigns */
  marketing: Marketing[]
  /** points spent on it, as a discount or as the price */
  point: number
  /** 0 for none */
  coupon_id: number
  preset_id: number
  invoice: OrderInvoice | null
  buyer_message: string
  shipping_type: ShippingType
  /** the carrier's name */
  company_name: string
  /** the time of local delivery */
  distribution_time_out: string
  receiver: Receiver | null
  pickup: Pickup | null
  /** how many contracts must be signed before it can be paid */
  contract_count: number
  /** 1 vehicle hire, 2 rental bike */
  isfleet: 0 | 1 | 2
  /** the employee who confirmed a rental, which cannot be paid before that */
  staff_id: number
  /** 1: the buyer has deleted it */
  is_deleted: 0 | 1
  /** 1: the shop has deleted it */
  is_shop_deleted?: 0 | 1
  rental?: Rental
  lines: OrderLine[]
  /** Unix seconds; 0 if it has not happened */
  created_at: number
  close_time: number
  pay_time: number
  consign_time: number
  sign_time: number
  finish_time: number
}

/** `discount_money` is an amount in yuan, or for "give_point" a number of points. */
export interface Marketing {
  marketing_type: 'full_mail' | 'give_point' | 'discount'
  marketing_name: string
  discount_money: string
}

export interface OrderInvoice {
  type: 1 | 2
  title: string
  duty_paragraph: string
  content: string
  created_at: number
}

export interface Receiver {
  realname: string
  mobile: string
  realname2: string
  mobile2: string
  address_name: string
  address_details: string
}

export interface Pickup {
  name: string
  address: string
  contact: string
  mobile: string
  pickup_code: string
  pickup_status: 0 | 1
}

/** A payment's remaining amounts, after refunds. */
export interface Receipt {
  payer_id: number
  balance: number
  outside: number
}

/**
 * Adds the original amount, the time of the payment and the time of the last refund (0 for none).
 */
export interface DatedReceipt extends Receipt {
  paid: number
  paid_at: number
  refunded_at: number
}

export const dated = (receipt: Receipt, paid_at: number): DatedReceipt => ({
  ...receipt,
  paid: receipt.balance + receipt.outside,
  paid_at,
  refunded_at: 0,
})

export interface OrderLine {
  id: number
  product_id: number
  sku_id: number
  product_name: string
  product_picture: string
  sku_name: string
  num: number
  /** the price of one piece */
  price: number
  /** the line's price before campaigns, and its part of the first payment */
  original: number
  money: number
  /** by how much the shop has changed the price */
  adjust?: number
  contract_id?: number
  point: number
  /** points that the buyer earns when the order is complete */
  give_point: number
  point_exchange_type: 1 | 2 | 3 | 4
  /** 1: a gift */
  gift_flag: 0 | 1
  /** 1 goods, 2 a booked service, 3 vehicle hire, 4 another service */
  product_order_type: 1 | 2 | 3 | 4
  is_virtual: 0 | 1
  is_plan: 0 | 1
  planDate: string
  planTime: string
  location: string
  /** the bookings that it created */
  plan_ids: number[]
  is_table: 0 | 1
  table_num: number
  is_table_money: 0 | 1
  fleet: { from: string; to: string; hour: number; distance: number } | null
  parcel: Parcel | null
  /** 2: the buyer has added to the review later */
  is_evaluate: 0 | 1 | 2
  /**
   * 0 none; 1 requested; 2 the buyer should return the goods; 3 the goods are on their way; 4 a
   * bike was returned; 5 refunded; -1 refused for good; -2 withdrawn; -3 refused, may be requested
   * again
   */
  refund_status: 0 | 1 | 2 | 3 | 4 | 5 | -1 | -2 | -3
  refund: Refund | null
  /** 1: stock or time parts are reserved for it */
  held: 0 | 1
  /** the page of what was bought, if it is not a product */
  route?: string
}

export interface Parcel {
  /** empty if nothing was shipped */
  company: string
  express_no: string
  /** newest first */
  trace: { value: string; time: string }[]
}

export interface Refund {
  /** "1" refund only, "2" return and refund */
  refund_type: '1' | '2'
  refund_reason: string
  refund_explain: string
  refund_evidence: string[]
  refund_shipping_company: string
  refund_shipping_code: string
  /** the shop's reason for a refusal */
  answer: string
  created_at: number
}

/** The default fields of a new line that books or hires nothing. */
export const plainLine = () =>
  ({
    point: 0,
    give_point: 0,
    point_exchange_type: 1,
    gift_flag: 0,
    is_plan: 0,
    planDate: '',
    planTime: '',
    location: '',
    plan_ids: [],
    is_table: 0,
    table_num: 0,
    is_table_money: 0,
    fleet: null,
    parcel: null,
    is_evaluate: 0,
    refund_status: 0,
    refund: null,
    held: 0,
  }) satisfies Partial<OrderLine>

/** The default fields of a new order. */
export const plainOrder = () =>
  ({
    type: 'buy_now',
    order_type: 0,
    rest: 0,
    marketing: [],
    point: 0,
    coupon_id: 0,
    preset_id: 0,
    invoice: null,
    buyer_message: '',
    distribution_time_out: '',
    pickup: null,
    contract_count: 0,
    isfleet: 0,
    staff_id: 0,
    is_deleted: 0,
  }) satisfies Partial<Order>

const trackOf = (time: number) =>
  ['您的包裹已到达本市，正在派送', '包裹已离开福州转运中心', '包裹已交给中通快递'].map(
    (value, at) => ({
      value,
      time: dayjs.unix(time - at * 36000).format('YYYY-MM-DD HH:mm:ss'),
    }),
  )

type Bought = [product: number, num: number, fields?: Partial<OrderLine>]

/** Other tables refer to these orders by numbers made from this time, so it must stay the same. */
const started = now()

/** Sample orders in every state, placed over the last weeks. */
export function orders(): Order[] {
  const catalogue = products()
  let lineId = 0

  const line = ([productId, num, fields]: Bought): OrderLine => {
    const product = catalogue[productId - 1]
    const [sku] = product.sku
    const price = toCents(sku.price)
    return {
      id: ++lineId,
      product_id: product.id,
      sku_id: sku.id,
      product_name: product.name,
      product_picture: sku.picture || product.picture,
      sku_name: sku.name,
      num,
      price,
      original: price * num,
      money: price * num,
      product_order_type: product.is_logistics ? 1 : 2,
      is_virtual: product.is_logistics ? 0 : 1,
      ...plainLine(),
      ...fields,
    }
  }

  const order = (
    id: number,
    member_id: number,
    order_status: Order['order_status'],
    age: number,
    bought: Bought[],
    fields: Partial<Order> = {},
  ): Order => {
    const lines = bought.map(line)
    const goods = lines.reduce((sum, each) => sum + each.money, 0)
    const original = lines.reduce((sum, each) => sum + each.original, 0)
    const shipped = !lines[0].is_virtual
    const freight = shipped && !fields.pickup ? 900 : 0
    const created_at = now() - Math.round(age * DAY)
    const stamp = dayjs.unix(started - Math.round(age * DAY)).format('YYYYMMDDHHmmss')
    const after = (days: number, from: Order['order_status']) =>
      order_status >= from && order_status !== 202 ? created_at + days * DAY : 0
    const paid = order_status > 0
    const pay = fields.pay ?? goods + freight
    return {
      ...plainOrder(),
      id,
      order_sn: `${stamp}00000${id}`,
      out_trade_no: `${stamp}90000${id}`,
      member_id,
      merchant_id: catalogue[bought[0][0] - 1].merchant_id,
      order_status,
      amounts: { original, goods, coupon: 0, point: 0, tax: 0, freight, hire: 0 },
      pay,
      receipts: paid
        ? [dated({ payer_id: member_id, balance: 0, outside: pay }, created_at + 300)]
        : [],
      payment_explain: paid ? '微信支付' : '',
      shipping_type: fields.pickup ? 2 : shipped ? 1 : 5,
      company_name: shipped && !fields.pickup ? '中通快递' : '',
      receiver: fields.pickup
        ? null
        : {
            realname: '林晓雨',
            mobile: '13800000001',
            realname2: '',
            mobile2: '',
            address_name: '江苏省南京市鼓楼区',
            address_details: '湖南路16号3幢201',
          },
      lines,
      created_at,
      close_time: created_at + 1800,
      pay_time: paid ? created_at + 300 : 0,
      consign_time: after(1, 2),
      sign_time: after(4, 3),
      finish_time: after(11, 4),
      ...fields,
    }
  }

  const parcel = { company: '中通快递', express_no: '75312345678901', trace: trackOf(now() - 7200) }
  const service: Parcel = { company: '', express_no: '', trace: [] }
  const refund: Refund = {
    refund_type: '2',
    refund_reason: '包装/商品损坏/污渍',
    refund_explain: '有两盒的丝带脱落了',
    refund_evidence: [],
    refund_shipping_company: '',
    refund_shipping_code: '',
    answer: '请寄回东街口店，收到后马上退款',
    created_at: now() - DAY,
  }
  const guest: Receiver = {
    realname: '何俊杰',
    mobile: '13800000007',
    realname2: '',
    mobile2: '',
    address_name: '江苏省南京市玄武区',
    address_details: '北京东路41号',
  }
  return [
    order(1, 1, 4, 60, [[43, 4, { parcel, is_evaluate: 1 }]]),
    order(2, 1, -4, 40, [[36, 1]]),
    order(3, 1, 3, 6, [
      [37, 2, { parcel }],
      [42, 3, { parcel }],
    ]),
    order(4, 1, 2, 5, [[35, 1, { parcel, refund_status: 2, refund }]]),
    order(5, 1, 2, 2, [[44, 1, { parcel }]], { buyer_message: '请在本周内送到' }),
    order(6, 1, 1, 1, [[38, 1]], {
      pickup: {
        name: '东街口店',
        address: '福州市鼓楼区津泰路19号',
        contact: '林店长',
        mobile: '0591-87561555',
        pickup_code: '482913',
        pickup_status: 0,
      },
    }),
    // a presale: its deposit is paid, the rest is due
    order(7, 1, 202, 0.5, [[12, 1, { money: 200000 }]], { pay: 200000, rest: 2480000 }),
    order(8, 1, 1, 0.2, [[16, 1, { location: '锦绣花园酒店' }]]),
    order(9, 1, 0, 0, [[37, 1]]),
    order(10, 2, 4, 30, [[26, 1, { parcel: service }]]),
    order(11, 2, 0, 0, [[19, 1]]),
    order(12, 2, 1, 0.3, [[8, 1]]),
    // a lawn wedding under contract: its deposit is paid, and the rest waits for the signatures
    order(13, 7, 202, 0.8, [[3, 1, { money: 300000, contract_id: 1 }]], {
      pay: 300000,
      rest: 980000,
      contract_count: 1,
      receiver: guest,
    }),
    order(
      14,
      7,
      0,
      0,
      [
        [8, 2],
        [9, 1],
      ],
      { receiver: guest, buyer_message: '两间房请安排在同一层' },
    ),
    order(15, 7, 1, 0.03, [[8, 1, rentalLine(bikes()[0])]], {
      isfleet: 2,
      staff_id: 4,
      rental: { ...newRental(bikes()[0]), brand_id: 1 },
      receiver: null,
    }),
  ]
}
