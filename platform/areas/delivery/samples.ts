import type { CarrierPrices, DeliveryPrices } from '../../amounts'

export interface Carrier extends CarrierPrices {
  id: number
  title: string
}

export const carriers = (): Carrier[] => [
  { id: 1, title: '顺丰速运', first: 18, next: 2, far: 5 },
  { id: 2, title: '中通快递', first: 8, next: 1, far: 4 },
]

/** A shop's delivery methods. */
export interface Delivery extends DeliveryPrices {
  merchant_id: number
  /** the ids of its carriers; an empty list means that it ships nothing */
  carriers: number[]
  pickup: PickupPoint[]
  /** the hours at which its own driver delivers; an empty list means no local delivery */
  local: string[]
}

export interface PickupPoint {
  id: number
  name: string
  address: string
  contact: string
  mobile: string
}

/** The shops that differ from the default, which is delivery by every carrier. */
export const deliveries = (): Delivery[] => [
  {
    merchant_id: 5,
    carriers: [1, 2],
    free_from: 399,
    pickup_freight: 0,
    pickup: [
      {
        id: 1,
        name: '东街口店',
        address: '福州市鼓楼区津泰路19号',
        contact: '林店长',
        mobile: '0591-87561555',
      },
      {
        id: 2,
        name: '台江店',
        address: '福州市台江区广达路62号',
        contact: '小郑',
        mobile: '0591-87561556',
      },
    ],
    local_freight: 12,
    local: ['10:00-12:00', '14:00-16:00', '18:00-20:00'],
  },
  {
    merchant_id: 6,
    carriers: [1],
    free_from: 0,
    pickup_freight: 2,
    pickup: [
      {
        id: 3,
        name: '江滨馆',
        address: '福州市台江区江滨中大道128号',
        contact: '云裳前台',
        mobile: '0591-87561666',
      },
    ],
    local_freight: 0,
    local: [],
  },
]

/** The gifts that the buyer of a product can choose from. They come from the same shop. */
export interface GiftOffer {
  product_id: number
  gifts: number[]
  /** how many gifts the buyer may choose */
  max: number
}
export const giftOffers = (): GiftOffer[] => [{ product_id: 38, gifts: [42, 43], max: 1 }]
