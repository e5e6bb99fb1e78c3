import type { PayGroup } from './areas/payments/rules'
import type { RightGroup } from './areas/staff/rules'
import type { Module } from './core'
import type { Db } from './db'
import type { MenuEntries, MenuEntry, Workspace } from './menus'

/** All that a folder of `areas/` adds to the platform: the default export of its `index.ts`. */
export interface Area {
  /** heads its part of /backstage */
  title: string
  /** what each table holds at the start; made when it is first used */
  tables?: Record<string, (areas: readonly Area[]) => unknown>
  endpoints?: Module[]
  /** the tables whose rows are their owner's alone, with the fields that nobody else may read */
  private?: { member?: Secrets<{ member_id: number }>; shop?: Secrets<{ merchant_id: number }> }
  menus?: Partial<Record<Workspace, (MenuEntry | MenuEntries)[]>>
  /** what a shop may allow its staff here, by group key */
  rights?: Record<string, RightGroup>
  /** what can be paid here, by the `order_group` that the app sends */
  payGroups?: Record<string, PayGroup>
  /** what follows here from what happened elsewhere */
  on?: { [Name in keyof Events]?: (db: Db, ...details: Events[Name]) => void }
  /** what happens by itself once its time has come: asked before every request */
  passTime?(db: Db): void
  /** what other people do, offered on /backstage */
  actions?: Action[]
  /** what only other people see, shown on /backstage */
  views?: View[]
}

/** A field of a row, or ("lines.location") of what the row holds. */
type Field<Row> = (keyof Row & string) | `${keyof Row & string}.${string}`
type Secrets<Owned> = {
  [Name in keyof Db]?: Db[Name] extends (infer Row extends Owned)[] ? Field<Row>[] : never
}

export interface Action {
  title: string
  /** what to ask for: a field's name and its label */
  fields: Record<string, string>
  run(db: Db, fields: Record<string, string>): void
}

export interface View {
  title: string
  heads: string[]
  rows(db: Db): unknown[][]
}

/** What areas tell each other, by name, with its details. Each area declares what it tells. */
// biome-ignore lint/suspicious/noEmptyInterface: the areas merge their events into it
export interface Events {}

export function emit<Name extends keyof Events>(db: Db, name: Name, ...details: Events[Name]) {
  for (const area of db.areas) area.on?.[name]?.(db, ...details)
}

/** One part of all areas in one record. Two areas can't hold the same name. */
export function gather<T>(
  areas: readonly Area[],
  part: (area: Area) => Record<string, T> | undefined,
): Map<string, T> {
  const all = new Map<string, T>()
  for (const area of areas)
    for (const [name, value] of Object.entries(part(area) ?? {})) {
      if (all.has(name)) throw new Error(`Two areas of the platform declare "${name}"`)
      all.set(name, value)
    }
  return all
}
