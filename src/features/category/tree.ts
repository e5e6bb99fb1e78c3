import { asList, type Id, sameId } from '@/utils/values'
import type { Cate } from './types'

/** Whether this category is the wanted one or contains it. */
export const holds = ({ id, child }: Cate, wanted: Id): boolean =>
  sameId(id, wanted) || asList<Cate>(child).some((cate) => holds(cate, wanted))
