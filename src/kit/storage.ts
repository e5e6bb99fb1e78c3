/**
 * Key-value storage on the device, with values stored as JSON. If the browser refuses a write
 * (private window, full disk), the value is kept in memory until the app is closed.
 */
const PREFIX = 'pomari:'
const memory = new Map<string, string>()

function store(): Storage | null {
  try {
    return globalThis.localStorage ?? null
  } catch {
    return null
  }
}

function keys(): string[] {
  const all = new Set(memory.keys())
  const disk = store()
  for (let i = 0; disk && i < disk.length; i++) {
    const key = disk.key(i)
    if (key?.startsWith(PREFIX)) all.add(key)
  }
  return [...all]
}

export const storage = {
  get<T = unknown>(key: string): T | undefined {
    const text = memory.get(PREFIX + key) ?? store()?.getItem(PREFIX + key)
    if (text === undefined || text === null) return undefined
    try {
      return JSON.parse(text) as T
    } catch {
      return undefined
    }
  },
  set(key: string, value: unknown): void {
    // Remove first, so that the old value cannot reappear at the next start if this write fails.
    storage.remove(key)
    if (value === undefined) return
    const text = JSON.stringify(value)
    try {
      const disk = store()
      if (disk) {
        disk.setItem(PREFIX + key, text)
        return
      }
    } catch {}
    memory.set(PREFIX + key, text)
  },
  remove(key: string): void {
    memory.delete(PREFIX + key)
    store()?.removeItem(PREFIX + key)
  },
  /** Removes all of the app's keys, or only those that begin with `start`. */
  clear(start = ''): void {
    for (const key of keys().filter((each) => each.startsWith(PREFIX + start))) {
      memory.delete(key)
      store()?.removeItem(key)
    }
  },
  /** The space in use, in kB and rounded up. */
  size(): number {
    let chars = 0
    for (const key of keys())
      chars += key.length + (memory.get(key) ?? store()?.getItem(key) ?? '').length
    return Math.ceil((chars * 2) / 1024)
  },
}
