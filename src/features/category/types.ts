import type { Id } from '@/utils/values'

/** A category with its subcategories, up to three levels deep. */
export interface Cate {
  id: Id
  title: string
  cover?: string
  child?: Cate[]
}

export interface ArticleCate {
  id: Id
  title: string
  merchant_id: Id
  is_public?: Id
}
