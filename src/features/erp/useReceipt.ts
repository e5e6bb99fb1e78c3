import { StockOrderEdit } from '@/api/stock'
import { useDraft } from '@/composables'
import { dayOf } from '@/features/booking/dayOf'
import { rootOf } from '@/features/booking/requests'
import { withQuery } from '@/kit'
import { $http, type Id } from '@/utils'
import type { ErpOrder, PayKind } from './types'

interface Typed extends PayKind {
  money: string
  create_date: string
  remark: string
}

const NOTHING_TYPED: Typed = {
  money: '',
  create_date: '',
  pay_type: '',
  pay_type_name: '',
  remark: '',
}

/** A receipt is stored as a sheet without lines. */
const RECEIPT = {
  ids: [],
  num: [],
  list: [],
  sum: 0,
  total: 0,
  count: 0,
  names: '',
  mode: 1,
  mode_name: '收入',
  type: 20,
}

const joined = (...texts: (string | undefined)[]) => texts.filter(Boolean).join(' ')

const headOf = (order: ErpOrder, isOlder: boolean) => ({
  plan_id: rootOf(order),
  name: joined(order.member_name, order.member2_name),
  date: dayOf(order),
  location: isOlder ? order.location : joined(order.location, order.location_name),
  location_id: order.location_id ?? '',
  merchant_id: order.merchant_id,
})

type Receipt = Typed & { plan_id?: Id; merchant_id?: Id }

/**
 * The form for a new receipt of an order. The next one starts with the values of the last. On the
 * older page it needs no payment method, and its place has no note.
 */
export function useReceipt(versions: { reload: () => unknown }, isOlder: boolean) {
  let last: Receipt = NOTHING_TYPED

  const draft = useDraft<Receipt>({
    blank: () => ({ ...RECEIPT, ...last }),
    checks: ({ pay_type, money, create_date }) => [
      !isOlder && !pay_type && '请选择收款类型',
      !(Number(money) > 0) && '请输入收款金额',
      !create_date && '请选择收款日期',
    ],
    async save(receipt) {
      const { merchant_id, plan_id } = receipt
      const query = { merchant_id, plan_id, display: 'erp', mode: 'incom' }
      await $http.put(withQuery(StockOrderEdit, query), receipt)
      last = { ...receipt }
    },
    saved: '保存成功！',
    reload: versions.reload,
    // The order may be opened again before the response comes, and does not show the receipt yet.
    draftKey: (): string => `receipt ${draft.model.value.plan_id}`,
    showsStored: true,
  })
  return { draft, open: (order: ErpOrder) => draft.open(headOf(order, isOlder)) }
}
