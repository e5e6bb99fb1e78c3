/*
 * Registers the endpoints of `artModule` as an area without tables or menus.
 */
import type { Area } from '../../area'
import { artModule } from '../../art'

export default {
  title: '示例图片',
  endpoints: [artModule],
} satisfies Area
