import type { Status } from '@/components/status-tag/status'
import type { Id, Num } from '@/utils'
import { authItem } from './authItem'
import type { ShareRequest } from './useShareReview'

type Levels = Partial<Record<keyof typeof authItem, Id>>

/** Somebody's application for a schedule book, and what is granted. */
export interface BookAuth extends ShareRequest, Levels {
  book_id: Id
  name: string
  member_phone: string
  remark: string
  /** the applicant agrees, the owner agrees */
  a_status: Num
  b_status: Num
  /** 1: in force */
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

/** Names the last part that has no level. */
export function missingLevel(levels: Levels) {
  const last = fields.filter((field) => !levels[field]).pop()
  return last && `${authItem[last]}的权限空`
}

/** The tag of a party's consent. */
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
