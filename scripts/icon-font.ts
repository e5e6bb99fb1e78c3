import { mkdirSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Declaration, Plugin } from 'postcss'

const file = fileURLToPath(new URL('../node_modules/.cache/vant-icon.woff2', import.meta.url))

/**
 * The control library carries its icon font inside a style sheet, which every first screen would
 * load. As a file it is fetched only where one of its icons is drawn.
 */
export function iconFont(): Plugin {
  return {
    postcssPlugin: 'icon-font',
    Declaration(node: Declaration) {
      const font = /url\(["']?data:font\/woff2;[^,]*base64,([^)"']+)["']?\)/.exec(node.value)
      if (!font) return
      mkdirSync(new URL('.', `file://${file}`), { recursive: true })
      writeFileSync(file, Buffer.from(font[1], 'base64'))
      // What else the library names there is a stranger's server.
      node.value = `url(${file}) format("woff2")`
    },
  }
}
