import { createRequire } from 'node:module'
import type { Plugin } from 'vite'
import { inlineIconNames, menuIconNames } from '../src/kit/icons/names.ts'

const { icons } = createRequire(import.meta.url)('@iconify-json/tabler/icons.json') as {
  icons: Record<string, { body: string }>
}

function bodyOf(icon: string) {
  if (!icons[icon]) throw new Error(`The icon set has no "${icon}"`)
  return icons[icon].body
}

const modules: Record<string, () => string> = {
  // Many class names share one drawing, so each drawing is sent once.
  '\0virtual:menu-icons'() {
    const drawings = Object.entries(menuIconNames).map(([icon, names]) => [names, bodyOf(icon)])
    return `export default new Map(${JSON.stringify(drawings)}.flatMap(([names, body]) =>
      names.split(' ').map((name) => [name, body])))`
  },
  '\0virtual:inline-icons'() {
    const drawings = Object.fromEntries(inlineIconNames.map((icon) => [icon, bodyOf(icon)]))
    return `export default ${JSON.stringify(drawings)}`
  },
}

/** Serves the drawings of `<qv-icon>` and `<inline-icon>`, without the rest of the icon set. */
export function iconModules(): Plugin {
  return {
    name: 'icon-modules',
    resolveId: (source) => (`\0${source}` in modules ? `\0${source}` : undefined),
    load: (id) => modules[id]?.(),
  }
}
