/*
 * Applies coupons and points to one part at a time. Opening the coupons records the part's index,
 * and selecting one has its fee calculated before the coupon and its discount are stored together
 * in the block. Points are switched on and off within the limit from figures.
 */
import { type Ref, ref } from 'vue'
import { useBusy } from '@/composables'
import type { Coupon } from '@/features/coupon/coupon'
import { $mHelper } from '@/utils'
import type { Figures } from './amounts'
import { WITHOUT_COUPONS } from './amounts'
import type { Charges } from './charges'
import type { PreviewState } from './usePreview'

/** The buyer's coupons and points for a merchant's part. */
export function useDiscounts(
  { handOff, items, blocks, current, currentMerchantIndex }: PreviewState,
  { getCouponFee }: Charges,
  figures: Readonly<Ref<Figures[]>>,
) {
  const couponVisible = ref(false)
  function showCoupons(at: number) {
    if (WITHOUT_COUPONS.includes(handOff[0]?.item.type))
      return $mHelper.toast('套餐购买/拼团/团购下单不支持选择购物券')
    if (!items.value[at].preview.coupons?.length) return $mHelper.toast('暂无可用优惠券')
    currentMerchantIndex.value = at
    couponVisible.value = true
  }

  const couponBusy = useBusy()
  const selectCoupon = (coupon: Coupon) =>
    couponBusy.run(async () => {
      // Kept before the request, since currentMerchantIndex may point to another part afterwards.
      const at = currentMerchantIndex.value
      const fee = await getCouponFee(current.value, coupon)
      const { goods } = figures.value[at]
      // A coupon from 100 is accepted for goods of exactly 100 and refused for 99. After a
      // refusal, the coupon chosen earlier stays.
      if (Number(coupon.at_least) > goods || fee <= 0)
        return $mHelper.toast('不满足优惠券使用条件~')
      // The preview may have been reloaded meanwhile, and with it this merchant's part.
      Object.assign(blocks.value[at], { couponItem: coupon, discountAmount: fee })
      // Another merchant's coupons may have been opened while the fee was calculated.
      if (currentMerchantIndex.value === at) couponVisible.value = false
    })
  // Both fields go together, because the discount row in amountRows depends on discountAmount
  // alone.
  const clearCoupon = (at: number) =>
    Object.assign(blocks.value[at], { couponItem: undefined, discountAmount: 0 })

  function handleIsUsePoint(at: number) {
    const block = blocks.value[at]
    // If the limit is 0, use_point stays 0 and the next line leaves the switch off.
    block.use_point = block.isUsePoint ? 0 : figures.value[at].maxUsePoint
    block.isUsePoint = block.use_point > 0
  }

  return { couponVisible, showCoupons, selectCoupon, clearCoupon, handleIsUsePoint }
}
