/**
 * Responses can arrive in another order than they were requested in. `begin` is called before each
 * request. It returns a function that tells whether a newer request has begun since, in which case
 * the response must be ignored.
 */
export function newestOnly() {
  let newest = 0
  return {
    begin() {
      const own = ++newest
      return () => own !== newest
    },
    /** Whether any request has begun yet. */
    hasBegun: () => newest > 0,
  }
}
