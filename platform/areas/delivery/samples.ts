import type { CarrierPrices, DeliveryPrices } from '../../amounts'

export interface Carrier extends CarrierPrices {
  id: number
  title: string
}

export const carriers = (): Carrier[] => [
  { id: 1, title: '顺丰速运', first: 18, next: 2, far: 5 },
  { id: 2, title: '中通快递', first: 8, next: 1, far: 4 },
]

/** How a merchant's goods reach the buyer. */
export interface Delivery extends DeliveryPrices {
  merchant_id: number
  /** ids of its carriers; without any it sends nothing */
  carriers: number[]
  pickup: PickupPoint[]
  /** hours of the day at which its own driver comes; without any there is none */
  local: string[]
}

export interface PickupPoint {
  id: number
  name: string
  address: string
  contact: string
  mobile: string
}

/** A merchant that is not listed sends its goods with every carrier. */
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

/** Who buys a product chooses gifts among others of the same merchant. */
export interface GiftOffer {
  product_id: number
  gifts: number[]
  /** most that may be chosen */
  max: number
}
export const giftOffers = (): GiftOffer[] => [{ product_id: 38, gifts: [42, 43], max: 1 }]
