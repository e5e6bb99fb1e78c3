import dayjs from 'dayjs'
import { yuanText } from '../../amounts'
import type { Call } from '../../core'
import type { Db } from '../../db'
import { findProducts, productRow } from '../products/record'
import { isRunning } from './rules'
import type { Campaign } from './samples'

/** The campaign's products in the query's shop or area, with their campaign prices. */
export function campaignRows(
  db: Db,
  type: Campaign['type'],
  query: Call['query'],
  counts = isRunning,
) {
  const offered = findProducts(db, query)
  return db.campaigns.flatMap((campaign) => {
    const product = offered.find((each) => each.id === campaign.product_id)
    if (!product || campaign.type !== type || !counts(campaign)) return []
    const { num, sales, product_stock, start_time, end_time } = campaign
    return [
      {
        ...productRow(db, product),
        marketing_id: campaign.id,
        marketing_price: yuanText(campaign.price),
        num,
        sales,
        product_stock,
        start_time,
        end_time,
      },
    ]
  })
}

/** The flash sales of five days, with today in the middle, grouped by date. */
export function flashSales(db: Db, query: Call['query']) {
  const today = dayjs().startOf('day')
  const rows = campaignRows(db, 'sec_kill', query, () => true)
  const dates = [-2, -1, 0, 1, 2].map((days) => {
    const day = today.add(days, 'day')
    const products = rows
      .filter((row) => day.isSame(dayjs.unix(row.start_time), 'day'))
      .map((row) => {
        const {
          marketing_id: id,
          marketing_price,
          sales,
          product_stock,
          start_time,
          end_time,
        } = row
        const schedule = Math.round((100 * sales) / (sales + product_stock))
        const product = { ...row, sec_kill_price: marketing_price, schedule }
        return { id, sec_kill_id: id, sales, product_stock, start_time, end_time, product }
      })
    const title = days < 0 ? '已结束' : days ? '即将开始' : '今日秒杀'
    return { date: day.format('MM-DD'), title, list: [{ id: days, title: '全天场', products }] }
  })
  return { dates, date: dates[2].date, list: dates[2].list }
}
