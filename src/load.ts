import type { Component } from 'vue'
import NotAvailable from './kit/NotAvailable.vue'

const files = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', './own/**/*.vue'])

/**
 * The component of a registered page: each page is a file at its own path, loaded when it opens. A route
 * without a file shows that it is not available.
 */
export const loadPage = async (path: string): Promise<Component> =>
  (await files[`./${path}.vue`]?.())?.default ?? NotAvailable
