/**
 * Builds the presets for form inputs by spreading small shared bases into each entry, so a limit
 * or keyboard type changed in a base reaches the entries built on it. `as const` keeps `type` a
 * literal instead of widening it to `string`.
 */
const digits = { type: 'digit' } as const
/**
 * Shared by a new password and its repetition, so both stop at the same 18 characters; with
 * different limits, a long password could be cut in one field only and never match.
 */
const newPassword = { type: 'password', maxlength: 18, autocomplete: 'new-password' } as const
/**
 * The old and new number fields spread this and then set `label`, which wins because it comes
 * later.
 */
const mobile = {
  ...digits,
  label: '手机号码',
  icon: 'i-tabler-device-mobile',
  maxlength: 11,
  autocomplete: 'tel',
  placeholder: '请输入手机号码',
}

/** The fields of all sign-in forms, so that they look and behave alike. */
export const FIELD_KINDS = {
  mobile,
  oldMobile: { ...mobile, label: '旧手机号码' },
  newMobile: { ...mobile, label: '新手机号码' },
  code: {
    ...digits,
    label: '验证码',
    icon: 'i-tabler-shield-check',
    maxlength: 4,
    autocomplete: 'one-time-code',
    placeholder: '请输入验证码',
  },
  password: {
    label: '密码',
    icon: 'i-tabler-lock',
    type: 'password' as const,
    maxlength: 20,
    autocomplete: 'current-password',
    placeholder: '请输入密码',
  },
  newPassword: {
    ...newPassword,
    label: '密码',
    icon: 'i-tabler-lock',
    placeholder: '请输入密码',
  },
  repetition: {
    ...newPassword,
    label: '确认密码',
    icon: 'i-tabler-lock-check',
    placeholder: '请输入确认密码',
  },
  name: {
    label: '姓名',
    icon: 'i-tabler-user',
    maxlength: 12,
    autocomplete: 'name',
    placeholder: '请输入您的姓名',
  },
  promoCode: {
    label: '邀请码',
    icon: 'i-tabler-gift',
    maxlength: 20,
    autocomplete: 'off',
    placeholder: '请输入您的邀请码',
  },
}
