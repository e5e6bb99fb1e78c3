import { renderSVG } from 'uqr'

/** Returns a QR code as a data URL, `size` pixels wide. It throws if the text is too long to fit. */
export function qrImage(text: string, size = 300): string {
  const svg = renderSVG(text, { ecc: 'M', border: 2 })
  const sized = svg.replace('<svg ', `<svg width="${size}" height="${size}" `)
  return `data:image/svg+xml,${encodeURIComponent(sized)}`
}
