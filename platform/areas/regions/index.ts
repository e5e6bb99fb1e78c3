/*
 * Registers the regions as an area that has endpoints but no tables.
 */
import type { Area } from '../../area'
import { regionsModule } from './endpoints'

export default {
  title: '地区',
  endpoints: [regionsModule],
} satisfies Area
