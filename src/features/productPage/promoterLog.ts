import { upPromoLog } from '@/api/shop'
import { storage } from '@/kit'
import { $http } from '@/utils/http'

const KEY = 'promoter_log'
/**
 * Maps "p_" and a product's id to the code of the promoter whose link led to it first, or to ''.
 */
type Log = Record<string, string>
const read = () => storage.get<Log>(KEY) ?? {}

/** Logs whose links led to which products. The log stays on the device until a member signs in. */
export const promoterLog = {
  /** Only the first code for a product counts. */
  note(productId: string, code = '') {
    const log = read()
    const key = `p_${productId}`
    if (!log[key]) storage.set(KEY, { ...log, [key]: code })
  },

  async upload() {
    const sent = read()
    if (!Object.keys(sent).length) return
    const { data } = await $http.quiet.post<unknown[] | null>(upPromoLog, sent)
    if (!data || data.length === 0) return
    // Keep the entries that were added during the request.
    const rest = Object.entries(read()).filter(([key, code]) => sent[key] !== code)
    if (rest.length) storage.set(KEY, Object.fromEntries(rest))
    else storage.remove(KEY)
  },
}
