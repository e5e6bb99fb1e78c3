import type { Point } from './geocoder'
import { openLayer } from './layer'
import { nativeShell } from './native'

export { addressOf, type Point } from './geocoder'

export interface Place extends Point {
  name: string
  address: string
}

/** Without a tile service the map is an empty grid, on which users cannot find an address. */
export const hasMap = !!import.meta.env.VITE_MAP_TILES

/** Gets the device's position. It rejects with a message that can be shown to the user. */
export async function currentPosition(): Promise<Point> {
  const options = { enableHighAccuracy: true, timeout: 15_000, maximumAge: 30_000 }
  try {
    const { coords } = nativeShell
      ? await (await import('@capacitor/geolocation')).Geolocation.getCurrentPosition(options)
      : await new Promise<GeolocationPosition>((resolve, reject) =>
          navigator.geolocation.getCurrentPosition(resolve, reject, options),
        )
    return { latitude: coords.latitude, longitude: coords.longitude }
  } catch (error) {
    // Browsers use numeric error codes, and the native plugin uses strings.
    const { code } = error as { code?: number | string }
    if (code === 1 || code === 'OS-PLUG-GLOC-0003')
      throw new Error('没有定位权限，请在设置中允许后重试')
    if (code === 3 || code === 'OS-PLUG-GLOC-0010') throw new Error('定位超时，请稍后重试')
    throw new Error('定位失败，请检查手机的定位服务')
  }
}

/** Lets the user pick a place on a map. Resolves to null if they cancel. */
export async function choosePlace(start?: Point): Promise<Place | null> {
  const chosen = await openLayer<Place>(() => import('./PlacePicker.vue'), { start })
  return chosen ?? null
}
