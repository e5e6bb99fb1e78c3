/*
 * Reads the program's own source as text and compares the names written in it with what exists:
 * pages, icons, menu entries and imports. The compiler cannot check these, since routes and icons
 * are plain strings. The paths are relative, so the tests must run from the root of the project.
 * Most checks collect the offenders and expect an empty list, so a failure names each of them.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import icons from 'virtual:menu-icons'
import { expect, test } from 'vitest'
import { registry } from '@/pages'
import { $mConstDataConfig } from '@/utils'
import { menuOf } from '../platform/menus'
import { platform } from './setup'

const sources = ['src', 'platform']
  .flatMap((root) => readdirSync(root, { recursive: true }).map((file) => `${root}/${file}`))
  .filter((file) => /\.(ts|vue)$/.test(file))
  .map((file) => ({ file, text: readFileSync(file, 'utf8') }))

/** Finds all matches of `pattern` in the code that `isSound` rejects, with their files. */
const strays = (pattern: RegExp, isSound: (found: string) => boolean) =>
  sources.flatMap(({ file, text }) =>
    (text.match(pattern) ?? []).filter((each) => !isSound(each)).map((each) => `${file}: ${each}`),
  )

/**
 * Maps an old address to the one that replaced it, and so has to be asked before a route is judged
 * missing.
 */
const { moved } = registry
const paths = registry.pages.map(({ path }) => path)
const hasFile = (path: string) => existsSync(`src${path}.vue`)
const isPage = (path: string) => paths.includes(path) && hasFile(path)

test('a registered address has a page, or the README says that it has none', () => {
  const readme = readFileSync('README.md', 'utf8')
  // The README must name the address in backticks and without its first slash, so `/pages/a/b` is
  // searched as `pages/a/b` between backticks.
  const untold = paths.filter((path) => !hasFile(path) && !readme.includes(`\`${path.slice(1)}\``))
  expect(untold).toEqual([])
})

test('every route that the code spells out leads to a page', () => {
  // Components for several workspaces get the folder of that workspace's pages instead of a page.
  const isFolder = (route: string) => paths.some((path) => path.startsWith(`${route}/`))
  // Finds a route only between quotes, or from a quote to a question mark. '/pages/a/b?id=3'
  // yields /pages/a/b, while a route that goes on with a placeholder in its path is not matched.
  const route = /(?<=['"`])\/(pages|own)\/[\w/-]+(?=['"`?])/g
  expect(strays(route, (found) => isPage(moved[found] ?? found) || isFolder(found))).toEqual([])
})

test('every icon that is named as data has a drawing', () => {
  // Takes quoted names that begin with icon and at least three further characters, or with
  // cuIcon-. The exact word iconfont is excluded, because it names the font and not a drawing.
  const name = /(?<=['"])(icon(?!font\b)[a-z][\w-]{2,}|cuIcon-[\w-]+)(?=['"])/g
  expect(strays(name, (found) => icons.has(found))).toEqual([])
})

test.each(['member', 'merchant', 'staff'] as const)(
  'the %s menu leads to pages, and offers nothing twice',
  (workspace) => {
    const { db } = platform
    // The menu is built for each member in turn, because it depends on who asks for it.
    for (const member of db.members) {
      const entries = menuOf(db, workspace, member).list.flatMap(({ children }) => children)
      // An entry without a url gives an empty array, which `flatMap` drops. Its title still takes
      // part in the search for duplicates.
      const urls = entries.flatMap(({ url }) => url || [])
      expect(urls.filter((url) => !isPage(url.split('?')[0]))).toEqual([])
      for (const all of [urls, entries.map(({ title }) => title)])
        expect(all).toEqual([...new Set(all)])
    }
  },
)

test('what the me tab offers a visitor is still there after the sign-in', () => {
  const { db } = platform
  const pageOf = ({ url }: { url: string }) => moved[url] ?? url
  // Both sides are compared after old addresses were replaced, so an entry counts as kept even if
  // the two menus spell its address differently.
  const offered = menuOf(db, 'member', db.members[0]).list[0].children.map(pageOf)
  const lost = $mConstDataConfig.settingList.filter((entry) => !offered.includes(pageOf(entry)))
  expect(lost).toEqual([])
})

test('no features import one another in a cycle, types aside', () => {
  const uses = new Map<string, Set<string>>()
  for (const { file, text } of sources) {
    // For 'src/features/home/scan.ts' this gives 'features' and 'home'. Both kinds of slash are
    // split, as the separators depend on the system.
    const [, folder, feature] = file.split(/[\\/]/)
    if (folder !== 'features') continue
    const used = uses.get(feature) ?? new Set()
    // Type imports are cut out first, because they are gone when the program runs and cannot cause
    // a cycle there.
    for (const [, path] of text
      .replace(/import type [^']+'.+'/g, '')
      .matchAll(/'([@.][\w./-]+)'/g)) {
      // A relative path is resolved from the folder of the file, so that an import like
      // '../area/areas' shows which feature it reaches.
      const target = path.startsWith('@') ? path : join(file, '..', path)
      const other = target.match(/features[\\/](\w+)/)?.[1]
      if (other && other !== feature) used.add(other)
    }
    uses.set(feature, used)
  }
  const isInCycle = (feature: string) => {
    const reached = new Set(uses.get(feature))
    // A `Set` also visits what is added during the loop, so this follows the imports to any depth
    // and still ends, as nothing enters twice. With a using b and b using a, the search from a
    // reaches a again.
    for (const each of reached) for (const next of uses.get(each) ?? []) reached.add(next)
    return reached.has(feature)
  }
  expect([...uses.keys()].filter(isInCycle)).toEqual([])
})
