import { computed } from 'vue'
import { contractCheck, contractCustomer } from '@/api/shop'
import { type EditFormOptions, useEditForm, usePoll } from '@/composables'
import { usePage, usePageShown, useQuery, withQuery } from '@/kit'
import { $http, $mRouter, copyOf, failWithToast, withEdits, withFlags } from '@/utils'
import type { Settle } from '@/utils/edits'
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
  /** The parties whose details and signature the viewer may edit. */
  writers: () => Party[]
  /** Whether the viewer may unlock a party's part. */
  holdsSwitches?: () => boolean
  /** Is polled, and returns whether the contract has changed since this version. */
  isChanged?: (contract: Contract) => Promise<boolean>
  /** After a save the page reloads the contract and does not navigate back. */
  stays?: boolean
}

const CHANGED = '合同内容已更新，请重新阅读后再签字提交'
const COMPLETED = '对方已更新合同信息，请核对后再提交'

const LABELS = {
  date: '服务日期',
  ampms: '服务时段',
  money: '总款',
  money_text: '大写',
  location_name: '服务地点',
  floor: '楼层',
  table: '桌数',
  remark: '附加信息',
  content: '合同内容',
  name_a: '甲方',
  name_a_agent: '甲方代表',
  name_a_phone: '甲方电话',
  name_a_address: '甲方地址',
  name_b: '乙方',
  name_b_agent: '乙方代表',
  name_b_phone: '乙方电话',
  name_b_address: '乙方地址',
}

/** Settles what both sides have written. Signatures are no such clash: one of them has lapsed. */
function settled(fresh: Contract, opened: Contract, typed: Contract, settle: Settle) {
  const fields: Partial<Record<string, unknown>> = {}
  withEdits(fresh, opened, typed, (clash) => {
    if (clash.field in LABELS) fields[clash.field] = settle(clash)
    return clash.mine
  })
  return fields
}

export const openSigning = (id: unknown, type: 'sign_a' | 'sign_a_i' | 'sign_b') =>
  $mRouter.push({ route: '/pages/article/contract/signing', query: { id, type } })

/**
 * A page's copy of a contract that two parties edit. If the other party has changed it, the save is
 * stopped: the page shows the new version and keeps what was typed. If a save changes what a party
 * has signed, that signature is cleared.
 */
export function useContract(options: ContractOptions) {
  const { read, write, writers, holdsSwitches, isChanged, stays, checks, hand } = options
  const { title } = usePage()
  const isShown = usePageShown()
  /**
   * What the page showed at the last save, and what was sent. Both are kept until the stored
   * version has been read.
   */
  let lastSave: { typed: Contract; sent: Contract } | undefined

  const form = useEditForm<Contract>({
    checks,
    hand,
    blank: blankContract,
    loadsAlways: true,
    toForm: readContract,
    labels: LABELS,
    async load(): Promise<Answer<Partial<Contract>>> {
      const came = await read()
      if (!came?.id) failWithToast('暂无内容', 404)
      if (came.title) title.value = came.title
      return answerWith(came)
    },
    takeOver(fresh, opened, typed, settle) {
      const sent = lastSave
      if (sent && isOwnSave(fresh, sent.sent)) {
        lastSave = undefined
        return { form: afterOwnSave(fresh, sent.typed, typed) }
      }
      if (isSameContract(opened, fresh)) return { form: { ...typed, updated_at: fresh.updated_at } }
      // Do not change the terms while the signature pad is open. The change will be noticed again
      // later.
      if (!isShown.value) return undefined
      const next = carryOver(typed, opened, fresh)
      const needsReading = (party: Party) =>
        isOtherDeal(opened, fresh, party) || (typed[`sign_${party}`] && !next[`sign_${party}`])
      const refusal = PARTIES.some(needsReading) ? CHANGED : COMPLETED
      return { form: { ...next, ...settled(fresh, opened, typed, settle) }, refusal }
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
    // No response contains the representative's signature, so keep the page's.
    if (!isOtherDeal(before, model.value, 'a')) model.value.sign_a_i = before.sign_a_i
  }

  /** our choice: sending an empty signature and date clears the stored ones. */
  function withdrawals(): Partial<Contract> {
    const fields: Partial<Contract> = {}
    for (const party of ended.value) {
      fields[`sign_${party}`] = ''
      fields[`sign_${party}_date`] = ''
      // Unlock the part of a party whose signature was cleared, so that it can sign again, unless
      // the viewer has just locked it.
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

/** The contract for the order or preset order named in the page's query, as one party sees it. */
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
