/** One of several things to choose from. */
export interface Option<T = string | number> {
  label: string
  value: T
}
