import { gzipSync } from 'node:zlib'
import { type Bench, print, view } from '../measure'

/** Compressed bytes that the first screen loads. */
export default ({ onPhone }: Bench) =>
  onPhone({}, async ({ page }) => {
    const sizes: Record<string, Promise<number>[]> = { script: [], stylesheet: [] }
    page.on('response', (response) =>
      sizes[response.request().resourceType()]?.push(
        response.body().then((content) => gzipSync(content).length / 1000),
      ),
    )
    await page.goto('/')
    await page.waitForSelector(view('index/index', '.van-swipe img'))
    await page.waitForLoadState('networkidle')
    for (const [type, files] of Object.entries(sizes)) {
      const sum = (await Promise.all(files)).reduce((a, b) => a + b, 0)
      print(`First screen: ${type} (gzip)`, 'kB', [sum])
    }
  })
