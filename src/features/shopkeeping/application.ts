import type { Status } from '@/components/status-tag/status'
import { wrongMobile } from '@/utils'
import { asList, type Id, int, type Num } from '@/utils/values'

export const blankApplication = () => ({
  title: '',
  hangye: '',
  mobile: '',
  description: '',
  address_street_number: '',
  address_details: '',
  is_default: 0,
  province_id: '' as Id,
  city_id: '' as Id,
  area_id: '' as Id,
  latitude: '',
  longitude: '',
  cate: '' as Id,
  password: '',
  re_pass: '',
  banner: '',
  logo: '',
  environment: [] as string[],
  store_pid: '',
})
export type ApplicationForm = ReturnType<typeof blankApplication>

/** The member's shop, or their application until it is accepted. */
export interface ShopApplication extends Partial<ApplicationForm> {
  id: Id
  state?: Num
  cate_id?: Id
  created_at?: Num
  /** our choice: the name of the field that says why it was refused */
  refusal_cause?: string
}

export interface ApplicationAnswer {
  merchant?: ShopApplication | null
  config?: { is_register_open?: Num }
}

export const REVIEW_STATES: Record<string, Status | undefined> = {
  2: { text: '待审核', tone: 'waiting' },
  '-1': { text: '拒绝', tone: 'failed' },
  1: { text: '已通过', tone: 'done' },
}

export const isRefused = (application?: ShopApplication | null) => int(application?.state) === -1

export const applicationChecks = (form: ApplicationForm, isIndividual?: boolean) => [
  !form.cate && !form.hangye.trim() && (isIndividual ? '请选职业' : '请选职业或手动填写'),
  !form.title.trim() && '请填写称呼',
  wrongMobile(form.mobile),
  form.password !== form.re_pass && '两次输入的密码不一致',
]

const SHOPS_ONLY = ['hangye', 'password', 're_pass', 'logo', 'store_pid']

/** Sends only the form's own fields, because the region picker adds others. */
export function sentApplication(form: ApplicationForm, isIndividual?: boolean) {
  const unsent = isIndividual ? [...SHOPS_ONLY, !form.banner && 'banner'] : []
  const all = Object.keys(blankApplication()) as (keyof ApplicationForm)[]
  const names = all.filter((name) => !unsent.includes(name))
  return Object.fromEntries(names.map((name) => [name === 'cate' ? 'cate_id' : name, form[name]]))
}

const RETOLD = [
  'title',
  'hangye',
  'mobile',
  'description',
  'address_details',
  'province_id',
  'city_id',
  'area_id',
  'banner',
  'logo',
] as const

/** The fields of a rejected application that are copied into the new form. */
export const retold = (before: ShopApplication): Partial<ApplicationForm> => ({
  ...Object.fromEntries(RETOLD.map((name) => [name, before[name] ?? ''])),
  cate: int(before.cate_id) || '',
  environment: [...asList<string>(before.environment)],
})
