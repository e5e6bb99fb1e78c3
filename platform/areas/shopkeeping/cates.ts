/*
 * Lists and edits the categories of a shop, which serve its products and also the staff's stock,
 * erp, service and storeroom items. All kinds share one table: flags on a row mark the staff
 * kinds, and the display value in the query picks one. Reads return the matching rows as a tree.
 * Edits first pass through editable, which settles the shop and the rows that the caller may
 * touch, and both the category and its parent are then looked up among those rows.
 */
import { productCateEdit, productMchCate, productPlatformCate } from '../../../src/api/shop'
import { add, type Call, findOrRefuse, inShop, type Module, refuse, text } from '../../core'
import type { Db } from '../../db'
import { readFlag } from '../../fields'
import { withBelow } from '../products/record'
import type { ProductCate } from '../products/samples'
import { NEEDED, unitOf } from '../stock/access'

const STAFF_KINDS = {
  stock: 'stock_status',
  erp: 'erp_status',
  service: 'service_status',
  storeroom: 'is_storeroom',
} as const
const SWITCHES = [
  'status',
  'index_block_status',
  'cate_block_status',
  'stock_status',
  'erp_status',
] as const

/** The field that marks categories of the requested kind. Product categories have none. */
const kindFlag = (display?: string) =>
  Object.entries(STAFF_KINDS).find(([kind]) => kind === display)?.[1]

/**
 * The row is spread last, so the defaults fill in just the fields that it lacks.
 */
const cateRecord = (cate: ProductCate) => ({
  status: 1,
  index_block_status: 1,
  cate_block_status: 1,
  mode: '1',
  ...cate,
})

/**
 * Without a kind, a staff category still counts as a product category unless both block switches
 * are 0. With stock_status 1 and both at 0 it is left out, while a switch that is 1 or not set
 * keeps it in.
 */
function isOfKind(cate: ProductCate, display?: string) {
  const flag = kindFlag(display)
  if (flag) return !!cate[flag]
  const isForStaff = Object.values(STAFF_KINDS).some((each) => cate[each])
  return !isForStaff || cate.cate_block_status !== 0 || cate.index_block_status !== 0
}

/** A category is at the top level if its parent is not part of the list. */
function treeOf(cates: ProductCate[]) {
  // Categories that form a circle of parents would have no top level and vanish from the tree. The
  // check in put prevents such circles.
  const branch = (cate: ProductCate): object => ({
    ...cateRecord(cate),
    child: cates.filter(({ pid }) => pid === cate.id).map(branch),
  })
  return cates.filter(({ pid }) => !cates.some(({ id }) => id === pid)).map(branch)
}

/**
 * The categories that the caller may edit: all for the owner, and for staff those of their items.
 */
function editable(db: Db, call: Call) {
  const { display } = call.query
  const shopId = unitOf(db, call)
  const cates = inShop(db.productCates, shopId)
  // The owner gets every category, whatever kind is requested.
  if (call.me().merchant_id === shopId) return { shopId, cates }
  // Staff must name a staff kind, since product categories are for the owner.
  if (!kindFlag(display)) refuse('您暂无权限', 403)
  // Stock and storeroom categories ask for the stock right, the other two kinds for the outlay
  // right.
  call.worksFor(shopId, NEEDED[['stock', 'storeroom'].includes(display) ? 'stock' : 'outlay'].items)
  return { shopId, cates: cates.filter((cate) => isOfKind(cate, display)) }
}

/**
 * The parent must be in the given list, so staff can't hang a category under one that they may not
 * edit. A pid of 0 puts it at the top level, and an unknown mode becomes '1'.
 */
function readCate(cates: ProductCate[], body: Call['body']) {
  return {
    title: text(body.title) || refuse('请填写分类名称'),
    pid: Number(body.pid) ? findOrRefuse(cates, body.pid, '父级分类不存在').id : 0,
    mode: ['2', '3'].includes(text(body.mode)) ? text(body.mode) : '1',
    ...Object.fromEntries(SWITCHES.map((name) => [name, readFlag(body[name])])),
  }
}

export const catesModule: Module = ({ db, get, form }) => {
  get(productPlatformCate, () =>
    inShop(db.productCates, 0)
      .filter(({ pid }) => !pid)
      .map(cateRecord),
  )

  get(productMchCate, (call) =>
    treeOf(
      inShop(db.productCates, unitOf(db, call)).filter((cate) =>
        isOfKind(cate, call.query.display),
      ),
    ),
  )

  form(productCateEdit, {
    get: (call) => cateRecord(findOrRefuse(editable(db, call).cates, call.query.id, '分类不存在')),
    post(call) {
      const { shopId, cates } = editable(db, call)
      const flag = kindFlag(call.query.display)
      // The flag of the requested kind is spread last, so a new category belongs to that kind
      // whatever the body says.
      return add(db.productCates, {
        merchant_id: shopId,
        cover: '',
        ...(flag && { index_block_status: 0, cate_block_status: 0 }),
        ...readCate(cates, call.body),
        ...(flag && { [flag]: 1 }),
      })
    },
    put(call) {
      const { cates } = editable(db, call)
      const cate = findOrRefuse(cates, call.query.id, '分类不存在')
      const fields = readCate(cates, call.body)
      // Taking itself or a category below it as parent would close a circle. The fields are
      // assigned after this check, so a refusal leaves the category as it was.
      if (withBelow(db.productCates, cate.id).includes(fields.pid))
        refuse('不能选自己或下级作为父级')
      return Object.assign(cate, fields)
    },
  })
}
