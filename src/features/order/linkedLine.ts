import { useQuery } from '@/kit'
import { $http, asRecord, type Id, readJson, sameId } from '@/utils'
import type { Answer } from '@/utils/http'
import { buyerOrders, type OrderKind, shopOrders, staffOrders } from './kinds'
import type { Order, OrderLine } from './types'

/** The query with which a page about one line of an order is opened. */
export const lineQuery = ({ side }: OrderKind, order: Order, { id }: OrderLine) => ({
  order_id: order.id,
  data: { id },
  side,
})

/**
 * Loads the order line that the page's query names. Nothing else about the line is taken from the
 * query: a link could show one thing and refund another, and it may be another member who returns to
 * the page.
 */
export function useLinkedLine() {
  const { order_id: id, data, side } = useQuery<{ order_id: string; data: string; side: string }>()
  const { id: lineId } = asRecord<{ id?: Id }>(readJson(data, {}))
  const kind = [shopOrders, staffOrders].find((each) => each.side === side) ?? buyerOrders

  return async function load(): Promise<Answer<OrderLine | undefined>> {
    const answer = await $http.get<Order | null>(kind.detailUrl, { id })
    const line = answer.data?.product?.find((each) => sameId(each.id, lineId))
    return { ...answer, data: line }
  }
}
