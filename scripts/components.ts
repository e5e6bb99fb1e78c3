import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const at = (path: string) => fileURLToPath(new URL(`../${path}`, import.meta.url))
const fileOf = (folder: string) => at(`src/components/${folder}/index.vue`)
const pascal = (name: string) => name.replace(/(?:^|-)(\w)/g, (_, first) => first.toUpperCase())

/** `<qv-load-more>` is components/qv-load-more/index.vue, in every template. */
export function ownComponent(name: string): string | undefined {
  const file = fileOf(name.replace(/\B([A-Z])/g, '-$1').toLowerCase())
  return existsSync(file) ? file : undefined
}

/**
 * Declares the global components for the type check and the editor: ours from their folders, and
 * Vant's by importing its own declarations. The file is committed, so that a fresh clone has it.
 */
export function declareComponents() {
  const lines = readdirSync(at('src/components'))
    .filter((folder) => existsSync(fileOf(folder)))
    .sort()
    .map((tag) => `    ${pascal(tag)}: typeof import('./components/${tag}/index.vue').default`)
  const text = `// Written by scripts/components.ts at every start, test, build and check. Commit it.
import 'vant'

declare module 'vue' {
  interface GlobalComponents {
${lines.join('\n')}
  }
}
`
  const file = at('src/components.d.ts')
  if (!existsSync(file) || readFileSync(file, 'utf8') !== text) writeFileSync(file, text)
}

/**
 * Finds variables that shadow a component, as `statusTag` does `<status-tag>`. The type check
 * misses them.
 */
function hiddenTags(file: string): string[] {
  const source = readFileSync(at(`src/${file}`), 'utf8')
  const tags = new Set(Array.from(source.matchAll(/<([a-z][a-z-]*)/g), ([, tag]) => tag))
  const nameOf = (tag: string) => tag[0] + pascal(tag).slice(1)
  const declares = (name: string) =>
    new RegExp(`(?:const|let|function|import) (?:\\{[^}]*)?\\b${name}\\b(?!:)`).test(source)
  return [...tags]
    .filter((tag) => existsSync(fileOf(tag)) && declares(nameOf(tag)))
    .map((tag) => `src/${file}: ${nameOf(tag)} hides <${tag}>`)
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  declareComponents()
  const files = readdirSync(at('src'), { recursive: true, encoding: 'utf8' })
  const hidden = files.filter((file) => file.endsWith('.vue')).flatMap(hiddenTags)
  if (hidden.length) throw new Error(hidden.join('\n'))
}
