import { formatDay, type Num } from '@/utils'

/** A booking's day. One that was moved in its book's day list keeps its old `date`. */
export const dayOf = ({ date_time, date }: { date_time?: Num; date?: string }) =>
  formatDay(date_time) || date
