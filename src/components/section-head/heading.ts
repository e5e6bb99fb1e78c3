/** The heading of a block, as the server sends it. */
export interface Heading {
  title?: string
  desc?: string
  /** an icon's name */
  icon?: string
  /** where a tap on it leads */
  url?: string
}

/** The default heading of a block. */
export const latestHeading = (): Heading => ({
  title: '最新动态',
  desc: 'New Posting',
  icon: 'iconxinpin2',
})
