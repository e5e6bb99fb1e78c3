import { asList, asRecord, int, isOne, readJson, toFlag, withEdits } from '@/utils/values'
import {
  type CommissionRate,
  HIRE_FIELDS,
  PRODUCT_FLAGS,
  type ProductData,
  type ProductFormAnswer,
  type ProductModel,
} from './types'

const isEmpty = (value: unknown) => (value ?? '') === ''
const isNoNumber = (value: unknown) => !isEmpty(value) && !/^\+?\d+(\.\d+)?$/.test(String(value))

/** `words` are what the form calls its own category and its prices. */
export const productChecks = (
  product: ProductModel,
  words = { cate: '店内类目', price: '售卖价', cost: '成本价' },
) => [
  !int(product.platformCateId) && '请选择平台类目',
  !int(product.cate_id) && `请选择${words.cate}`,
  !product.name?.trim() && '请填写标题',
  isEmpty(product.price) && `请填写${words.price}`,
  isNoNumber(product.price) && `${words.price}必须是个数字`,
  isNoNumber(product.market_price) && '市场价必须是个数字',
  isNoNumber(product.cost_price) && `${words.cost}必须是个数字`,
  isEmpty(product.stock) && '请填写库存，没有库存无法上架',
  isOne(product.is_plan) && !int(product.plan_book_id) && '您开启了档期功能，所以必须选一个档期本',
  isOne(product.is_fleet) &&
    HIRE_FIELDS.some((field) => isEmpty(product[field])) &&
    '您开启了婚车功能，婚车功能的相关配置不能空',
  // The buyer's fee is divided by it.
  isOne(product.is_fleet) && !(Number(product.distance) > 0) && '每几公里必须是大于0的数字',
]

export const blankProduct = (): ProductData => ({
  model: { stock: 9999, warning_stock: 1, product_status: 1, is_plan: 1, is_new: 1, covers: [] },
  commissionRate: {},
})

export const openedProduct = (answer: ProductFormAnswer): ProductData => ({
  model: {
    ...answer.model,
    platformCateId: answer.platformCateId ?? answer.model.platformCateId,
    plan_book_id: answer.books?.id ?? '',
    covers: asList(readJson(answer.model.covers, [])),
    video_url: answer.model.video_url ?? '',
  },
  commissionRate: asRecord<CommissionRate>(answer.commissionRate),
})

/** The product as it is stored now, with what was changed in the form since it was `opened`. */
export const editedProduct = (
  stored: ProductData,
  opened: ProductData,
  edited: ProductData,
): ProductData => ({
  model: withEdits(stored.model, opened.model, edited.model),
  commissionRate: withEdits(stored.commissionRate, opened.commissionRate, edited.commissionRate),
})

export const sentProduct = ({ model, commissionRate }: ProductData): ProductData => ({
  model: {
    ...model,
    ...Object.fromEntries(PRODUCT_FLAGS.map((name) => [name, toFlag(model[name])])),
    video_url: model.video_url ?? '',
  },
  commissionRate: { ...commissionRate, is_fixed: toFlag(commissionRate.is_fixed) },
})
