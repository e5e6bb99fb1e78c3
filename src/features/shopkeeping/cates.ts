import { asList, type Id, type Num, sameId } from '@/utils/values'

/** The places where a category can appear, with the letter that marks each in the list. */
export const CATE_MARKS = {
  index_block_status: '首',
  cate_block_status: '类',
  share_block_status: '享',
  stock_status: '库',
  erp_status: '支',
  service_status: '服',
}

/**
 * A category as its shop's owner edits it. Fields that the editor does not show are sent back
 * unchanged.
 */
export interface ShopCate extends Partial<Record<keyof typeof CATE_MARKS, Num>> {
  id?: Id
  title: string
  pid?: Id
  status?: Num
  /** where its products appear: 1 in the category, 2 also on their own, 3 only on their own */
  mode?: Num
  child?: ShopCate[]
}

/**
 * The defaults of a new category. It is active, and visible to shoppers unless it is only for
 * staff.
 */
export function newCate(kind: string): ShopCate {
  const shown = kind === '' || kind === 'cate' ? 1 : 0
  return {
    title: '',
    status: 1,
    mode: '1',
    index_block_status: shown,
    cate_block_status: shown,
    stock_status: kind === 'stock' ? 1 : 0,
  }
}

/** Flattens a tree, with each parent above its children. The branch `leftOut` is skipped. */
export const linesOf = (
  cates: readonly ShopCate[],
  leftOut?: Id,
  depth = 0,
): { cate: ShopCate; depth: number }[] =>
  cates
    .filter(({ id }) => !sameId(id, leftOut))
    .flatMap((cate) => [{ cate, depth }, ...linesOf(asList(cate.child), leftOut, depth + 1)])

/**
 * The names of the record and its id field on the page below, which receive the picked category.
 */
export function pickTarget(kind?: string): [record: string, id: string] {
  if (kind === 'cate') return ['selectCate', 'modelData.pid']
  if (kind === 'storeroom') return ['selectStoreroom', 'productData.model.storeroom_id']
  return ['selectCate', 'productData.model.cate_id']
}
