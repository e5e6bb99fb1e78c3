import { computed, reactive, ref, watch } from 'vue'
import { configList } from '@/api/common'
import { memberInfo, orderDetail, peerPayOrderDetail } from '@/api/member'
import { orderPayMapDetail } from '@/api/merchants'
import { useBusy, usePoll, useRecord } from '@/composables'
import { staffCodeOf } from '@/features/rental/staffCode'
import { onShow, readRoute, storage, usePage, usePageShown, useQuery, withQuery } from '@/kit'
import {
  $http,
  $mHelper,
  $mPayment,
  $mRouter,
  $mStore,
  asRecord,
  formatMoney,
  int,
  isEmptyRecord,
  isOne,
  sameId,
} from '@/utils'
import { delay } from '@/utils/delay'
import { HttpError } from '@/utils/http'
import { BALANCE, type PayType, tryCheck } from '@/utils/payment'
import type { UserInfo } from '@/utils/store'
import type { PayOrder } from './types'
import { usePayContracts } from './usePayContracts'
import { GIVEN_UP, NO_WAY } from './usePayWays'
import {
  dueMoney,
  firstWay,
  hasReceived,
  isUnpaid,
  mayUnite,
  PAY_SETTINGS,
  payRows,
  settledText,
  usualWay,
} from './ways'

interface Loaded {
  order: PayOrder
  payTypeList: Record<string, unknown>
  userInfo: UserInfo
}

export interface PayPageOptions {
  /** The order was entered by staff, and the customer who scans its code pays. */
  isOpen?: boolean
}

/** Shows a friend whose order they pay. */
const FRIEND_PAGE = '/pages/order/friendPay'
/** A second tap within this many milliseconds counts as part of a double tap. */
const DOUBLE_TAP = 500

/**
 * Pays for one order, for a friend's order, or for a batch, which is all orders of one checkout.
 * The server has no record of an unpaid batch, so its amount is part of the query.
 */
