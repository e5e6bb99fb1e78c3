/*
 * Holds the reading side of reviews: the filters of a list, the counts for its chips and the form
 * in which a review is sent. The counts run through the same filters as the list, so a chip's
 * number and the list behind it follow one rule.
 */
import type { Evaluation } from '../../../src/features/order/types'
import type { AtLeast } from '../../core'
import type { Db } from '../../db'
import type { Evaluate } from './samples'

/** 3 good, 2 ordinary, 1 negative. */
const explain = ({ scores }: Evaluate) => (scores > 3 ? 3 : scores > 2 ? 2 : 1)

/**
 * Keys are the names of query parameters, and values arrive as strings, which is why ids are
 * converted before comparing. `has_cover` and `has_again` ignore the value.
 */
export const evaluateFilters: Record<string, (each: Evaluate, value: string) => boolean> = {
  product_id: (each, value) => String(each.product_id) === value,
  merchant_id: (each, value) => String(each.merchant_id) === value,
  explain_type: (each, value) => String(explain(each)) === value,
  has_cover: (each) => each.covers.length > 0,
  has_again: (each) => each.again_addtime > 0,
  // Reviews without a member were added automatically: `member_id` 0 matches "1", others match
  // "0".
  is_auto: (each, value) => (each.member_id ? '0' : '1') === value,
}

/** The counts that the filter chips of an evaluation list show. */
export function evaluateStat(db: Db, product_id: number) {
  const all = db.evaluates.filter((each) => each.product_id === product_id)
  const count = (name: string, value = '1') =>
    all.filter((each) => evaluateFilters[name](each, value)).length
  return {
    product_id,
    total_num: all.length,
    good_num: count('explain_type', '3'),
    ordinary_num: count('explain_type', '2'),
    negative_num: count('explain_type', '1'),
    cover_num: count('has_cover'),
    again_num: count('has_again'),
  }
}

export function evaluateRecord(db: Db, each: Evaluate) {
  // An anonymous review finds no author, just like an automatic one.
  const author = db.members.find((member) => member.id === each.member_id && !each.is_anonymous)
  // The spread must come first. The fields after it replace the stored `member_id` with 0 when
  // there is no author to show.
  return {
    ...each,
    member_id: author?.id ?? 0,
    member_nickname: author?.nickname ?? '',
    member_head_portrait: author?.head_portrait ?? '',
    merchant_name: db.merchants.find((merchant) => merchant.id === each.merchant_id)?.title ?? '',
    product_name: db.products.find((product) => product.id === each.product_id)?.name ?? '',
    has_again: each.again_addtime ? 1 : 0,
  } satisfies AtLeast<Evaluation>
}
