const DIGITS = '零壹贰叁肆伍陆柒捌玖'
const PLACES = ['', '拾', '佰', '仟']
const GROUPS = ['', '万', '亿', '兆']

function yuanText(digits: string): string {
  let text = ''
  let zeros = 0
  for (const [at, digit] of [...digits].entries()) {
    const place = digits.length - 1 - at
    if (digit === '0') zeros++
    else {
      text += (zeros ? '零' : '') + DIGITS[Number(digit)] + PLACES[place % 4]
      zeros = 0
    }
    if (place % 4 === 0 && zeros < 4) text += GROUPS[place / 4]
  }
  return `${text}元`
}

/**
 * The amount at the beginning of a text, in the Chinese numerals of cheques and contracts. It is
 * empty if the text contains no amount.
 */
export function smallToBig(amount: string): string {
  const [, whole, fraction = ''] = /^\s*(?=\.?\d)(\d*)(?:\.(\d*))?/.exec(amount) ?? []
  if (whole === undefined) return ''
  // Uses BigInt, because floating-point numbers cannot hold the largest amounts exactly and round
  // 1.005 down.
  const thousandths = BigInt(whole + fraction.padEnd(3, '0').slice(0, 3))
  const cents = String((thousandths + BigInt(5)) / BigInt(10)).padStart(3, '0')
  const yuan = cents.slice(0, -2)
  if (yuan.length > 15) return '超出最大处理数字'
  const small = [...cents.slice(-2)]
    .map((digit, at) => (digit === '0' ? '' : DIGITS[Number(digit)] + '角分'[at]))
    .join('')
  if (yuan === '0') return small || '零元整'
  return yuanText(yuan) + (small || '整')
}
