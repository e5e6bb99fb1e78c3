// The local platform validates with these rules too, so use relative imports and no browser APIs.
import { MOBILE } from '../../utils/graceChecker'
import type { Application, Column, CustomField } from './types'

export const STANDARD_FORM = 0
export const CUSTOM_FORM = 2
/** The status of an application that the organiser has rejected. */
export const REFUSED = 0
/** The status of an application that the organiser has not decided on yet. */
export const IN_REVIEW = 3
/** The status of an application that the organiser has returned for correction. */
export const RETURNED = 4

const MONTH_AND_DAY = '(0\\d|1[0-2])([0-2]\\d|3[01])'
const ID_NUMBER = new RegExp(
  `^[1-9]\\d{5}([1-9]\\d{3}${MONTH_AND_DAY}\\d{3}[\\dX]|\\d{2}${MONTH_AND_DAY}\\d{3})$`,
)

/** The first failing check shows its message. Without a pattern, any value passes. */
const CHECKS: [column: Column, message: string, pattern?: RegExp][] = [
  ['covers', '请上传相关照片'],
  ['realname', '请填写姓名'],
  ['identity_card', '正确填写身份证号', ID_NUMBER],
  ['mobile', '请输入正确的手机号码', MOBILE],
  ['wechat', '请填写微信号'],
  ['height', '请填写身高'],
  ['year', '请填写出生日期'],
  ['date', '请填写举办日期'],
  ['weight', '请填写体重'],
  ['sex', '性别不能空'],
  ['address_name', '请填写籍贯'],
  ['incom', '月收入不能空'],
  ['company_name', '工作单位不能空'],
  ['staff_type', '工作岗位不能空'],
  ['degree', '学历不能空'],
  ['marriage_status', '没选是否有婚史'],
  ['car', '没选是否有车'],
  ['house', '没选本地是否有住房'],
  ['strengths', '请选爱好'],
]

const ANY_ANSWER = /\S/

/** The first field of the standard form with an invalid value. */
export function firstFault(application: Application, hidden: readonly string[] = []) {
  const failed = CHECKS.find(
    ([column, , pattern = ANY_ANSWER]) =>
      !hidden.includes(column) && !pattern.test(String(application[column] ?? '')),
  )
  return failed && { column: failed[0], message: failed[1] }
}

/** The names of the custom fields that are not answered, or an empty string if all are. */
export function missingAnswers(fields: readonly CustomField[]) {
  const labels = fields
    .filter(({ type, value }) => type !== 'line' && !ANY_ANSWER.test(String(value ?? '')))
    .map(({ label }) => `${label},`)
  return labels.length ? `${labels.join('')}以上为必填项，请填写` : ''
}
