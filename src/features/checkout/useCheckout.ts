import { computed, reactive, ref, watch } from 'vue'
import { orderCouponFee, orderFreightFee, orderItemsPreview } from '@/api/shop'
import { onMemberChange, useBusy } from '@/composables'
import type { Address } from '@/features/address/types'
import type { Coupon } from '@/features/coupon/coupon'
import type { InvoiceTitle } from '@/features/invoice/titles'
import { loadMember } from '@/features/member/member'
import { readFleetInfo } from '@/features/product/hire'
import { loadDialog, onShow, useQuery } from '@/kit'
import {
  $http,
  $mHelper,
  $mRouter,
  $mStore,
  asRecord,
  HttpError,
  int,
  isOne,
  type Num,
  sameId,
} from '@/utils'
import type { Route } from '@/utils/router'
import { figuresOf, realAmount } from './amounts'
import { companies, LOCAL, PICKUP, pickupPoints, prepareBlock } from './block'
import { handedTrip, itemFields, readHandOff } from './handOff'
import type { Choice, MerchantBlock, Preview, PreviewLine } from './types'

/** Ways of buying whose price leaves no room for a coupon. */
const WITHOUT_COUPONS = ['combination', 'wholesale', 'group_buy']

/**
 * What was chosen on its way to become orders, one a merchant. Buyers submit it, staff prepare it for
 * a customer. Coming back to the page asks for everything anew and keeps the choices.
 */
export function useCheckout() {
  const { data, mode = '' } = useQuery<{ data: string; mode: string }>()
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
  /** what goes along with the money for goods that cost points */
  const points = computed(() => {
    const price = blocks.value.reduce((sum, { preview }) => sum + int(preview.point), 0)
    return price && figures.value.reduce((sum, { use_point }) => sum + use_point, price)
  })

  // Serves the last step of either page.
  const { btnLoading, run } = useBusy()
  let question = 0

  async function getOrderDetail() {
    const asked = ++question
    if (!preview.value) loading.value = true
    try {
      const [{ data: sent }] = await Promise.all([
        $http.get<Preview>(orderItemsPreview, { items: data, mode }),
        // Points may have been spent since the sign-in.
        loadMember(),
      ])
      if (asked !== question) return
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

  // Address, coupons and invoice titles are the last member's own.
  onMemberChange((isOther) => {
    if (isOther) preview.value = addressData.value = null
  })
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
      // A prepared order is always the first part.
      mode: (at === 0 && mode) || undefined,
      is_full_payment: isPresale ? isFullPayment.value : undefined,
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
    // Another way may have been chosen meanwhile.
    if (
      block.currentShippingType === currentShippingType &&
      block.currentCompany === currentCompany
    )
      block.shippingMoney = answer?.shipping_money ?? 0
  }

  const getCouponFee = async (item: MerchantBlock, coupon: Coupon) =>
    Number((await $http.get(orderCouponFee, { ...partOf(item), coupon_id: coupon.id })).data) || 0

  /** Asks again for what depends on the address and on how a presale is paid. */
  function refresh(item: MerchantBlock) {
    const { preview: block } = item
    const { couponItem } = block
    const asked = isFullPayment.value
    // A failure was told; the orders are charged what the server works out.
    getOrderFreightFee(item).catch(() => {})
    if (couponItem)
      getCouponFee(item, couponItem).then(
        (fee) => {
          if (block.couponItem !== couponItem || isFullPayment.value !== asked) return
          block.discountAmount = fee
          if (fee) return
          block.couponItem = undefined
          $mHelper.toast('不满足优惠券使用条件~')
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
    field: 'currentShippingType' | 'currentCompany' | 'currentPickupPoint',
    pickerArr: Choice[],
  ) {
    currentMerchantIndex.value = at
    const confirm = (choice: Choice) => {
      blocks.value[at][field] = choice
      const isSettled = field === 'currentCompany' && int(preview.value?.is_full_mail)
      if (!isSettled) getOrderFreightFee(items.value[at]).catch(() => {})
    }
    const value = blocks.value[at][field]?.value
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
    handOff,
    itemType,
    fleet_info,
    isfleet,
    isPresale,
    isFullPayment,
    btnLoading,
    run,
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
  })
}

export type Checkout = ReturnType<typeof useCheckout>
