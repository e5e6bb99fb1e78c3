import { isOne } from '@/utils'

/** The details of an invoice's recipient. Pickers return the whole record as `invoiceItem`. */
export interface InvoiceTitle {
  id: number | string
  /** 1 a company, otherwise a person */
  type: number | string
  title: string
  /** a company's tax number */
  duty_paragraph: string
  /** address and telephone number */
  address: string
  is_default: number | string
}

type Kind = Pick<InvoiceTitle, 'type' | 'duty_paragraph'>

export const invoiceKind = ({ type }: Pick<Kind, 'type'>) => (isOne(type) ? '公司' : '个人')

export const taxNumber = ({ duty_paragraph }: Kind) => duty_paragraph || '个人发票无税号'
