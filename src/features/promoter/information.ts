import type { WorkspaceMember } from '@/features/centre/workspace'
import { isOne, type Num } from '@/utils/values'
import { AGENT_LEVELS, agentLevelOf } from './applications'

/** The promoter's record and the texts of the programme. */
export interface PromoterInformation extends WorkspaceMember {
  setting?: { description?: string; agent_description?: string }
  /** only the number 1 shows the tables with the levels */
  tableShow?: Num
}

/**
 * Whether a feature is shown. Only for these two flags, 1 means visible. Elsewhere 1 means hidden.
 */
export const isSwitchedOn = (info: PromoterInformation, name: 'level' | 'region_level') =>
  isOne(info.display_config?.[`platform_function_del_${name}`])

export function informationFigures(info: PromoterInformation) {
  const promoter = info.promoter ?? {}
  const figure = (title: string, value?: Num, shown = value) =>
    value ? [{ title, value: shown }] : []
  const level = promoter.regional_agent_level
  const asAgent = [
    figure('是否区域代理', '是'),
    figure('代理级别', level, agentLevelOf(level)?.name ?? ''),
    figure('区域代理佣金(元)', promoter.regional_agent_brokerage),
    figure('代理地区', promoter.regional_agent_address_name),
  ]
  return [
    figure('当前佣金(元)', promoter.user_brokerage),
    figure('累计佣金(元)', promoter.accumulate_brokerage),
    figure('已提现佣金(元)', promoter.amount_drawn_brokerage),
    figure('分销商佣金(元)', promoter.promoter_brokerage),
    ...(isSwitchedOn(info, 'region_level') && isOne(promoter.is_regional_agent) ? asAgent : []),
  ].flat()
}

/** The levels of regional agents, from district to province. */
export const regionalLevels = (config: Record<string, Num>) =>
  AGENT_LEVELS.map(({ name, key }) => ({
    name,
    money: config[`${key}_money`],
    award: config[`${key}_award`],
  })).reverse()
