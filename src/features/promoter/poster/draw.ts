import { type PosterLayout, type PosterPicture, type PosterText, twoLines } from './layout'

const loadOnce = (src: string) =>
  new Promise<HTMLImageElement>((resolve, reject) => {
    const image = new Image()
    // A picture from another host that is loaded without CORS would block the canvas's export.
    image.crossOrigin = 'anonymous'
    image.onload = () => resolve(image)
    image.onerror = () => reject(new Error(`The poster's picture did not load: ${src}`))
    image.src = src
  })

/**
 * Many object stores allow CORS only in answers to CORS requests. If a page has already shown the
 * picture, the browser's cache may hold an answer without that permission, which has to be replaced.
 */
async function loadPicture(src: string) {
  try {
    return await loadOnce(src)
  } catch {
    await fetch(src, { cache: 'reload' }).catch(() => undefined)
    return loadOnce(src)
  }
}

function paintPicture(pen: CanvasRenderingContext2D, item: PosterPicture, image: HTMLImageElement) {
  const { x, y, width, height } = item
  if (item.round) {
    pen.beginPath()
    pen.arc(x + width / 2, y + height / 2, width / 2, 0, 2 * Math.PI)
    pen.clip()
  }
  pen.globalAlpha = item.opacity ?? 1
  pen.drawImage(image, x, y, width, height)
}

function paintText(pen: CanvasRenderingContext2D, item: PosterText) {
  pen.font = `${item.weight} ${item.size}px sans-serif`
  pen.fillStyle = item.color
  pen.textAlign = item.align
  pen.textBaseline = 'middle'
  const lines = twoLines(item.text, (line) => pen.measureText(line).width <= item.width)
  for (const [at, line] of lines.entries())
    pen.fillText(line, item.x, item.y + at * 1.2 * item.size)
}

/**
 * Draws the poster and returns it as a data URL. It fails if any picture is missing, because that
 * might be the QR code.
 */
export async function drawPoster({ width, height, items }: PosterLayout): Promise<string> {
  const images = await Promise.all(
    items.map((item) => (item.kind === 'picture' ? loadPicture(item.src) : undefined)),
  )
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const pen = canvas.getContext('2d')
  if (!pen) throw new Error('No canvas to draw the poster on')
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, width, height)
  for (const [at, item] of items.entries()) {
    const image = images[at]
    pen.save()
    if (item.kind === 'text') paintText(pen, item)
    else if (image) paintPicture(pen, item, image)
    pen.restore()
  }
  // Browsers in chat apps can save a long-pressed picture only if its URL is a data URL.
  return canvas.toDataURL('image/jpeg', 0.92)
}
