import { addressOf, currentPosition } from '@/kit/device/location'
import { type Area, areaOfAddress } from './areas'

/**
 * Locates the device and returns its area. Throws an error whose message can be shown to the user.
 */
export async function locate(): Promise<Area> {
  const area = areaOfAddress(await addressOf(await currentPosition()))
  if (!area) throw new Error('没有找到您所在的城市，请手动选择')
  return area
}
