/*
 * Turns the icon names that data uses into the module `virtual:menu-icons`, whose default export
 * is a Map from class name to SVG markup.
 */
import { createRequire } from 'node:module'
import type { Plugin } from 'vite'
import { menuIconNames } from '../src/kit/icons/names.ts'

const id = 'virtual:menu-icons'
const { icons } = createRequire(import.meta.url)('@iconify-json/tabler/icons.json') as {
  icons: Record<string, { body: string }>
}

/** Serves the icons that data names by class: only these, each drawing once. */
export function menuIcons(): Plugin {
  return {
    name: 'menu-icons',
    resolveId: (source) => (source === id ? `\0${id}` : undefined),
    load(source) {
      // Returning nothing leaves each other module to the remaining plugins.
      if (source !== `\0${id}`) return
      const drawings = Object.entries(menuIconNames).map(([icon, names]) => {
        // `this.error` throws, so the next line runs only for an icon that exists.
        if (!icons[icon]) this.error(`The icon set has no "${icon}"`)
        return [names, icons[icon].body]
      })
      return `export default new Map(${JSON.stringify(drawings)}.flatMap(([names, body]) =>
        names.split(' ').map((name) => [name, body])))`
    },
  }
}
