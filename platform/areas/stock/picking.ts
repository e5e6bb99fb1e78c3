/*
 * Answers the pages on which staff choose a shop, a category, items, a supplier or a colleague for
 * a sheet. The query's `display` is mapped to a kind of item, and that kind selects the
 * categories, the items and the right to edit. Handlers settle the shop before they read its data,
 * mostly through `unitOf`. The item list also returns the sheet being continued, so the page can
 * go on from its lines.
 */
import { merchantsInOneGroup, staffInOneGroup } from '../../../src/api/merchants'
import { erpProductList, productCateCustom, productList } from '../../../src/api/shop'
import { StockIndex, supplier } from '../../../src/api/stock'
import type { Cate } from '../../../src/features/category/types'
import type { CatalogueAnswer, ItemsAnswer } from '../../../src/features/items/types'
import { type Call, dayOf, findOrRefuse, type Module, mentions, refuse } from '../../core'
import type { Db } from '../../db'
import { newestOf } from '../bookings/plan'
import { worksFor } from '../staff/rules'
import { authOf, itemRight, unitChoices, unitOf, unitsOf } from './access'
import type { ItemKind, StockItem } from './catalogue'
import { itemRow, sheetRecord, typeChoices } from './record'
import { planOf } from './saving'
import { displayOf, mayChange } from './steps'
import { storeroomsOf } from './storeroom'

/**
 * Several pages share a kind: pricing and cook both work on stock items. The keys also decide
 * which requests `byStaff` accepts, so a new key takes that `display` over on the shared paths.
 */
const KINDS: Record<string, ItemKind | undefined> = {
  stock: 'stock',
  pricing: 'stock',
  cook: 'stock',
  service: 'service',
  erp: 'erp',
  supplier: 'erp',
}
/** The shop's pages for customers use the same paths, but without a staff `display`. */
export const byStaff = { when: ({ query }: Call) => Object.keys(KINDS).includes(query.display) }
/**
 * The fallback serves paths registered without `byStaff`, where `display` may be absent.
 */
export const kindOf = ({ query }: Call) => KINDS[query.display] ?? 'erp'

/**
 * Starts at the top level, pid 0, and calls itself for the children. A category that is disabled
 * or lacks this kind's status hides its whole subtree.
 */
export function catesOf(db: Db, shopId: number, kind: ItemKind, pid = 0): Cate[] {
  return db.productCates
    .filter(
      (cate) =>
        cate.merchant_id === shopId &&
        cate.pid === pid &&
        cate[`${kind}_status`] &&
        cate.status !== 0,
    )
    .map(({ id, title, cover }) => ({ id, title, cover, child: catesOf(db, shopId, kind, id) }))
}

function findItems(db: Db, call: Call, shopId: number): StockItem[] {
  const { query } = call
  const cate = Number(query.cate_id)
  // Choosing a parent category also finds the items of its direct children. Without `cate_id` the
  // number is NaN, and the filter below lets every category through.
  const cates = [cate, ...db.productCates.filter(({ pid }) => pid === cate).map(({ id }) => id)]
  // An unknown or absent id finds no room, which switches the room filter off. Otherwise an item
  // matches if the room is its default or still holds some of it.
  const room = storeroomsOf(db, shopId).find(({ id }) => id === Number(query.ccate))
  // `filter` returns a new array, so the sorting below does not reorder the table itself.
  const found = db.stockItems.filter(
    (item) =>
      item.merchant_id === shopId &&
      item[`is_${kindOf(call)}`] &&
      (!cate || cates.includes(item.cate_id)) &&
      (!room || item.storeroom_id === room.id || item.stocks[room.id]) &&
      mentions(call.query.keyword, item.name, item.barcode),
  )
  // If both are sent, `total_sales` wins. The value `desc` sorts downwards and any other text
  // upwards. Prices are text, so they are compared as numbers; as text, 120 would come before 85.
  const field = (['total_sales', 'price'] as const).find((name) => query[name])
  if (field)
    return found.sort(
      (a, b) => (Number(a[field]) - Number(b[field])) * (query[field] === 'desc' ? -1 : 1),
    )
  // Items with a price agreed with the chosen supplier score 1 and move to the front. The sort is
  // stable, so the rest keep the table's order, and without a supplier nothing moves.
  const isDealt = (item: StockItem) => Number(Number(query.deal_supplier) in item.deals)
  return found.sort((a, b) => isDealt(b) - isDealt(a))
}

