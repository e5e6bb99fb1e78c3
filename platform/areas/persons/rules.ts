import dayjs from 'dayjs'
import { add, type Call, findOrRefuse, refuse } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { isVerified } from '../verifications/rules'
import { ANY, COMPANIONS, LISTS, WISHED_CHOICES, WISHED_LISTS, WISHED_RANGES } from './columns'
import {
  blankMatchmaker,
  type Criteria,
  type Matchmaker,
  type Person,
  type Portrayed,
  STORE_CATE,
} from './samples'

/** The page to which members who are not matchmakers are sent. */
export const AGENT_CARD = '/pages/user/account/tovip?type=3'

/** A record without the fields that its owner has hidden. */
export type Shown<T extends Portrayed> = Partial<T> & Pick<T, 'id' | 'member_id'>

export const personOf = (db: Db, memberId: unknown) =>
  db.persons.find((person) => person.member_id === Number(memberId))

/** The mark of a new profile, whose member may have been verified before it existed. */
export const certified = (db: Db, member: Member) => (isVerified(db, member) ? 1 : 0)

/** A member's matchmaker profile, which is created when the member becomes one. */
export function matchmakerOf(db: Db, member: Member): Matchmaker | undefined {
  if (!member.is_datingAgent) return undefined
  return (
    db.matchmakers.find((each) => each.member_id === member.id) ??
    add(db.matchmakers, { ...blankMatchmaker(member), name_certified: certified(db, member) })
  )
}

/** The signed-in member. Refuses if they are not a matchmaker. */
export const askingMatchmaker = (call: Call) =>
  call.me().is_datingAgent ? call.me() : refuse('仅限红娘使用', 403)

export const looksAfter = (member: Member | null, person: Person) =>
  !!member?.is_datingAgent && person.matchmaker_id === member.id

/** The singles who have agreed to be found by others. */
export const listedPersons = (db: Db) =>
  db.persons.filter(({ data }) => data.agree?.personInfoFooter === 1)

export const stores = (db: Db) =>
  db.merchants.filter((shop) => shop.status && shop.cate_id === STORE_CATE)

/** The single with this id. Refuses everybody but their own matchmaker. */
export function personInCare(db: Db, member: Member, id: unknown) {
  const person = findOrRefuse(db.persons, id)
  return looksAfter(member, person) ? person : refuse('这位会员不由您服务', 403)
}

/**
 * Removes the fields that others may not see. Searches use this too, or a match would reveal them.
 */
export function shownOf<T extends Portrayed>(record: T): Shown<T> {
  const hidden = Object.entries(record.data.open.self).flatMap(([column, isOpen]) =>
    isOpen ? [] : [column, ...(COMPANIONS[column] ?? [])],
  )
  const kept = Object.entries(record).filter(([name]) => ![...hidden, 'data'].includes(name))
  return Object.fromEntries(kept) as Shown<T>
}

/** A single's own matchmaker edits the profile, and therefore sees all of it. */
export const shownTo = (member: Member | null, person: Person): Shown<Person> =>
  looksAfter(member, person) ? person : shownOf(person)

export const ageOf = (birthday?: string) => (birthday ? dayjs().diff(birthday, 'year') : undefined)

/**
 * How many of the criteria a candidate meets, or undefined if the candidate fails one of them.
 * Traits, hobbies and places only raise the score.
 */
export function scoreOf(criteria: Criteria, candidate: Shown<Person>): number | undefined {
  const measures = { ...candidate, year: ageOf(candidate.birthday) }
  const met: boolean[] = []
  for (const range of WISHED_RANGES) {
    const value = Number(measures[range])
    if (criteria[range] && value)
      met.push(value >= Number(criteria[range]) && value <= Number(criteria[`${range}_max`]))
  }
  for (const column of [...WISHED_LISTS, ...WISHED_CHOICES]) {
    const wished = [criteria[column]].flat().filter(Boolean)
    const value = candidate[column]
    if (wished.length && !wished.includes(ANY) && value && typeof value === 'string')
      met.push(wished.includes(value))
  }
  if (met.includes(false)) return undefined
  const shared = LISTS.flatMap((list) =>
    criteria[list].filter((value) => candidate[list]?.includes(value)),
  )
  const places = (['province_id', 'city_id', 'resident_city_id'] as const).filter(
    (id) => criteria[id] && criteria[id] === candidate[id],
  )
  return met.length + shared.length + places.length
}
