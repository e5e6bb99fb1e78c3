import type { Id, Num } from '@/utils/values'
import type { DatingShare } from '../person/types'

/** An activity in a list. */
export interface ActivityRow {
  id: Id
  title: string
  cover?: string
  description?: string
  /** 1: open for sign-up */
  status_code?: Num
  status_text?: string
}

/** A field of an organiser's custom form. The type "line" is a heading without an answer. */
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

/** The organiser's display settings for the detail page. */
export interface DisplayConfig {
  swiperIsSwiper?: Num
  contentIsSwiper?: Num
  titleHide?: Num
  inlineContact?: Num
  popupContact?: Num
  contactBtn?: string
  contactPhoneTitle?: string
  contactAddressTitle?: string
  /** for an application with this status, `applyDisplayText` is shown */
  applyDefaultStatus?: Num
  applyDisplayText?: string
}

/** A dating event organised by a merchant. */
export interface Activity extends ActivityRow {
  merchant_id: Id
  /** 0: uses the standard form; 2: uses the custom form in `data.custom` */
  super_type: Num
  covers?: string[]
  /** pictures below the text */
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

/** A member's application for an activity. */
export interface Application extends Partial<Record<TextColumn | ChoiceColumn, string>> {
  id?: Id
  activity_id?: Id
  merchant_id?: Id
  super_type?: Num
  /** 3 in review, 1 accepted, 0 rejected, 4 returned for correction */
  status?: Num
  /** the organiser's remark for the applicant, and the organiser's private remark */
  remark?: string
  self_remark?: string
  money?: Num
  /** 1: paid */
  order_status?: Num
  updated_at?: Num
  /** 1: the rules were accepted */
  state?: Num
  data?: CustomField[]
  covers?: string[]
  strengths?: string[]
  province_id?: Id
  city_id?: Id
  area_id?: Id
}

export interface FormConfig {
  /** fields of the standard form that are hidden and not validated */
  hide?: string[]
  agree?: { title?: string; remark?: string }
  pay?: { title?: string; origin_money?: string; remark?: string }
  orderPay?: {
    /** the label of the payment button, which is hidden without it */
    nopayableTitle?: string
    payable?: Num
    /** Opened instead of creating an order. our choice: it is set while an unpaid order exists. */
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

/** The viewer's sign-up status for an activity, and the options of the standard form. */
export interface SignUpState {
  warning?: string[]
  result?: string[]
  is_applied?: Num
  is_appliable?: Num
  is_editable?: Num
  display_applicant?: Num
  items?: Partial<Record<Column, { label?: string; warning?: string; items?: string[] }>>
  /** these three are indexed like the options in `items.sex` */
  sex_left?: Num[]
  sex_addition?: string[]
  sex_0_warning?: string[]
  /** disables the whole sex group, with this text as the reason */
  sex_warning?: string
}

export interface ActivityView {
  model: Activity
  form: Application
  formConfig: FormConfig
  selecteds: SignUpState
  config: { agreement?: string }
  share: DatingShare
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
  /** 0: the password need not be entered again on this device */
  check_type?: Num
}
