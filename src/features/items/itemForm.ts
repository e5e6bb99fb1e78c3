import { type Id, int, isOne, type Num } from '@/utils/values'

const HIRE_FIELDS = [
  'distance_limit',
  'distance',
  'distance_price',
  'hour_limit',
  'hour_price',
] as const

/** An item as its form holds it. What the form does not show goes back as it came. */
export interface ItemModel extends Partial<Record<(typeof HIRE_FIELDS)[number], Num>> {
  id?: Id
  platformCateId?: Id
  cate_id?: Id
  storeroom_id?: Id
  name?: string
  barcode?: string
  price?: Num
  market_price?: Num
  cost_price?: Num
  unit?: string
  stock?: Num
  warning_stock?: Num
  is_stock_visible?: Num
  sketch?: string
  covers?: string[]
  add_covers_to_intro?: Num
  intro?: string
  video_url?: string
  is_new?: Num
  is_erp?: Num
  is_service?: Num
  is_stock?: Num
  product_type_id?: Num
  product_status?: Num
  is_plan?: Num
  plan_book_id?: Id
  is_fleet?: Num
}

export interface ItemFormAnswer {
  model: ItemModel
  commissionRate?: unknown
  platformCateId?: Id
  platformCateSelected?: { title?: string }
  cate?: { title?: string }
  storeroom?: { title?: string }
  addToContenTypes?: string[]
  books?: { id?: Id }
}

const isEmpty = (value: unknown) => (value ?? '') === ''
const isNoNumber = (value: unknown) => !isEmpty(value) && !/^\+?\d+(\.\d+)?$/.test(String(value))

export const itemChecks = (item: ItemModel) => [
  !int(item.platformCateId) && '请选择平台类目',
  !int(item.cate_id) && '请选择库存类别',
  !item.name?.trim() && '请填写标题',
  isEmpty(item.price) && '请填写进货价',
  isNoNumber(item.price) && '进货价必须是个数字',
  isNoNumber(item.market_price) && '市场价必须是个数字',
  isNoNumber(item.cost_price) && '批发价必须是个数字',
  isEmpty(item.stock) && '请填写库存，没有库存无法上架',
  isOne(item.is_plan) && !item.plan_book_id && '您开启了档期功能，所以必须选一个档期本',
  isOne(item.is_fleet) &&
    HIRE_FIELDS.some((field) => isEmpty(item[field])) &&
    '您开启了婚车功能，婚车功能的相关配置不能空',
]

const KIND_FLAGS: Record<string, keyof ItemModel> = { erp: 'is_erp', service: 'is_service' }

/** The loaded item, marked as one of the kind that the form was opened for. */
export const openedItem = (answer: ItemFormAnswer, display: string, stock?: string): ItemModel => ({
  ...answer.model,
  platformCateId: answer.platformCateId,
  plan_book_id: answer.books?.id,
  stock: stock ?? answer.model.stock,
  [KIND_FLAGS[display] ?? 'is_stock']: 1,
})

/** The server keeps every item as of this type, whichever the form shows. */
const PROP_AND_EXPENSE = 5

export const sentItem = (item: ItemModel): ItemModel => ({
  ...item,
  covers: item.covers ?? [],
  video_url: item.video_url ?? '',
  product_status: int(item.product_status),
  product_type_id: PROP_AND_EXPENSE,
})
