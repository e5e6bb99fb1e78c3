import { computed, reactive, ref, watch } from 'vue'
import { configList } from '@/api/common'
import { memberInfo, orderDetail, peerPayOrderDetail } from '@/api/member'
import { orderPayMapDetail } from '@/api/merchants'
import { useBusy, usePoll, useRecord } from '@/composables'
import { staffCodeOf } from '@/features/rental/staffCode'
import { storage, useQuery, withQuery } from '@/kit'
import {
  $http,
  $mHelper,
  $mPayment,
  $mRouter,
  $mStore,
  asRecord,
  formatMoney,
  int,
  isOne,
} from '@/utils'
import { delay } from '@/utils/delay'
import { HttpError } from '@/utils/http'
import type { PayType } from '@/utils/payment'
import type { UserInfo } from '@/utils/store'
import type { PayOrder } from './types'
import { NO_WAY } from './usePayWays'
import {
  BALANCE,
  dueMoney,
  firstWay,
  mayUnite,
  PAY_SETTINGS,
  paidPart,
  payRows,
  settledText,
} from './ways'

interface Loaded {
  order: PayOrder
  payTypeList: Record<string, unknown>
  userInfo: UserInfo
}

export interface PayPageOptions {
  /** an order that staff made: whoever scans its code pays it for its buyer */
  isOpen?: boolean
}

/** A second tap within this time belongs to the first: milliseconds. */
const DOUBLE_TAP = 500

/**
 * Takes the money for one order, for all orders of a checkout, or for a friend's order. The amount
 * is always the platform's own, and what the platform says of the order decides how it went.
 */
