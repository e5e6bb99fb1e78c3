/*
 * Lists a shop's own products and handles the form that creates or edits one. A product is spread
 * over three places: its own row, the price and stock in its sku, and a separate row of terms such
 * as cost and commission. formOf joins them for the app, read checks a sent form and splits it
 * into the same three parts, and write stores them. Reading must finish before writing starts,
 * because any of the checks may refuse. Each path goes through shopOf or myShop, which keeps
 * callers to their own shop.
 */
import { createProduct, productSelect } from '../../../src/api/shop'
import {
  HIRE_FIELDS,
  type OwnProduct,
  type ProductFormAnswer,
} from '../../../src/features/product/editor/types'
import { yuanText } from '../../amounts'
import {
  add,
  type Call,
  findOrRefuse,
  inShop,
  type Module,
  nextId,
  now,
  refuse,
  text,
} from '../../core'
import type { Db } from '../../db'
import { readDecimal, readFlag, readPictures, readPrice } from '../../fields'
import { lowestPrice, stockOf } from '../products/record'
import { blankProduct, type Product } from '../products/samples'
import { address, regionIn } from '../regions/rules'
import type { Merchant } from '../shops/samples'
import { type ProductTerms, plainTerms } from './samples'

type Sent = Call['body']

/**
 * A product without stored terms gets a plain set that is not in the table yet. write adds it, so
 * just looking at a product stores nothing.
 */
const termsOf = (db: Db, { id, merchant_id }: Product) =>
  db.productTerms.find((each) => each.product_id === id) ?? plainTerms(id, merchant_id)

/**
 * Templates with merchant_id 0 are open to all shops.
 */
const templatesOf = (db: Db, shop: Merchant) =>
  db.contractTemplates.filter(({ merchant_id }) => [0, shop.id].includes(merchant_id))

const readYuan = (sent: unknown, what: string) => Number(readPrice(sent, what))

/**
 * A decimal such as 2.5 is refused here, not rounded.
 */
function readCount(sent: unknown, what: string) {
  const count = Number(readDecimal(sent, what))
  return Number.isInteger(count) ? count : refuse(`${what}必须是整数`)
}

/**
 * For a product that is not a fleet, the empty result leaves the stored hire fields untouched. The
 * negated comparison also catches a distance that is not a number.
 */
function readHire(sent: Sent) {
  if (!readFlag(sent.is_fleet)) return {}
  if (!(Number(sent.distance) > 0)) refuse('每几公里必须是大于0的数字')
  return Object.fromEntries(
    HIRE_FIELDS.map((name) => [name, Number(readDecimal(sent[name], '婚车配置'))]),
  )
}

/** New books are disabled. A product for sale needs an enabled one, or nobody could buy it. */
function readBook(db: Db, shop: Merchant, product: Product, sent: Sent) {
  const book = findOrRefuse(inShop(db.books, shop.id), sent.plan_book_id, '请选择本店的档期本')
  // A product that is already on sale with this book may be saved again after the book was
  // disabled. Choosing a disabled book anew, or putting the product back on sale with it, is
  // refused.
  const wasOffered = product.product_status && product.plan_book_id === book.id
  if (!book.status && readFlag(sent.product_status) && !wasOffered)
    refuse('档期本已禁用，请先启用它')
  return book.id
}

/** Reads the fields that the editor may change. The app sends the whole record. */
function readProduct(db: Db, shop: Merchant, product: Product, sent: Sent): Partial<Product> {
  const covers = readPictures(sent.covers)
  const is_plan = readFlag(sent.is_plan)
  // Switching off the plan or the contract stores 0 as its id, and the id that was sent is then
  // not even checked. The first cover doubles as the product's picture.
  return {
    platform_cate_id: findOrRefuse(
      inShop(db.productCates, 0),
      sent.platformCateId,
      '请选择平台类目',
    ).id,
    cate_id: findOrRefuse(inShop(db.productCates, shop.id), sent.cate_id, '请选择店内类目').id,
    name: text(sent.name) || refuse('请填写标题'),
    sketch: text(sent.sketch),
    intro: text(sent.intro),
    covers,
    picture: covers[0] ?? '',
    add_covers_to_intro: readFlag(sent.add_covers_to_intro),
    video_url: text(sent.video_url),
    market_price: readYuan(sent.market_price, '市场价'),
    product_status: readFlag(sent.product_status),
    is_new: readFlag(sent.is_new),
    is_stock_visible: readFlag(sent.is_stock_visible),
    is_location_required: readFlag(sent.is_location_required),
    is_plan,
    plan_book_id: is_plan && readBook(db, shop, product, sent),
    contract_id:
      readFlag(sent.is_open_contract) &&
      findOrRefuse(templatesOf(db, shop), sent.contract_id, '请选择本店的合同').id,
    is_fleet: readFlag(sent.is_fleet),
    ...readHire(sent),
  }
}

/**
 * The commission fields arrive in an object of their own beside the model, hence the second
 * argument.
 */
function readTerms(sent: Sent, rate: Sent): Partial<ProductTerms> {
  return {
    cost_price: readDecimal(sent.cost_price, '成本价'),
    warning_stock: readCount(sent.warning_stock, '库存警告'),
    area_id: regionIn(address(regionIn(sent))),
    is_header: readFlag(sent.is_header),
    is_location: readFlag(sent.is_location),
    is_open_commission: readFlag(sent.is_open_commission),
    is_fixed: readFlag(rate.is_fixed),
    distribution_commission_money: readDecimal(rate.distribution_commission_money, '佣金'),
    updated_at: now(),
  }
}

