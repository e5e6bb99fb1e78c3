/*
 * Lets the buyer choose how and when a part is delivered. One picker object serves three choices:
 * pick fills it for a part and a field, and its confirm writes the choice into that part and then
 * asks for the new freight. The delivery time has only a visibility flag here.
 */
import { reactive, ref } from 'vue'
import { passOver } from '@/utils'
import { companies, pickupPoints } from './block'
import type { Charges } from './charges'
import type { Choice } from './types'
import type { PreviewState } from './usePreview'

/** The pickers for the type and time of a merchant's delivery. */
export function useDelivery(
  { preview, items, blocks, currentMerchantIndex }: PreviewState,
  { getOrderFreightFee }: Charges,
) {
  // The same picker is used for delivery types, carriers and pickup points.
  const picker = reactive({
    show: false,
    title: '',
    pickerArr: [] as Choice[],
    value: undefined as Choice['value'] | undefined,
    confirm: (_: Choice) => {},
  })
  function pick(
    at: number,
    title: string,
    field: 'currentShippingType' | 'currentCompany' | 'currentPickupPoint',
    pickerArr: Choice[],
  ) {
    currentMerchantIndex.value = at
    // The part is looked up by index on confirming, because a reload while the picker is open
    // replaces the blocks.
    const confirm = (choice: Choice) => {
      blocks.value[at][field] = choice
      // Under free shipping, another carrier needs no request, but another delivery type or pickup
      // point still does.
      const isSettled = field === 'currentCompany' && Number(preview.value?.is_full_mail) > 0
      if (!isSettled) getOrderFreightFee(items.value[at]).catch(passOver)
    }
    const value = blocks.value[at][field]?.value
    // Assigning into the same object keeps the page's binding to it; an undefined value also
    // clears the previous picker's selection.
    Object.assign(picker, { title, pickerArr, value, confirm, show: true })
  }
  const showSinglePicker = (at: number) =>
    pick(at, '配送方式', 'currentShippingType', blocks.value[at].pickerShippingType)
  const showCompanyPicker = (at: number) =>
    pick(at, '快递公司', 'currentCompany', companies(blocks.value[at]))
  const showPickupPointPicker = (at: number) =>
    pick(at, '门店自提点', 'currentPickupPoint', pickupPoints(blocks.value[at]))

  const shippingTimeVisible = ref(false)
  function toggleShippingTimeMask(at: number) {
    currentMerchantIndex.value = at
    shippingTimeVisible.value = true
  }

  return {
    picker,
    showSinglePicker,
    showCompanyPicker,
    showPickupPointPicker,
    shippingTimeVisible,
    toggleShippingTimeMask,
  }
}
