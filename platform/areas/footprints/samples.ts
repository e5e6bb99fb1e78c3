import { DAY, now } from '../../core'

/** The last time that a member viewed a product. */
export interface Footprint {
  id: number
  member_id: number
  product_id: number
  updated_at: number
}

/**
 * The first shopper, the merchant and the supplier have viewed products today and on earlier days.
 */
export const footprints = (): Footprint[] =>
  [1, 3, 8]
    .flatMap((member_id) =>
      [0, 0, 0, 1, 2, 2].map((days, at) => ({
        member_id,
        product_id: member_id + at * 3,
        updated_at: now() - days * DAY - at * 60,
      })),
    )
    .map((row, at) => ({ id: at + 1, ...row }))
