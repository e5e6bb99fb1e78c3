import { computed } from 'vue'
import type { RegionValue } from '@/components/qv-pick-regions/useRegion'
import type { WorkspaceMember } from '@/features/centre/workspace'
import { member } from '@/features/member/member'
import type { Id, Num } from '@/utils'

export const ACCOUNT_FIGURES = [
  'accumulate_money',
  'user_money',
  'frozen_money',
  'amount_drawn_money',
] as const

/** A shop as its owner edits it. Fields that a page does not show are sent back unchanged. */
export interface OwnShop
  extends RegionValue,
    Pick<WorkspaceMember, 'promoter' | 'display_config' | 'menuList'> {
  id: Id
  title?: string
  company_name?: string
  logo?: string
  description?: string
  mobile?: string
  /** the shop's WeChat id */
  qq?: string
  email?: string
  address_name?: string
  address_details?: string
  environment?: string[]
  created_at?: Num
  merchant_account?: Partial<Record<(typeof ACCOUNT_FIGURES)[number], Num>>
  merchant_stat?: { name: string; value: Num }[]
}

export const ownShopId = computed(() => member.value.merchant?.id ?? '')
