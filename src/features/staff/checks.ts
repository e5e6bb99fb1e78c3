import { wrongMobile } from '@/utils'

export const NAMELESS = '填写申请人的姓名'

/** The checks for the name and phone number, which all applications need. */
export const applicantChecks = (name?: string, mobile?: string) => [
  !name?.trim() && '请填姓名',
  wrongMobile(mobile),
]