export function usePayPage({ isOpen = false }: PayPageOptions = {}) {
  const query = useQuery<{
    order_id: string
    id: string
    money: string
    type: string
    is_peer_pay: string
  }>()
  const { order_id: orderId } = query
  const isPeerPay = isOpen || !!query.is_peer_pay
  const scenario = isOpen ? 'flashpay' : undefined

  // A batch may be opened without them: then those of the last checkout hold.
  for (const name of ['money', 'type'] as const) if (query[name]) storage.set(name, query[name])
  const type = query.type || (orderId ? '' : (storage.get<string>('type') ?? ''))
  const batchMoney = query.money || storage.get<string>('money')

  async function ask(http: Pick<typeof $http, 'get'> = $http): Promise<PayOrder> {
    if (!orderId) {
      // A server may have nothing to say of a batch until it is paid.
      const { data } = await http.get(orderPayMapDetail, { out_trade_no: query.id })
      const batch = asRecord<PayOrder>(data)
      return { ...batch, pay_money: batch.pay_money || batchMoney || '' }
    }
    const url = isPeerPay ? peerPayOrderDetail : orderDetail
    const fields = { id: orderId, order_id: orderId, simplify: 1, scenario }
    return (await http.get<PayOrder>(url, fields)).data
  }

  const { record, loading, error, reload } = useRecord<Loaded>({
    load: async () => {
      if (!$mStore.hasLogin) throw new HttpError('请先登录', 401)
      const [order, settings, me] = await Promise.all([
        ask(),
        $http.get<Loaded['payTypeList']>(configList, { field: PAY_SETTINGS, scenario }),
        $http.get<UserInfo>(memberInfo),
      ])
      if (!order?.pay_money) throw new HttpError('订单不存在', 404)
      return { ...me, data: { order, payTypeList: settings.data ?? {}, userInfo: me.data } }
    },
  })
  const order = computed(() => record.value?.order)
  const balance = computed(() => record.value?.userInfo.account?.user_money ?? '0.00')
  const money = computed(() => (order.value ? dueMoney(order.value) : '0'))

  /** Reads the order again; the rest of the page stays as it is. */
  async function refresh(http?: Pick<typeof $http, 'get'>) {
    const fresh = await ask(http)
    if (record.value) record.value = { ...record.value, order: fresh }
  }

  const rows = computed(() =>
    payRows(record.value?.payTypeList ?? {}, !isOpen && formatMoney(balance.value)),
  )
  const chosen = ref<PayType>()
  const payType = computed(() => chosen.value ?? firstWay(rows.value, isOpen ? 1 : BALANCE))
  const isOrderUnite = ref(false)
  const isOpenOrderUnite = computed(() => mayUnite(money.value, balance.value))
  function changePayType(code: PayType) {
    chosen.value = code
  }

  const { btnLoading, run } = useBusy()

  // The contract's page stands above this one and writes here once it is signed.
  const is_contract_done = ref(false)
  const contract_state = ref('待签')
  /** Whose contract was opened last: those of a checkout's orders are signed one after the other. */
  const contractOrderId = ref<number>()
  const hasContract = computed(() => !!contractOrderId.value)
  /** Who pays for another may neither read nor sign their contract. */
  const awaitsBuyer = computed(() => isPeerPay && int(order.value?.contract_count) > 0)
  const openContract = () =>
    $mRouter.push({ route: '/pages/article/contract/detail', query: { id: contractOrderId.value } })
  watch(order, (loaded) => {
    const unsigned = (loaded?.orders ?? [loaded]).find((each) => int(each?.contract_count) > 0)
    if (!unsigned || isPeerPay) return
    // A contract that has changed since it was signed waits again.
    is_contract_done.value = false
    contract_state.value = '待签'
    if (contractOrderId.value === unsigned.id) return
    contractOrderId.value = unsigned.id
    openContract()
  })
  /** Signed, but the order that says so has not come: without it there is no pay button. */
  const isOutdated = ref(false)
  const catchUp = () =>
    run(async () => {
      isOutdated.value = true
      await refresh()
      isOutdated.value = false
    })
  watch(is_contract_done, (isDone) => isDone && catchUp())

  const isPayable = computed(() => !!order.value && isOne(order.value.payable ?? 1))
  /** What staff scan to let an order be paid. */
  const staffCode = computed(() => {
    if (isOpen || !order.value || isPayable.value || int(order.value.contract_count)) return ''
    return staffCodeOf(order.value.id)
  })

  usePoll(() => refresh($http.quiet), {
    when: () =>
      awaitsBuyer.value || (int(order.value?.isfleet) === 2 && int(order.value?.staff_id) <= 0),
  })

  const group = () => {
    if (isPeerPay) return 'orderPeer'
    const unite = isOrderUnite.value ? 'Unite' : ''
    return orderId ? (`order${unite}` as const) : (`order${unite}Batch` as const)
  }

  function start(way: PayType): Promise<boolean> {
    const { wholesale_id, peer_pay_id } = order.value as PayOrder
    const route = withQuery('/pages/user/money/success', {
      type,
      id: wholesale_id ?? '',
      order_id: orderId ?? '',
      out_trade_no: orderId ? '' : query.id,
    })
    return $mPayment.pay(way, {
      group: group(),
      data: orderId
        ? { peer_pay_id: isPeerPay ? peer_pay_id : undefined, order_id: orderId }
        : { out_trade_no: query.id },
      received: async () => paidPart(await ask()),
      route,
      kind: isPeerPay ? 'peer_pay' : '',
    })
  }

  const pay = () =>
    run(async () => {
      storage.remove('type')
      storage.remove('money')
      if (!payType.value) return $mHelper.toast(NO_WAY)
      if (isOrderUnite.value && payType.value === BALANCE)
        return $mHelper.toast('请选择第三方支付！')
      const pause = delay(DOUBLE_TAP)
      try {
        // The shop may have changed the price, a friend may have paid.
        const due = () => `${order.value?.order_status} ${money.value}`
        const shown = due()
        await refresh()
        const settled = settledText(order.value as PayOrder)
        if (settled) return $mHelper.toast(settled)
        if (due() !== shown) return $mHelper.toast('订单金额已更新，请核对后再支付')
        if (!(await start(payType.value))) await refresh()
      } finally {
        await pause
      }
    })

  return reactive({
    order,
    loading,
    error,
    reload,
    money,
    rows,
    payType,
    changePayType,
    isPeerPay,
    isOrderUnite,
    isOpenOrderUnite,
    hasContract,
    awaitsBuyer,
    openContract,
    is_contract_done,
    contract_state,
    isPayable,
    isOutdated,
    catchUp,
    staffCode,
    btnLoading,
    confirm: pay,
  })
}

export type PayPage = ReturnType<typeof usePayPage>
