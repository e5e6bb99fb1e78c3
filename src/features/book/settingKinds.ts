/** A setting of a book that is chosen from the server's options. */
export interface SettingKind {
  title: string
  hint: string
  /** the field that receives the number, or the list of keys */
  field: string
  /**
   * for several choices: the query parameter with the current ones, and the field for their names
   */
  several?: { from: 'dates' | 'cates'; names: string; most?: { count: number; refusal: string } }
}

/** By `type`, which the picker's query and its request use. */
export const SETTING_KINDS: Record<number, SettingKind> = {
  1: {
    title: '不接单日期',
    hint: '提示：不接单的日子里，客户不能下单',
    field: 'disable_date_id',
    several: {
      from: 'dates',
      names: 'disable_date',
      most: { count: 6, refusal: '每天不接单，这平台没有意义了' },
    },
  },
  2: {
    title: '每日接单最大数量',
    hint: '提示：达到每日最大接单数量后，客户不能下单',
    field: 'max_order_count',
  },
  3: {
    title: '同一个时间段接单最大数量',
    hint: '提示：请选择同一个时间段能接几个单，这个对化妆师，主持人来说选1就可以，如果场布搭建，婚车的话，看实际库存数量为准',
    field: 'limit',
  },
  4: {
    title: '自定义时间段设置',
    hint: '提示：根据自己的需求请选择时间段',
    field: 'ampms_id',
    several: { from: 'dates', names: 'ampms' },
  },
  5: {
    title: '档期状态设置',
    hint: '提示：根据自己的需求请选择档期状态',
    field: 'cate_id',
    several: { from: 'cates', names: 'cate' },
  },
}
