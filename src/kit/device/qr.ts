import { renderSVG } from 'uqr'

/**
 * A QR code as the address of a picture, for `<img>` and canvases; `size` is its own width in pixels.
 * A text of more than 2900 bytes does not fit into one.
 */
export function qrImage(text: string, size = 300): string {
  const svg = renderSVG(text, { ecc: 'M', border: 2 })
  const sized = svg.replace('<svg ', `<svg width="${size}" height="${size}" `)
  return `data:image/svg+xml,${encodeURIComponent(sized)}`
}
