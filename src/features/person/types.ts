import type { Id, Num } from '@/utils/values'

/**
 * The type of record: 1 a single's profile, 2 their criteria for a partner, 3 a matchmaker's
 * profile.
 */
export type Mode = 1 | 2 | 3

/** A record of any mode. It is always sent whole, including fields that no row shows. */
export interface Profile {
  id?: Id
  portrait?: string
  introduce?: string
  covers?: string[] | string
  data?: {
    /** the fields that can be hidden from others: 1 shown, 0 hidden */
    open?: { self?: Record<string, Num> }
    /** the consent to each agreement, by its field: 1 accepted, 0 declined */
    agree?: Record<string, Num>
  }
  [column: string]: unknown
}

/** An option of a field. For a range, the first option contains the limits. */
export interface ColumnOption {
  value: Num
  unit?: string
  value_max?: Num
}

/** Lists of fields, for the person's own profile and for the criteria. */
type BySide = Partial<Record<'self' | 'target', string[]>>

export interface ProfileOptions {
  multi?: BySide
  hide?: BySide
  /** criteria for which `is` is the number 1, not a string, are ranges */
  double?: Record<string, { is?: Num }>
  /** the option that accepts anybody */
  default?: ColumnOption
  disabled?: { items?: string[]; msg?: string }
  introduce?: { label?: string; hint?: string; alter?: string }
  birthday?: { start?: string; end?: string }
  popupLabel?: { header?: string; footer?: string }
}

/** The records for an editor, with the options of each field. */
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

/** A detail of a person, with the server's own texts. */
export interface InfoRow {
  /** the type of `label`: "text", the name of an "icon", or the URL of an "image" */
  lType?: string
  label?: string
  val?: Num
  prefix?: string
  suffix?: string
  /** "call": the value is a phone number to call */
  mode?: string
}

/** A button on a card. It is a link or, with `type` "function", an action of the page itself. */
export interface Operation {
  title: string
  type?: string
  id?: string
  url?: string
}

/** The ids of the person that a follow-up or placement is for. */
export interface PersonKeys {
  id: Id
  member_id: Id
}

export interface PersonFormatted {
  main?: Partial<PersonKeys> & { year?: string; age?: string }
  mainItem?: InfoRow[]
  /** contact details */
  copy?: InfoRow[]
}

/** A person in a list. Hidden fields are missing. */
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
  /**
   * only in recommendations: the number of likes, the viewer's own like, and the number of views
   */
  collect_num?: Num
  myCollect?: { id: Id } | null
  view?: Num
  /** only in a matchmaker's lists */
  personFormatted?: PersonFormatted
  operations?: Operation[]
}

/**
 * The placement of a single with a store. The store picker fills in `guadan` and sets `confirm`.
 */
export interface Placing {
  confirm?: Num
  guadan?: Partial<PersonKeys> & { merchant_id?: Id; merchant?: object; confirm?: string }
}

export interface Chip {
  name: string
  value: Id
  icon?: string
}

/** The fields of a dating list's response besides its rows. */
export interface DatingListData {
  config?: {
    /** the route of a page that replaces this one */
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
  /** a page to open instead of claiming the coupon */
  url?: string
  error?: string
  footer?: string
  items?: { name?: string; value?: Num; vSuffix?: string; url?: string }[]
}

export type ClaimResult = Pick<DatingCoupon, 'error' | 'url' | 'btn'>
