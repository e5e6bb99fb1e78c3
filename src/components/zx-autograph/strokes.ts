export interface Point {
  x: number
  y: number
}

/** One drawn line, with the pen settings that it was drawn with. */
export interface Stroke {
  style: { color: string; width: number }
  coordinates: Point[]
}

const middle = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 })

/** Draws what the newest point adds to a stroke. */
export function drawNewest(context: CanvasRenderingContext2D, { style, coordinates }: Stroke) {
  const [newest, last, before] = coordinates.slice(-3).reverse()
  context.lineCap = 'round'
  context.strokeStyle = style.color
  context.lineWidth = style.width
  context.beginPath()
  if (!last) {
    context.moveTo(newest.x, newest.y)
    // A line without any length draws nothing.
    context.lineTo(newest.x + 0.1, newest.y)
  } else {
    // A curve from midpoint to midpoint avoids a corner at the point between them.
    const start = before ? middle(before, last) : last
    const end = middle(last, newest)
    context.moveTo(start.x, start.y)
    context.quadraticCurveTo(last.x, last.y, end.x, end.y)
  }
  context.stroke()
}

export function drawStroke(context: CanvasRenderingContext2D, { style, coordinates }: Stroke) {
  for (const index of coordinates.keys())
    drawNewest(context, {
      style,
      coordinates: coordinates.slice(Math.max(0, index - 2), index + 1),
    })
}
