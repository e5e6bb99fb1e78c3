/** The script files whose preload has failed. */
const failed = new Set<string>()
addEventListener(
  'error',
  ({ target }) => {
    const { rel, href } = target as HTMLLinkElement
    if (rel === 'modulepreload') failed.add(href)
  },
  true,
)

/**
 * Fetches the files whose preload has failed. The browsers of iPhones remember the failure, and would
 * not even request them again. Await this before an import that may be a second attempt.
 */
export const fetchFailed = () =>
  Promise.allSettled(
    [...failed].map(async (file) => {
      await fetch(file, { cache: 'reload' })
      failed.delete(file)
    }),
  )
