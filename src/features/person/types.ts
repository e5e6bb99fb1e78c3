import type { Id, Num } from '@/utils/values'

/** Which record of a person: their own profile, what they wish of a partner, a matchmaker's. */
export type Mode = 1 | 2 | 3

/** A record of any mode. It travels whole, with columns that no row shows. */
export interface Profile {
  id?: Id
  portrait?: string
  introduce?: string
  covers?: string[] | string
  data?: {
    /** the columns that may be hidden from others: 1 shown, 0 hidden */
    open?: { self?: Record<string, Num> }
    /** by the agreement's field: 1 accepted, 0 refused */
    agree?: Record<string, Num>
  }
  [column: string]: unknown
}

/** What a column may hold. The first one of a range names its bounds. */
export interface ColumnOption {
  value: Num
  unit?: string
  value_max?: Num
}

/** Lists of columns: of the person's own record, and of the criteria. */
type BySide = Partial<Record<'self' | 'target', string[]>>

export interface ProfileOptions {
  multi?: BySide
  hide?: BySide
  /** criteria whose `is` is the number 1 are ranges */
  double?: Record<string, { is?: Num }>
  /** the choice that sets no condition */
  default?: ColumnOption
  disabled?: { items?: string[]; msg?: string }
  introduce?: { label?: string; hint?: string; alter?: string }
  birthday?: { start?: string; end?: string }
  popupLabel?: { header?: string; footer?: string }
}

/** The records that an editor is given, and how each column is edited. */
export interface ProfileAnswer {
  model?: Profile | null
  model2?: Profile | null
  config?: Record<string, ColumnOption[]>
  options?: ProfileOptions
}

export interface Agreement {
  title?: string
  /** HTML */
  content?: string
}

/** One fact about a person, as the server words it. */
export interface InfoRow {
  /** what `label` is: "text", the name of an "icon" or the address of an "image" */
  lType?: string
  label?: string
  val?: Num
  prefix?: string
  suffix?: string
  /** "call": the value can be dialled */
  mode?: string
}

/** A card's button: a link, or of `type` "function" something that the page does itself. */
export interface Operation {
  title: string
  type?: string
  id?: string
  url?: string
}

/** Whom a follow-up or a placing is about. */
export interface PersonKeys {
  id: Id
  member_id: Id
}

export interface PersonFormatted {
  main?: Partial<PersonKeys> & { year?: string; age?: string }
  mainItem?: InfoRow[]
  /** ways to reach the person */
  copy?: InfoRow[]
}

/** A person in a list. What they have hidden is missing. */
export interface PersonRow extends PersonKeys {
  mode?: Num
  portrait?: string
  nickname?: string
  realname?: string
  name_certified?: Num
  sex?: string
  height_text?: string
  weight_text?: string
  degree?: string
  marital_status?: string
  incom?: string
  address_name?: string
  house?: string
  car?: string
  status_code?: Num
  /** in recommendations only: likes, the viewer's own, and views */
  collect_num?: Num
  myCollect?: { id: Id } | null
  view?: Num
  /** in a matchmaker's lists only */
  personFormatted?: PersonFormatted
  operations?: Operation[]
}

/** The placing of a single with a store: the store picker fills `guadan` and sets `confirm`. */
export interface Placing {
  confirm?: Num
  guadan?: Partial<PersonKeys> & { merchant_id?: Id; merchant?: object; confirm?: string }
}

export interface Chip {
  name: string
  value: Id
  icon?: string
}

/** What the dating lists are answered with beside their rows. */
export interface DatingListData {
  config?: {
    /** a route that takes the page's place */
    back?: string
    btns?: Chip[]
    cate?: (Chip & { child?: Chip[] })[]
    authCate?: { title?: string; value: Id }
    count?: { prefix?: string; num?: Num; suffix?: string }
  }
  operation?: Placing
  share?: DatingShare
}

export interface DatingShare {
  share_title?: string
  share_desc?: string
  share_cover?: string
  app_name_alter?: string
  switch?: Num
}

export interface DatingCoupon {
  id?: Id
  code?: string
  money?: Num
  title?: string
  subTitle?: string
  btn?: string
  /** "coupon-able", "coupon-disable" or "coupon-done" */
  status?: string
  /** opened in place of claiming */
  url?: string
  error?: string
  footer?: string
  items?: { name?: string; value?: Num; vSuffix?: string; url?: string }[]
}

export type ClaimResult = Pick<DatingCoupon, 'error' | 'url' | 'btn'>
