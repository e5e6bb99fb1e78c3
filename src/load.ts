import type { Component } from 'vue'

const files = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', './own/**/*.vue'])

/** The component of a registered page: each page is a file at its own path, loaded when it opens. */
export function loadPage(path: string): Promise<Component> | undefined {
  return files[`./${path}.vue`]?.().then((file) => file.default)
}
