import { type Ref, shallowRef, watch } from 'vue'
import { confirmInfo, refundMoney, refundPass, repairCycle } from '@/api/bike'
import { useBusy, useDraft, useResendGuard } from '@/composables'
import { rentalOrders } from '@/features/order/kinds'
import { useOrder } from '@/features/order/useOrder'
import { onShow, useQuery, withQuery } from '@/kit'
import { $http, failWithToast, int } from '@/utils'
import { isSameValue, withEdits } from '@/utils/edits'
import { asCounted, isApproved, isSettled, settlementChecks } from './settlement'
import type { RentalOrder } from './types'

/**
 * The actions of staff for one rental: approving the payment, recording a repair, and settling it.
 */
export function useRentalDesk() {
  const { id: order_id } = useQuery<{ id: string }>()
  const detail = useOrder<RentalOrder>(rentalOrders)
  const { record, reload } = detail
  /** The order for the forms, which can open only after it has loaded. */
  const order = () => record.value as RentalOrder
  const keyOf = () => order_id
  const post = (url: string, id: unknown, body: object) =>
    $http.post(withQuery(url, { id }), { ...body, order_id })

  const pickup = useDraft({
    blank: () => ({ brand_id: 0 }),
    keyOf,
    checks: ({ brand_id }) => [brand_id < 1 && '请选点位'],
    save: (point) => post(confirmInfo, order_id, point),
    reload,
  })
  function openPickup() {
    const { order_status, staff_id, brand_id, staffLoc } = order()
    if (int(order_status) !== 0) return
    pickup.open({ brand_id: (int(staff_id) > 0 && int(brand_id)) || int(staffLoc) })
  }
  // The panel opens once each time the page is shown, so that polling does not reopen it.
  let isOffered = false
  onShow(() => {
    isOffered = false
  })
  watch(record, (loaded) => {
    if (loaded && !isOffered && !int(loaded.staff_id)) openPickup()
    isOffered = !!loaded
    // The rider may pay while the panel is open.
    if (loaded && int(loaded.order_status) !== 0) pickup.discard()
  })

  /** The order from which the settlement has its amounts. */
  const counted = shallowRef() as Ref<RentalOrder>
  const settlementOf = (order: RentalOrder) => ({
    ...asCounted(order),
    brand2_id: int(order.brand2_id) || int(order.staffLoc),
  })
  const settlement = useDraft<ReturnType<typeof settlementOf>>({
    blank: () => ({ minutes: '', fee: '', refund: '', brand2_id: 0 }),
    keyOf,
    async load() {
      const now = await detail.read()
      // A colleague may have settled the rental meanwhile. The deposit would be refunded twice.
      if (now && isSettled(now)) failWithToast('该订单已结账', 409)
      // The server's clock may run on, so only another repair time brings new amounts.
      const repairTime = int(counted.value.consign_time_adjust)
      if (now && int(now.consign_time_adjust) !== repairTime) {
        counted.value = now
        record.value = now
      }
      return now && settlementOf(counted.value)
    },
    // New amounts are shown before they are sent.
    takeOver(fresh, opened, edited, settle) {
      const unit = (field: string) => (field === 'brand2_id' ? field : 'amounts')
      const form = withEdits(fresh, opened, edited, settle, unit)
      return isSameValue(form, edited)
        ? { form }
        : { form, refusal: '维修时长已更改，请核对金额后再结账' }
    },
    labels: { minutes: '使用时间', fee: '收取费用', refund: '退款金额' },
    checks: (typed) => [
      typed.brand2_id < 1 && '请选点位',
      ...settlementChecks(counted.value, typed),
    ],
    save(typed) {
      const { just_product_order_id, just_fee_clock, just_fee, calc_refund_money } = counted.value
      return post(refundMoney, just_product_order_id, {
        refund_balance_money: typed.refund,
        memo: '单车押金原路退回',
        refund_type: '',
        fleet_hour: typed.minutes,
        fleet_hour_fee: typed.fee,
        origin_fleet_hour: just_fee_clock,
        origin_fleet_hour_fee: just_fee,
        origin_refund_balance_money: calc_refund_money,
        brand2_id: typed.brand2_id,
      })
    },
    saved: '结账成功',
    guardsEdits: true,
    // The order may be opened again before the response, and would be refunded twice.
    draftKey: 'settleRental',
    reload,
  })
  // After a lost response, the reloaded order shows whether the refund went through.
  watch(record, (loaded) => loaded && isSettled(loaded) && settlement.discard())

  const guard = useResendGuard({ reload })
  const { run } = useBusy()
  /** The approval stops the time, so reload the amounts before the form opens. */
  const openSettlement = () =>
    run(async (returned) => {
      const before = order()
      const id = before.just_product_order_id
      if (!isApproved(before)) await guard(() => $http.post(refundPass, { id }))
      if (!(await returned('已同意退车，请返回订单结账'))) return
      await reload()
      if (!record.value || record.value === before || isSettled(record.value)) return
      counted.value = order()
      settlement.open(settlementOf(order()))
    })

  const repair = useDraft({
    blank: () => ({ consign_time_adjust: '' }),
    keyOf,
    checks: ({ consign_time_adjust }) => [
      !/^\d+$/.test(consign_time_adjust) && '正确输入暂停分钟数',
    ],
    save: (minutes) => post(repairCycle, order_id, minutes),
    reload,
  })
  const openRepair = () =>
    repair.open({ consign_time_adjust: String(int(order().calc_refund_minute)) })

  return { detail, pickup, settlement, counted, repair, openPickup, openSettlement, openRepair }
}
