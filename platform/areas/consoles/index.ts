/*
 * Registers the console page as an area without tables or menus.
 */
import type { Area } from '../../area'
import { consolesModule } from './endpoints'

export default { title: '网页后台', endpoints: [consolesModule] } satisfies Area
