// Measures the built app in Chromium. It runs the files of bench/ named as arguments, or all.
import { readdirSync } from 'node:fs'
import { basename } from 'node:path'
import { launch } from './chromium'
import { buildLocally } from './local-build'
import { type Bench, openBench } from './measure'

const all = readdirSync(new URL('./bench', import.meta.url)).map((file) => basename(file, '.ts'))
const named = process.argv.slice(2)
if (named.some((name) => !all.includes(name))) {
  console.error(`The measurements are: ${all.join(', ')}`)
  process.exit(1)
}

await buildLocally()
const browser = await launch()
console.log(`${''.padEnd(56)}   normal  slow x4`)
for (const name of named.length ? named : all) {
  const measure: (bench: Bench) => Promise<void> = (await import(`./bench/${name}.ts`)).default
  const bench = await openBench(browser)
  await measure(bench)
  await bench.close()
}
await browser.close()
