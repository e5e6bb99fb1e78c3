import { computed, ref, shallowRef } from 'vue'
import { orderItemsPreview } from '@/api/shop'
import type { Address } from '@/features/address/types'
import { loadMember } from '@/features/member/member'
import { $http, asRecord, HttpError, newestOnly, sameId } from '@/utils'
import { failureOf } from '@/utils/http'
import { prepareBlock } from './block'
import { readHandOff } from './handOff'
import type { Preview } from './types'

/**
 * Loads the server's preview of the items handed to the checkout, and keeps the buyer's choices
 * across reloads. `taken` is called after each response, with true if it replaced an earlier one.
 */
export function usePreview(
  data: string | undefined,
  mode: string,
  taken: (isAgain: boolean) => void,
) {
  const handOff = readHandOff(data)
  const preview = ref<Preview | null>(null)
  const items = computed(() => preview.value?.items ?? [])
  const blocks = computed(() => items.value.map((item) => item.preview))
  const loading = ref(true)
  const errorInfo = shallowRef<HttpError | null>(null)
  const addressData = ref<Address | null>(null)
  /** the index of the part whose picker is open, on this page or a page above */
  const currentMerchantIndex = ref(0)
  const current = computed(() => items.value[currentMerchantIndex.value])
  const requests = newestOnly()

  async function getOrderDetail() {
    const isOutdated = requests.begin()
    if (!preview.value) loading.value = true
    try {
      const [{ data: sent }] = await Promise.all([
        $http.get<Preview>(orderItemsPreview, { items: data, mode }),
        // Points may have been spent since the sign-in.
        loadMember(),
      ])
      if (isOutdated()) return
      take(asRecord(sent))
      errorInfo.value = null
    } catch (failure) {
      if (isOutdated()) return
      // A refusal replaces the old preview, whose goods may no longer be available.
      const isRefused = failure instanceof HttpError && !failure.isUnanswered
      errorInfo.value =
        failureOf(failure, { isDrawn: isRefused || !preview.value }) ?? errorInfo.value
    }
    loading.value = false
  }

  function take(sent: Preview) {
    const before = blocks.value
    const fresh = (sent.items ?? []).map((item, at) =>
      prepareBlock(item, before[at], handOff[at]?.item.options),
    )
    preview.value = { ...sent, items: fresh }
    const address = asRecord<Partial<Address>>(sent.address)
    if (address.id && (!addressData.value || sameId(addressData.value.id, address.id)))
      addressData.value = address as Address
    taken(before.length > 0)
  }

  return {
    handOff,
    preview,
    items,
    blocks,
    loading,
    errorInfo,
    addressData,
    currentMerchantIndex,
    current,
    getOrderDetail,
  }
}

export type PreviewState = ReturnType<typeof usePreview>
