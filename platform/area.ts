import type { PayGroup } from './areas/payments/rules'
import type { RightGroup } from './areas/staff/rules'
import type { Module } from './core'
import type { Db } from './db'
import type { MenuEntries, MenuEntry, Workspace } from './menus'

/** Everything that a folder of `areas/` adds to the platform. Its `index.ts` exports this. */
export interface Area {
  /** The heading of the area's section on /backstage. */
  title: string
  /** A factory for each table's initial rows. It runs when the table is first used. */
  tables?: Record<string, (areas: readonly Area[]) => unknown>
  endpoints?: Module[]
  /** The tables whose rows belong to one owner, with the fields that nobody else may read. */
  private?: { member?: Secrets<{ member_id: number }>; shop?: Secrets<{ merchant_id: number }> }
  menus?: Partial<Record<Workspace, (MenuEntry | MenuEntries)[]>>
  /** The rights that a shop can grant its staff in this area, by group key. */
  rights?: Record<string, RightGroup>
  /** The kinds of payment, by the `order_group` that the app sends. */
  payGroups?: Record<string, PayGroup>
  /** Handlers for the events of other areas. */
  on?: { [Name in keyof Events]?: (db: Db, ...details: Events[Name]) => void }
  /** Applies changes that are due by now, such as an expiry. It runs before every request. */
  passTime?(db: Db): void
  /** Actions of other people, such as the operator, offered as forms on /backstage. */
  actions?: Action[]
  /** Data that only other people see, shown as tables on /backstage. */
  views?: View[]
}

/** A field of a row, or a nested field such as "lines.location". */
type Field<Row> = (keyof Row & string) | `${keyof Row & string}.${string}`
type Secrets<Owned> = {
  [Name in keyof Db]?: Db[Name] extends (infer Row extends Owned)[] ? Field<Row>[] : never
}

export interface Action {
  title: string
  /** The form's inputs, as a map of names to labels. */
  fields: Record<string, string>
  run(db: Db, fields: Record<string, string>): void
}

export interface View {
  title: string
  heads: string[]
  rows(db: Db): unknown[][]
}

/** The events between areas, by name, with their arguments. Each area declares its own. */
// biome-ignore lint/suspicious/noEmptyInterface: the areas merge their events into it
export interface Events {}

export function emit<Name extends keyof Events>(db: Db, name: Name, ...details: Events[Name]) {
  for (const area of db.areas) area.on?.[name]?.(db, ...details)
}

/** Merges one property of all areas into a map. It throws if two areas use the same name. */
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
