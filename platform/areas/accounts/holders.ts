/** The owner of an account: a member or a shop. The other id is 0. */
export interface Holder {
  member_id: number
  merchant_id: number
}

export const ofMember = (member_id: number): Holder => ({ member_id, merchant_id: 0 })
export const ofShop = (merchant_id: number): Holder => ({ member_id: 0, merchant_id })

/** A shop withdraws from its takings, a member from their commission. */
export const withdrawnKind = (holder: Holder) =>
  holder.merchant_id ? ('money' as const) : ('brokerage' as const)
