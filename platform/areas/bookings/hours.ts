/** The filter chips for the time of day, each with the hour at which it ends. */
const hourChips = [
  { name: '上午', css: 'morning', until: 11 },
  { name: '中午', css: 'noon', until: 14 },
  { name: '下午', css: 'afternoon', until: 17 },
  { name: '晚上', css: 'evening', until: 24 },
]

/** The chip for a booking that begins this many minutes after midnight. */
export const hourClass = (minutes?: number) =>
  minutes === undefined ? '' : (hourChips.find(({ until }) => minutes < until * 60)?.css ?? '')

/** The chips that at least one of these times belongs to. */
export const hourCate = (times: number[]) =>
  hourChips
    .filter(({ css }) => times.some((time) => hourClass(time) === css))
    .map(({ name, css }) => ({ name, css }))
