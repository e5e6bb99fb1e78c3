import { computed, ref } from 'vue'

/** With '', the server decides the order. */
export type Order = 'asc' | 'desc' | ''
export type SortField = 'total_sales' | 'price'

/**
 * The order of a product list, which is sorted by either sales or price. Each tap on a column moves
 * to the next direction in `steps`.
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
    /** the request parameters; both are always set, so that they replace the earlier order */
    sortFields: computed(() => ({
      total_sales: field.value === 'total_sales' ? order.value : undefined,
      price: field.value === 'price' ? order.value : undefined,
    })),
  }
}

export type Sort = ReturnType<typeof useSort>
