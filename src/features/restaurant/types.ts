import type { Id, Num } from '@/utils/values'

export interface Slide {
  picture: string
  name?: string
  video_url?: string
  /** of a dish, a few words on it */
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
  /** the picture of the code by which one follows it */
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
  /** the video's picture */
  cover?: string
}

export interface ReceiptRow {
  name: string
  /** "image" has addresses of pictures, "text" and "openLoc" a text */
  type: string
  value?: string | string[]
}

/** What all of a restaurant's own pages are told. */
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
  /** absent until the restaurant has accepted the booking */
  plan?: ReceiptRow[] | null
  options?: {
    /** `status` 0: it was written for a visitor */
    foodList?: { status?: Num; models?: Story[] }
    /** `alert` is told in place of opening `url` */
    reservation?: { title?: string; url?: string; alert?: string }
  }
}

export interface GuestBooking {
  root_id: Id
  date: string
  ampm: string
  member_name?: string
  member_phone?: string
  member2_name?: string
  member2_phone?: string
  location: string
  guest_no: Num
}

export interface RoomOffer extends SiteAnswer {
  /** party sizes and days lead from key to label; of the times only the labels count */
  orderData?: Partial<Record<'number' | 'date' | 'clock', Record<string, string> | string[]>>
  /** the page that follows a booking */
  subsUrl?: string
  myplan?: GuestBooking[] | null
}
