/** A member card on sale. Money is in yuan. */
export interface MemberCard {
  id: number
  name: string
  rules: { validity: string; price: number; days: number }[]
}

export const memberCards = (): MemberCard[] => [
  {
    id: 1,
    name: '金卡会员',
    rules: [
      { validity: 'month', price: 28, days: 31 },
      { validity: 'half', price: 138, days: 183 },
      { validity: 'year', price: 238, days: 366 },
    ],
  },
]

/** Cheapest first. */
