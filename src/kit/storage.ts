/**
 * What the app keeps on the device. Values are stored as JSON. Where the browser refuses storage
 * (private windows, full disk) the app goes on with a copy that lives as long as the page.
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
    // An old value must not come back at the next start when the new one finds no room.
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
  /** Removes everything, or all whose keys begin with `start`. */
  clear(start = ''): void {
    for (const key of keys().filter((each) => each.startsWith(PREFIX + start))) {
      memory.delete(key)
      store()?.removeItem(key)
    }
  },
  /** used size in kB, rounded up */
  size(): number {
    let chars = 0
    for (const key of keys())
      chars += key.length + (memory.get(key) ?? store()?.getItem(key) ?? '').length
    return Math.ceil((chars * 2) / 1024)
  },
}
