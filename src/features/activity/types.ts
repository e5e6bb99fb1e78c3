import type { Id, Num } from '@/utils/values'
import type { DatingShare } from '../person/types'

/** What a list knows of an activity. */
export interface ActivityRow {
  id: Id
  title: string
  cover?: string
  description?: string
  /** 1: it takes sign-ups now */
  status_code?: Num
  status_text?: string
}

/** A row of a form that the organiser has made; a "line" is a heading and takes no answer. */
export type CustomField =
  | { type: 'line' | 'input'; label: string; value?: string }
  | { type: 'image'; label: string; value?: string[] }

export interface ContactPhone {
  title: string
  phone?: string
  display?: Num
}

export interface ContactPlace extends ContactPhone {
  address?: string
  lat?: Num
  long?: Num
  remark?: string
  remark2?: string
  remark3?: string
  remarkFontSize?: string
}

/** How the organiser wants the detail page to look. */
export interface DisplayConfig {
  swiperIsSwiper?: Num
  contentIsSwiper?: Num
  titleHide?: Num
  inlineContact?: Num
  popupContact?: Num
  contactBtn?: string
  contactPhoneTitle?: string
  contactAddressTitle?: string
  /** an application in this state is answered with `applyDisplayText` */
  applyDefaultStatus?: Num
  applyDisplayText?: string
}

/** A dating event that a merchant organises. */
export interface Activity extends ActivityRow {
  merchant_id: Id
  /** its form: 0 the standard one, 2 that of `data.custom` */
  super_type: Num
  covers?: string[]
  /** below the body */
  bcovers?: string[]
  video?: string
  content?: string
  planning?: string
  notice?: string
  author_name?: string
  updated_at?: Num
  money?: Num
  origin_money?: Num
  phone?: ContactPhone[]
  address?: ContactPlace[]
  data?: { time_visible?: Num; custom?: CustomField[]; config?: DisplayConfig }
}

export type ChoiceColumn = 'sex' | 'marriage_status' | 'car' | 'degree' | 'incom' | 'house'
export type TextColumn =
  | 'realname'
  | 'year'
  | 'date'
  | 'nation'
  | 'identity_card'
  | 'mobile'
  | 'wechat'
  | 'height'
  | 'weight'
  | 'address_name'
  | 'company_name'
  | 'staff_type'
export type Column = TextColumn | ChoiceColumn | 'strengths' | 'covers'

/** One member's sign-up to one activity. */
export interface Application extends Partial<Record<TextColumn | ChoiceColumn, string>> {
  id?: Id
  activity_id?: Id
  merchant_id?: Id
  super_type?: Num
  /** 3 in review, 1 passed, 0 not passed, 4 returned to be sent again */
  status?: Num
  /** the organiser's word to the applicant, and to themselves */
  remark?: string
  self_remark?: string
  money?: Num
  /** 1 paid */
  order_status?: Num
  updated_at?: Num
  /** 1: the rules are agreed to */
  state?: Num
  data?: CustomField[]
  covers?: string[]
  strengths?: string[]
  province_id?: Id
  city_id?: Id
  area_id?: Id
}

export interface FormConfig {
  /** columns of the standard form that are neither shown nor checked */
  hide?: string[]
  agree?: { title?: string; remark?: string }
  pay?: { title?: string; origin_money?: string; remark?: string }
  orderPay?: {
    /** the order button's text; no button without it */
    nopayableTitle?: string
    payable?: Num
    /** Opened instead of ordering. our choice: it is set while an unpaid order exists. */
    route?: string
    id?: Num
    applyId?: Num
    remark?: string
  }
  phoneShow?: {
    display?: Num
    title?: string
    phoneNum?: Num
    phoneTitle?: string
    addressNum?: Num
    addressTitle?: string
  }
  btns?: { process?: string; notice?: string; list?: string }
}

/** Where the viewer stands with an activity, and what its standard form offers. */
export interface SignUpState {
  warning?: string[]
  result?: string[]
  is_applied?: Num
  is_appliable?: Num
  is_editable?: Num
  display_applicant?: Num
  items?: Partial<Record<Column, { label?: string; warning?: string; items?: string[] }>>
  /** these three by the position of the option in `items.sex` */
  sex_left?: Num[]
  sex_addition?: string[]
  sex_0_warning?: string[]
  /** closes the choice of sex altogether */
  sex_warning?: string
}

export interface ActivityView {
  model: Activity
  form: Application
  formConfig: FormConfig
  selecteds: SignUpState
  config: { agreement?: string }
  share?: DatingShare
}

export interface ActivityCategory {
  id: Id
  title: string
  name?: string
  address_name?: string
  description?: string
  cover?: string
  covers?: string[]
  mobile?: string
  phone?: string
  password?: string
  /** 0: a password that was once entered on this device still holds */
  check_type?: Num
}
