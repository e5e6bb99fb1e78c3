/**
 * Neither path ends in a verb, so both are GET.
 */
export const cateCustom = '/quon-shop/v1/cook/cate/custom'
export const cookList = '/quon-shop/v1/cook/index/index'