export function usePayPage({ isOpen = false }: PayPageOptions = {}) {
  const query = useQuery<{
    order_id: string
    id: string
    money: string
    type: string
    is_peer_pay: string
    /** The shop or its staff pay for their customer. */
    is_seller: string
    /** The orders of a batch, and those that need a contract, joined by ",". */
    orders: string
    contracts: string
  }>()
  const { order_id: orderId } = query
  const isPeerPay = isOpen || !!query.is_peer_pay
  /** Whoever pays for somebody else does not find the order among their own. */
  const isBuyer = !isPeerPay && !query.is_seller
  const scenario = isOpen ? 'flashpay' : undefined

  // Anybody can send a link to this page, which names neither the buyer nor the goods. A friend first
  // sees both.
  const below = readRoute(usePage().trail.slice(-1)[0] ?? '')
  if (isPeerPay && !isOpen && (below.path !== FRIEND_PAGE || below.query.id !== orderId))
    $mRouter.redirectTo({ route: FRIEND_PAGE, query: { id: orderId } })

  // If these are missing in the link of a batch, use the values from the last checkout.
  for (const name of ['money', 'type'] as const) if (query[name]) storage.set(name, query[name])
  const type = query.type || (orderId ? '' : (storage.get<string>('type') ?? ''))
  const batchMoney = query.money || storage.get<string>('money')

  async function ask(http: Pick<typeof $http, 'get'> = $http): Promise<PayOrder> {
    if (!orderId) return { pay_money: query.id && batchMoney } as PayOrder
    const url = isPeerPay ? peerPayOrderDetail : orderDetail
    const fields = { id: orderId, order_id: orderId, simplify: 1, scenario }
    return asRecord<PayOrder>((await http.get(url, fields)).data)
  }

  /**
   * our choice: an unpaid batch has no payment record, or one whose `order_status` or `pay_time` is
   * 0. An error response does not tell whether it was paid.
   */
  async function isBatchPaid() {
    const { data } = await $http.quiet.get(orderPayMapDetail, { out_trade_no: query.id })
    const paid = asRecord<PayOrder>(data)
    if (isUnpaid(paid)) return false
    return isEmptyRecord(paid) || sameId(paid.pay_time, 0) ? undefined : true
  }

  const { record, loading, error, reload } = useRecord<Loaded>({
    load: async () => {
      if (!$mStore.hasLogin) throw new HttpError('请先登录', 401)
      const [order, settings, me] = await Promise.all([
        ask(),
        $http.get<Loaded['payTypeList']>(configList, { field: PAY_SETTINGS, scenario }),
        $http.get<UserInfo>(memberInfo),
      ])
      if (!order.pay_money) throw new HttpError('订单不存在', 404)
      return {
        ...me,
        data: { order, payTypeList: settings.data ?? {}, userInfo: asRecord<UserInfo>(me.data) },
      }
    },
  })
  const order = computed(() => record.value?.order)
  const balance = computed(() => record.value?.userInfo.account?.user_money ?? '0.00')
  const money = computed(() => (order.value ? dueMoney(order.value) : '0'))

  /** Reloads the order, but not the rest of the page. */
  async function refresh(http?: Pick<typeof $http, 'get'>) {
    const fresh = await ask(http)
    if (record.value && fresh.pay_money) record.value = { ...record.value, order: fresh }
  }

  const rows = computed(() =>
    payRows(record.value?.payTypeList ?? {}, !isOpen && formatMoney(balance.value)),
  )
  const chosen = ref<PayType>()
  const payType = computed(
    () => chosen.value ?? firstWay(rows.value, isOpen ? 1 : usualWay(money.value, balance.value)),
  )
  const isOrderUnite = ref(false)
  const isOpenOrderUnite = computed(() => mayUnite(money.value, balance.value))
  function changePayType(code: PayType) {
    chosen.value = code
  }

  const { btnLoading, run } = useBusy()

  const isPayable = computed(() => !!order.value && isOne(order.value.payable ?? 1))
  const needsContract = computed(() => int(order.value?.contract_count) > 0)
  /**
   * Neither a friend nor the shop may sign the contract as the buyer. A customer who scans a staff code
   * can.
   */
  const isForBuyer = !!query.is_seller || (isPeerPay && !isOpen)
  const awaitsBuyer = computed(() => isForBuyer && needsContract.value)
  const batchContracts = ref(orderId ? [] : (query.contracts ?? '').split(',').filter(int))
  const { awaitSignature, ...contracts } = usePayContracts(
    computed(() => {
      if (!order.value || awaitsBuyer.value) return undefined
      return needsContract.value ? orderId : batchContracts.value[0]
    }),
  )
  // If the contract has changed since the signature, it must be signed again.
  watch(order, () => needsContract.value && !isPayable.value && awaitSignature())
  // The next contract of a batch opens after the last one's page has closed.
  onShow(() => contracts.is_contract_done.value && batchContracts.value.shift())

  /**
   * True if the contract is signed but the order could not be reloaded, so that the pay button is
   * missing.
   */
  const isOutdated = ref(false)
  const catchUp = () =>
    run(async () => {
      isOutdated.value = true
      await refresh()
      isOutdated.value = false
    })
  watch(contracts.is_contract_done, (isDone) => isDone && catchUp())

  /** The content of the QR code that staff scan to approve the payment. */
  const staffCode = computed(() => {
    if (isOpen || !order.value || isPayable.value || needsContract.value) return ''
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

  function start(way: PayType) {
    const before = order.value as PayOrder
    const { wholesale_id, peer_pay_id } = before
    const route = withQuery('/pages/user/money/success', {
      type,
      id: wholesale_id ?? '',
      order_id: orderId ?? '',
      out_trade_no: orderId ? '' : query.id,
      is_seller: query.is_seller,
    })
    return $mPayment.pay(way, {
      group: group(),
      data: orderId ? { order_id: orderId } : { out_trade_no: query.id },
      orders: query.orders?.split(','),
      details: isPeerPay ? { peer_pay_id } : undefined,
      isKnownDue: !!orderId,
      isPaid: orderId ? async () => hasReceived(before, await ask($http.quiet)) : isBatchPaid,
      route,
      kind: isPeerPay ? 'peer_pay' : '',
      onUnpaid: check,
    })
  }

  const isShown = usePageShown()
  const check = () => tryCheck(() => refresh($http.quiet))
  const pay = () =>
    run(async () => {
      storage.remove('type')
      storage.remove('money')
      if (!payType.value) return $mHelper.toast(NO_WAY)
      if (isOrderUnite.value && payType.value === BALANCE)
        return $mHelper.toast('请选择第三方支付！')
      const pause = delay(DOUBLE_TAP)
      try {
        // Check again, because the shop may have changed the price or a friend may have paid.
        const due = () => `${order.value?.order_status} ${money.value}`
        const shown = due()
        await check()
        if (!isShown.value) return $mHelper.toast(GIVEN_UP)
        const settled = settledText(order.value as PayOrder)
        if (settled) return $mHelper.toast(settled)
        if (due() !== shown) return $mHelper.toast('订单金额已更新，请核对后再支付')
        await start(payType.value)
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
    isBuyer,
    isOrderUnite,
    isOpenOrderUnite,
    isOpen,
    awaitsBuyer,
    ...contracts,
    isPayable,
    isOutdated,
    catchUp,
    staffCode,
    btnLoading,
    confirm: pay,
  })
}

export type PayPage = ReturnType<typeof usePayPage>
