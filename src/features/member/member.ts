import { computed } from 'vue'
import { memberInfo } from '@/api/member'
import { $http, $mConstDataConfig, $mStore, isEmptyRecord, type Num, newestOnly } from '@/utils'
import type { Figure, MenuEntry, OrderSection, Table } from '@/utils/constData'
import { readMember } from '@/utils/store'

/** What the platform knows of the signed-in member; a visitor's record is empty. */
export interface MemberRecord {
  id?: number
  nickname?: string
  realname?: string
  mobile?: string
  head_portrait?: string
  promo_code?: string
  /** the shop that the member owns */
  merchant?: { id: Num; title?: string }
  /** the member's own shop. `state` 2 is under review, 0 closed; `status` 0 disabled, -1 deleted */
  store?: { id: Num; state: Num; status: Num } | []
  /** shops that the member works for */
  staff?: Num
  promoter?: {
    accumulate_brokerage?: Num
    user_brokerage?: Num
    amount_drawn_brokerage?: Num
  } | null
  is_open_commission?: Num
  member_card?: { status: Num }
  memberLevel?: { name: string }
  account?: { user_money?: Num; accumulate_money?: Num; user_integral?: Num; user_growth?: Num }
  coupon_num?: Num
  cart_num?: Num
  /** five counts in the order of the order shortcuts */
  order_synthesize_num?: Record<string, Num>
  /** 0 shows a feature */
  display_config?: Record<string, unknown>
  menuList?: { list?: { title: string; icon: string; children: MenuEntry[] }[] }
}

/** The member as last loaded. All that the centres show is read from it, so it changes at once. */
export const member = computed<MemberRecord>(() => $mStore.userInfo)

export const memberName = computed(
  () => member.value.nickname || member.value.realname || '登录/注册',
)

const requests = newestOnly()

/**
 * Reloads the member's record. A response that is outdated, or for an earlier sign-in, is not
 * stored. With `card`, the response holds that centre's menu, which must not replace the me tab's.
 */
export async function loadMember<Extra = unknown>(card?: object) {
  const isOutdated = requests.begin()
  const { accessToken } = $mStore
  const answer = await $http.get(memberInfo, card)
  // A response without a record says nothing about the member.
  const sent = isEmptyRecord(answer.data) ? member.value : answer.data
  const data = readMember<MemberRecord & Extra>(sent)
  if (!isOutdated() && accessToken === $mStore.accessToken) {
    $mStore.setUserInfo(card ? { ...data, menuList: member.value.menuList } : data)
    $mStore.setCartNum(data.cart_num)
  }
  return { ...answer, data }
}

/** A switch that is missing, or any other value than the number 0, hides its feature. */
export const isShown = (feature: 'pv' | 'account_view' | 'promo') =>
  member.value.display_config?.[`platform_function_del_${feature}`] === 0

const fill = (table: Table<Figure>, values: (Num | undefined)[]): Figure[] =>
  table.map((figure, index) => ({ ...figure, value: values[index] ?? 0 }))

export const amountList = computed(() => {
  const { account, coupon_num } = member.value
  return fill($mConstDataConfig.amountList, [
    account?.user_money,
    coupon_num,
    account?.user_integral,
    account?.user_growth,
    '*',
  ])
})

export const promotionList = computed(() => {
  const { promoter } = member.value
  return fill($mConstDataConfig.promotionList, [
    promoter?.accumulate_brokerage,
    promoter?.user_brokerage,
    promoter?.amount_drawn_brokerage,
  ])
})

export const orderSectionList = computed<OrderSection[]>(() => {
  const counts = Object.values(member.value.order_synthesize_num ?? {})
  return $mConstDataConfig.orderSectionList.map((section, index) => ({
    ...section,
    num: String(counts[index] ?? 0),
  }))
})
