/*
 * Handles registration, sign-in, password reset, change of phone number and profile edits.
 * `smsCode` stores a code for a number and a purpose, and the endpoint serving that purpose spends
 * it through `useCode`. Registration and password reset check the rest of the form first, so a
 * rejected form does not cost the user the code. Both ways of signing in end in `signIn`, which
 * stores the session. `mobileReset` has to succeed before `mobileBinding`, and
 * `db.releasedMobiles` carries that state between the two calls.
 */
import { randomInt } from 'node:crypto'
import * as common from '../../../src/api/common'
import * as api from '../../../src/api/member'
import * as signInApi from '../../../src/api/signIn'
import { art } from '../../art'
import { type Module, memberOf, nextId, now, refuse, remove, text } from '../../core'
import type { Db } from '../../db'
import { maskMobile } from '../../fields'
import { memberRecord, signIn } from './record'
import { hashPassword, type Member, newMember, passwordFits, type SmsUsage } from './samples'

/**
 * In seconds, like `now()`. It is both the lifetime of a code and the window for counting wrong
 * entries, and the refusal below shows it as 300 / 60 = 5 minutes.
 */
const codeLife = 300
/**
 * How many wrong codes a number may enter within `codeLife`. A new code does not reset the count.
 */
const mostTries = 5
const known = '该手机号码已注册'
const unknown = '该手机号码未注册'

/**
 * Gives undefined for an unregistered number, which some callers want and others refuse.
 */
const withMobile = (db: Db, mobile: string) => db.members.find((each) => each.mobile === mobile)

/**
 * Eleven digits, starting with 1 and then 3 to 9: 13800000001 passes, 12800000001 does not.
 */
export const isMobile = (number: string) => /^1[3-9]\d{9}$/.test(number)

export function mobileOf(value: unknown): string {
  const mobile = text(value)
  return isMobile(mobile) ? mobile : refuse('手机号码格式不正确')
}

/** Checks and uses up the code that was sent to `mobile` for one of these purposes. */
export function useCode(db: Db, mobile: string, usages: SmsUsage[], code: unknown) {
  // Takes the first match. `smsCode` keeps at most one code per number and purpose, so for a
  // single purpose this is also the latest.
  const sent = db.smsCodes.find((each) => each.mobile === mobile && usages.includes(each.usage))
  if (!sent) refuse('请先获取验证码')
  if (sent.expires_at <= now()) refuse('验证码已过期，请重新获取')
  // Drops expired entries of all numbers, which also keeps the list from growing.
  db.wrongCodes = db.wrongCodes.filter((each) => each.tried_at > now() - codeLife)
  // This comes before the comparison, so after five wrong entries even the right code is refused
  // until enough of them are older than `codeLife`.
  if (db.wrongCodes.filter((each) => each.mobile === mobile).length >= mostTries)
    refuse(`验证码错误次数过多，请${codeLife / 60}分钟后再试`)
  // The entry must be recorded before `refuse`, which does not return. The code itself stays
  // usable after a wrong entry.
  if (sent.code !== text(code)) {
    db.wrongCodes.push({ mobile, tried_at: now() })
    refuse('验证码不正确')
  }
  remove(db.smsCodes, sent)
}

function newPassword(body: Record<string, unknown>): string {
  // Anything but a string becomes empty and then fails the length check.
  const password = typeof body.password === 'string' ? body.password : ''
  if (password.length < 6 || password.length > 18) refuse('请输入6-18位密码')
  if (password !== body.password_repetition) refuse('两次输入的密码不一致')
  return hashPassword(password)
}

/**
 * The profile fields that members can change. The app sends the whole record, so others are
 * ignored.
 */
const ownFields = [
  'nickname',
  'realname',
  'head_portrait',
  'gender',
  'birthday',
  'date',
  'location',
  'qq',
  'email',
] as const

function updateProfile(member: Member, body: Record<string, unknown>, fields = [...ownFields]) {
  for (const field of fields) member[field] = text(body[field])
}

