import { daysAgo } from '../../core'

/** 1 for a province, 2 for a city, 3 for a district. */
export type AgentLevel = 1 | 2 | 3

/** The region in which an agent earns commission from all shops. */
export interface Agency {
  level: AgentLevel
  region_id: number
  address_name: string
}

/** A promoter's commission on an order. Money is in cents. */
export interface Commission {
  id: number
  member_id: number
  buyer_id: number
  /** 0 if the order is not part of the sample data */
  order_id: number
  map_sn: string
  remark: string
  record_type: 'promoter_brokerage' | 'regional_agent_brokerage'
  /** 0 for the promoter's own customer or region; 1 and 2 for a customer of their team */
  depth: number
  /** the per cent of `base` when the order was paid */
  rate: number
  base: number
  amount: number
  /** 0 pending until the order is complete, 1 settled, -1 void */
  state: 0 | 1 | -1
  created_at: number
  accomplish_time: number
}

interface Application {
  id: number
  member_id: number
  /** 0 in review, 1 accepted, -1 rejected */
  state: 0 | 1 | -1
  created_at: number
}

export interface PromoterApplication extends Application {
  promoter_level_id: number
  realname: string
  mobile: string
  identity_card: string
}

export interface AgentApplication extends Application {
  agency: Agency
  address_details: string
}

/**
 * `rates` are the per cent for the buyer's promoter, that promoter's inviter and the next inviter.
 */
export const promoterLevels = [
  { id: 1, name: '初级推广员', money: 0, rates: [5, 2, 1] },
  { id: 2, name: '金牌推广员', money: 50000, rates: [8, 3, 1] },
]

/** The sales in yuan that an applicant needs, and the agent's commission in per cent. */
export const agentLevels: Record<AgentLevel, { key: string; money: number; award: number }> = {
  1: { key: 'province', money: 500000, award: 0.5 },
  2: { key: 'city', money: 100000, award: 1 },
  3: { key: 'area', money: 30000, award: 2 },
}

export function commissions(): Commission[] {
  const lines: [earner: number, buyer: number, days: number, yuan: number, remark: string][] = [
    [7, 2, 96, 26800, '锦绣厅婚宴套餐'],
    [7, 1, 70, 18800, '户外草坪婚礼策划'],
    [7, 3, 48, 21330, '宴会厅花艺布置'],
    [3, 6, 40, 3200, '婚礼跟拍双机位'],
    [7, 6, 40, 3200, '婚礼跟拍双机位'],
    [7, 2, 26, 5400, '自然光婚纱照'],
    [7, 1, 0.3, 1280, '手工喜饼礼盒'],
  ]
  return lines.map(([member_id, buyer_id, days, yuan, remark], at) => {
    const depth = member_id === 7 && buyer_id === 6 ? 1 : 0
    const rate = promoterLevels[0].rates[depth]
    const isSettled = days > 10
    return {
      id: at + 1,
      member_id,
      buyer_id,
      order_id: 0,
      map_sn: String(daysAgo(days) * 100 + buyer_id),
      remark,
      record_type: 'promoter_brokerage',
      depth,
      rate,
      base: yuan * 100,
      amount: yuan * rate,
      state: isSettled ? 1 : 0,
      created_at: daysAgo(days),
      accomplish_time: isSettled ? daysAgo(days - 10) : 0,
    }
  })
}

export const promoterApplications = (): PromoterApplication[] => [
  {
    id: 1,
    member_id: 7,
    promoter_level_id: 1,
    realname: '何俊杰',
    mobile: '13800000007',
    identity_card: '320106199001010017',
    state: 1,
    created_at: daysAgo(130),
  },
]

export const agentApplications = (): AgentApplication[] => [
  {
    id: 1,
    member_id: 7,
    agency: { level: 3, region_id: 320104, address_name: '江苏省南京市秦淮区' },
    address_details: '中山南路89号',
    state: -1,
    created_at: daysAgo(80),
  },
]
