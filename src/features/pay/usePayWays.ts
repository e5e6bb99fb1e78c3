import { computed, shallowRef } from 'vue'
import { configList } from '@/api/common'
import { $http } from '@/utils'
import type { PayType } from '@/utils/payment'
import { firstWay, PAY_SETTINGS, type PayRow } from './ways'

export const NEEDS_CONSENT = '请先阅读协议并同意协议'
export const NO_WAY = '暂无可用的支付方式'
/** The member left the page while the price was being checked, so nothing is paid. */
export const GIVEN_UP = '支付已取消'

/** Which ways to pay the site has switched on. */
export const loadPaySettings = async () =>
  (await $http.get<Record<string, unknown>>(configList, { field: PAY_SETTINGS })).data ?? {}

/** The chosen one of the ways that a page offers: WeChat Pay at first, and never one not shown. */
export function usePayType(rows: () => PayRow[]) {
  const tapped = shallowRef<PayType>(1)
  return computed<PayType | undefined>({
    get: () => firstWay(rows(), tapped.value),
    set: (type) => {
      if (type) tapped.value = type
    },
  })
}
