/** The chips that sort a day's rows by their time, each with the hour at which it ends. */
const hourChips = [
  { name: '上午', css: 'morning', until: 11 },
  { name: '中午', css: 'noon', until: 14 },
  { name: '下午', css: 'afternoon', until: 17 },
  { name: '晚上', css: 'evening', until: 24 },
]

/** The chip of what begins so many minutes after midnight. */
export const hourClass = (minutes?: number) =>
  minutes === undefined ? '' : (hourChips.find(({ until }) => minutes < until * 60)?.css ?? '')

/** The chips under which these times fall. */
export const hourCate = (times: number[]) =>
  hourChips
    .filter(({ css }) => times.some((time) => hourClass(time) === css))
    .map(({ name, css }) => ({ name, css }))
