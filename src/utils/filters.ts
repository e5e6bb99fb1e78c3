import dayjs from 'dayjs'
import { $mConstDataConfig } from './constData'

/** Formats an amount with two decimals. A missing amount counts as 0. */
export function keepTwoDecimal(amount?: number | string | null): string {
  return (Number(amount) || 0).toFixed(2)
}

/** Formats an amount for running text, such as "¥12.50". */
export const formatMoney = (amount: unknown) =>
  $mConstDataConfig.moneySymbol + keepTwoDecimal(Number(amount))

const UNITS: [milliseconds: number, below: number, text: string][] = [
  [2592000000, 2, '月前'],
  [604800000, 4, '周前'],
  [86400000, 7, '天前'],
  [3600000, 24, '小时前'],
  [60000, 60, '分钟前'],
]

/** Says how long ago a Unix time was. A future time gives an empty string. */
export function formatTime(time: number | string): string {
  const ago = Date.now() - Number(time) * 1000
  if (ago < 0 || Number.isNaN(ago)) return ''
  for (const [length, below, text] of UNITS) {
    const count = ago / length
    if (count >= 1 && count < below) return ` ${Math.floor(count)}${text}`
  }
  return ago <= 60000 ? '刚刚' : dayjs(Number(time) * 1000).format('YYYY-MM-DD HH:mm')
}

/** Formats a Unix time. A missing time or 0 gives an empty string. */
export const formatDate = (time: unknown, form = 'YYYY-MM-DD HH:mm') =>
  Number(time) ? dayjs(Number(time) * 1000).format(form) : ''

export const formatDay = (time: unknown) => formatDate(time, 'YYYY-MM-DD')

export const formatExactly = (time: unknown) => formatDate(time, 'YYYY-MM-DD HH:mm:ss')

/** Turns a missing record into `{}`, including the `[]` that the server sends for an empty one. */
// biome-ignore lint/suspicious/noExplicitAny: records of any kind pass through
export function formatData(value: any): any {
  return !value || (Array.isArray(value) && !value.length) ? {} : value
}
