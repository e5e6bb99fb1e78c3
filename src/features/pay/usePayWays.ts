import { computed, shallowRef } from 'vue'
import { configList } from '@/api/common'
import { $http } from '@/utils'
import type { PayType } from '@/utils/payment'
import { firstWay, PAY_SETTINGS, type PayRow } from './ways'

export const NEEDS_CONSENT = '请先阅读协议并同意协议'
export const NO_WAY = '暂无可用的支付方式'
/** The member left the page while the price was being checked, so nothing is paid. */
export const GIVEN_UP = '支付已取消'

/** Loads the payment methods that the site has enabled. */
export const loadPaySettings = async () =>
  (await $http.get<Record<string, unknown>>(configList, { field: PAY_SETTINGS })).data ?? {}

/** The selected payment method. It is WeChat Pay at first, and always one that the page offers. */
export function usePayType(rows: () => PayRow[]) {
  const tapped = shallowRef<PayType>(1)
  return computed<PayType | undefined>({
    get: () => firstWay(rows(), tapped.value),
    set: (type) => {
      if (type) tapped.value = type
    },
  })
}
