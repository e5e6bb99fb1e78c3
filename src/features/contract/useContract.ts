import { computed } from 'vue'
import { contractCheck, contractCustomer } from '@/api/shop'
import { type EditFormOptions, useEditForm, usePoll } from '@/composables'
import { usePage, usePageShown, useQuery, withQuery } from '@/kit'
import { $http, $mRouter, copyOf, failWithToast, withFlags } from '@/utils'
import { type Answer, answerWith } from '@/utils/http'
import { blankContract, type Contract, isOtherDeal, PARTIES, type Party } from './contract'
import {
  afterOwnSave,
  carryOver,
  endedSignatures,
  FLAGS,
  isOpen,
  isOwnSave,
  isSameContract,
  readContract,
} from './rules'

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

export const openSigning = (id: unknown, type: 'sign_a' | 'sign_a_i' | 'sign_b') =>
  $mRouter.push({ route: '/pages/article/contract/signing', query: { id, type } })

/**
 * A page's copy of a contract that two sides write. If the other side has changed it, nothing is sent:
 * the page takes their version and keeps what was typed. A save that changes what a party has signed
 * sends that signature empty.
 */
export function useContract(options: ContractOptions) {
  const { read, write, writers, holdsSwitches, isChanged, stays, checks, hand } = options
  const { title } = usePage()
  const isShown = usePageShown()
  /** The page's copy at the last save and what was sent, until the stored result has been read. */
  let lastSave: { typed: Contract; sent: Contract } | undefined

  const form = useEditForm<Contract>({
    checks,
    hand,
    blank: blankContract,
    loadsAlways: true,
    toForm: readContract,
    async load(): Promise<Answer<Partial<Contract>>> {
      const came = await read()
      if (!came?.id) failWithToast('暂无内容', 404)
      if (came.title) title.value = came.title
      return answerWith(came)
    },
    takeOver(fresh, opened, typed) {
      const sent = lastSave
      if (sent && isOwnSave(fresh, sent.sent)) {
        lastSave = undefined
        return { form: afterOwnSave(fresh, sent.typed, typed) }
      }
      if (isSameContract(opened, fresh)) return { form: { ...typed, updated_at: fresh.updated_at } }
      // The terms must not change unseen under the signature pad. The change is found again later.
      if (!isShown.value) return undefined
      const next = carryOver(typed, opened, fresh)
      const needsReading = (party: Party) =>
        isOtherDeal(opened, fresh, party) || (typed[`sign_${party}`] && !next[`sign_${party}`])
      return { form: next, refusal: PARTIES.some(needsReading) ? CHANGED : COMPLETED }
    },
    async save(contract, _, outgoing): Promise<unknown> {
      const fields = withdrawals()
      const sent = { ...contract, ...fields }
      lastSave = copyOf({ typed: contract, sent })
      const answer = await write(withFlags({ ...outgoing, ...fields }, FLAGS))
      lastSave = undefined
      return answer
    },
    saved: '保存成功！',
    done: stays ? showStored : undefined,
  })
  const { model, loading, error, opened } = form
  const isLoaded = computed(() => !loading.value && !error.value)
  const ended = computed(() =>
    opened.value ? endedSignatures(opened.value, model.value, writers()) : [],
  )

  async function showStored(): Promise<void> {
    const before = copyOf(model.value)
    await form.reload()
    // No response holds the representative's signature, so the page keeps the one it has.
    if (!isOtherDeal(before, model.value, 'a')) model.value.sign_a_i = before.sign_a_i
  }

  /** our choice: an empty signature and date withdraw the stored ones. */
  function withdrawals(): Partial<Contract> {
    const fields: Partial<Contract> = {}
    for (const party of ended.value) {
      fields[`sign_${party}`] = ''
      fields[`sign_${party}_date`] = ''
      // A party whose side is closed could not sign again. If it was closed just now, that is meant.
      const wasOpen = opened.value && isOpen(opened.value, party)
      if (holdsSwitches?.() && isOpen(model.value, party) === wasOpen) fields[`status_${party}`] = 1
    }
    return fields
  }

  if (isChanged)
    usePoll(
      async () => {
        if (opened.value && (await isChanged(opened.value))) await form.refresh()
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
