import { choiceOptions } from '@/components/option'
import type { CalendarListData } from '@/features/booking/types'
import type { PersonFormatted, PersonKeys, PersonRow } from '@/features/person/types'
import { type Id, type Num, sameId } from '@/utils/values'

/** A matchmaker's note about a single. */
export interface FollowUp {
  id: Id
  type?: Id
  typeFormatted?: { name?: string; style?: string; timeLable?: string }
  /** one of the keys in the `status` table of its type */
  status?: Id
  plan_date?: string
  plan_time?: string
  content: string
  covers: string[]
  recorder?: string
  created_at?: Num
  updater?: string
  updated_at?: Num
  is_edit?: Num
}

export interface FollowUpType {
  value: Id
  name: string
  /** the label of the planned time; without it, the type has no planned time */
  timeLable?: string
  status?: Record<string, string>
}

/** The types of follow-ups by value. */
export type FollowUpTypes = Record<string, FollowUpType>

export interface FollowUpListData {
  list: FollowUp[]
  options?: { type?: FollowUpTypes; totalCount?: Num }
}

export interface FollowUpEditData {
  model?: FollowUp | null
  options?: { type?: FollowUpTypes }
}

export interface Todo extends FollowUp {
  person?: PersonRow
  personFormatted?: PersonFormatted
}

export interface TodoData extends CalendarListData<Todo> {
  options?: { back?: string }
  filterItem?: {
    type?: FollowUpTypes
    incom?: { value: Id; name: string }[]
    outlay?: { value: Id; name: string }[]
    incomType?: Id
    outlayType?: Id
  }
}

/** The request parameters that identify the person of a follow-up. */
export const personQuery = ({ id, member_id }: PersonKeys) => ({
  person_id: id,
  pmember: member_id,
})

export const typeOf = (types: FollowUpTypes | undefined, { type }: FollowUp) =>
  Object.values(types ?? {}).find(({ value }) => sameId(value, type))

export const statusText = (types: FollowUpTypes | undefined, followUp: FollowUp) =>
  typeOf(types, followUp)?.status?.[followUp.status ?? ''] ?? ''

export const typeChips = (types?: FollowUpTypes) =>
  choiceOptions([{ value: '', name: '全部' }, ...Object.values(types ?? {})])
