import { useStack } from './page'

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

const RELOAD = '有内容没有加载成功，刷新后才能使用。未提交的内容会丢失，现在刷新吗？'
/** The files about which the user has been asked. Parts of a page go on trying, but ask only once. */
const asked = new Set<string>()
let isReloading = false

/**
 * Chromium before 156 remembers a failed import until the page is reloaded, and a new release may have
 * removed the file. Once the server can be reached again, the user is asked for a reload, unless the
 * page offers "重新加载" itself. The browser asks, because the app's own dialog may be what is missing.
 */
addEventListener('vite:preloadError', async ({ payload }) => {
  // The browsers of iPhones name no script.
  const [file] = /(?:https?:\/)?\/\S+\.(?:js|css)/.exec(payload.message) ?? []
  if (!file || asked.has(file)) return
  let isBack: boolean
  try {
    const { headers, status } = await fetch(file, { cache: 'reload' })
    // While the server is down, a reload would end on its error page.
    if (status >= 500) return
    // Every browser requests a style sheet again. In place of a removed file, the site sends its page.
    const isStyle = !!headers.get('content-type')?.startsWith('text/css')
    isBack = file.endsWith('.css') ? isStyle : await canImport(file)
  } catch {
    return
  }
  if (isBack || isReloading || asked.has(file) || useStack().current.value?.failed.value) return
  // Browsers answer "no" themselves while the app is in the background.
  if (document.hidden) return
  asked.add(file)
  isReloading = window.confirm(RELOAD)
  if (isReloading) location.reload()
})

const canImport = (file: string): Promise<boolean> =>
  import(/* @vite-ignore */ file).then(
    () => true,
    () => false,
  )
