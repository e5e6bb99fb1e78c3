import { computed, type Ref, ref, watch } from 'vue'
import { $mRouter, type Id } from '@/utils'

/**
 * Opens the contracts that must be signed before the payment. `unsigned` is the id of the next
 * order with a contract. Its page opens automatically once, and sets `is_contract_done` after the
 * signature.
 */
export function usePayContracts(unsigned: Ref<Id | undefined>) {
  const is_contract_done = ref(false)
  const contract_state = ref('待签')
  /** The order whose contract was opened last. */
  const orderId = ref<Id>()

  const openContract = () =>
    $mRouter.push({ route: '/pages/article/contract/detail', query: { id: orderId.value } })

  function awaitSignature() {
    is_contract_done.value = false
    contract_state.value = '待签'
  }

  watch(unsigned, (id) => {
    if (!id || id === orderId.value) return
    orderId.value = id
    awaitSignature()
    openContract()
  })

  const hasContract = computed(() => !!orderId.value)
  return { is_contract_done, contract_state, hasContract, openContract, awaitSignature }
}
