import { orderCouponFee, orderFreightFee } from '@/api/shop'
import type { Coupon } from '@/features/coupon/coupon'
import { $http, $mHelper, type Num, passOver } from '@/utils'
import { LOCAL, PICKUP } from './block'
import { itemFields } from './handOff'
import type { MerchantBlock } from './types'
import type { PreviewState } from './usePreview'

/**
 * The freight and coupon discounts, which only the server can calculate. `fullPayment` returns the
 * buyer's choice for a presale.
 */
export function chargesOf(
  { handOff, blocks, addressData }: PreviewState,
  mode: string,
  fullPayment: () => string | number | undefined,
) {
  /** The request parameters for one merchant's part. */
  function partOf({ merchant, preview: block }: MerchantBlock, fields: object = {}) {
    const at = blocks.value.indexOf(block)
    return {
      address_id: addressData.value?.id,
      ...fields,
      ...itemFields(handOff[at]),
      // our choice: `mode` and `is_full_payment` are sent too, since they change the price of the goods.
      // A prepared order is always the checkout's first block.
      mode: (at === 0 && mode) || undefined,
      is_full_payment: fullPayment(),
      merchant_id: merchant.id,
      company_id: block.currentCompany?.value,
    }
  }

  async function getOrderFreightFee(item: MerchantBlock) {
    const { preview: block } = item
    const { currentShippingType, currentCompany } = block
    const kind = currentShippingType?.value
    if (kind === PICKUP) {
      block.shippingMoney = block.pickup_point_config?.pickup_point_freight ?? 0
      return
    }
    if (!kind) return
    const fields = kind === LOCAL ? { shipping_type: LOCAL } : {}
    const { data: answer } = await $http.get<{ shipping_money?: Num }>(
      orderFreightFee,
      partOf(item, fields),
    )
    // Ignore the response if the delivery type or carrier has changed since.
    if (
      block.currentShippingType === currentShippingType &&
      block.currentCompany === currentCompany
    )
      block.shippingMoney = answer?.shipping_money ?? 0
  }

  const getCouponFee = async (item: MerchantBlock, coupon: Coupon) =>
    Number((await $http.get(orderCouponFee, { ...partOf(item), coupon_id: coupon.id })).data) || 0

  /** Requests the amounts that depend on the address and on the payment of a presale. */
  function refresh(item: MerchantBlock) {
    const { preview: block } = item
    const { couponItem } = block
    const asked = fullPayment()
    // `$http` has shown the failure. The server computes the real charge anyway.
    getOrderFreightFee(item).catch(passOver)
    if (couponItem)
      getCouponFee(item, couponItem).then((fee) => {
        if (block.couponItem !== couponItem || fullPayment() !== asked) return
        block.discountAmount = fee
        if (fee) return
        block.couponItem = undefined
        $mHelper.toast('不满足优惠券使用条件~')
      }, passOver)
  }

  return { getOrderFreightFee, getCouponFee, refresh }
}

export type Charges = ReturnType<typeof chargesOf>
