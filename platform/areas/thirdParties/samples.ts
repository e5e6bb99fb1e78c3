import { art } from '../../art'
import { DAY, now } from '../../core'

export type Provider = 'weixin' | 'apple'

/** A person's account at an outside provider. */
export interface OutsideAccount {
  id: string
  provider: Provider
  nickname: string
  /** 1 male, 2 female */
  sex: 0 | 1 | 2
  headimgurl: string
}

/** Links an outside account to a member, who can then sign in with it. */
export interface Binding {
  id: number
  member_id: number
  /** "wechatOP" or "apple" */
  oauth_client: string
  /** the account's id with its provider */
  oauth_client_user_id: string
  nickname: string
  head_portrait: string
  updated_at: number
}

/**
 * A single-use key for an outside account: the provider's code, or the ticket that allows linking
 * it.
 */
export interface Grant {
  key: string
  account_id: string
  expires_at: number
}

export const outsideAccounts = (): OutsideAccount[] => [
  person('wx-1001', 'weixin', '小鱼儿', 2),
  person('wx-1002', 'weixin', '嘉宁', 1),
  person('ap-2001', 'apple', '林晓雨', 2),
]

const person = (
  id: string,
  provider: Provider,
  nickname: string,
  sex: OutsideAccount['sex'],
): OutsideAccount => ({
  id,
  provider,
  nickname,
  sex,
  headimgurl: art('portrait', `${sex === 1 ? 'm' : 'f'}${id}`),
})

/** The second member has already linked an account. */
export const bindings = (): Binding[] => [
  {
    id: 1,
    member_id: 2,
    oauth_client: 'wechatOP',
    oauth_client_user_id: 'wx-1002',
    nickname: '嘉宁',
    head_portrait: art('portrait', 'wx-1002'),
    updated_at: now() - 90 * DAY,
  },
]

export const grants = (): Grant[] => []
