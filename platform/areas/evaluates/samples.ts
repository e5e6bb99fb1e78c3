/*
 * Defines a stored review and creates the sample reviews. A short tuple per review holds what
 * differs, and `evaluates` derives the rest from the tuple's position, so inserting one in the
 * middle changes the author, age and pictures of those after it.
 */
import { art } from '../../art'
import { DAY, now } from '../../core'

/** A buyer's review of a purchase. */
export interface Evaluate {
  id: number
  /**
   * 0 in a sample that is not tied to an order line.
   */
  order_line_id: number
  /** 0: added automatically because the buyer wrote none */
  member_id: number
  merchant_id: number
  product_id: number
  sku_name: string
  is_anonymous: 0 | 1
  /** 1 to 5 stars; 0 for a rating that does not apply */
  scores: number
  plan_score: number
  loc_score: number
  service_score: number
  express_score: number
  content: string
  covers: string[]
  video: string
  created_at: number
  /** when the buyer added to the review, or 0 */
  again_addtime: number
  again_content: string
  again_covers: string[]
}

type Said = [
  product: number,
  merchant: number,
  scores: number,
  content: string,
  more?: string,
  line?: number,
]
const said: Said[] = [
  [
    4,
    1,
    5,
    '菜品分量足，长辈们都说好吃，服务员上菜节奏也刚好。',
    '婚礼后又来办了满月酒，水准一样稳。',
  ],
  [4, 1, 4, '大厅没有柱子，每桌都看得见舞台。停车位稍微紧张。'],
  [1, 1, 5, '灯光和大屏效果比照片还好，管家全程跟着我们。'],
  [35, 5, 5, '盒子质感很好，印的名字很清楚，宾客都舍不得拆。'],
  [35, 5, 3, '糖果不错，物流慢了一天。'],
  [37, 5, 5, '莲蓉不腻，老人很喜欢。', '第二次回购了。'],
  [37, 5, 2, '有一枚饼压碎了，客服补发了一份。'],
  [45, 6, 5, '腰身改得特别合适，拖尾拍照很美。'],
  [43, 5, 5, '香味淡淡的，宾客很喜欢。', '', 1],
]

export function evaluates(): Evaluate[] {
  return said.map(([product_id, merchant_id, scores, content, more = '', line = 0], at) => {
    // Ages grow by nine days per entry: the first is 45 days old, the second 54.
    const created_at = now() - (at + 5) * 9 * DAY
    // Members 1 and 2 take turns, positions 0, 3 and 6 are anonymous, and even positions have two
    // pictures. An addition follows 12 days after the review.
    return {
      id: at + 1,
      order_line_id: line,
      member_id: (at % 2) + 1,
      merchant_id,
      product_id,
      sku_name: '',
      is_anonymous: at % 3 ? 0 : 1,
      scores,
      plan_score: 0,
      loc_score: 0,
      service_score: scores,
      express_score: 0,
      content,
      covers: at % 2 ? [] : [art('couple', `said-${at}`), art('stage', `said-${at}`)],
      video: '',
      created_at,
      again_addtime: more ? created_at + 12 * DAY : 0,
      again_content: more,
      again_covers: [],
    }
  })
}
