import type { Id, Num } from '@/utils/values'

export interface Slide {
  picture: string
  name?: string
  video_url?: string
  /** a short description, only for dishes */
  sketch?: string
}

export interface Restaurant {
  title: string
  environment?: Slide[]
  business_time?: string
  address_details?: string
  latitude?: Num
  longitude?: Num
  mobile?: string
  /** the URL of the QR code for following the restaurant */
  qrcode?: string
}

export interface SiteShare {
  title?: string
  pageTitle?: string
  disc?: string
  logo?: string
  styleTemplate?: string
  toggle?: { scan?: Num | boolean }
  labels?: { scan?: string; foodOrder?: string; subscribe?: string }
}

export interface Story {
  title?: string
  /** HTML */
  content?: string
  covers?: string[]
  video?: string
  /** the video's poster image */
  cover?: string
}

export interface ReceiptRow {
  name: string
  /** for "image" the value is a list of URLs, for "text" and "openLoc" a text */
  type: string
  value?: string | string[]
}

/** The fields that the responses for all pages of a restaurant share. */
export interface SiteAnswer {
  merchant?: Restaurant
  share?: SiteShare
}

export interface MiniSite extends SiteAnswer {
  merchant_config?: { jump_url?: string }
  cates?: { id: Id; title: string; products?: Slide[] }[]
  articles?: Story[]
  slogan?: Story | null
  music?: { url?: string } | null
  /** undefined until the restaurant has accepted the booking */
  plan?: ReceiptRow[] | null
  options?: {
    /** `status` 0: the response was for a visitor */
    foodList?: { status?: Num; models?: Story[] }
    /** if `alert` is set, it is shown instead of opening `url` */
    reservation?: { title?: string; url?: string; alert?: string }
  }
}

export interface GuestBooking {
  id: Id
  root_id?: Id
  date: string
  date_time?: Num
  ampm: string
  member_name?: string
  member_phone?: string
  member2_name?: string
  member2_phone?: string
  location: string
  guest_no: Num
}

export interface RoomOffer extends SiteAnswer {
  /** the options by key; for times, only the labels are used */
  orderData?: Partial<Record<'number' | 'date' | 'clock', Record<string, string> | string[]>>
  /** the page to open after a booking */
  subsUrl?: string
  myplan?: GuestBooking[] | null
}