/** The sheet to continue with: the requested one or, for services, the booking's open sheet. */
function reopened(db: Db, call: Call, shopId: number) {
  const { id, plan_id } = call.query
  const me = call.me()
  if (Number(id)) {
    const sheet = findOrRefuse(db.stockSheets, id, '单据不存在')
    // A sheet asked for by id is refused when it is locked, so the user does not unknowingly start
    // another one.
    return mayChange(db, me, sheet) ? sheet : refuse('该单据已不能修改', 409)
  }
  if (kindOf(call) !== 'service' || !Number(plan_id)) return undefined
  return db.stockSheets.find(
    (sheet) =>
      sheet.merchant_id === shopId &&
      sheet.plan_id === Number(plan_id) &&
      displayOf(sheet) === 'service' &&
      mayChange(db, me, sheet),
  )
}

export const pickingModule: Module = ({ db, get }) => {
  get(StockIndex, (call) => ({
    models: unitsOf(db, call.me()).map(({ id, title }) => ({
      id,
      merchant_id: id,
      name: `${db.stockItems.filter((item) => item.merchant_id === id && item.is_stock).length}种物品`,
      merchant: {
        id,
        title,
        stockCate: storeroomsOf(db, id).map(({ id, title }) => ({ id, title })),
      },
    })),
  }))

  // `list` is a function because the shop is not known until `unitOf` has chosen and checked it.
  function catalogue(call: Call, list: (shopId: number) => Cate[]): CatalogueAnswer {
    const merchant_id = unitOf(db, call)
    const auth = authOf(db, call.me(), merchant_id)
    // The booking's names, place and date go only to members with the right `erpOutOrder`; for
    // others `plan` stays undefined.
    const named = auth.includes('erpOutOrder') && planOf(db, merchant_id, call.query.plan_id)
    // The query may name any row of a booking, but the details come from the one that `newestOf`
    // picks for the same root.
    const plan = named ? newestOf(db.plans, named.root_id) : undefined
    return {
      config: { type: 'one_product' },
      merchant_id,
      merchants: unitChoices(db, call.me()),
      list: list(merchant_id),
      options: {
        auth,
        plan: plan && {
          member_name: plan.member_name,
          member2_name: plan.member2_name,
          location: plan.location,
          date: dayOf(plan.date_time),
        },
      },
    }
  }
  get(
    productCateCustom,
    (call) => catalogue(call, (shopId) => catesOf(db, shopId, kindOf(call))),
    byStaff,
  )
  get(merchantsInOneGroup, (call) =>
    catalogue(call, () => unitsOf(db, call.me()).map(({ id, title }) => ({ id, title }))),
  )

  function items(call: Call): ItemsAnswer {
    const shopId = unitOf(db, call)
    const kind = kindOf(call)
    const found = findItems(db, call, shopId)
    const sheet = reopened(db, call, shopId)
    const mayEdit = worksFor(db, call.me(), shopId, itemRight(kind))
    // The first choice is 11 if the query or the reopened sheet names a booking, and 10 otherwise.
    // A service page with a booking thus offers 11 and 12.
    const types = [
      Number(call.query.plan_id) || sheet?.plan_id ? 11 : 10,
      ...(kind === 'service' ? [12] : []),
    ]
    // `totalCount` counts all matches, while `models` holds one page of them.
    return {
      models: call
        .page(found)
        .map((item) => itemRow(db, item, Number(call.query.deal_supplier), mayEdit)),
      options: { totalCount: `共${found.length}项` },
      typeList: kind === 'stock' ? undefined : typeChoices(...types),
      stockOrder: sheet && sheetRecord(db, sheet, call.me()),
    }
  }
  get(productList, items, byStaff)
  get(erpProductList, items)

  get(supplier, (call) => {
    const shopId = unitOf(db, call)
    const cate = Number(call.query.cate_id)
    const found = db.suppliers.filter(
      (each) =>
        each.merchant_id === shopId &&
        (!cate || each.cate_id === cate) &&
        mentions(call.query.keyword, each.name, each.linkman_name),
    )
    return { models: call.page(found), options: { totalCount: `共${found.length}家` } }
  })

  get(staffInOneGroup, (call) => {
    // `cate_id` is a shop's id here, because `merchantsInOneGroup` lists shops in place of
    // categories. That path bypasses `unitOf`, so the next line must check the shop itself.
    const shopId = Number(call.query.cate_id) || unitOf(db, call)
    call.worksFor(shopId)
    const owners = db.members
      .filter((member) => member.merchant_id === shopId)
      .map(({ id, realname, nickname }) => ({
        member_id: id,
        name: realname || nickname,
        phone: '',
        desc: '负责人',
      }))
    // An owner who is also on the staff is left out here and so appears once, as the owner.
    const staff = db.staff
      .filter(
        (post) =>
          post.merchant_id === shopId &&
          post.status === 1 &&
          !owners.some((owner) => owner.member_id === post.member_id),
      )
      .map(({ member_id, name, work_phone }) => ({
        member_id,
        name,
        phone: work_phone,
        desc: work_phone,
      }))
    const models = [...owners, ...staff].filter(({ name }) => mentions(call.query.keyword, name))
    return { models, options: { totalCount: `共${models.length}人` } }
  })
}
