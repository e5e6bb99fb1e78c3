import type { RuleItem, RuleSet } from './formRule'

/** A Chinese mobile number, with or without the country code. */
export const MOBILE = /^(?:(?:\+|00)86)?1[3-9]\d{9}$/

/** Returns the error message for an invalid mobile number, for use in a form's `checks`. */
export const wrongMobile = (mobile = '') => !MOBILE.test(mobile) && '请输入正确的手机号码'

/** Old numbers have 15 digits. New ones have 18 and end in a check digit, where "X" means ten. */
function isIdentityCard(text: string): boolean {
  if (/^\d{15}$/.test(text)) return true
  if (!/^\d{17}[\dXx]$/.test(text)) return false
  let sum = 0
  for (let i = 0; i < 17; i++) sum += Number(text[i]) * (2 ** (17 - i) % 11)
  return '10X98765432'[sum % 11] === text[17].toUpperCase()
}

const checks: Record<RuleItem['checkType'], (text: string, rule: string) => boolean> = {
  notnull: (text) => text.trim() !== '',
  phoneno: (text) => MOBILE.test(text),
  idcardno: isIdentityCard,
  string(text, rule) {
    const [least, most = least] = rule.split(',').map(Number)
    const { length } = [...text]
    return length >= least && length <= most
  },
}

/** Returns the message of the first rule that fails, for use in a form's `checks`. */
export function brokenRule(record: object, rules: RuleSet): string | undefined {
  const values = record as Record<string, unknown>
  return rules.find(
    ({ name, checkType, checkRule }) => !checks[checkType](String(values[name] ?? ''), checkRule),
  )?.errorMsg
}

/** Validates a form's values before they are sent. */
export const $mGraceChecker = {
  /** The message of the last failed check. */
  error: '',

  check(record: object, rules: RuleSet): boolean {
    const message = brokenRule(record, rules)
    if (message) this.error = message
    return !message
  },
}
