/*
 * Serves the drawings of the icons listed in names.ts as two virtual modules. An import of
 * `virtual:menu-icons` or `virtual:inline-icons` first reaches `resolveId`, which gives it the key
 * that `modules` uses. `load` then calls the function under that key, which writes the module's
 * source with the drawings already in it. At the end of a build, the plugin also extends the
 * licence file.
 */
import { createRequire } from 'node:module'
import type { Plugin } from 'vite'
import { inlineIconNames, menuIconNames } from '../src/kit/icons/names.ts'

const { icons } = createRequire(import.meta.url)('@iconify-json/tabler/icons.json') as {
  icons: Record<string, { body: string }>
}

/**
 * An icon that the set lacks ends the loading with its name. Without the check, reading `body` of
 * undefined would fail without telling which icon is meant.
 */
function bodyOf(icon: string) {
  if (!icons[icon]) throw new Error(`The icon set has no "${icon}"`)
  return icons[icon].body
}

const modules: Record<string, () => string> = {
  // Many class names share one drawing, so each drawing is sent once.
  '\0virtual:menu-icons'() {
    // `names` is one string, with the class names of a drawing separated by spaces.
    const drawings = Object.entries(menuIconNames).map(([icon, names]) => [names, bodyOf(icon)])
    // The names are split when the module runs, not here: the pair `['a b', body]` becomes the
    // entries `a` and `b`, which share one body. If a name is listed under two icons, the later
    // one wins.
    return `export default new Map(${JSON.stringify(drawings)}.flatMap(([names, body]) =>
      names.split(' ').map((name) => [name, body])))`
  },
  '\0virtual:inline-icons'() {
    const drawings = Object.fromEntries(inlineIconNames.map((icon) => [icon, bodyOf(icon)]))
    return `export default ${JSON.stringify(drawings)}`
  },
}

/** The icon set's package comes without this text, which must accompany the drawings. */
const LICENSE = `
## Tabler Icons (MIT)

MIT License

Copyright (c) 2020-2026 Paweł Kuna

Permission is hereby granted, free of charge, to any person obtaining a copy
of this software and associated documentation files (the "Software"), to deal
in the Software without restriction, including without limitation the rights
to use, copy, modify, merge, publish, distribute, sublicense, and/or sell
copies of the Software, and to permit persons to whom the Software is
furnished to do so, subject to the following conditions:

The above copyright notice and this permission notice shall be included in all
copies or substantial portions of the Software.

THE SOFTWARE IS PROVIDED "AS IS", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR
IMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY,
FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE
AUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER
LIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM,
OUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE
SOFTWARE.
`

/**
 * Serves the drawings of `<qv-icon>` and `<inline-icon>`, without the rest of the icon set, and adds
 * the set to the built app's licences.
 */
export function iconModules(): Plugin {
  return {
    name: 'icon-modules',
    // The leading `\0` is Rollup's mark for a virtual module: other plugins then leave the id
    // alone, and nobody looks for it on disk.
    resolveId: (source) => (`\0${source}` in modules ? `\0${source}` : undefined),
    // An unknown id gives undefined, which hands it on to the next plugin.
    load: (id) => modules[id]?.(),
    generateBundle: {
      order: 'post',
      // `post` runs this after the other plugins' handlers, so a licence file that they add is
      // already in the bundle. If there is none, nothing is added.
      handler(_, bundle) {
        for (const file of Object.values(bundle))
          if (file.type === 'asset' && file.fileName.endsWith('licenses.md')) file.source += LICENSE
      },
    },
  }
}
