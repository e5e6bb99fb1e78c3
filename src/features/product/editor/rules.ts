import { asList, asRecord, int, isOne, readJson, withFlags } from '@/utils/values'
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

/** Checks the form. `words` contains the form's labels for its category and its prices. */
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
  // The fee for the distance is divided by this number.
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
    plan_book_id: (answer.books ?? { id: answer.model.plan_book_id }).id ?? '',
    ...('covers' in answer.model && { covers: asList(readJson(answer.model.covers, [])) }),
  },
  commissionRate: asRecord<CommissionRate>(answer.commissionRate),
})

/**
 * A stored product may come without some flags. Sending a missing flag as 0 could withdraw the
 * product from sale.
 */
export const sentProduct = ({ model, commissionRate }: ProductData): ProductData => ({
  model: withFlags(model, PRODUCT_FLAGS),
  commissionRate: withFlags(commissionRate, ['is_fixed']),
})

/** A new product is sent with all fields of the form, even untouched ones. */
export const sentNewProduct = ({ model, commissionRate }: ProductData) =>
  sentProduct({
    model: {
      ...Object.fromEntries(PRODUCT_FLAGS.map((name) => [name, 0])),
      covers: [],
      video_url: '',
      ...model,
    },
    commissionRate: { is_fixed: 0, ...commissionRate },
  })
