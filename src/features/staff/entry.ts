import type { Option } from '@/components/option'
import type { Status } from '@/components/status-tag/status'
import { asList, asRecord, type Id, int, type Num, toggledIn } from '@/utils'

/** A member's job at a shop, from the application to the end. */
export interface StaffEntry {
  id: Id
  name: string
  phone: string
  id_number: string
  work_phone: string
  remark?: string
  type?: Num
  /** 0 left, 1 employed, 2 to be filled in by the applicant, 3 in review */
  status?: Num
  is_sign: Num
  /** the URL of the signature's picture */
  sign: string
  reject_text?: string
  /** the granted codes of each group of rights; the server sends an empty list if there are none */
  auth?: Record<string, string[]> | []
  create_at?: Num
  /** the value of the employment type that owners cannot choose */
  normalStaffCount?: Num
}

export type RightGroups = Record<string, { title: string; list: Record<string, string> }>

/** The shop to which somebody applies. */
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

/** The labels of the personal details, for the question about one that two people have changed. */
export const PERSON_LABELS = {
  name: '姓名',
  phone: '手机',
  id_number: '身份证号',
  work_phone: '工作手机号',
}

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

/** The status of an employee and the type of employment. */
export const tagsOf = ({ status, type }: StaffEntry): (Status | undefined)[] => [
  entryStatus[status ?? ''],
  { text: staffType.find(({ value }) => value === int(type))?.label ?? '', tone: 'off' },
]

/** Whether the applicant can edit the application. */
export const isWithApplicant = ({ status }: StaffEntry) => int(status) === 2

export const rejectionOf = (entry: StaffEntry) =>
  (isWithApplicant(entry) && entry.reject_text) || ''

const verdicts: Record<Num, string> = { 0: '已禁用！', 1: '审核成功！', 3: '审核中！' }
/** The message for the applicant, or an empty string if the application has not been sent yet. */
export const verdictOf = (entry: StaffEntry) => verdicts[entry.status ?? ''] ?? rejectionOf(entry)

export const chosenIn = ({ auth }: StaffEntry, group: string) =>
  asList<Id>(asRecord(auth)[group]).map(String)

/** The rights after one right was added or removed. */
export function toggled(entry: StaffEntry, group: string, code: string) {
  const next = toggledIn(chosenIn(entry, group), code)
  return { ...asRecord<Record<string, string[]>>(entry.auth), [group]: next }
}
