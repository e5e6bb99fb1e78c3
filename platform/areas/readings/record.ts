/*
 * Turns a stored reading into answers for one reader: a full record and a short card. Both ask
 * mayRead whether the reading is free or paid for, and withhold the video URL if it is neither.
 * The full record also looks up the reader's order, so that an unpaid one leads to its payment.
 */
import type { Course, ReadingAnswer } from '../../../src/features/reading/types'
import { money } from '../../amounts'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import type { Order } from '../orders/samples'
import { mayRead, orderFor } from './rules'
import type { Reading } from './samples'

/**
 * An order without a pay_time leads to the payment page, which takes the id under another name,
 * order_id.
 */
export const orderRoute = ({ id, pay_time }: Order) =>
  pay_time ? `/pages/order/detail?id=${id}` : `/pages/user/money/pay?order_id=${id}`

/** An article or course for this reader. The paid content is sent only to buyers. */
export function readingRecord(db: Db, reading: Reading, reader: Member | null): ReadingAnswer {
  // For a reader without access the lessons are rebuilt field by field below, so that their video
  // and content are never sent. The cover of the course replaces their own covers.
  const { id, title, description, cover, author_name, updated_at, price, lessons } = reading
  const isOpen = mayRead(db, reader, reading)
  const order = orderFor(db, reader, reading)
  return {
    model: {
      ...{ id, title, cover, author_name, updated_at },
      video: isOpen ? reading.video : '',
      content: reading.content + (isOpen && price ? reading.paid_content : ''),
      data: { time_visible: 1 },
    },
    topTemplate: '',
    footerTemplate: '',
    share: { title, desc: description, cover },
    config: {
      paragraph: isOpen
        ? lessons
        : lessons.map(({ id, title, address_name }) => ({
            id,
            title,
            address_name,
            covers: [cover],
          })),
      paragraphTitle: '目录',
      clickParagraphSwitchTo: 'content',
      is_need_login: isOpen || reader ? 0 : 1,
      nonAuthedText: isOpen ? '' : '购买后可学习全部内容',
      nonAuthedTextShort: isOpen ? '' : '未购买',
      bottomPanel: price || lessons.length ? 1 : 0,
      bottomIndex: '简介',
      bottomList: '课程目录',
      payable: price ? 1 : 0,
      payableTitle: `¥${money(price)} ${order ? '去支付' : '购买'}`,
      nopayableTitle: '查看订单',
      order_pay_time: order?.pay_time ?? 0,
      orderId: order?.id ?? 0,
      route: order ? orderRoute(order) : '',
    },
  }
}

export function courseCard(db: Db, reading: Reading, reader: Member | null): Course {
  const { id, title, cover, view } = reading
  const flag = mayRead(db, reader, reading) ? 1 : 0
  // Everybody may know that there is a video, but only buyers get its URL.
  const video = reading.video && (flag ? reading.video : 'locked')
  // An empty video stays empty, so 'locked' appears only where there is one. Both flags are 1 for
  // a reader with access and 0 otherwise.
  return { id, title, cover, view, video, is_visible: flag, is_cover_hide: flag }
}
