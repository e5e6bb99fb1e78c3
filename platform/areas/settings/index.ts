/*
 * Joins the tables, endpoints and operator actions of the site settings into one area.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { banners } from '../home/samples'
import { shopSlides } from '../shopkeeping/samples'
import { actions } from './backstage'
import { settingsModule } from './endpoints'
import { adverts, display, helpArticles, settings, versions } from './samples'

const tables = {
  settings,
  display,
  versions,
  helpArticles,
  // Home banners and shop slides share this table with the adverts, and their location tells them
  // apart.
  adverts: () => [...adverts(), ...banners(), ...shopSlides()],
}

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '平台设置',
  tables,
  endpoints: [settingsModule],
  actions,
} satisfies Area
