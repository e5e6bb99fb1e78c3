import type { PersonRow } from '@/features/person/types'

const filled = (texts: (string | undefined)[]) => texts.filter((text): text is string => !!text)

/** What a card tells in short; height and weight share a tag. */
export const cardTags = (row: PersonRow) =>
  filled([
    filled([row.height_text, row.weight_text]).join(' '),
    row.degree,
    row.marital_status,
    row.incom,
  ])

/** A card that fills the screen has room for more. */
export const allTags = (row: PersonRow) =>
  filled([...cardTags(row), row.address_name, row.house, row.car])

/** A small copy that the picture service has blurred, which a phone would do slowly. */
export const blurred = (picture?: string) =>
  picture && `${picture}?imageMogr2/thumbnail/300x/blur/90x90`
