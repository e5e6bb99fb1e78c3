import type { Heading } from '@/components/section-head/heading'
import type { Num } from '@/utils/values'

/** The data of the blocks on a single's or matchmaker's public page. */

export interface Album extends Heading {
  /** 1: visible on a matchmaker's page */
  status?: Num
  panelClass?: string
  content?: string
  video?: string
  video_pic?: string
  images?: string[]
}

export interface ContactRow {
  name?: string
  val?: string
  hint?: string
  /** what a tap does with `val`: "call", "copy" or "image" */
  type?: string
}

/** The contact details of a single's matchmaker. */
export interface ContactBlock {
  /** `err` is shown if there are no contact details */
  header?: Heading & { panelClass?: string; err?: string }
  list?: ContactRow[]
  user?: { portrait?: string; url?: string; name?: string; hint?: string }
}
