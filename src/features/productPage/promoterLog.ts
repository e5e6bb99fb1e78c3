import { upPromoLog } from '@/api/shop'
import { storage } from '@/kit'
import { $http } from '@/utils/http'

const KEY = 'promoter_log'
/** By "p_" and the product's id, the code of the promoter who first led to it; '' for none yet. */
type Log = Record<string, string>
const read = () => storage.get<Log>(KEY) ?? {}

/** Whose links led to which products: kept on the device until a member is signed in. */
export const promoterLog = {
  /** The first code that led to a product counts. */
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
    // What was noted meanwhile waits for the next time.
    const rest = Object.entries(read()).filter(([key, code]) => sent[key] !== code)
    if (rest.length) storage.set(KEY, Object.fromEntries(rest))
    else storage.remove(KEY)
  },
}
