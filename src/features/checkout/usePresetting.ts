/*
 * Keeps the form for a preset order in step with the checkout and posts it. The first part that
 * arrives fills the form once; after that, a changed number flows back from the form into the
 * checkout. Call this before the first preview arrives, because the filling watcher does not run
 * for a part that is already there.
 */
import { reactive, watch } from 'vue'
import { orderPresettingCreate } from '@/api/shop'
import { useResendGuard } from '@/composables'
import { $http, $mRouter, type Id, int, passOver, sameId } from '@/utils'
import { forNumber } from './forNumber'
import { goodsOf, handedTrip, preparedFor, readData, readHandOff } from './handOff'
import type { Checkout } from './useCheckout'

/** Creates a preset order, which staff prepare for a customer at an agreed price. */
export function usePresetting(checkout: Checkout) {
  const orderPresetting = reactive({
    merchant_id: 0,
    company_id: 0,
    merchant_name: '',
    product_id: 0,
    sku_id: 0,
    name: '',
    cover: '',
    price: 0 as number | string,
    num: 1,
    total_price: 0 as number | string,
    real_money: '',
    money: undefined as number | undefined,
    money_remark: '',
    is_plan: 0 as number | string,
    date: '',
    ampm: '',
    book_id: '',
    contract_id: '',
    need_contract: 1,
    remark: '',
    params: [] as object[],
  })

  // Returning to the page must not overwrite what was typed.
  const stop = watch(
    () => checkout.items[0],
    (first) => {
      // Watching goes on while there is no part, so a preview that loads only at a later attempt
      // still fills the form.
      if (!first) return
      queueMicrotask(() => stop())
      const { merchant, preview } = first
      const line = preview.products[0]
      Object.assign(orderPresetting, {
        merchant_id: merchant.id,
        company_id: merchant.pid,
        merchant_name: merchant.title,
        product_id: line.product_id,
        sku_id: line.sku_id,
        name: line.product_name,
        cover: line.product_picture,
        price: line.price,
        num: line.num,
        total_price: line.product_original_money,
        is_plan: line.isplan,
        date: line.planDate,
        ampm: line.planTime,
      })
    },
  )

  const prepared = () => {
    const chosen = preparedFor(checkout.handOff, checkout.items, checkout.fleet_info)
    return forNumber(chosen, orderPresetting)
  }
  // The customer's order, which stands above the form, shows the new number and what follows from it.
  watch(
    () => [orderPresetting.num, checkout.items[0]] as const,
    ([num, first]) => {
      // Equal numbers need no work, as just after filling. After a reload the part has the
      // server's number again, so a typed 5 against a loaded 2 is applied anew.
      if (!first || sameId(first.preview.products[0].num, num)) return
      prepared().then((items) => {
        // Changes the shared trip in place, so the fees and rows computed from it follow. Without
        // a handed trip, Object.assign changes nothing.
        Object.assign(checkout.fleet_info, handedTrip(items))
        const { preview: block } = first
        block.products[0].num = orderPresetting.num
        block.preview.product_original_money = orderPresetting.total_price
        // The table count comes from the newly prepared items, and asOrderLine shows it as
        // table_num.
        block.table = int(readData(readHandOff(items)[0].item.data).table)
      }, passOver)
    },
  )

  // The prefix keeps this draft apart from the one that useSubmission keeps for the same goods.
  const guard = useResendGuard({
    draftKey: `preset ${goodsOf(checkout.handOff)}`,
    lookUp: {
      text: '查看预设',
      open: () => $mRouter.push({ route: '/pages/staff/apply/presetting/index' }),
    },
  })

  const submitPresetting = () =>
    checkout.run(async (returned) => {
      // Prepared outside the guard: if this fails, nothing has been posted.
      const params = await prepared()
      // Here params must follow the spread, or the form's empty list would replace the prepared
      // items.
      const { data } = await guard(() =>
        $http.post<{ model?: { id: Id } }>(orderPresettingCreate, { ...orderPresetting, params }),
      )
      if (!data?.model) return
      if (!(await returned('保存成功'))) return
      const query = { id: data.model.id }
      $mRouter.redirectTo({ route: '/pages/staff/apply/presetting/detail', query })
    })

  return { orderPresetting, submitPresetting }
}
