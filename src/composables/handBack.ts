import { holdTaps, useQuery, useStack } from '@/kit'
import { $mHelper } from '@/utils/helper'
import { $mRouter } from '@/utils/router'
import { isOne } from '@/utils/values'

type Fields = Record<string, unknown>

/**
 * Gives a picker's choice to the page below and goes back. Names may be dotted: "model.location" is
 * the member `location` of the record `model`. A name that the page below lacks is skipped, since
 * one picker serves pages that keep different things.
 */
export function handBack(values: Record<string, unknown>) {
  const page = $mHelper.prePage() ?? {}
  const names = Object.keys(values)
  let isTaken = !names.length
  for (const [name, value] of Object.entries(values)) {
    const path = name.split('.')
    const last = path.pop() as string
    let holder: Fields | undefined = page
    for (const step of path) holder = holder?.[step] as Fields | undefined
    if (!holder || typeof holder !== 'object') continue
    // A record may lack a member that was never filled; the page itself names all that it takes.
    if (holder === page && !(last in page)) continue
    holder[last] = value
    isTaken = true
  }
  if (import.meta.env.DEV && !isTaken && useStack().below.value)
    console.warn(`The page below exposes none of: ${names.join(', ')}`)
  // The second tap of a double tap would meet a row of the page below.
  holdTaps(350)
  // A page that a link has opened has none below it.
  if (!$mRouter.back()) $mRouter.reLaunch({ route: `/${useStack().registry.entryPagePath}` })
}

/** Whether the page was opened to pick from (`source=1`), so that a tap ends in `handBack`. */
export const useIsPicker = () => isOne(useQuery<{ source: string }>().source)