export const accountModule: Module = ({ db, get, post, put }) => {
  // Refuses if the setting is "1". Any other value, or none, lets the call go on.
  const open = (setting: string, message: string) => {
    if (db.settings[setting] === '1') refuse(message)
  }

  post(signInApi.smsCode, ({ body }) => {
    const mobile = mobileOf(body.mobile)
    const usage: SmsUsage = body.usage
    // The annotation above checks nothing at run time, so the purpose is compared with the list
    // here.
    if (!['login', 'register', 'reset-mobile', 'binding-mobile'].includes(usage))
      refuse('验证码用途不正确')
    if (usage === 'register' && withMobile(db, mobile)) refuse(known)
    if (usage === 'login' && !withMobile(db, mobile)) refuse(unknown)
    // Asking again replaces the earlier code for the same purpose, while codes for other purposes
    // stay valid.
    db.smsCodes = db.smsCodes.filter((each) => each.mobile !== mobile || each.usage !== usage)
    // The padding keeps leading zeros: 42 is sent as "0042".
    const code = String(randomInt(10000)).padStart(4, '0')
    db.smsCodes.push({ mobile, usage, code, expires_at: now() + codeLife })
  })

  post(signInApi.registerByPass, ({ body }) => {
    open('close_register', '暂未开放注册，敬请期待～')
    const mobile = mobileOf(body.mobile)
    if (withMobile(db, mobile)) refuse(known)
    const password = newPassword(body)
    useCode(db, mobile, ['register'], body.code)
    const member = newMember(nextId(db.members), mobile, password)
    const promoCode = text(body.promo_code)
    // A promo code that matches no member does not stop the registration. It just leaves the
    // inviter at 0.
    member.inviter_id = db.members.find((each) => each.promo_code === promoCode)?.id ?? 0
    member.nickname = text(body.nickname) || member.nickname
    db.members.push(member)
  })

  get(signInApi.registerByShare, ({ query }) => {
    const inviter = db.members.find((each) => each.promo_code === query.promo_code)
    if (!inviter) refuse('邀请链接已失效')
    return {
      titleColor: 'Pomari相恋',
      title: '·找一个理想的家',
      img: art('couple', 'invitation', { wide: true }),
      promoter: {
        ...(inviter.is_datingAgent && { id: inviter.id }),
        avatar: inviter.head_portrait,
        nickname: inviter.nickname,
        phone: maskMobile(inviter.mobile),
      },
    }
  })

  post(signInApi.loginByPass, ({ body }) => {
    open('close_login', '暂未开放登录，敬请期待～')
    const member = withMobile(db, mobileOf(body.mobile))
    if (!member) refuse(unknown)
    if (!passwordFits(String(body.password), member.password)) refuse('密码不正确')
    return signIn(db, member)
  })

  post(signInApi.loginBySmsCode, ({ body }) => {
    open('close_login', '暂未开放登录，敬请期待～')
    const mobile = mobileOf(body.mobile)
    useCode(db, mobile, ['login'], body.code)
    return signIn(db, withMobile(db, mobile) ?? refuse(unknown))
  })

  // The password reset uses the SMS code of an ordinary sign-in.
  post(signInApi.updatePassword, ({ body }) => {
    const mobile = mobileOf(body.mobile)
    const member = withMobile(db, mobile) ?? refuse(unknown)
    // Checked before the code is used, so two passwords that differ can be corrected and sent
    // again with the same code.
    const password = newPassword(body)
    useCode(db, mobile, ['login'], body.code)
    member.password = password
  })

  post(signInApi.logout, ({ context }) => {
    const token = context.req.header('x-api-key')
    // Ends just the session of this token. An unknown token is no error.
    const session = db.sessions.find((each) => each.token === token)
    if (session) session.revoked = true
  })

  post(signInApi.verifyAccessToken, ({ body }) => ({
    token: memberOf(db, body.token) ? body.token : '',
  }))

  post(common.bindingEquipment, (call) => {
    const member = call.me()
    const device = text(call.body.oauth_client_user_id)
    // Removes the device whoever it was registered to, so a phone belongs to one member at a time,
    // the last who signed in on it. An empty id registers nothing.
    db.devices = db.devices.filter((each) => each.id !== device)
    if (device)
      db.devices.push({ id: device, system: text(call.body.oauth_client), member_id: member.id })
  })

  get(api.memberInfo, (call) => memberRecord(db, call.me()))

  put(api.memberUpdate, (call) => {
    const member = call.me()
    if (text(call.query.id) !== String(member.id)) refuse('只能修改自己的资料', 403)
    updateProfile(member, call.body)
  })

  // Unlike `memberUpdate`, which replaces the whole profile, this changes single fields.
  put(api.memberUpdateEx, ({ me, body }) => {
    // `in` tests for presence, so a field sent empty is still written, while one left out keeps
    // its value.
    const sent = ownFields.filter((field) => field in body)
    updateProfile(me(), body, sent)
  })

  // Changing the phone number takes two steps. First a code sent to the old number is checked.
  post(api.mobileReset, (call) => {
    const member = call.me()
    useCode(db, member.mobile, ['reset-mobile'], call.body.code)
    db.releasedMobiles.add(member.mobile)
  })

  post(api.mobileBinding, (call) => {
    const member = call.me()
    const mobile = mobileOf(call.body.mobile)
    // The set is keyed by the old number, which is still the member's number at this point.
    if (!db.releasedMobiles.has(member.mobile)) refuse('请先验证旧手机号码')
    if (withMobile(db, mobile)) refuse(known)
    useCode(db, mobile, ['binding-mobile'], call.body.code)
    // Has to run before the number is replaced, or the new number would be looked up and the old
    // one would stay released.
    db.releasedMobiles.delete(member.mobile)
    member.mobile = mobile
  })
}
