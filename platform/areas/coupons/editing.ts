/*
 * Translates between stored coupon types and the form of the shop's coupon editor. `editorRecord`
 * builds the draft and the choices that the form shows, and the same choice lists are used to read
 * the answers back. `readWorth` and `readTerms` check a sent form and return the fields to store,
 * but write nothing themselves. `takesAway` compares a stored type with the result of `readWorth`,
 * so it has to run before that result is assigned to the type.
 */
import type { CouponDraft, CouponOptions } from '../../../src/features/coupon/editor'
import { type Call, findOrRefuse, inShop, now, refuse, text } from '../../core'
import type { Db } from '../../db'
import {
  type Choice,
  onOrOff,
  readCents,
  readChoice,
  readCount,
  readMinute,
  writeMinute,
} from '../../fields'
import { productRow } from '../products/record'
import { validityOf } from './rules'
import type { CouponType } from './samples'

const kinds: Choice<1 | 2>[] = [
  { name: '满减', value: 1 },
  { name: '折扣', value: 2 },
]
const terms: Choice<0 | 1>[] = [
  { name: '固定时间', value: 0 },
  { name: '领到券当日开始', value: 1 },
]
const yesOrNo: Choice<0 | 1>[] = [
  { name: '是', value: 1 },
  { name: '否', value: 0 },
]
const ranges: Choice<1 | 2>[] = [
  { name: '全部商品', value: 1 },
  { name: '部分商品', value: 2 },
]

/**
 * The end times are left out, so the shop has to fill them in: `readTerms` refuses a claiming
 * period that does not end after it starts.
 */
const newDraft = () => ({
  is_public: 1,
  is_show: 0,
  max_fetch: 1,
  get_start_time: writeMinute(now()),
  start_time: writeMinute(now()),
})

/**
 * Turns a stored type into form values. Zeros that mean "not set" become empty inputs, and so does
 * the discount of a type 1 coupon, which is stored as 100. The code is dropped here.
 */
const draftOf = ({ code: _, ...type }: CouponType) =>
  ({
    ...type,
    money: type.money || '',
    discount: type.type === 2 ? type.discount : '',
    fixed_term: type.fixed_term || '',
    get_start_time: writeMinute(type.get_start_time),
    get_end_time: writeMinute(type.get_end_time),
    start_time: writeMinute(type.start_time),
    end_time: writeMinute(type.end_time),
    product_ids: type.product_ids.map(String),
  }) satisfies CouponDraft

/** The coupon editor's data, for an existing coupon type or a new one. */
export function editorRecord(db: Db, type?: CouponType) {
  // Starting from `product_ids` keeps the products in the order in which they are stored on the
  // coupon. An id whose product no longer exists gives no row, so it also disappears from the
  // options below.
  const products = (type?.product_ids ?? [])
    .flatMap((id) => db.products.filter((product) => product.id === id))
    .map((product) => productRow(db, product))
    .map(({ id, name, price }) => ({ id, name, price }))
  const options: CouponOptions = {
    coupon_type: kinds,
    term_of_validity_type: terms,
    yes_no: yesOrNo,
    ok_no: onOrOff,
    all_part: ranges,
    isNew: type ? 0 : 1,
    defaultCount: type?.count ?? 0,
    reissuenNum: 0,
    product_ids: products.map(({ id }) => String(id)),
    products,
  }
  return { model: type ? draftOf(type) : newDraft(), options }
}

type Sent = Call['body']

/** Reads a coupon's value and the products that it applies to. */
export function readWorth(db: Db, shopId: number, sent: Sent) {
  const type = readChoice(sent.type, kinds, '券类型')
  // The kind that is not chosen gets its neutral value: money 0 or discount 100. `takesAway`
  // relies on this when it compares both fields. Amounts are read in cents and stored in yuan, so
  // 1250 becomes 12.5.
  const money = type === 1 ? readCents(sent.money, '面额') / 100 : 0
  const discount = type === 2 ? readCount(sent.discount, '折扣率') : 100
  if (type === 1 && !money) refuse('面额必须大于0')
  if (type === 2 && (discount < 1 || discount > 99)) refuse('折扣率为1到99的整数，85即8.5折')

  const range_type = readChoice(sent.range_type, ranges, '参与商品')
  const own = inShop(db.products, shopId)
  const picked: unknown[] =
    range_type === 2 && Array.isArray(sent.product_ids) ? sent.product_ids : []
  // Each id must belong to one of this shop's products, otherwise the whole form is refused. The
  // set removes products that were picked twice. With range 1 nothing is picked, so the stored
  // list is empty.
  const product_ids = [...new Set(picked.map((id) => findOrRefuse(own, id, '商品不存在').id))]
  if (range_type === 2 && !product_ids.length) refuse('请选择参与商品')
  const at_least = readCents(sent.at_least, '使用门槛') / 100
  return { type, money, discount, at_least, range_type, product_ids }
}

/**
 * Whether members who already hold a coupon of `type` would lose value by the change to `worth`.
 */
export const takesAway = (type: CouponType, worth: ReturnType<typeof readWorth>) =>
  worth.type !== type.type ||
  worth.money < type.money ||
  worth.discount > type.discount ||
  worth.at_least > type.at_least ||
  (worth.range_type === 2 &&
    (type.range_type === 1 || type.product_ids.some((id) => !worth.product_ids.includes(id))))

/** Reads who may claim the coupon, when, and how long it stays valid. */
export function readTerms(sent: Sent) {
  const term_of_validity_type = readChoice(sent.term_of_validity_type, terms, '有效类型')
  // Only one way of limiting validity is stored. By days, both dates are 0 and the real ones are
  // worked out when a member claims; otherwise `fixed_term` is 0.
  const byDays = term_of_validity_type === 1
  const read = {
    title: text(sent.title) || refuse('请填写优惠券名称'),
    max_fetch: readCount(sent.max_fetch, '每人领取'),
    max_day_fetch: readCount(sent.max_day_fetch, '每日领取'),
    get_start_time: readMinute(sent.get_start_time, '开始时间'),
    get_end_time: readMinute(sent.get_end_time, '结束时间'),
    term_of_validity_type,
    fixed_term: byDays ? readCount(sent.fixed_term, '有效天数') || refuse('至少1天有效') : 0,
    start_time: byDays ? 0 : readMinute(sent.start_time, '生效时间'),
    end_time: byDays ? 0 : readMinute(sent.end_time, '过期时间'),
    is_public: readChoice(sent.is_public, yesOrNo, '是否公开'),
    is_show: readChoice(sent.is_show, yesOrNo, '首页显示'),
    status: readChoice(sent.status, onOrOff, '状态'),
  }
  if (read.get_end_time <= read.get_start_time) refuse('结束时间必须晚于开始时间')
  // Equal times are allowed because `validityOf` takes them as the whole day. A type valid by days
  // has 0 for both, so it passes as well.
  if (read.end_time < read.start_time) refuse('过期时间不能早于生效时间')
  // Otherwise a member could claim a coupon that has already expired. The end comes from
  // `validityOf` because equal times last until the end of the day: with both at 10:00 and
  // claiming open until 18:00 that day, `until` is 23:59:59 and the form is accepted.
  if (!byDays && validityOf(read).until < read.get_end_time)
    refuse('过期时间不能早于领取的结束时间')
  return read
}
