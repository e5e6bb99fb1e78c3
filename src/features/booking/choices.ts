import type { Option } from '@/components/option'
import { choicesOf, type Offered } from '@/features/book/choices'

/** Chips that stand for their keys. "不限" has the key -1, which a record would put last. */
export const byKey = (offered?: Offered): Option<string>[] =>
  choicesOf(offered)
    .map(({ key, label }) => ({ label, value: key }))
    .sort((a, b) => Number(a.value) - Number(b.value))

/** Chips that stand for their names. */
export const byName = (offered?: Offered) =>
  choicesOf(offered).map(({ label }) => ({ label, value: label }))
