import { wrongMobile } from '@/utils'

export const NAMELESS = '填写申请人的姓名'

/** What every application asks first. */
export const applicantChecks = (name?: string, mobile?: string) => [
  !name?.trim() && '请填姓名',
  wrongMobile(mobile),
]
