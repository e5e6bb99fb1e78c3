import { storage } from '@/kit'
import { asList, type Id, sameId } from '@/utils'
import { linesOf, withoutSent } from './basket'
import type { DishLine, KeptBasket } from './types'

/** The basket that is stored on the device until it is sent. Several visits to a menu share it. */
export function keptBasket(key: string, shopId: () => Id) {
  function read(): KeptBasket {
    const kept = storage.get<KeptBasket>(key)
    // Links without a shop all use the same key, so check the shop.
    return kept && sameId(kept.merchant_id, shopId()) ? kept : {}
  }

  function write(basket: KeptBasket) {
    if (asList(basket.list).length) storage.set(key, basket)
    else storage.remove(key)
  }

  /** Takes out what was sent. Another visit may have added more meanwhile. */
  function forget(sent: DishLine[]) {
    const kept = read()
    write({ ...kept, list: withoutSent(linesOf(kept), sent), startedAt: Date.now() })
  }
  return { read, write, forget }
}
