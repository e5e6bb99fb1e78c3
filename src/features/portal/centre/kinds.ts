/*
 * Holds the fixed texts, routes and menus that tell the single's centre from the matchmaker's,
 * looked up by `MeType`. Two helpers then work on each centre entry: `isListed` decides whether it
 * appears, and `targetOf` where a tap on it leads.
 */
import { $mConstDataConfig, type Num } from '@/utils'
import type { CentreEntry } from '../types'

/**
 * These strings are also the keys of `CENTRES`, so a value that passes `isMeType` can index it.
 */
export type MeType = 'me' | 'agent'

export const isMeType = (value: unknown): value is MeType => value === 'me' || value === 'agent'

/**
 * For `me`, `box.url` uses type 2 but `pane.boxUrl` type 4; for `agent` both use 3.
 */
const card = (type: number) => `/pages/user/account/tovip?type=${type}`

/**
 * The differences between the centres of singles and matchmakers, as a tab of the portal (`pane`)
 * and as a separate `page`.
 */
export const CENTRES = {
  me: {
    name: '个人中心',
    cardType: 2,
    holds: 'is_datingSingle',
    box: { title: '尊享', info: '开通查看权限，优先推荐，专属客服指导', url: card(2) },
    pane: {
      editor: '/pages/user/userinfo/personinfo',
      chip: '单身信息',
      idPrefix: 'ID:DS/',
      verifyFrom: 'person',
      badge: '开通婚恋会员',
      boxUrl: card(4),
    },
    page: {
      other: { text: '婚介中心', url: '/pages/dating/agent' },
      badge: '婚恋会员',
      menuTitle: '我的服务',
      menu: $mConstDataConfig.weddingSingleSettingList,
    },
  },
  agent: {
    name: '婚介中心',
    cardType: 3,
    holds: 'is_datingAgent',
    box: { title: '婚介尊享', info: '推荐会员，推荐婚介，及时到账，专属客服指导', url: card(3) },
    pane: {
      editor: '/pages/user/userinfo/matchmaker',
      chip: '编辑信息',
      idPrefix: 'ID:HN/',
      verifyFrom: 'agent',
      badge: '开通婚介',
      boxUrl: card(3),
    },
    page: {
      other: { text: '切换单身', url: '/pages/dating/me' },
      badge: '开通婚介',
      menuTitle: '常用功能',
      menu: $mConstDataConfig.weddingAgentSettingList,
    },
  },
} as const

/** Only an explicit 0 takes a right away. A missing flag does not. */
const isZero = (flag?: Num) => Number.parseInt(String(flag), 10) === 0

/**
 * Hiding takes both flags: `auth` 0 with `rolelessDisplay` missing or 1 stays listed, and
 * `targetOf` then picks `authRedirect`.
 */
export const isListed = ({ auth, rolelessDisplay }: CentreEntry) =>
  !(isZero(auth) && isZero(rolelessDisplay))

export const targetOf = ({ auth, url, authRedirect = '' }: CentreEntry) =>
  isZero(auth) ? authRedirect : url
