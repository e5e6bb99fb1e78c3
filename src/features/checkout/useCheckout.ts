import { computed, reactive, ref, watch } from 'vue'
import { memberInfo } from '@/api/member'
import { orderCouponFee, orderFreightFee, orderItemsCreate, orderItemsPreview } from '@/api/shop'
import { useBusy } from '@/composables'
import { refreshCartNum } from '@/features/cart/cartNum'
import type { InvoiceTitle } from '@/features/invoice/titles'
import { readFleetInfo } from '@/features/product/hire'
import { confirm, loadDialog, onShow, usePage, useQuery, useStack } from '@/kit'
import {
  $http,
  $mHelper,
  $mRouter,
  $mStore,
  asRecord,
  HttpError,
  int,
  isOne,
  sameId,
} from '@/utils'
import type { Route } from '@/utils/router'
import { figuresOf, realAmount } from './amounts'
import { companies, LOCAL, needsGift, PICKUP, pickupPoints, prepareBlock } from './block'
import { handedTrip, itemFields, readHandOff, submission } from './handOff'
import type { Address, Choice, Coupon, MerchantBlock, Preview, PreviewLine } from './types'

/** Ways of buying whose price leaves no room for a coupon. */
const WITHOUT_COUPONS = ['combination', 'wholesale', 'group_buy']

/** What the server answers when it has made the orders. */
interface Made {
  /** the order, or all of them by their trade number */
  id: number | string
  out_trade_no: string
  pay_money: string
  wholesale_id: number | string
  orders: { id: number; contract_count: number }[]
}

/**
 * What was chosen on its way to become orders, one a merchant. Buyers submit it, staff prepare it for
 * a customer. Coming back to the page asks for everything anew and keeps the choices.
 */
