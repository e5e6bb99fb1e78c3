import { type Area, gather } from './area'
import { keepIdsOf } from './core'

/**
 * Everything the local platform holds: plain collections that live as long as the process.
 * Each area merges its own tables into this type.
 */
export interface Db {
  readonly areas: readonly Area[]
}

export type Tables<Makers extends Record<string, (...details: never[]) => unknown>> = {
  [Name in keyof Makers]: ReturnType<Makers[Name]>
}

/** A table is filled on first use, so a test builds only the samples that it needs. */
export function createDb(areas: readonly Area[]): Db {
  const db = { areas } as Db
  for (const [name, make] of gather(areas, (area) => area.tables)) {
    let table: unknown
    Object.defineProperty(db, name, {
      enumerable: true,
      get: () => (table ??= make(areas)),
      set(next) {
        if (Array.isArray(table)) keepIdsOf(table, next)
        table = next
      },
    })
  }
  return db
}
