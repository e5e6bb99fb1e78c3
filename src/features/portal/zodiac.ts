const NAMES = [...'鼠牛虎兔龙蛇马羊猴鸡狗猪']
const ICONS = [...'🐭🐮🐯🐰🐲🐍🐴🐑🐒🐔🐶🐷']
/** A year of the rat, which is the first sign. */
const BASE_YEAR = 2008

/**
 * The twelve signs, each with its latest seven years and the age in `currentYear` of people born
 * then.
 */
export const zodiacsOf = (currentYear: number) =>
  NAMES.map((name, at) => {
    const youngest = (((currentYear - BASE_YEAR - at) % 12) + 12) % 12
    const ages = Array.from({ length: 7 }, (_, lap) => youngest + 12 * lap)
    return { name, icon: ICONS[at], yearAge: ages.map((age) => ({ year: currentYear - age, age })) }
  })
