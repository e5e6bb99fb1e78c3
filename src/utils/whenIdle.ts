/** Calls back when the browser has nothing else to do, but at the latest after `patience` ms. */
export function whenIdle(callback: () => unknown, patience: number) {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(callback, { timeout: patience })
  // Safari does not tell when it is idle.
  else setTimeout(callback, patience / 5)
}
