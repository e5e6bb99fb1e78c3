/** An invoice title: whom an invoice is made out to. */
export interface Invoice {
  id: number
  member_id: number
  /** 1 a company, 2 a person */
  type: 1 | 2
  title: string
  /** a company's tax number */
  duty_paragraph: string
  /** address and telephone number */
  address: string
  is_default: 0 | 1
}

export const invoices = (): Invoice[] => [
  {
    id: 1,
    member_id: 1,
    type: 2,
    title: '林晓雨',
    duty_paragraph: '',
    address: '',
    is_default: 1,
  },
  {
    id: 2,
    member_id: 1,
    type: 1,
    title: '晓雨文化工作室',
    duty_paragraph: '91440300MA5DXXXX0K',
    address: '福田区莲花路 18 号 0755-88000001',
    is_default: 0,
  },
]
