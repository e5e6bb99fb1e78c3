import { createRequire } from 'node:module'
import { type Brush, lighter, svg } from './brush'

type IconSet = { icons: Record<string, { body: string } | undefined> }

/** The icon named by the text on a plain background, for things that have no scene. */
export function things(b: Brush): string {
  // The icon set is large, so it is loaded when the first icon is drawn.
  const { icons }: IconSet = createRequire(import.meta.url)('@iconify-json/tabler/icons.json')
  const { paper, accent, ink } = b.palette
  const icon = icons[b.text]?.body?.replaceAll('stroke-width="2"', 'stroke-width="1.3"')
  return svg`${b.ground(b.slant(paper, lighter(accent, 0.6)))}<g color="${ink}" transform="translate(160 160) scale(20)">${icon}</g>`
}
