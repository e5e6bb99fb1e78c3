import type { Id } from '@/utils/values'

/** The server's tabs and chips as the options of our strips. */
export const chipsOf = (choices: { value: Id; name: string }[]) =>
  choices.map(({ value, name }) => ({ label: name, value: String(value) }))
