import type { Component } from 'vue'
import { loadAbove } from '../dialogs'

/**
 * Loads a component and shows it above all pages, full screen or as a bottom sheet. It closes when
 * it emits `done`, when the user presses back or when another one is opened. Resolves to the value of
 * its `done` event, to undefined if it was dismissed, or to null if it has not been opened.
 */
export async function openLayer<T = never>(
  load: () => Promise<{ default: Component }>,
  props: object = {},
  sheet = false,
): Promise<T | undefined | null> {
  const code = await loadAbove(() => Promise.all([load(), import('./layerFrame')]))
  return code ? code[1].showLayer<T>(code[0].default, props, sheet) : null
}
