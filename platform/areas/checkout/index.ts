/*
 * Registers the checkout endpoints; the area adds no tables or menus.
 */
import type { Area } from '../../area'
import { checkoutModule } from './endpoints'

export default {
  title: '下单',
  endpoints: [checkoutModule],
} satisfies Area
