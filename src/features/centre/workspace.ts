import { $mHelper, $mRouter, isOne, type Num } from '@/utils'
import type { MenuGroup } from '@/utils/constData'

/** The member's record as sent to the centres of staff, promoters and suppliers. */
export interface WorkspaceMember {
  head_portrait?: string
  realname?: string
  nickname?: string
  promo_code?: string
  promoterLevel?: { name?: string } | null
  promoter?: {
    is_regional_agent?: Num
    regional_agent_level?: Num
    regional_agent_address_name?: string
    accumulate_brokerage?: Num
    user_brokerage?: Num
    amount_drawn_brokerage?: Num
    promoter_brokerage?: Num
    regional_agent_brokerage?: Num
    sell_num?: Num
    sell_money?: Num
  } | null
  /** how many storerooms the employee can open */
  stockCount?: Num
  display_config?: Record<string, unknown>
  menuList?: { list?: MenuGroup[] }
}

type Holder = Pick<WorkspaceMember, 'promoter' | 'stockCount'> | null

/** Why this member cannot open an entry, or undefined. The URL must match exactly. */
export function obstacleTo(url: string, holder: Holder): string | undefined {
  if (url === '/pages/distribution/regional/apply' && isOne(holder?.promoter?.is_regional_agent))
    return '您已经是区域代理，请点击用户信息进行查看'
  if (url === '/pages/staff/stock/index' && Number.parseInt(String(holder?.stockCount), 10) < 1)
    return '您暂无权限'
  return undefined
}

export function navTo(url: string, holder: Holder) {
  const obstacle = obstacleTo(url, holder)
  if (obstacle) $mHelper.toast(obstacle)
  else if (url) $mRouter.push({ route: url })
}

/** The props of `<CentreFrame>` that describe a member. Use them with `v-bind`. */
export const identityOf = (member: WorkspaceMember | null) => ({
  portrait: member?.head_portrait,
  name: member?.realname || member?.nickname,
  tag: member?.promoterLevel?.name,
  line: `推广码：${member?.promo_code ?? ''}`,
  copy: member?.promo_code,
})
