import { holdTaps, useQuery, useStack } from '@/kit'
import { $mHelper } from '@/utils/helper'
import { $mRouter } from '@/utils/router'
import { isOne } from '@/utils/values'

type Fields = Record<string, unknown>

/**
 * Writes a picker's result into the page below and navigates back. A name may be a path:
 * "model.location" sets `location` on the exposed `model`. Names that the page below does not
 * expose are skipped, because one picker serves several pages. A browser reload closes the page below,
 * and the user is asked to pick again.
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
    // A record may get a new field, but the page itself takes only the names that it exposes.
    if (holder === page && !(last in page)) continue
    holder[last] = value
    isTaken = true
  }
  const { below, registry } = useStack()
  const isDropped = !isTaken && !below.value
  if (import.meta.env.DEV && !isTaken && below.value)
    console.warn(`The page below exposes none of: ${names.join(', ')}`)
  // The second tap of a double tap would hit a row of the page below.
  holdTaps(350)
  // A page that was opened by a link has no page below it.
  if (!$mRouter.back()) $mRouter.reLaunch({ route: `/${registry.entryPagePath}` })
  else if (isDropped) $mHelper.toast('页面已刷新，请重新选择')
}

/** Whether the page was opened as a picker (`source=1`), where a tap should call `handBack`. */
export const useIsPicker = () => isOne(useQuery<{ source: string }>().source)
