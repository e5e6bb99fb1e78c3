import { spawnSync } from 'node:child_process'
import { createRequire } from 'node:module'
import type Sharp from 'sharp'

/** How many pictures are kept; each has some 15 kB. */
const KEPT = 2000
const pictures = new Map<string, Promise<Buffer>>()

let hasChineseFont: boolean | undefined

/** Where this machine has no font for a drawing's text, the phone has to draw it with its own. */
export function canRaster(drawing: string): boolean {
  hasChineseFont ??= !!spawnSync('fc-list', [':lang=zh-cn']).stdout?.length
  return hasChineseFont || !drawing.includes('<text')
}

/** The drawing as WebP, at most `width` pixels wide. What was made for an address is kept. */
export function asWebp(address: string, drawing: string, width?: number): Promise<Buffer> {
  // Loaded with the first picture: most tests never ask for one.
  const sharp: typeof Sharp = createRequire(import.meta.url)('sharp')
  const picture =
    pictures.get(address) ??
    sharp(Buffer.from(drawing))
      .resize({ width, withoutEnlargement: true })
      .blur(address.includes('/blur/') && 30)
      .webp({ quality: 85, effort: 2 })
      .toBuffer()
  pictures.set(address, picture)
  if (pictures.size > KEPT) pictures.delete(pictures.keys().next().value as string)
  return picture
}
