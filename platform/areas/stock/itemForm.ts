/*
 * Serves the form with which staff add and edit catalogue items. Each request first settles the
 * shop and the editor's right, then finds the stored item or prepares a new one, and reads the
 * sent fields before it writes anything. A new item can start from a hand-typed line of a sheet,
 * which is then linked to it.
 */
import { createProduct } from '../../../src/api/shop'
import type { ItemFormAnswer } from '../../../src/features/items/itemForm'
import { add, type Call, findOrRefuse, inShop, type Module, refuse, text } from '../../core'
import type { Db } from '../../db'
import { readDecimal, readFlag, readPictures, readPrice } from '../../fields'
import { itemRight, unitOf } from './access'
import { blankItem, type StockItem } from './catalogue'
import { byStaff, catesOf, kindOf } from './picking'
import { fileLine } from './steps'
import { stockOf, storeroomsOf } from './storeroom'

/**
 * A flag missing from this list is not read from the form, so it would keep its blank or stored
 * value.
 */
const FLAGS = [
  'is_stock_visible',
  'is_new',
  'is_stock',
  'is_erp',
  'is_service',
  'product_status',
  'add_covers_to_intro',
] as const

/**
 * The right depends on the kind that the query's `display` stands for: `itemRight` asks for one
 * right for stock and another for expenses and services.
 */
function editorsShop(db: Db, call: Call): number {
  const shopId = unitOf(db, call)
  call.worksFor(shopId, itemRight(kindOf(call)))
  return shopId
}

/** The hand-typed line, and its sheet, from which a new item is created. */
function templateOf(db: Db, { query }: Call, shopId: number) {
  if (!query.tmpl_id) return undefined
  // Each line's id is lifted to the top level because `findOrRefuse` searches the entries by id.
  const lines = inShop(db.stockSheets, shopId).flatMap((sheet) =>
    sheet.list.map((line) => ({ id: line.id, line, sheet })),
  )
  const { line, sheet } = findOrRefuse(lines, query.tmpl_id, '单据中没有这件物品')
  // Either id shows that the line already belongs to an item, so the same line cannot create a
  // second one.
  return line.product_id || line.after_product_id ? refuse('该物品已建档', 409) : { line, sheet }
}

/**
 * Category and storeroom ids must belong to this shop, and the platform's category to shop 0. A
 * storeroom of 0 means none. Fields left out here, such as `stocks`, `deals` and `calc_type`, keep
 * the value of the blank or stored item.
 */
function readItem(db: Db, shopId: number, sent: Call['body']): Partial<StockItem> {
  return {
    platform_cate_id: findOrRefuse(
      inShop(db.productCates, 0),
      sent.platformCateId,
      '请选择平台类目',
    ).id,
    cate_id: findOrRefuse(inShop(db.productCates, shopId), sent.cate_id, '请选择库存类别').id,
    storeroom_id: Number(sent.storeroom_id)
      ? findOrRefuse(storeroomsOf(db, shopId), sent.storeroom_id, '小库不存在').id
      : 0,
    name: text(sent.name) || refuse('请填写标题'),
    price: readPrice(sent.price, '进货价') || refuse('请填写进货价'),
    market_price: readPrice(sent.market_price, '市场价'),
    warning_stock: Number(readDecimal(sent.warning_stock, '库存警告')),
    barcode: text(sent.barcode),
    unit: text(sent.unit),
    sketch: text(sent.sketch),
    intro: text(sent.intro),
    covers: readPictures(sent.covers),
    ...Object.fromEntries(FLAGS.map((flag) => [flag, readFlag(sent[flag])])),
  }
}

export const itemFormModule: Module = ({ db, get, post, put }) => {
  function prepared(call: Call, shopId: number): Omit<StockItem, 'id'> {
    const {
      name = '',
      unit = '',
      barcode = '',
      price = '',
      picture = '',
    } = templateOf(db, call, shopId)?.line ?? {}
    // Preselects the shop's first category of this kind, or 0 if it has none.
    const cate_id = Number(catesOf(db, shopId, kindOf(call))[0]?.id ?? 0)
    return {
      ...blankItem(shopId),
      cate_id,
      name,
      unit,
      barcode,
      price,
      covers: picture ? [picture] : [],
    }
  }
  function stored(call: Call, shopId: number) {
    // Searching this shop's items alone makes another shop's item id end like an unknown one.
    const item = findOrRefuse(inShop(db.stockItems, shopId), call.query.id, '物品不存在')
    // The right to one kind of item must not open items of another kind.
    if (!item[`is_${kindOf(call)}`])
      call.worksFor(shopId, itemRight(item.is_stock ? 'stock' : 'erp'))
    return item
  }

  function load(call: Call): ItemFormAnswer {
    const shopId = editorsShop(db, call)
    const item = call.query.id ? stored(call, shopId) : prepared(call, shopId)
    const cate = (id: number) => db.productCates.find((each) => each.id === id)
    return {
      model: { ...item, stock: stockOf(item), product_type_id: 5 },
      platformCateId: item.platform_cate_id,
      platformCateSelected: cate(item.platform_cate_id),
      cate: cate(item.cate_id),
      storeroom: cate(item.storeroom_id),
      addToContenTypes: ['不添加', '添加到详情'],
    }
  }

  function create(call: Call) {
    const shopId = editorsShop(db, call)
    const sent = call.body.model ?? {}
    // Runs before `add`, so a line that already has an item is refused before a duplicate is
    // stored.
    const template = templateOf(db, call, shopId)
    const item = add(db.stockItems, { ...blankItem(shopId), ...readItem(db, shopId, sent) })
    // The form cannot set the stock, which only changes through sheets.
    if (template) fileLine(db, template.sheet, template.line, item)
    return { id: item.id }
  }

  function update(call: Call) {
    const shopId = editorsShop(db, call)
    // Both arguments are evaluated before the row is changed in place, so a refused field leaves
    // the item as it was.
    const { id } = Object.assign(stored(call, shopId), readItem(db, shopId, call.body.model ?? {}))
    return { id }
  }

  get(createProduct, load, byStaff)
  post(createProduct, create, byStaff)
  put(createProduct, update, byStaff)
}
