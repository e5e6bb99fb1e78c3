/*
 * Defines the shape of stock items and suppliers and builds the sample catalogue of shop 1.
 * Categories, items and suppliers all derive from the one `shelves` list and are linked by ids
 * computed from a shelf's position in it. The order of that list therefore matters: moving a shelf
 * renumbers its category, its items and the items after them. The functions build new rows on each
 * call.
 */
import { yuanText } from '../../amounts'
import { art } from '../../art'
import type { ProductCate } from '../products/samples'

/** A stock item, an expense item or a service. An item can be several of these. */
export type ItemKind = 'stock' | 'erp' | 'service'

export interface StockItem {
  id: number
  merchant_id: number
  /**
   * ids in `productCates`: the shop's category, the platform's, and the sub-storeroom for new stock
   */
  cate_id: number
  platform_cate_id: number
  storeroom_id: number
  name: string
  barcode: string
  sketch: string
  unit: string
  /**
   * The purchase price in yuan, as text. `deals` can hold a different price for one supplier.
   */
  price: string
  market_price: string
  /** the quantity in each sub-storeroom, by id; id 0 holds the stock that is in none of them */
  stocks: Record<number, number>
  warning_stock: number
  /** the total quantity issued so far */
  total_sales: number
  /** 1: the price is multiplied by width and length */
  calc_type: 0 | 1
  /** the price agreed with each supplier, by the supplier's id */
  deals: Record<number, string>
  covers: string[]
  intro: string
  add_covers_to_intro: 0 | 1
  is_stock_visible: 0 | 1
  is_new: 0 | 1
  /**
   * The kind flags are also read by computed name, as `is_` plus an ItemKind, so renaming one
   * breaks lookups that a text search will not find.
   */
  is_stock: 0 | 1
  is_erp: 0 | 1
  is_service: 0 | 1
  product_status: 0 | 1
}

export interface Supplier {
  id: number
  merchant_id: number
  /** the id of the expense category that it supplies */
  cate_id: number
  name: string
  linkman_name: string
  linkman_phone: string
  linkman_tel: string
  desc: string
}

/** A category of stock items that are also on the restaurant's menu. */
export const NEW_DISHES = '本店新菜'

const HOTEL = 1
const [MAIN_ROOM, FLOWER_ROOM, STAGE_ROOM] = [9001, 9002, 9003]
const ROOMS = { [MAIN_ROOM]: '宴会总库', [FLOWER_ROOM]: '花艺冷库', [STAGE_ROOM]: '灯光器材间' }

/**
 * The fields are positional, so an item without stock that has a sketch must still give 0 as its
 * stock.
 */
type Sample = [name: string, unit: string, price: number, stock?: number, sketch?: string]
/**
 * Without `room`, `stockItems` gives the shelf's items neither stock nor a barcode.
 */
interface Shelf {
  title: string
  kind: ItemKind
  room?: number
  items: Sample[]
}

const shelves: Shelf[] = [
  {
    title: '桌椅布草',
    kind: 'stock',
    room: MAIN_ROOM,
    items: [
      ['金色竹节椅', '把', 85, 420, '十把一摞，搬运请套防尘罩'],
      ['透明水晶椅', '把', 120, 10, '仅供主桌'],
      ['1.8米圆桌', '张', 460, 64],
      ['香槟色桌布', '条', 68, 130],
      ['酒红口布', '条', 6.5, 900],
    ],
  },
  {
    title: '花艺道具',
    kind: 'stock',
    room: FLOWER_ROOM,
    items: [
      ['仿真花拱门', '座', 1280, 4],
      ['路引花柱', '个', 160, 24],
      ['玻璃桌花瓶', '只', 22, 96, '易碎'],
      ['香槟玫瑰', '扎', 45, 30, '每扎20枝'],
    ],
  },
  {
    title: '灯光音响',
    kind: 'stock',
    room: STAGE_ROOM,
    items: [
      ['LED帕灯', '台', 210, 48],
      ['追光灯', '台', 2600, 2],
      ['无线手持话筒', '支', 580, 8, '领用时请检查电池'],
      ['干冰机', '台', 1500, 2],
    ],
  },
  {
    title: '鲜花采购',
    kind: 'erp',
    items: [
      ['红玫瑰', '扎', 48],
      ['白绣球', '枝', 12.5],
      ['尤加利叶', '扎', 19.9],
    ],
  },
  {
    title: '喷绘制作',
    kind: 'erp',
    items: [
      ['背景喷绘', '㎡', 18, 0, '按宽×长计价'],
      ['一次性地毯', '㎡', 6, 0, '按宽×长计价'],
      ['迎宾水牌', '块', 120],
    ],
  },
  {
    title: '人工运输',
    kind: 'erp',
    items: [
      ['搭建工人', '人', 300],
      ['厢式货车', '趟', 260],
    ],
  },
  {
    title: '仪式人员',
    kind: 'service',
    items: [
      ['婚礼主持', '位', 2800, 0, '含一次彩排'],
      ['现场督导', '位', 600],
      ['双机位摄像', '组', 3600],
      ['新娘跟妆', '位', 1500],
    ],
  },
  {
    title: '宴会服务',
    kind: 'service',
    items: [
      ['甜品台', '组', 1880],
      ['香槟塔', '座', 380],
      ['迎宾礼仪', '位', 260],
    ],
  },
  { title: NEW_DISHES, kind: 'stock', items: [] },
]

/**
 * Shelf 0 becomes 9011 and shelf 3 becomes 9014, which keeps clear of the room ids 9001 to 9003.
 */
