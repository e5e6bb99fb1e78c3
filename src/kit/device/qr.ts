import { renderSVG } from 'uqr'

/** A QR code as SVG text, `size` pixels wide. A text of more than 2900 bytes does not fit into one. */
export function qrSvg(text: string, size = 300): string {
  return renderSVG(text, { ecc: 'M', border: 2 }).replace(
    '<svg ',
    `<svg width="${size}" height="${size}" `,
  )
}

/** The same as the address of a picture, for `<img>` and canvases. */
export function qrImage(text: string, size?: number): string {
  return `data:image/svg+xml,${encodeURIComponent(qrSvg(text, size))}`
}