export function useCheckout() {
  const { data, mode = '' } = useQuery<{ data: string; mode: string }>()
  const page = usePage()
  const stack = useStack()
  const handOff = readHandOff(data)
  const itemType: string = handOff[0]?.item.type ?? ''
  const isPresale = itemType === 'presell_buy'

  const preview = ref<Preview | null>(null)
  const items = computed(() => preview.value?.items ?? [])
  const blocks = computed(() => items.value.map((item) => item.preview))
  const loading = ref(true)
  const errorInfo = ref('')
  const addressData = ref<Address | null>(null)
  /** the block whose picker is open, here or on a page above */
  const currentMerchantIndex = ref(0)
  const current = computed(() => items.value[currentMerchantIndex.value])
  const isFullPayment = ref<0 | '0' | '1'>(0)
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
  /** points that go with the money */
  const points = computed(() => {
    const price = blocks.value.reduce((sum, { preview }) => sum + int(preview.point), 0)
    return figures.value.reduce((sum, { use_point }) => sum + use_point, price)
  })

  const { btnLoading, run } = useBusy()
  let question = 0

  async function getOrderDetail() {
    const asked = ++question
    if (!preview.value) loading.value = true
    try {
      const [{ data: sent }, me] = await Promise.all([
        $http.get<Preview>(orderItemsPreview, { items: data, mode }),
        // Points may have been spent since the sign-in.
        $http.get(memberInfo),
      ])
      if (asked !== question) return
      $mStore.setUserInfo(me.data)
      take(sent)
      errorInfo.value = ''
    } catch (failure) {
      if (asked !== question) return
      // What can't be had any more must not look as if it could.
      const isRefused = failure instanceof HttpError && !failure.isUnanswered
      if (isRefused || !preview.value) errorInfo.value = (failure as Error).message
    }
    loading.value = false
  }

  function take(sent: Preview) {
    const before = blocks.value
    const fresh = (sent.items ?? []).map((item, at) => prepareBlock(item, before[at]))
    preview.value = { ...sent, items: fresh }
    const address = asRecord<Partial<Address>>(sent.address)
    if (address.id && (!addressData.value || sameId(addressData.value.id, address.id)))
      addressData.value = address as Address
    // The preview's freight is that of a parcel.
    for (const item of items.value)
      if (before.length || item.preview.currentShippingType?.value === LOCAL) refresh(item)
  }

  getOrderDetail()
  loadDialog().catch(() => {})
  let isOpened = false
  onShow(() => {
    if (isOpened && !btnLoading.value) getOrderDetail()
    isOpened = true
  })

  /** One merchant's part, as freight and coupon are asked for it. */
  function partOf({ merchant, preview: block }: MerchantBlock, fields: object = {}) {
    const at = blocks.value.indexOf(block)
    return {
      address_id: addressData.value?.id,
      ...fields,
      ...itemFields(handOff[at]),
      mode: mode || undefined,
      is_full_payment: isPresale ? isFullPayment.value : undefined,
      merchant_id: merchant.id,
      company_id: block.currentCompany?.value,
    }
  }

  async function getOrderFreightFee(item: MerchantBlock) {
    const { preview: block } = item
    const kind = block.currentShippingType?.value
    if (kind === PICKUP) {
      block.shippingMoney = block.pickup_point_config?.pickup_point_freight ?? 0
      return
    }
    if (!kind) return
    const fields = kind === LOCAL ? { shipping_type: LOCAL } : {}
    const { data: answer } = await $http.get(orderFreightFee, partOf(item, fields))
    // Another kind may have been chosen meanwhile.
    if (block.currentShippingType?.value === kind) block.shippingMoney = answer?.shipping_money ?? 0
  }

  const getCouponFee = async (item: MerchantBlock, coupon: Coupon) =>
    Number((await $http.get(orderCouponFee, { ...partOf(item), coupon_id: coupon.id })).data) || 0

  /** Asks again for what depends on the address and on how a presale is paid. */
  function refresh(item: MerchantBlock) {
    const { preview: block } = item
    const { couponItem } = block
    // A failure was told; the orders are charged what the server works out.
    getOrderFreightFee(item).catch(() => {})
    if (couponItem)
      getCouponFee(item, couponItem).then(
        (fee) => {
          if (block.couponItem === couponItem) block.discountAmount = fee
        },
        () => {},
      )
  }

  // One selector serves delivery kinds, carriers and pickup points.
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
    pickerArr: Choice[],
    chosen: Choice | undefined,
    confirm: (choice: Choice) => void,
  ) {
    currentMerchantIndex.value = at
    Object.assign(picker, { title, pickerArr, value: chosen?.value, confirm, show: true })
  }

  function showSinglePicker(at: number) {
    const { preview: block } = items.value[at]
    pick(at, '配送方式', block.pickerShippingType, block.currentShippingType, (choice) => {
      block.currentShippingType = choice
      getOrderFreightFee(items.value[at]).catch(() => {})
    })
  }
  function showCompanyPicker(at: number) {
    const { preview: block } = items.value[at]
    pick(at, '快递公司', companies(block), block.currentCompany, (choice) => {
      block.currentCompany = choice
      if (!int(preview.value?.is_full_mail)) getOrderFreightFee(items.value[at]).catch(() => {})
    })
  }
  function showPickupPointPicker(at: number) {
    const { preview: block } = items.value[at]
    pick(at, '门店自提点', pickupPoints(block), block.currentPickupPoint, (choice) => {
      block.currentPickupPoint = choice
    })
  }

  const shippingTimeVisible = ref(false)
  function toggleShippingTimeMask(at: number) {
    currentMerchantIndex.value = at
    shippingTimeVisible.value = true
  }

  const couponVisible = ref(false)
  function showCoupons(at: number) {
    if (WITHOUT_COUPONS.includes(itemType))
      return $mHelper.toast('套餐购买/拼团/团购下单不支持选择购物券')
    if (!items.value[at].preview.coupons?.length) return $mHelper.toast('暂无可用优惠券')
    currentMerchantIndex.value = at
    couponVisible.value = true
  }

  const couponBusy = useBusy()
  const selectCoupon = (coupon: Coupon) =>
    couponBusy.run(async () => {
      const item = current.value
      const fee = await getCouponFee(item, coupon)
      const { goods } = figures.value[currentMerchantIndex.value]
      if (Number(coupon.at_least) > goods || fee <= 0)
        return $mHelper.toast('不满足优惠券使用条件~')
      Object.assign(item.preview, { couponItem: coupon, discountAmount: fee })
      couponVisible.value = false
    })
  const clearCoupon = (at: number) =>
    Object.assign(blocks.value[at], { couponItem: undefined, discountAmount: 0 })

  function handleIsUsePoint(at: number) {
    const block = blocks.value[at]
    block.use_point = block.isUsePoint ? 0 : figures.value[at].maxUsePoint
    block.isUsePoint = block.use_point > 0
  }

  function handleIsSelectGift(at: number, { product_id, product_name, num }: PreviewLine) {
    const gift = blocks.value[at].preview.options?.gift
    if (!gift) return
    const { selected_ids, selected_names, max_gift } = gift
    const chosen = selected_ids.findIndex((id) => sameId(id, product_id))
    if (chosen >= 0) {
      selected_ids.splice(chosen, 1)
      selected_names.splice(chosen, 1)
    } else if (selected_ids.length + 1 > int(max_gift)) {
      $mHelper.toast(`只能选${max_gift}样赠品`)
    } else {
      selected_ids.push(product_id)
      selected_names.push(`${product_name} x ${num}`)
    }
  }

  /** The slot into which the invoice titles page writes: the title is for the current block. */
  const invoiceItem = ref<InvoiceTitle | null>(null)
  watch(invoiceItem, (title) => {
    if (!title || !current.value) return
    current.value.preview.invoiceItem = title
    invoiceItem.value = null
  })

  function handleIsFullPayment(value: '0' | '1') {
    isFullPayment.value = value
    items.value.forEach(refresh)
  }

  function navTo(route: Route, at?: number) {
    if (at !== undefined) currentMerchantIndex.value = at
    $mRouter.push(route)
  }
  const toPreOrder = () => navTo({ route: '/pages/order/create/preorder', query: { data, mode } })

  async function create(body: object): Promise<Made | undefined> {
    try {
      return (await $http.post<Made>(orderItemsCreate, body)).data
    } catch (failure) {
      if (!(failure instanceof HttpError)) throw failure
      if (!failure.isUnanswered) {
        // Sold out or dearer by now: the page shows how things stand.
        getOrderDetail()
        throw failure
      }
    }
    // The same request again brings the orders that it may have made already.
    const again = await confirm('没有收到答复，订单可能已经提交。', {
      ok: '重试',
      no: '查看订单',
    })
    if (again) return create(body)
    $mRouter.redirectTo({ route: '/pages/order/order', query: { state: 0 } })
  }

  const submit = () =>
    run(async () => {
      if (isOne(preview.value?.close_all_logistics))
        return $mHelper.toast('物流配送暂未开启，请联系客服')
      if (!addressData.value?.id) return $mHelper.toast('请选择收货地址')
      if (blocks.value.some(needsGift))
        return $mHelper.modal('您还没选赠送物品或服务', '', '知道了')
      const orders = submission(data, items.value, {
        address_id: addressData.value.id,
        isFullPayment: isFullPayment.value,
        fleet_info,
        points: figures.value.map(({ use_point }) => use_point),
      })
      const made = await create({ items: JSON.stringify(orders) })
      if (!made) return
      if (itemType === 'cart') refreshCartNum()
      if (stack.current.value === page) payFor(made)
      else $mHelper.toast('订单已提交，请在“我的订单”中支付')
    })

  /** The page gives way to paying, or to the result where nothing is due. */
  function payFor({ id, out_trade_no, pay_money: money, wholesale_id, orders }: Made) {
    const only = orders.length === 1 ? orders[0] : undefined
    const shared = { money, type: itemType, is_full_payment: isFullPayment.value }
    if (Number(money) <= 0) {
      const query = { type: itemType, order_id: only?.id ?? '', id: wholesale_id, out_trade_no }
      $mRouter.redirectTo({ route: '/pages/user/money/success', query })
    } else {
      const query = only
        ? { order_id: only.id, ...shared, contract_count: only.contract_count }
        : { id: id || out_trade_no, ...shared }
      $mRouter.redirectTo({ route: '/pages/user/money/pay', query })
    }
  }

  return reactive({
    preview,
    items,
    figures,
    amount,
    points,
    loading,
    errorInfo,
    addressData,
    invoiceItem,
    current,
    currentMerchantIndex,
    data,
    handOff,
    fleet_info,
    isfleet,
    isPresale,
    isFullPayment,
    btnLoading,
    picker,
    shippingTimeVisible,
    couponVisible,
    getOrderDetail,
    showSinglePicker,
    showCompanyPicker,
    showPickupPointPicker,
    toggleShippingTimeMask,
    showCoupons,
    selectCoupon,
    clearCoupon,
    handleIsUsePoint,
    handleIsSelectGift,
    handleIsFullPayment,
    navTo,
    toPreOrder,
    submit,
  })
}

export type Checkout = ReturnType<typeof useCheckout>
