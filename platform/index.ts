import { type Area, gather } from './area'
import { backstagePage } from './backstage'
import { createDb } from './db'
import { createServer } from './server'

const areas = Object.values(
  import.meta.glob<Area>('./areas/*/index.ts', { eager: true, import: 'default' }),
)
// A name that two areas claim must show at the start, not at some member's payment.
gather(areas, (area) => area.payGroups)
gather(areas, (area) => area.rights)
gather(
  areas,
  (area) => area.actions && Object.fromEntries(area.actions.map((each) => [each.title, each])),
)

/** The platform's server on this machine: the dev server and the tests ask the same handler. */
export function createPlatform() {
  const db = createDb(areas)
  const { app, routes } = createServer(db)
  const fetch = (request: Request) => {
    for (const area of areas) area.passTime?.(db)
    const isBackstage = new URL(request.url).pathname.startsWith('/backstage')
    return (isBackstage ? backstagePage(db) : app).fetch(request)
  }
  return { db, fetch, routes }
}

export type Platform = ReturnType<typeof createPlatform>
