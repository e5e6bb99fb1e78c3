import type { Option } from '@/components/option'
import { choicesOf, type Offered } from '@/features/book/choices'

/**
 * Chips whose values are the keys. "不限" has the key -1 and comes first, although an object would
 * sort it last.
 */
export const byKey = (offered?: Offered): Option<string>[] =>
  choicesOf(offered)
    .map(({ key, label }) => ({ label, value: key }))
    .sort((a, b) => Number(a.value) - Number(b.value))

/** Chips whose values are the names. */
export const byName = (offered?: Offered) =>
  choicesOf(offered).map(({ label }) => ({ label, value: label }))