/** The price and the stock of a product without options. */
function readOffer(product: Product, sent: Sent) {
  // Checked apart from the number, so that an empty price gets its own message.
  if (!text(sent.price)) refuse('请填写售卖价')
  const price = readYuan(sent.price, '售卖价')
  const stock = readCount(sent.stock, '库存')
  if (product.sku.length < 2) return { price, stock }
  // With several options, one price and stock can't say which option they mean. The form must send
  // back the same figures that formOf gave it. The result is then undefined, which tells write to
  // leave the options alone.
  if (stock !== stockOf(product) || price !== lowestPrice(product))
    refuse('该商品有多个规格，价格和库存请在电脑端按规格修改')
}

function formOf(db: Db, shop: Merchant, product: Product): ProductFormAnswer {
  const { is_fixed, distribution_commission_money, area_id, ...terms } = termsOf(db, product)
  const cate = (id: number) => db.productCates.find((each) => each.id === id)
  const book = db.books.find(({ id }) => id === product.plan_book_id)
  const template = db.contractTemplates.find(({ id }) => id === product.contract_id)
  // Without a distance the hire fields are shown empty instead of as zeros.
  const hire = HIRE_FIELDS.map((name) => [name, product.distance ? product[name] : ''])
  // Later spreads win, so the fields written out at the end replace the raw ones. A product that
  // is not stored yet shows an empty id and price and a stock of 9999, and terms without an area
  // fall back to the shop's.
  return {
    model: {
      ...product,
      ...terms,
      ...address(area_id || shop.area_id),
      ...Object.fromEntries(hire),
      id: product.id || '',
      price: product.id ? yuanText(lowestPrice(product)) : '',
      market_price: product.market_price ? yuanText(product.market_price) : '',
      stock: product.id ? stockOf(product) : 9999,
      is_open_contract: product.contract_id ? 1 : 0,
      add_covers_to_intro: product.add_covers_to_intro ?? 0,
    },
    commissionRate: { is_fixed, distribution_commission_money },
    platformCateId: product.platform_cate_id,
    platformCateSelected: cate(product.platform_cate_id),
    cate: cate(product.cate_id),
    books: book && { id: book.id, title: book.title },
    contracts: template && { id: template.id, title: template.title },
    addToContenTypes: { 0: '不添加', 1: '添加到详情' },
  }
}

export const productFormModule: Module = ({ db, get, form }) => {
  get(productSelect, (call) => ({
    models: call.page(inShop(db.products, call.myShop().id).reverse()).map(
      (product): OwnProduct => ({
        id: product.id,
        name: product.name,
        picture: product.picture,
        price: yuanText(lowestPrice(product)),
        product_status: product.product_status,
        created_at: product.create_at,
        updated_at: termsOf(db, product).updated_at || product.create_at,
      }),
    ),
  }))

  // The query may leave out merchant_id, but if it names a shop, it must be the caller's own.
  function shopOf({ myShop, query }: Call) {
    const shop = myShop()
    const isOwn = !query.merchant_id || query.merchant_id === String(shop.id)
    return isOwn ? shop : refuse('只能修改自己店铺的商品', 403)
  }
  // The search stays within the caller's shop, so another shop's product looks as if it did not
  // exist.
  const stored = (call: Call) =>
    findOrRefuse(inShop(db.products, shopOf(call).id), call.query.id, '商品不存在或已删除')
  // Builds a product without storing it, so opening an empty form or sending a faulty one leaves
  // no row behind.
  const fresh = (call: Call): Product => ({
    ...blankProduct(shopOf(call).id),
    is_plan: 1,
    is_new: 1,
    create_at: now(),
  })

  /** Reads everything before anything is written, so that a refusal changes nothing. */
  function read(call: Call, product: Product) {
    // A missing model becomes an empty object, so the readers refuse it with their own messages
    // instead of failing.
    const sent = call.body.model ?? {}
    return {
      fields: readProduct(db, shopOf(call), product, sent),
      offer: readOffer(product, sent),
      terms: readTerms(sent, call.body.commissionRate ?? {}),
    }
  }

  function write(product: Product, { fields, offer, terms }: ReturnType<typeof read>) {
    Object.assign(product, fields)
    // The app cannot set a category's picture, but the shop's page needs one.
    findOrRefuse(db.productCates, product.cate_id).cover ||= product.picture
    // An existing sku keeps its id. A new one gets the next id across the skus of all products,
    // not just of this one.
    const id = product.sku[0]?.id ?? nextId(db.products.flatMap(({ sku }) => sku))
    product.sku[0] ??= {
      id,
      data: '',
      name: '',
      price: 0,
      wholesale_price: 0,
      stock: 0,
      picture: '',
      status: 1,
    }
    // The offer is missing for a product with several options, whose prices, stock and pictures
    // then stay as they are.
    if (offer) Object.assign(product.sku[0], offer, { picture: product.picture })
    // This changes the stored terms in place, or the plain set if there are none. The check by
    // identity below adds the set once, so later saves don't create duplicates.
    const kept = Object.assign(termsOf(db, product), terms)
    if (!db.productTerms.includes(kept)) db.productTerms.push(kept)
    return { id: product.id }
  }

  form(createProduct, {
    get: (call) => formOf(db, shopOf(call), call.query.id ? stored(call) : fresh(call)),
    post(call) {
      // The form is read against a throwaway product first. Adding the product before that would
      // leave an empty one in the shop after a refusal.
      const changes = read(call, fresh(call))
      return write(add(db.products, fresh(call)), changes)
    },
    // Arguments are evaluated before the call, so read has finished its checks when write starts
    // to change the stored product.
    put: (call) => write(stored(call), read(call, stored(call))),
  })
}
