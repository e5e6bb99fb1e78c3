/** Milliseconds between the attempts. */
const PAUSE = 3000
/** The script files whose preload has failed. */
const failed = new Set<string>()
let next: ReturnType<typeof setTimeout> | undefined

addEventListener(
  'error',
  ({ target }) => {
    const { rel, href } = target as HTMLLinkElement
    if (rel !== 'modulepreload') return
    failed.add(href)
    tryLater()
  },
  true,
)

function tryLater() {
  clearTimeout(next)
  next = setTimeout(fetchFailed, PAUSE)
}

/**
 * Fetches the files whose preload has failed. The browsers of iPhones remember the failure, and would
 * not import such a file until they are ended. This runs by itself until all have arrived; call it
 * before a retry that the user has asked for.
 */
export async function fetchFailed() {
  await Promise.allSettled(
    [...failed].map(async (file) => {
      await fetch(file, { cache: 'reload' })
      failed.delete(file)
    }),
  )
  if (failed.size) tryLater()
}
