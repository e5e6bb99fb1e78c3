import { gzipSync } from 'node:zlib'
import type { Response } from 'playwright-core'
import { type Bench, print, view } from '../measure'

/** Compressed bytes that the first screen loads. */
export default ({ onPhone }: Bench) =>
  onPhone({}, async ({ page }) => {
    const sizes: Record<string, Promise<number>[]> = { script: [], stylesheet: [] }
    const weigh = (response: Response) =>
      sizes[response.request().resourceType()]?.push(
        response.body().then((content) => gzipSync(content).length / 1000),
      )
    page.on('response', weigh)
    await page.goto('/')
    // The blocks further down load last. On a busy machine, the network falls idle before that.
    await page.waitForSelector(view('index/index', 'article'))
    await page.waitForLoadState('networkidle')
    // What comes later belongs to other screens, and could not be read once the page is closed.
    page.off('response', weigh)
    for (const [type, files] of Object.entries(sizes)) {
      const sum = (await Promise.all(files)).reduce((a, b) => a + b, 0)
      print(`First screen: ${type} (gzip)`, 'kB', [sum])
    }
  })
