import { type Area, gather } from './area'
import { backstagePage } from './backstage'
import { createDb } from './db'
import { createServer } from './server'

const areas = Object.values(
  import.meta.glob<Area>('./areas/*/index.ts', { eager: true, import: 'default' }),
)
// If two areas use the same name, these calls fail at startup instead of during a request.
gather(areas, (area) => area.payGroups)
gather(areas, (area) => area.rights)
gather(
  areas,
  (area) => area.actions && Object.fromEntries(area.actions.map((each) => [each.title, each])),
)

/** Creates the local platform. The dev server and the tests use the same request handler. */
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
