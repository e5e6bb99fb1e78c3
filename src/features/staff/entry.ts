import type { Option } from '@/components/option'
import type { Status } from '@/components/status-tag/status'
import { asList, asRecord, type Id, int, type Num, toggledIn } from '@/utils'

/** One person's post at one shop, from application to leaving. */
export interface StaffEntry {
  id: Id
  name: string
  phone: string
  id_number: string
  work_phone: string
  remark?: string
  type?: Num
  /** 0 left, 1 in service, 2 with the applicant, 3 under review */
  status?: Num
  is_sign: Num
  /** the signature's picture */
  sign: string
  reject_text?: string
  /** the codes chosen in each group of rights; the server sends none as an empty list */
  auth?: Record<string, string[]> | []
  create_at?: Num
  /** the type that the owner is not offered */
  normalStaffCount?: Num
}

export type RightGroups = Record<string, { title: string; list: Record<string, string> }>

/** The shop that somebody applies to. */
export interface Employer {
  id?: Id
  title?: string
  subtitle?: string
  footer?: string
  created_at?: Num
}

export const blankEntry = (): StaffEntry => ({
  id: '',
  name: '',
  phone: '',
  id_number: '',
  work_phone: '',
  is_sign: 0,
  sign: '',
})

export const TEMPORARY = 3
export const staffType: Option<number>[] = [
  { value: 1, label: '正式工' },
  { value: 2, label: '全职工' },
  { value: TEMPORARY, label: '临时工' },
]

const entryStatus: Record<Num, Status> = {
  0: { text: '已离职', tone: 'failed' },
  1: { text: '审核通过', tone: 'done' },
  2: { text: '待审核', tone: 'off' },
  3: { text: '审核中', tone: 'waiting' },
}

/** How an entry stands, and what kind of post it is. */
export const tagsOf = ({ status, type }: StaffEntry): (Status | undefined)[] => [
  entryStatus[status ?? ''],
  { text: staffType.find(({ value }) => value === int(type))?.label ?? '', tone: 'off' },
]

/** Only an entry that lies with its applicant can be changed by them. */
export const isWithApplicant = ({ status }: StaffEntry) => int(status) === 2

export const rejectionOf = (entry: StaffEntry) =>
  (isWithApplicant(entry) && entry.reject_text) || ''

const verdicts: Record<Num, string> = { 0: '已禁用！', 1: '审核成功！', 3: '审核中！' }
/** What the applicant is told of the entry; nothing while it waits to be sent. */
export const verdictOf = (entry: StaffEntry) => verdicts[entry.status ?? ''] ?? rejectionOf(entry)

export const chosenIn = ({ auth }: StaffEntry, group: string) =>
  asList<Id>(asRecord(auth)[group]).map(String)

/** The entry's rights with this one given, or taken away. */
export function toggled(entry: StaffEntry, group: string, code: string) {
  const next = toggledIn(chosenIn(entry, group), code)
  return { ...asRecord<Record<string, string[]>>(entry.auth), [group]: next }
}
