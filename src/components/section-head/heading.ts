/** The heading of a block, as the server words it. */
export interface Heading {
  title?: string
  desc?: string
  /** an icon's name */
  icon?: string
  /** where a tap on it leads */
  url?: string
}

/** What heads a block that was given no heading. */
export const latestHeading = (): Heading => ({
  title: '最新动态',
  desc: 'New Posting',
  icon: 'iconxinpin2',
})
