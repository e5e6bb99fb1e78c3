import { computed } from 'vue'
import { memberInfo } from '@/api/member'
import { $http, $mConstDataConfig, $mStore, isEmptyRecord, type Num, newestOnly } from '@/utils'
import type { Figure, MenuEntry, OrderSection, Table } from '@/utils/constData'
import { readMember } from '@/utils/store'

/** The signed-in member's record. A visitor's is empty. */
export interface MemberRecord {
  id?: number
  nickname?: string
  realname?: string
  mobile?: string
  head_portrait?: string
  promo_code?: string
  /** the shop that the member owns */
  merchant?: { id: Num; title?: string }
  /** the member's own shop; `state` 2 in review, 0 closed; `status` 0 disabled, -1 deleted */
  store?: { id: Num; state: Num; status: Num } | []
  /** how many shops the member works for */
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
  /** the counts for the five order shortcuts, in their order */
  order_synthesize_num?: Record<string, Num>
  /** 0 shows a feature */
  display_config?: Record<string, unknown>
  menuList?: { list?: { title: string; icon: string; children: MenuEntry[] }[] }
}

/** The record as last loaded. The centres read everything from it, so they update immediately. */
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

/**
 * Whether a feature is visible. Only the number 0 shows it. If its switch is missing, it is hidden.
 */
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
