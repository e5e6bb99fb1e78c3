import { callPhone } from '@/kit/device/phone'
import { openPlace } from '@/kit/device/place'
import { $mHelper, asList, asRecord, int, isOne } from '@/utils'
import type { Shop, ShopLooks, ShopPhone } from './types'

/** The merchant's display settings, any of which may be missing. */
export function looksOf(shop?: Shop) {
  const { display, bg, tag, tel } = asRecord<ShopLooks>(shop?.data)
  const shows = (word: NonNullable<ShopLooks['display']>[number]) => asList(display).includes(word)
  return {
    shows,
    background: bg,
    badges: (tag || []).filter(({ status }) => isOne(status)).map(({ title }) => title),
    phones: asList<ShopPhone>(tel),
  }
}

/** Whether the shop shows its menu icons (`cate`) or its link tiles (`url`). */
export const showsEntries = (shop: Shop, kind: 'cate' | 'url') =>
  int(shop[`is_open_main_${kind}`]) > 0 && int(shop.type ?? 5) < 5

/** Chat apps accept only small pictures for shared links. */
export const sharePicture = (logo?: string | null) =>
  logo?.includes('?imageMogr2') ? `${logo.split('?')[0]}?imageMogr2/thumbnail/100x` : (logo ?? '')

export const callTo = ({ value }: ShopPhone) =>
  value ? callPhone(value) : $mHelper.toast('还未配置电话哦')

type Placed = Partial<Pick<Shop, 'latitude' | 'longitude' | 'title' | 'address_details'>>

export function openLoc({ latitude, longitude, title, address_details }: Placed) {
  openPlace({
    latitude: Number.parseFloat(String(latitude)),
    longitude: Number.parseFloat(String(longitude)),
    scale: 18,
    name: title,
    address: address_details,
  })
}
