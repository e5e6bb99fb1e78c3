/** The quick filters of product lists, with the request parameter of each. */
const CHIPS = {
  全部: '',
  新品: 'is_new',
  推荐: 'is_recommend',
  热门: 'is_hot',
  档期: 'is_plan',
  商户: 'is_merchant',
} as const

export type Chip = keyof typeof CHIPS

/** Selecting one of these deselects all others. */
const ALONE: readonly Chip[] = ['全部', '商户']

export function toggleChip(active: readonly Chip[], chip: Chip): Chip[] {
  if (active.includes(chip)) return active.filter((each) => each !== chip)
  return ALONE.includes(chip) ? [chip] : [...active.filter((each) => !ALONE.includes(each)), chip]
}

/** The request parameters for the selected chips. Those of the others are undefined. */
export const chipFields = (active: readonly Chip[]) =>
  Object.fromEntries(
    Object.entries(CHIPS)
      .filter(([, flag]) => flag)
      .map(([chip, flag]) => [flag, active.includes(chip as Chip) ? 1 : undefined]),
  )
