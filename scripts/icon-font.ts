import { mkdirSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Declaration, Plugin } from 'postcss'

const file = fileURLToPath(new URL('../node_modules/.cache/vant-icon.woff2', import.meta.url))

/**
 * Vant embeds its icon font in a style sheet that the first screen loads. This moves the font into
 * a file, which is fetched only when one of its icons is shown.
 */
export function iconFont(): Plugin {
  return {
    postcssPlugin: 'icon-font',
    Declaration(node: Declaration) {
      const font = /url\(["']?data:font\/woff2;[^,]*base64,([^)"']+)["']?\)/.exec(node.value)
      if (!font) return
      mkdirSync(new URL('.', `file://${file}`), { recursive: true })
      writeFileSync(file, Buffer.from(font[1], 'base64'))
      // This also drops Vant's fallback URL, which points to a third-party server.
      node.value = `url(${file}) format("woff2")`
    },
  }
}
