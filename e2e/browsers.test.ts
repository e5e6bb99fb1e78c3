/*
 * Searches the built style sheets and scripts, as plain text, for syntax and calls that the oldest
 * browsers lack, so the local build must exist before the test runs.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { LOCAL_BUILD } from '../scripts/local-build'

/**
 * The build converts new syntax for Chrome 87 and Safari 14, but not these calls and properties.
 */
const TOO_NEW = {
  css: [
    /(?<!grid-|grid[^{}]*\{[^{}]*)gap:/,
    /[;{](aspect-ratio|accent-color|inset|translate|rotate|scale):/,
    /\d(dvh|svh|lvh|dvw|cqw|cqh)\b/,
    /:(has|is|where)\(|:focus-visible|color-mix\(|@(container|layer|property)\b/,
  ],
  js: [
    /(?<!\.)\.(at|findLast|findLastIndex|hasOwn|groupBy|withResolvers|randomUUID|replaceChildren)\(/,
    /\bstructuredClone\(|\(\?<[=!]/,
  ],
}

test.each(['css', 'js'] as const)('the oldest browsers know all that the built %s uses', (kind) => {
  const files = readdirSync(`${LOCAL_BUILD}/assets`).filter((name) => name.endsWith(`.${kind}`))
  const found = files.flatMap((name) => {
    const text = readFileSync(`${LOCAL_BUILD}/assets/${name}`, 'utf8')
    return TOO_NEW[kind].flatMap((pattern) => {
      const at = text.search(pattern)
      // Only the first match of a pattern in a file is reported. Near the start, the cut begins at
      // 0, because slice would count a negative number from the end.
      return at < 0 ? [] : [`${name}: ${text.slice(Math.max(0, at - 40), at + 40)}`]
    })
  })
  // Without files nothing could be found, and the next check would pass for an empty build.
  expect(files).not.toEqual([])
  expect(found).toEqual([])
})
