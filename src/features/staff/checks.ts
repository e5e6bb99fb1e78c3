import { MOBILE } from '@/utils/graceChecker'

export const NAMELESS = '填写申请人的姓名'

export const wrongMobile = (mobile = '') => !MOBILE.test(mobile) && '请输入正确的手机号码'

/** What every application asks first. */
export const applicantChecks = (name?: string, mobile?: string) => [
  !name?.trim() && '请填姓名',
  wrongMobile(mobile),
]
