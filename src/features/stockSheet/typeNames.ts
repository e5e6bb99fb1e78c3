/** The names of the sheet types. */
export const TYPE_NAMES: Record<number, string> = {
  1: '入库',
  2: '申请领取',
  3: '申请采购',
  10: '付款单',
  11: '本单支出',
  12: '服务项目',
  20: '收款',
  30: '预定菜品',
}
