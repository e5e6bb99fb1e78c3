import { asList, type Id, type Num, sameId } from '@/utils/values'

/** Where a category takes part, with the letter that marks it in the list. */
export const CATE_MARKS = {
  index_block_status: '首',
  cate_block_status: '类',
  share_block_status: '享',
  stock_status: '库',
  erp_status: '支',
  service_status: '服',
}

/** A category as its shop keeps it. What the editor does not show goes back as it came. */
export interface ShopCate extends Partial<Record<keyof typeof CATE_MARKS, Num>> {
  id?: Id
  title: string
  pid?: Id
  status?: Num
  /** 1 its products stand inside it, 2 on their own too, 3 only on their own */
  mode?: Num
  child?: ShopCate[]
}

/** A new category is in use at once; shoppers see it unless it is of a kind that staff work with. */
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

/** A tree as lines, each parent above its children, without the branch `leftOut`. */
export const linesOf = (
  cates: readonly ShopCate[],
  leftOut?: Id,
  depth = 0,
): { cate: ShopCate; depth: number }[] =>
  cates
    .filter(({ id }) => !sameId(id, leftOut))
    .flatMap((cate) => [{ cate, depth }, ...linesOf(asList(cate.child), leftOut, depth + 1)])

/** The names under which the page below takes the picked category and its id. */
export function pickTarget(kind?: string): [record: string, id: string] {
  if (kind === 'cate') return ['selectCate', 'modelData.pid']
  if (kind === 'storeroom') return ['selectStoreroom', 'productData.model.storeroom_id']
  return ['selectCate', 'productData.model.cate_id']
}
