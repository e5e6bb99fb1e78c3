import type { Heading } from '@/components/section-head/heading'
import type { Num } from '@/utils/values'
import type { Album, ContactBlock } from './blocks'
import type { InfoRow } from './types'

/** A single as the server shows them to this reader. */
export interface PublicPerson {
  self?: {
    main: Partial<Record<'portrait' | 'name' | 'sex' | 'year' | 'age', string>>
    mainItem?: InfoRow[]
    basic?: InfoRow[]
    album?: Album
  }
  /** what they wish of a partner */
  obj?: { basic?: InfoRow[] }
  matchmaker?: ContactBlock
}

export type PageBlock = 'discover' | 'aboutMe' | 'aboutObj' | 'album' | 'matchmaker'

export interface PublicPage {
  person?: PublicPerson | null
  options?: {
    /** a route that takes the page's place */
    back?: string
    switch?: Partial<Record<PageBlock, Num>>
    labels?: Partial<Record<'me' | 'object' | 'discover', Heading>>
  }
}
