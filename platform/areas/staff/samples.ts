import type { Area } from '../../area'

/** One person's post at one shop, from application to leaving. */
export interface Staff {
  id: number
  member_id: number
  merchant_id: number
  name: string
  phone: string
  id_number: string
  work_phone: string
  /** the merchant's note */
  remark: string
  /** 1 regular, 2 full-time, 3 temporary */
  type: 1 | 2 | 3
  /** 0 left, 1 in service, 2 with the applicant, 3 under review */
  status: 0 | 1 | 2 | 3
  /** whether the applicant must sign; `sign` is the signature's picture */
  is_sign: 0 | 1
  sign: string
  reject_text: string
  /** the codes chosen in each group of rights */
  auth: Record<string, string[]>
  create_at: number
}

/** The sample employee of shop 1 holds every right that an area offers. */
export const staff = (areas: readonly Area[]): Staff[] => [
  {
    id: 1,
    member_id: 4,
    merchant_id: 1,
    name: '吴婷',
    phone: '13800000004',
    id_number: '',
    work_phone: '13800000004',
    remark: '宴会销售',
    type: 1,
    status: 1,
    is_sign: 0,
    sign: '',
    reject_text: '',
    auth: Object.fromEntries(
      areas
        .flatMap((area) => Object.entries(area.rights ?? {}))
        .map(([group, { list }]) => [group, Object.keys(list)]),
    ),
    create_at: Date.UTC(new Date().getFullYear() - 1, 4, 8) / 1000,
  },
]
