import { computed, reactive, ref, watch } from 'vue'
import { addressDelete, invoiceDel } from '@/api/member'
import { onDeleted, useBusy } from '@/composables'
import type { InvoiceTitle } from '@/features/invoice/titles'
import { readFleetInfo } from '@/features/product/hire'
import { onShow, useQuery } from '@/kit'
import { $mHelper, $mRouter, $mStore, int, isOne, sameId } from '@/utils'
import type { Route } from '@/utils/router'
import { figuresOf, realAmount } from './amounts'
import { LOCAL, toggleGift } from './block'
import { chargesOf } from './charges'
import { handedTrip, preparedFor, trustedHandOff } from './handOff'
import type { PreviewLine } from './types'
import { useDelivery } from './useDelivery'
import { useDiscounts } from './useDiscounts'
import { usePreview } from './usePreview'

/**
 * The state of a checkout, which becomes one order for each merchant. Buyers submit it, and staff
 * prepare it for a customer. Returning to the page reloads the preview and keeps the choices.
 */
export function useCheckout() {
  const { data: linked, mode = '' } = useQuery<{ data: string; mode: string }>()
  const data = trustedHandOff(linked)
  const state = usePreview(data, mode, (isAgain) => {
    // The preview's freight is for parcel shipping, so other deliveries need their own request.
    for (const item of items.value)
      if (isAgain || item.preview.currentShippingType?.value === LOCAL) charges.refresh(item)
  })
  const { handOff, items, blocks, current, currentMerchantIndex, getOrderDetail } = state
  const itemType: string = handOff[0]?.item.type ?? ''
  const isPresale = itemType === 'presell_buy'

  const isFullPayment = ref<0 | '0' | '1'>(0)
  const charges = chargesOf(state, mode, () => (isPresale ? isFullPayment.value : undefined))
  const fleet_info = handedTrip(data) ?? readFleetInfo()
  const isfleet = computed(() => blocks.value.some((block) => isOne(block.isfleet)))

  const figures = computed(() =>
    figuresOf(blocks.value, {
      isFull: isPresale && isFullPayment.value === '1',
      points: Number($mStore.userInfo.account?.user_integral) || 0,
    }),
  )
  const hireFees = computed(() =>
    isfleet.value ? [fleet_info.distance_fee, fleet_info.hour_fee] : [],
  )
  const amount = computed(() => realAmount(blocks.value, figures.value, hireFees.value))
  /** the points that are due in addition to the money */
  const points = computed(() => {
    const price = blocks.value.reduce((sum, { preview }) => sum + int(preview.point), 0)
    return price && figures.value.reduce((sum, { use_point }) => sum + use_point, price)
  })

  // Shared by the submit buttons of the buyer's page and the staff's page.
  const { btnLoading, run } = useBusy()

  getOrderDetail()
  let isOpened = false
  onShow(() => {
    if (isOpened && !btnLoading.value) getOrderDetail()
    isOpened = true
  })

  function handleIsSelectGift(at: number, line: PreviewLine) {
    const gift = blocks.value[at].preview.options?.gift
    if (gift && !toggleGift(gift, line)) $mHelper.toast(`只能选${gift.max_gift}样赠品`)
  }

  /** Written by the page with invoice titles. The title is for the current merchant's part. */
  const invoiceItem = ref<InvoiceTitle | null>(null)
  watch(invoiceItem, (title) => {
    if (!title || !current.value) return
    current.value.preview.invoiceItem = title
    invoiceItem.value = null
  })

  // The address or invoice title chosen here may be deleted on its picker page.
  onDeleted(addressDelete, (id) => {
    if (sameId(state.addressData.value?.id, id)) state.addressData.value = null
  })
  onDeleted(invoiceDel, (id) => {
    for (const block of blocks.value)
      if (sameId(block.invoiceItem?.id, id)) block.invoiceItem = undefined
  })

  function handleIsFullPayment(value: '0' | '1') {
    isFullPayment.value = value
    items.value.forEach(charges.refresh)
  }

  function navTo(route: Route, at?: number) {
    if (at !== undefined) currentMerchantIndex.value = at
    $mRouter.push(route)
  }
  function toPreOrder() {
    const query = { data: preparedFor(handOff, items.value, fleet_info), mode }
    navTo({ route: '/pages/order/create/preorder', query })
  }

  return reactive({
    ...state,
    ...useDelivery(state, charges),
    ...useDiscounts(state, charges, figures),
    figures,
    amount,
    points,
    invoiceItem,
    itemType,
    fleet_info,
    isfleet,
    isPresale,
    isFullPayment,
    btnLoading,
    run,
    handleIsSelectGift,
    handleIsFullPayment,
    navTo,
    toPreOrder,
  })
}

export type Checkout = ReturnType<typeof useCheckout>
