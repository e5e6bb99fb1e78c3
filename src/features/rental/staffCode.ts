import { withQuery } from '@/kit'
import { $mConfig } from '@/utils'

/** What staff scan to open a rider's order. */
export const staffCodeOf = (id: number) =>
  $mConfig.hostUrl + withQuery('/pages/cycle/order/detail', { id })
