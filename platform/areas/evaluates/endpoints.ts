/*
 * Lists reviews and lets buyers write and extend them. A review belongs to one order line, whose
 * `is_evaluate` goes from unset to 1 with the review and to 2 with the later addition. Both posts
 * find the line through `lineOf`, which looks only in the caller's own orders. The stored rows are
 * turned into the app's form by `evaluateRecord`.
 */
import * as api from '../../../src/api/member'
import * as shop from '../../../src/api/shop'
import { add, findOrRefuse, fromJson, type Module, now, refuse, text } from '../../core'
import { readFlag, readPictures } from '../../fields'
import type { Member } from '../members/samples'
import { lineRecord, mayEvaluate, withoutPrice } from '../orders/record'
import { orderOf } from '../orders/rules'
import type { OrderLine } from '../orders/samples'
import { evaluateFilters, evaluateRecord } from './record'

/**
 * Rounds to whole stars and clamps to 0 to 5. "4.6" gives 5, -2 gives 0, and a missing or
 * non-numeric value gives 0.
 */
const stars = (value: unknown) => Math.min(5, Math.max(0, Math.round(Number(value) || 0)))

export const evaluatesModule: Module = ({ db, get, post }) => {
  get(shop.evaluateList, (call) => {
    // Only filters with a non-empty query value apply. Without any, `every` accepts all reviews.
    const asked = Object.entries(evaluateFilters).filter(([name]) => text(call.query[name]))
    const found = db.evaluates.filter((each) =>
      asked.every(([name, fits]) => fits(each, call.query[name])),
    )
    // `filter` made a new array, so reversing it in place does not reorder the table.
    return { models: call.page(found.reverse()).map((each) => evaluateRecord(db, each)) }
  })

  get(api.orderProductIndex, (call) => {
    const order = orderOf(db, call.me(), call.query.order_id)
    return order.lines
      .filter((line) => !line.is_evaluate && mayEvaluate(order, line))
      .map((line) => withoutPrice(lineRecord(order, line)))
  })

  // Each rating applies only to certain types of order line.
  get(api.scoreConfig, () => ({
    plan_score: { types: [2, 4], default: 5 },
    loc_score: { types: [2], default: 5 },
    service_score: { types: [2, 3, 4], default: 5 },
    express_score: { types: [1], default: 5 },
    remark: { placeholder: '' },
  }))

  // Returns the stored line itself, not a copy. The callers rely on this when they set
  // `is_evaluate` on it.
  const lineOf = (member: Member, id: unknown): OrderLine => {
    // The member is part of the search, so a line from somebody else's order gets the same 404 as
    // an unknown id.
    const order = db.orders.find(
      (each) =>
        each.member_id === member.id && each.lines.some((line) => String(line.id) === text(id)),
    )
    if (!order) refuse('订单不存在', 404)
    const line = findOrRefuse(order.lines, text(id))
    return mayEvaluate(order, line) ? line : refuse('该商品暂不能评价')
  }

  post(api.evaluateCreate, (call) => {
    const me = call.me()
    const sent = fromJson(call.body.evaluate)
    if (!Array.isArray(sent) || !sent.length) refuse('请填写评价')
    const lines = sent.map((each) => lineOf(me, each?.order_product_id))
    const isTwice = new Set(lines).size < lines.length
    if (isTwice || lines.some((line) => line.is_evaluate)) refuse('该商品已评价')
    // The pictures of all entries are read before the loop stores the first review, so a refusal
    // here leaves nothing half saved.
    const covers = sent.map((said) => readPictures(said.covers, 8))
    for (const [at, line] of lines.entries()) {
      const said = sent[at]
      // The overall score falls back to 5 when it is missing or 0. The four partial ratings keep
      // 0, which marks them as not applicable.
      add(db.evaluates, {
        order_line_id: line.id,
        member_id: me.id,
        merchant_id: findOrRefuse(db.products, line.product_id).merchant_id,
        product_id: line.product_id,
        sku_name: line.sku_name,
        is_anonymous: readFlag(said.is_anonymous),
        scores: stars(said.scores) || 5,
        plan_score: stars(said.plan_score),
        loc_score: stars(said.loc_score),
        service_score: stars(said.service_score),
        express_score: stars(said.express_score),
        content: text(said.content).slice(0, 140),
        covers: covers[at],
        video: text(said.video),
        created_at: now(),
        again_addtime: 0,
        again_content: '',
        again_covers: [],
      })
      line.is_evaluate = 1
    }
  })

  post(api.evaluateAgain, (call) => {
    const line = lineOf(call.me(), call.query.order_product_id ?? call.body.order_product_id)
    const first = db.evaluates.find((each) => each.order_line_id === line.id)
    if (!first) refuse('请先发表评价')
    // `again_addtime` doubles as the flag for an existing addition, so a review can be extended
    // once.
    if (first.again_addtime) refuse('该商品已追加评价')
    first.again_covers = readPictures(call.body.again_covers, 8)
    first.again_content = text(call.body.again_content).slice(0, 140)
    first.again_addtime = now()
    line.is_evaluate = 2
  })
}
