import { computed, ref } from 'vue'

/** '' leaves the order to the server. */
export type Order = 'asc' | 'desc' | ''
export type SortField = 'total_sales' | 'price'

/**
 * The order of a product list: by sales or by price, never by both. Taps on one of the two go
 * through `steps`.
 */
export function useSort(steps: readonly Order[]) {
  const field = ref<SortField | ''>('')
  const order = ref<Order>('')

  function sortBy(next: SortField | '', nextOrder: Order = '') {
    field.value = nextOrder && next
    order.value = next && nextOrder
  }
  function step(next: SortField) {
    const at = field.value === next ? steps.indexOf(order.value) : -1
    sortBy(next, steps[(at + 1) % steps.length])
  }

  return {
    field,
    order,
    sortBy,
    step,
    /** for requests; both names are there, so that they replace an earlier order */
    sortFields: computed(() => ({
      total_sales: field.value === 'total_sales' ? order.value : undefined,
      price: field.value === 'price' ? order.value : undefined,
    })),
  }
}

export type Sort = ReturnType<typeof useSort>
