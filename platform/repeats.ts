import { type Call, now, refuse } from './core'

/** Seconds: a request's time-out, and a while for its sender to try again. */
const REPEAT_TIME = 5 * 60

const origins = new WeakMap<object, { request: string; at: number }>()

/**
 * Makes a new row, unless the same request has just made one of `rows`: its sender has probably
 * missed the answer. A second one may be meant, so they are told, and not answered with the first.
 */
export function createOnce<Row extends object>(
  call: Call,
  rows: readonly Row[],
  refusal: string,
  create: () => Row,
): Row {
  const request = JSON.stringify([call.me().id, call.query, call.body])
  const isRepeated = rows.some((row) => {
    const origin = origins.get(row)
    return origin?.request === request && now() < origin.at + REPEAT_TIME
  })
  if (isRepeated) refuse(refusal, 409)
  const row = create()
  origins.set(row, { request, at: now() })
  return row
}
