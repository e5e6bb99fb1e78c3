/*
 * Turns a member record into the figures and the menu groups of a promoter's centre. The figures
 * merge configured entries with amounts from the record, while the menu is written out here and
 * only its two team entries depend on the record's display flags. Neither function changes the
 * record.
 */
import type { WorkspaceMember } from '@/features/centre/workspace'
import { $mConstDataConfig, featureShown } from '@/utils'
import type { Figure, MenuGroup } from '@/utils/constData'

/** The four figures in the centre of a promoter. */
export function promoterFigures({ promoter }: WorkspaceMember): Figure[] {
  // Paired by position with `promotionIndexList`, so reordering either list alone puts amounts
  // under the wrong figures. A missing promoter or amount gives 0.
  const fields = ['accumulate_brokerage', 'user_brokerage', 'sell_num', 'sell_money'] as const
  return $mConstDataConfig.promotionIndexList.map((figure, at) => ({
    ...figure,
    value: promoter?.[fields[at]] ?? 0,
  }))
}

const entry = (title: string, icon: string, page: string) => ({
  title,
  icon,
  url: `/pages/distribution/${page}`,
})

export function promoterMenu({ display_config }: WorkspaceMember): MenuGroup[] {
  const shows = (name: string) =>
    featureShown(display_config, `platform_function_del_${name}`, 'hide')
  // A hidden entry is `false`, which `flatMap` replaces with an empty list, so it leaves no gap in
  // `children`.
  return [
    {
      title: '我的推广',
      icon: '/static/menu/marketing.svg',
      children: [
        entry('推广二维码', 'iconerweima', 'spread/promote'),
        entry('自推订单', 'iconzituidingdan', 'order/order'),
        shows('my_group') && entry('我的团队', 'iconwodetuandui', 'agent/agent'),
        shows('my_group_order') && entry('团队订单', 'icontuanduidingdan', 'order/order?type=team'),
        entry('分销商信息', 'iconfenxiaozhongxin', 'spread/spread'),
        entry('区域代理', 'iconquyudaili', 'regional/apply'),
      ].flatMap((each) => each || []),
    },
    {
      title: '佣金与提现',
      icon: '/static/menu/money.svg',
      children: [
        entry('我的佣金', 'iconwodeyongjin', 'brokerage/brokerage'),
        entry('申请提现', 'iconwoyaotixian', 'cash/cash'),
        entry('提现记录', 'icontixianjilu', 'cash/list'),
        entry('提现账号', 'icontixianzhanghao', 'withdraw/withdraw'),
      ],
    },
  ]
}
