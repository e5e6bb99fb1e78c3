import type { Heading } from '@/components/section-head/heading'
import type { Num } from '@/utils/values'

/** The blocks of a single's or a matchmaker's public page. */

export interface Album extends Heading {
  /** 1: a matchmaker's page shows it */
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

/** How a single's matchmaker is reached. */
export interface ContactBlock {
  /** `err` stands in place of the rows while there are none */
  header?: Heading & { panelClass?: string; err?: string }
  list?: ContactRow[]
  user?: { portrait?: string; url?: string; name?: string; hint?: string }
}
