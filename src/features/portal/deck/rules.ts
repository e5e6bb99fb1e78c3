/** Where a reader stands in a deck of cards. */
export interface Place {
  /** steps forward less steps back; it runs on where the list wraps */
  turn: number
  /** the card in view */
  index: number
  /** false at an end that was reached by walking the list */
  circular: boolean
}

export type Direction = 1 | -1

/** The card in view and its two neighbours are all that is drawn. */
const SLOTS = 3

export const START: Place = { turn: 0, index: 0, circular: false }

export const wrap = (index: number, length: number) => ((index % length) + length) % length

/** An end of the list holds where it lies in the first or the last of the three slots. */
export const isStopped = ({ turn, circular }: Place, direction: Direction) =>
  !circular && wrap(turn, SLOTS) === (direction > 0 ? SLOTS - 1 : 0)

export function step({ turn, index }: Place, direction: Direction, length: number): Place {
  const next = wrap(index + direction, length)
  const isEnd = (index === 1 && next === 0) || (index === length - 2 && next === length - 1)
  return { turn: turn + direction, index: next, circular: !isEnd }
}

/** The way that a finger has chosen: by a long pull, or by a short and quick one. */
export function directionOf(pixels: number, milliseconds: number): Direction | undefined {
  const far = Math.abs(pixels)
  if (far < 20 || (far < 100 && far / milliseconds < 0.25)) return undefined
  return pixels < 0 ? 1 : -1
}
