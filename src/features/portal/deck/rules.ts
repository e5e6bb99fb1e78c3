/** The current position in a deck of cards. */
export interface Place {
  /**
   * the number of steps forward minus the steps back; unlike `index`, it keeps counting at the
   * list's ends
   */
  turn: number
  /** the index of the visible card */
  index: number
  /** false if the last step led to the first or last card */
  circular: boolean
}

export type Direction = 1 | -1

/** Only the visible card and its two neighbours are rendered. */
const SLOTS = 3

export const START: Place = { turn: 0, index: 0, circular: false }

export const wrap = (index: number, length: number) => ((index % length) + length) % length

/** Whether the cards cannot be swiped any further in this direction. */
export const isStopped = ({ turn, circular }: Place, direction: Direction) =>
  !circular && wrap(turn, SLOTS) === (direction > 0 ? SLOTS - 1 : 0)

export function step({ turn, index }: Place, direction: Direction, length: number): Place {
  const next = wrap(index + direction, length)
  const isEnd = (index === 1 && next === 0) || (index === length - 2 && next === length - 1)
  return { turn: turn + direction, index: next, circular: !isEnd }
}

/** The direction of a swipe, which must be either long or short and fast. */
export function directionOf(pixels: number, milliseconds: number): Direction | undefined {
  const far = Math.abs(pixels)
  if (far < 20 || (far < 100 && far / milliseconds < 0.25)) return undefined
  return pixels < 0 ? 1 : -1
}
