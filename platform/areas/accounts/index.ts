import type { Area } from '../../area'
import type { Db, Tables } from '../../db'
import type { MenuEntry } from '../../menus'
import type { Order } from '../orders/samples'
import { accountsModule } from './endpoints'
import { ofShop } from './holders'
import { book } from './log'
import { takingsOf } from './record'
import { credits } from './samples'

const tables = { credits }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

const entry = (group: MenuEntry['group'], title: string, icon: string, page: string) => ({
  group,
  title,
  icon,
  url: `/pages/merchant/account/${page}`,
})

/** When an order ends, its shop gets the amount that was not refunded. */
function settle(db: Db, order: Order) {
  const num = takingsOf(order)
  const remark = `订单结算：${order.order_sn}`
  if (num) book(db, ofShop(order.merchant_id), { kind: 'money', num, remark })
}

export default {
  title: '账户',
  tables,
  endpoints: [accountsModule],
  private: { member: { credits: ['remark'] } },
  menus: {
    merchant: [
      { ...entry('财务管理', '我的账户', 'iconzhanghuzichan', 'account'), order: 10 },
      { ...entry('财务管理', '账单明细', 'iconchongzhijilu', 'bill'), order: 11 },
      entry('更多服务', '充值中心', 'iconerjiye-yucunkuan', 'recharge'),
      entry('更多服务', '我的积分', 'iconjifenqia', 'integral'),
      entry('更多服务', '会员中心', 'iconhuiyuanvip', 'center'),
      entry('更多服务', '会员等级', 'iconpaihang', 'level'),
      entry('更多服务', '开通会员', 'iconhuangguan', 'tovip'),
    ],
  },
  on: {
    orderFinished: settle,
    orderRefunded(db, order, line) {
      // A closed order can still hold money: the freight of a shipped parcel is not refunded.
      if (order.order_status === -4) settle(db, order)
      // A shop gets an order's money on completion, so an earlier refund takes nothing from the
      // shop.
      if (order.order_status !== 4 || !line.money) return
      const remark = `订单退款：${order.order_sn}`
      const num = -line.money
      book(db, ofShop(order.merchant_id), { kind: 'money', num, remark, undoes: true })
    },
  },
} satisfies Area
