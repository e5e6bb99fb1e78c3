import type { PersonRow } from '@/features/person/types'

const filled = (texts: (string | undefined)[]) => texts.filter((text): text is string => !!text)

/** The tags on a card. Height and weight share one. */
export const cardTags = (row: PersonRow) =>
  filled([
    filled([row.height_text, row.weight_text]).join(' '),
    row.degree,
    row.marital_status,
    row.incom,
  ])

/** The tags on a card that fills the screen, which has room for more. */
export const allTags = (row: PersonRow) =>
  filled([...cardTags(row), row.address_name, row.house, row.car])

/** The URL of a small, blurred copy. The image server blurs it, because that is slow on a phone. */
export const blurred = (picture?: string) =>
  picture && `${picture}?imageMogr2/thumbnail/300x/blur/90x90`
