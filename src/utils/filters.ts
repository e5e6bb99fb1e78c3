import dayjs from 'dayjs'
import { $mConstDataConfig } from './constData'

/** An amount with two decimals; an absent one counts as 0. */
export function keepTwoDecimal(amount?: number | string | null): string {
  return (Number(amount) || 0).toFixed(2)
}

/** An amount as it stands in a text: "¥12.50". */
export const formatMoney = (amount: unknown) =>
  $mConstDataConfig.moneySymbol + keepTwoDecimal(Number(amount))

const UNITS: [milliseconds: number, below: number, text: string][] = [
  [2592000000, 2, '月前'],
  [604800000, 4, '周前'],
  [86400000, 7, '天前'],
  [3600000, 24, '小时前'],
  [60000, 60, '分钟前'],
]

/** How long ago a time in Unix seconds was; nothing for a time to come. */
export function formatTime(time: number | string): string {
  const ago = Date.now() - Number(time) * 1000
  if (ago < 0 || Number.isNaN(ago)) return ''
  for (const [length, below, text] of UNITS) {
    const count = ago / length
    if (count >= 1 && count < below) return ` ${Math.floor(count)}${text}`
  }
  return ago <= 60000 ? '刚刚' : dayjs(Number(time) * 1000).format('YYYY-MM-DD HH:mm')
}

/** A time in Unix seconds as date and time, or in another form; nothing for none. */
export const formatDate = (time: unknown, form = 'YYYY-MM-DD HH:mm') =>
  Number(time) ? dayjs(Number(time) * 1000).format(form) : ''

export const formatDay = (time: unknown) => formatDate(time, 'YYYY-MM-DD')

/** Date and time to the second. */
export const formatExactly = (time: unknown) => formatDate(time, 'YYYY-MM-DD HH:mm:ss')

/** The server sends an empty record as an empty list. */
// biome-ignore lint/suspicious/noExplicitAny: records of any kind pass through
export function formatData(value: any): any {
  return !value || (Array.isArray(value) && !value.length) ? {} : value
}
