import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import { art } from '../../art'
import { now } from '../../core'
import { sampleBirthday, sampleMatchmakers, sampleSingles } from '../persons/people'
import type { Agency } from '../promoters/samples'

/** A member as stored. `memberRecord` converts it for responses. */
export interface Member {
  id: number
  mobile: string
  /** salt and hash, never the password itself */
  password: string
  nickname: string
  realname: string
  head_portrait: string
  /** "0" unknown, "1" male, "2" female */
  gender: string
  /** "YYYY-MM-DD" or empty, like `date` */
  birthday: string
  /** the day of the member's event */
  date: string
  /** the place of the member's event */
  location: string
  qq: string
  email: string
  /** the member's own referral code */
  promo_code: string
  /** the member who invited this one, or 0 */
  inviter_id: number
  /** the shop that the member owns, or 0 */
  merchant_id: number
  supplier: boolean
  promoter: { level_id: number; agency: Agency | null } | null
  is_open_commission: 0 | 1
  member_card: { id: number; name: string; status: 0 | 1; end_time: number } | null
  is_datingSingle: 0 | 1
  is_datingAgent: 0 | 1
  /** the push notifications that the member wants */
  push: { all: 0 | 1; recommand: 0 | 1 }
  created_at: number
}

export interface Session {
  token: string
  member_id: number
  /** Unix seconds */
  expires_at: number
  revoked: boolean
}

/** An SMS code. It is deleted once used. */
export interface SmsCode {
  mobile: string
  usage: SmsUsage
  code: string
  expires_at: number
}
export type SmsUsage = 'login' | 'register' | 'reset-mobile' | 'binding-mobile'

/** All sample members sign in with this password. It exists only on the local platform. */
export const samplePassword = 'pomari123'

export function hashPassword(password: string): string {
  const salt = randomBytes(16)
  return `${salt.toString('hex')}:${scryptSync(password, salt, 32).toString('hex')}`
}

export function passwordFits(password: string, kept: string): boolean {
  const [salt, hash] = kept.split(':').map((part) => Buffer.from(part, 'hex'))
  return hash?.length === 32 && timingSafeEqual(scryptSync(password, salt, 32), hash)
}

// Hashing is slow on purpose, so all samples share one hash.
let sampleHash = ''

/** A new member, with only a phone number and a password. */
export function newMember(id: number, mobile: string, password: string): Member {
  return {
    id,
    mobile,
    password,
    nickname: `用户${mobile.slice(-4)}`,
    realname: '',
    head_portrait: '',
    gender: '0',
    birthday: '',
    date: '',
    location: '',
    qq: '',
    email: '',
    promo_code: (100000 + id * 7919).toString(36).toUpperCase(),
    inviter_id: 0,
    merchant_id: 0,
    supplier: false,
    promoter: null,
    is_open_commission: 1,
    member_card: null,
    is_datingSingle: 0,
    is_datingAgent: 0,
    push: { all: 1, recommand: 0 },
    created_at: now(),
  }
}

/** One member for each role. Their ids are the last digits of their phone numbers. */
export function members(): Member[] {
  sampleHash ||= hashPassword(samplePassword)
  const year = new Date().getFullYear()
  const sample = (id: number, fields: Partial<Member>): Member => ({
    ...newMember(id, String(13800000000 + id), sampleHash),
    head_portrait: art('portrait', `${fields.gender === '1' ? 'm' : 'f'}${id}`),
    created_at: Date.UTC(year - 1, id % 12, 6) / 1000,
    ...fields,
  })
  const named = (realname: string, nickname: string, sex: string) => ({
    realname,
    nickname,
    gender: sex === '男' ? '1' : '2',
  })
  return [
    // shopper
    sample(1, {
      nickname: '晓雨',
      realname: '林晓雨',
      gender: '2',
      birthday: '1996-04-18',
      inviter_id: 7,
      date: `${year + 1}-05-20`,
      location: '锦绣花园酒店',
    }),
    // shopper with membership card and balance
    sample(2, {
      nickname: '嘉宁',
      realname: '陈嘉宁',
      gender: '1',
      birthday: '1993-11-02',
      inviter_id: 7,
      member_card: {
        id: 1,
        name: '金卡会员',
        status: 1,
        end_time: Date.UTC(year + 1, 11, 31) / 1000,
      },
    }),
    // merchant: owns shop 1
    sample(3, {
      nickname: '周老板',
      realname: '周志强',
      gender: '1',
      merchant_id: 1,
      inviter_id: 7,
      promoter: { level_id: 1, agency: null },
    }),
    // staff of shop 1
    sample(4, { nickname: '小吴', realname: '吴婷', gender: '2' }),
    // matchmaker
    sample(5, { nickname: '红梅姐', realname: '许红梅', gender: '2', is_datingAgent: 1 }),
    // single
    sample(6, {
      nickname: '知行',
      realname: '沈知行',
      gender: '1',
      birthday: '1995-08-09',
      inviter_id: 3,
      is_datingSingle: 1,
    }),
    // promoter
    sample(7, {
      nickname: '俊杰',
      realname: '何俊杰',
      gender: '1',
      promoter: { level_id: 1, agency: null },
    }),
    // supplier
    sample(8, {
      nickname: '郑师傅',
      realname: '郑国华',
      gender: '1',
      supplier: true,
      promoter: { level_id: 1, agency: null },
    }),
    // just registered, without any records
    sample(9, { nickname: '用户0009', head_portrait: '' }),
    // the other people of the dating service
    ...sampleMatchmakers
      .slice(1)
      .map(([id, name, nickname, sex]) =>
        sample(id, { ...named(name, nickname, sex), is_datingAgent: 1 }),
      ),
    ...sampleSingles.slice(1).map(([id, name, nickname, sex, age]) =>
      sample(id, {
        ...named(name, nickname, sex),
        birthday: sampleBirthday(id, age),
        is_datingSingle: 1,
      }),
    ),
  ]
}

export const sessions = (): Session[] => []
export const smsCodes = (): SmsCode[] => []
