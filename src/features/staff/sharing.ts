import type { Status } from '@/components/status-tag/status'
import type { Id, Num } from '@/utils'
import { authItem } from './authItem'
import type { ShareRequest } from './useShareReview'

type Levels = Partial<Record<keyof typeof authItem, Id>>

/** A member's application for a schedule book, with the granted access levels. */
export interface BookAuth extends ShareRequest, Levels {
  book_id: Id
  name: string
  member_phone: string
  remark: string
  /** whether the applicant agrees, and whether the owner does */
  a_status: Num
  b_status: Num
  /** 1: active */
  status: Num
}

const fields = Object.keys(authItem) as (keyof Levels)[]

export const blankBookAuth = (book_id: Id): BookAuth => ({
  ...Object.fromEntries(fields.map((field) => [field, ''])),
  id: '',
  book_id,
  name: '',
  member_phone: '',
  remark: '',
  a_status: 0,
  b_status: 0,
  status: 1,
})

/**
 * The error message for a part without an access level. If there are several, it names the last
 * one.
 */
export function missingLevel(levels: Levels) {
  const last = fields.filter((field) => !levels[field]).pop()
  return last && `${authItem[last]}的权限空`
}

/** A tag that shows whether a party agrees. */
export const consentOf = (party: string, flag: Num): Status | undefined =>
  (
    [
      { text: `${party}未同意`, tone: 'waiting' },
      { text: `${party}已同意`, tone: 'active' },
    ] as const
  )[Number(flag)]

export const inForce: Record<Num, Status> = {
  0: { text: '已失效', tone: 'off' },
  1: { text: '已生效', tone: 'done' },
}
