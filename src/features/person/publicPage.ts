import type { Heading } from '@/components/section-head/heading'
import type { Num } from '@/utils/values'
import type { Album, ContactBlock } from './blocks'
import type { InfoRow } from './types'

/** A single's profile, limited to what this viewer may see. */
export interface PublicPerson {
  self?: {
    main: Partial<Record<'portrait' | 'name' | 'sex' | 'year' | 'age', string>>
    mainItem?: InfoRow[]
    basic?: InfoRow[]
    album?: Album
  }
  /** the criteria for a partner */
  obj?: { basic?: InfoRow[] }
  matchmaker?: ContactBlock
}

export type PageBlock = 'discover' | 'aboutMe' | 'aboutObj' | 'album' | 'matchmaker'

export interface PublicPage {
  person?: PublicPerson | null
  options?: {
    /** the route of a page that replaces this one */
    back?: string
    switch?: Partial<Record<PageBlock, Num>>
    labels?: Partial<Record<'me' | 'object' | 'discover', Heading>>
  }
}
