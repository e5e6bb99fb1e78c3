import { computed, shallowRef } from 'vue'
import { contractCheck, contractCustomer } from '@/api/shop'
import { type EditFormOptions, useEditForm, usePoll } from '@/composables'
import { usePage, usePageShown, useQuery, withQuery } from '@/kit'
import { $http, $mHelper, $mRouter, copyOf, failWithToast, HttpError, withEdits } from '@/utils'
import { type Answer, answerWith } from '@/utils/http'
import { blankContract, type Contract, isOtherDeal, PARTIES, type Party } from './contract'
import { carryOver, endedSignatures, flagsOf, isOpen, isSameContract, readContract } from './rules'

export interface ContractOptions extends Pick<EditFormOptions<Contract>, 'checks' | 'hand'> {
  read: () => Promise<Partial<Contract> | null | undefined>
  write: (body: Partial<Contract>) => Promise<unknown>
  /** The parties that the viewer writes for. */
  writers: () => Party[]
  /** Whether the viewer may open a party's side. */
  holdsSwitches?: () => boolean
  /** Is polled, and tells whether the contract has changed since this version. */
  isChanged?: (contract: Contract) => Promise<boolean>
  /** After a save the page reloads the contract and does not navigate back. */
  stays?: boolean
}

const CHANGED = '合同内容已更新，请重新阅读后再签字提交'
const COMPLETED = '对方已更新合同信息，请核对后再提交'

/** The contract form sends no signing dates, so the stored ones may differ from the page's. */
const undated = (contract: Contract) => ({ ...contract, sign_a_date: '', sign_b_date: '' })

export const openSigning = (id: unknown, type: 'sign_a' | 'sign_a_i' | 'sign_b') =>
  $mRouter.push({ route: '/pages/article/contract/signing', query: { id, type } })

/**
 * A page's copy of a contract that two sides write. The server stores whatever it is sent, so the
 * contract is read again before every save. If the other side has changed it, nothing is sent: the
 * page takes their version and keeps what was typed. A save that changes what a party has signed
 * sends that signature empty.
 */
export function useContract(options: ContractOptions) {
  const { read, write, writers, holdsSwitches, isChanged, stays, checks, hand } = options
  const { title } = usePage()
  const isShown = usePageShown()
  /** The stored version that the page's copy was made from. */
  const base = shallowRef(blankContract())
  /** The page's copy at the last save and what was sent, until the stored result has been read. */
  let lastSave: { typed: Contract; sent: Contract } | undefined

  async function fetchContract() {
    const came = await read()
    if (!came?.id) failWithToast('暂无内容', 404)
    if (came.title) title.value = came.title
    return came
  }

  const form = useEditForm<Contract>({
    checks,
    hand,
    blank: blankContract,
    loadsAlways: true,
    async load(): Promise<Answer<Contract>> {
      const fresh = readContract(await fetchContract())
      // No response holds the representative's signature, so the page keeps the one it has.
      const { sign_a_i } = isOtherDeal(base.value, fresh, 'a') ? fresh : model.value
      base.value = fresh
      lastSave = undefined
      return answerWith({ ...fresh, sign_a_i })
    },
    async save(): Promise<unknown> {
      const came = await fetchContract()
      const fresh = readContract(came)
      recogniseOwnSave(fresh)
      if (!isSameContract(fresh, base.value)) {
        takeOver(fresh)
        throw new HttpError(CHANGED, 409)
      }
      const edited = withoutEndedSignatures()
      lastSave = copyOf({ typed: model.value, sent: edited })
      return write({ ...withEdits(came, base.value, edited), ...flagsOf(edited) })
    },
    saved: '保存成功！',
    done: stays ? (): unknown => form.reload() : undefined,
  })
  const { model, loading, error, btnLoading } = form
  const isLoaded = computed(() => !loading.value && !error.value)
  const ended = computed(() => endedSignatures(base.value, model.value, writers()))

  function withoutEndedSignatures() {
    const edited = { ...model.value }
    for (const party of ended.value) {
      // our choice: an empty signature and date withdraw the stored ones
      edited[`sign_${party}`] = ''
      edited[`sign_${party}_date`] = ''
      // A party whose side is closed could not sign again. If it was closed just now, that is meant.
      const isUntouched = isOpen(edited, party) === isOpen(base.value, party)
      if (holdsSwitches?.() && isUntouched) edited[`status_${party}`] = 1
    }
    return edited
  }

  /** A save whose response was lost may have been stored. That is no change by the other side. */
  function recogniseOwnSave(fresh: Contract) {
    if (!lastSave || !isSameContract(undated(fresh), undated(lastSave.sent))) return
    const typed = model.value
    model.value = { ...withEdits(copyOf(fresh), lastSave.typed, typed), sign_a_i: typed.sign_a_i }
    // Signing again on the same day does not edit the date, which the save may have cleared.
    for (const party of PARTIES)
      if (model.value[`sign_${party}`])
        model.value[`sign_${party}_date`] ||= typed[`sign_${party}_date`]
    base.value = fresh
    lastSave = undefined
  }

  function takeOver(fresh: Contract) {
    // The terms must not change unseen under the signature pad. The change is found again later.
    if (!isShown.value) return
    const [typed, before] = [model.value, base.value]
    base.value = fresh
    if (isSameContract(before, fresh)) {
      typed.updated_at = fresh.updated_at
      return
    }
    model.value = carryOver(typed, before, fresh)
    const needsReading = (party: Party) =>
      isOtherDeal(before, fresh, party) || (typed[`sign_${party}`] && !model.value[`sign_${party}`])
    $mHelper.toast(PARTIES.some(needsReading) ? CHANGED : COMPLETED)
  }

  if (isChanged)
    usePoll(
      async () => {
        const asked = base.value
        if (!(await isChanged(asked))) return
        const fresh = readContract(await fetchContract())
        // A save that began meanwhile has read a newer version itself.
        if (btnLoading.value || asked !== base.value) return
        recogniseOwnSave(fresh)
        takeOver(fresh)
      },
      { when: () => isLoaded.value },
    )

  return { ...form, isLoaded, endsSignature: computed(() => ended.value.length > 0) }
}

/** The contract of the order, or of the preset, that the page's query names, as one party sees it. */
export function useOrderContract(party: Party, options: Partial<ContractOptions> = {}) {
  const query = useQuery()
  return useContract({
    read: async () => (await $http.get<Contract | null>(contractCustomer, query)).data,
    write: (body) => $http.post(contractCustomer, body),
    writers: () => [party],
    holdsSwitches: () => party === 'b',
    async isChanged({ id, updated_at: utime }) {
      const url = withQuery(contractCheck, { id, type: 'update' })
      const { data } = await $http.quiet.post<{ isChange?: unknown } | null>(url, { utime })
      return data?.isChange === 1
    },
    ...options,
  })
}
