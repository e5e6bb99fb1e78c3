import type { Area } from '../../area'

/** A member's job at a shop, from the application to the end. */
export interface Staff {
  id: number
  member_id: number
  merchant_id: number
  name: string
  phone: string
  id_number: string
  work_phone: string
  /** the merchant's remark */
  remark: string
  /** 1 regular, 2 full-time, 3 temporary */
  type: 1 | 2 | 3
  /** 0 left, 1 employed, 2 to be filled in by the applicant, 3 in review */
  status: 0 | 1 | 2 | 3
  /** whether the applicant must sign; `sign` is the picture of the signature */
  is_sign: 0 | 1
  sign: string
  reject_text: string
  /** the granted codes of each group of rights */
  auth: Record<string, string[]>
  /** its position among the member's jobs */
  sort: number
  create_at: number
}

export interface Invitation {
  id: number
  merchant_id: number
  code: string
}

/** An application that has not been filled in yet. */
export const blankPost = (): Omit<Staff, 'id' | 'member_id' | 'merchant_id' | 'create_at'> => ({
  name: '',
  phone: '',
  id_number: '',
  work_phone: '',
  remark: '',
  type: 1,
  status: 2,
  is_sign: 0,
  sign: '',
  reject_text: '',
  auth: {},
  sort: 0,
})

/** The rights of a new application, which the review form shows as already selected. */
export const startingRights = () => ({ books: ['view', 'write'] })

/** The sample employee of shop 1 has every right. */
export function staff(areas: readonly Area[]): Staff[] {
  const auth = Object.fromEntries(
    areas
      .flatMap((area) => Object.entries(area.rights ?? {}))
      .map(([group, { list }]) => [group, Object.keys(list)]),
  )
  const posts: [member: number, shop: number, name: string, fields: Partial<Staff>][] = [
    [4, 1, '吴婷', { status: 1, auth, work_phone: '13800000004', remark: '宴会销售' }],
    [7, 1, '何俊杰', { status: 0, type: 2, remark: '前厅领班，已转做推广' }],
    [6, 1, '沈知行', { status: 3, type: 3, auth: startingRights() }],
    [8, 2, '郑国华', { status: 1, type: 3, remark: '灯光音响' }],
    [8, 3, '郑国华', { status: 1, type: 3, remark: '外景布光' }],
  ]
  return posts.map(([member_id, merchant_id, name, fields], at) => ({
    ...blankPost(),
    id: at + 1,
    member_id,
    merchant_id,
    name,
    phone: `${13800000000 + member_id}`,
    create_at: Date.UTC(new Date().getFullYear() - 1, 4 + at, 8) / 1000,
    ...fields,
  }))
}
