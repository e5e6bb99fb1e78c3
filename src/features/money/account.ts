import { memberInfo } from '@/api/member'
import { $http, asRecord } from '@/utils'
import type { AccountAnswer, MoneyAccount } from './types'

/** Requests the member's current account. Errors are not shown to the user. */
export async function askAccount() {
  const { data } = await $http.quiet.get<AccountAnswer | null>(memberInfo)
  return asRecord<MoneyAccount>(data?.account)
}