const shelfId = (at: number) => 9011 + at

/** The categories of the hotel that only staff see. */
export function stockCates(): ProductCate[] {
  const hidden = {
    pid: 0,
    merchant_id: HOTEL,
    cover: '',
    cate_block_status: 0,
    index_block_status: 0,
  } as const
  // Rooms get no kind status, so `catesOf` never offers them as a category. A shelf gets the
  // status of its own kind, for example `erp_status: 1` for 鲜花采购. Object keys are text, hence the
  // conversion of the room ids back to numbers.
  return [
    ...Object.entries(ROOMS).map(([id, title]) => ({
      ...hidden,
      id: Number(id),
      title,
      is_storeroom: 1 as const,
    })),
    ...shelves.map(({ title, kind }, at) => ({
      ...hidden,
      id: shelfId(at),
      title,
      [`${kind}_status`]: 1,
    })),
  ]
}

/**
 * All three kind flags start at 0, so a caller must set one before the item shows up in any list
 * by kind. The objects and arrays are new on each call, so two items never share their `stocks` or
 * `deals`.
 */
export const blankItem = (merchant_id: number): Omit<StockItem, 'id'> => ({
  merchant_id,
  cate_id: 0,
  platform_cate_id: 1,
  storeroom_id: 0,
  name: '',
  barcode: '',
  sketch: '',
  unit: '',
  price: '',
  market_price: '',
  stocks: {},
  warning_stock: 1,
  total_sales: 0,
  calc_type: 0,
  deals: {},
  covers: [],
  intro: '',
  add_covers_to_intro: 0,
  is_stock_visible: 1,
  is_new: 1,
  is_stock: 0,
  is_erp: 0,
  is_service: 0,
  product_status: 1,
})

/**
 * The outer key is an item's name and the inner key is a supplier's id, which is the position in
 * `suppliers` plus one. 红玫瑰 costs 48 normally but 42.00 from supplier 1.
 */
const DEALS: Record<string, StockItem['deals']> = {
  红玫瑰: { 1: '42.00' },
  白绣球: { 1: '11.00' },
  背景喷绘: { 2: '15.00' },
}

/** The icon that replaces each item's photo. */
const ICONS: Record<string, string> = {
  金色竹节椅: 'armchair-2',
  透明水晶椅: 'armchair',
  '1.8米圆桌': 'picnic-table',
  香槟色桌布: 'texture',
  酒红口布: 'square-rotated',
  仿真花拱门: 'building-arch',
  路引花柱: 'plant-2',
  玻璃桌花瓶: 'plant',
  香槟玫瑰: 'flower',
  LED帕灯: 'bulb',
  追光灯: 'lamp-2',
  无线手持话筒: 'microphone-2',
  干冰机: 'cloud-fog',
  红玫瑰: 'flower',
  白绣球: 'clover',
  尤加利叶: 'leaf',
  背景喷绘: 'photo',
  一次性地毯: 'texture',
  迎宾水牌: 'sign-right',
  搭建工人: 'hammer',
  厢式货车: 'truck',
  婚礼主持: 'microphone',
  现场督导: 'clipboard-check',
  双机位摄像: 'video',
  新娘跟妆: 'brush',
  甜品台: 'cake',
  香槟塔: 'glass-champagne',
  迎宾礼仪: 'heart-handshake',
}

/**
 * The first `at` counts shelves and the second counts items across all shelves. 仿真花拱门 follows five
 * items, so its `at` is 5: it gets id 6, category 9012, barcode 6901230000006, stocks { 9002: 4 }
 * and total_sales 185 % 90 = 5. Items sold by the ㎡ are priced by width and length.
 */
export const stockItems = (): StockItem[] =>
  shelves
    .flatMap((shelf, at) =>
      shelf.items.map((sample) => ({ ...shelf, cate_id: shelfId(at), sample })),
    )
    .map(
      ({ kind, room = 0, cate_id, sample: [name, unit, price, stock = 0, sketch = ''] }, at) => ({
        ...blankItem(HOTEL),
        id: at + 1,
        cate_id,
        storeroom_id: room,
        name,
        unit,
        sketch,
        price: yuanText(price),
        barcode: room ? String(6901230000001 + at) : '',
        stocks: room ? { [room]: stock } : {},
        total_sales: (at * 37) % 90,
        calc_type: unit === '㎡' ? 1 : 0,
        deals: { ...DEALS[name] },
        covers: [art('thing', cate_id, { text: ICONS[name] })],
        [`is_${kind}`]: 1,
      }),
    )

/**
 * The first column must equal a shelf title exactly, because the category id comes from that
 * shelf's position: 鲜花采购 is shelf 3 and gives 9014. Keep the order of the rows, since `DEALS`
 * refers to suppliers by the resulting ids.
 */
export const suppliers = (): Supplier[] =>
  [
    ['鲜花采购', '花语鲜花批发', '孙丽', '13900001101', '', '昆明直发，提前两天下单'],
    ['喷绘制作', '金彩广告制作', '马建军', '13900001102', '025-83210456', '当天可取'],
    ['人工运输', '顺达搬运', '', '', '025-86601234', '月结'],
  ].map(([shelf, name, linkman_name, linkman_phone, linkman_tel, desc], at) => ({
    id: at + 1,
    merchant_id: HOTEL,
    cate_id: shelfId(shelves.findIndex(({ title }) => title === shelf)),
    name,
    linkman_name,
    linkman_phone,
    linkman_tel,
    desc,
  }))
