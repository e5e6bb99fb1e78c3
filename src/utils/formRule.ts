export interface RuleItem {
  /** The name of the field to validate. */
  name: string
  checkType: 'notnull' | 'phoneno' | 'string' | 'idcardno'
  /** For "string", the length range ("6,18") or the exact length ("4"). */
  checkRule: string
  errorMsg: string
}

export type RuleSet = readonly RuleItem[]

const rule = (
  name: string,
  checkType: RuleItem['checkType'],
  errorMsg: string,
  checkRule = '',
): RuleItem => ({ name, checkType, checkRule, errorMsg })

const mobileGiven = rule('mobile', 'notnull', '手机号不能为空')
const mobile = [mobileGiven, rule('mobile', 'phoneno', '手机号格式不正确')]
const code = rule('code', 'string', '请输入4位验证码', '4')
const password = rule('password', 'string', '请输入6-18位密码', '6,18')
const title = rule('title', 'notnull', '发票抬头不能为空')

/** Only the first failing rule's message is shown, so the order matters. */
export const $mFormRule = {
  loginByPassRule: [...mobile, password],
  loginByCodeRule: [...mobile, code],
  sendCodeRule: mobile,
  pInvoiceRule: [title],
  cInvoiceRule: [title, rule('duty_paragraph', 'notnull', '发票税号不能为空')],
  registerRule: [...mobile, code, password],
  updateUserInfoRule: [rule('nickname', 'string', '请输入2-12位昵称', '2,12')],
  updateMerchantInfoRule: [mobileGiven],
  resetPasswordRule: [...mobile, code, password],
  promoterApplyRule: [
    ...mobile,
    rule('realname', 'string', '请输入2-12位真实姓名', '2,12'),
    rule('identity_card', 'notnull', '身份证号不能为空'),
    rule('identity_card', 'idcardno', '身份证格式不正确'),
  ],
} satisfies Record<string, RuleSet>
