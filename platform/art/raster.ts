import { spawnSync } from 'node:child_process'
import { createRequire } from 'node:module'
import type Sharp from 'sharp'

/** How many pictures are cached. Each takes about 15 kB. */
const KEPT = 2000
const pictures = new Map<string, Promise<Buffer>>()

let hasChineseFont: boolean | undefined

/** If this machine has no font for a drawing's text, the SVG is sent and the phone renders it. */
export function canRaster(drawing: string): boolean {
  hasChineseFont ??= !!spawnSync('fc-list', [':lang=zh-cn']).stdout?.length
  return hasChineseFont || !drawing.includes('<text')
}

/** Converts the drawing to WebP, at most `width` pixels wide, and caches it by URL. */
export function asWebp(address: string, drawing: string, width?: number): Promise<Buffer> {
  // Loaded with the first picture, because most tests need none.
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
