import dayjs from 'dayjs'
import { MOBILE } from '../src/utils/graceChecker'
import { toCents, yuanText } from './amounts'
import { dayOf, fromJson, refuse, text } from './core'

// Parsers for the fields that forms send. When one refuses a value, its message names the field.

export const readFlag = (sent: unknown) => (Number(sent) === 1 ? 1 : 0)

/** Anything but an array becomes an empty list. */
export const readList = <Entry = unknown>(sent: unknown): Entry[] =>
  Array.isArray(sent) ? sent : []

/** Ids or keys as texts, from a list or from "1,2,3". */
export const readIds = (sent: unknown) =>
  [sent]
    .flat()
    .flatMap((each) => text(each).split(','))
    .filter(Boolean)

/** Addresses of uploaded pictures. */
export function readPictures(sent: unknown, most = 9): string[] {
  const pictures = readList(fromJson(sent)).map(text).filter(Boolean)
  if (pictures.length > most) refuse(`最多上传${most}张图片`)
  return pictures
}

/** A whole number. An empty field is 0. */
export function readCount(sent: unknown, label: string): number {
  return /^\d{0,7}$/.test(text(sent)) ? Number(text(sent)) : refuse(`${label}必须是整数`)
}

/** Parses an amount in yuan into cents. */
export function readCents(sent: unknown, label: string): number {
  if (!/^\d{1,7}(\.\d{1,2})?$/.test(text(sent))) refuse(`${label}必须是金额，最多两位小数`)
  return toCents(text(sent))
}

/** Parses a typed amount in yuan into cents. It also accepts a trailing point, as in "12.". */
export const typedCents = (sent: unknown, refusal: string) =>
  /^\d{1,9}(\.\d{0,2})?$/.test(text(sent)) ? toCents(text(sent)) : refuse(refusal)

export function readMoneyText(sent: unknown, label: string) {
  if (!text(sent)) return ''
  return /^\d{1,9}(\.\d*)?$/.test(text(sent)) ? yuanText(text(sent)) : refuse(`${label}无效`)
}

/** A non-negative number as a string. An empty field stays empty. */
export function readDecimal(sent: unknown, what: string): string {
  const amount = text(sent)
  return Number(amount) >= 0 && Number(amount) < 1e9 ? amount : refuse(`${what}不正确`)
}

/** A price with two decimals. An empty field stays empty, and fractions of a cent are refused. */
export function readPrice(sent: unknown, what: string): string {
  const amount = readDecimal(sent, what)
  const price = amount && yuanText(amount)
  return Number(price) === Number(amount) ? price : refuse(`${what}最多两位小数`)
}

/** The eleven digits of a mobile number, which may come with the country's code. */
export const readMobile = (sent: unknown, refusal = '请输入正确的手机号码') =>
  MOBILE.test(text(sent)) ? text(sent).slice(-11) : refuse(refusal)

/** "138****0001" */
export const maskMobile = (mobile: string) =>
  mobile.replace(/.{1,4}(?=.{4}$)/, (part) => '*'.repeat(part.length))

export const readName = (sent: unknown) => text(sent) || refuse('请填写姓名')

/** A valid date such as "2025-06-18". An empty field stays empty. */
export function readDay(sent: unknown, refusal: string): string {
  const day = text(sent)
  return !day || dayOf(dayjs(day).unix()) === day ? day : refuse(refusal)
}

export const writeMinute = (time: number) =>
  time ? dayjs.unix(time).format('YYYY-MM-DD HH:mm') : ''

/** Unix seconds of "2025-06-18 09:30". */
export function readMinute(sent: unknown, label: string): number {
  const time = dayjs(text(sent)).unix()
  return time > 0 && writeMinute(time) === text(sent) ? time : refuse(`${label}不正确`)
}

export interface Choice<Value> {
  name: string
  value: Value
}

export function readChoice<Value>(sent: unknown, choices: readonly Choice<Value>[], label: string) {
  return (choices.find(({ value }) => String(value) === text(sent)) ?? refuse(`请选择${label}`))
    .value
}

export const nameOf = <Value>(choices: readonly Choice<Value>[], value: Value) =>
  choices.find((each) => each.value === value)?.name ?? ''

export const onOrOff: Choice<0 | 1>[] = [
  { name: '启用', value: 1 },
  { name: '禁用', value: 0 },
]
