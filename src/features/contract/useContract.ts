import { computed } from 'vue'
import { contractCheck, contractCustomer } from '@/api/shop'
import { type EditFormOptions, useEditForm, usePoll } from '@/composables'
import { usePage, usePageShown, useQuery, withQuery } from '@/kit'
import { $http, $mRouter, copyOf, failWithToast, withFlags } from '@/utils'
import { keepMine } from '@/utils/edits'
import { type Answer, answerWith } from '@/utils/http'
import { blankContract, type Contract, type Party } from './contract'
import { FLAGS, readContract } from './rules'
import { hasArrived, LABELS, takeVersion, withdrawals } from './versions'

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
  /** The form at its last save. That may have been stored although its response was lost. */
  let sent: Contract | undefined
  const endedBy = (opened: Contract, edited: Contract) =>
    withdrawals(opened, edited, writers(), !!holdsSwitches?.())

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
    takeOver(fresh, opened, edited, settle) {
      // Do not change the terms while the signature pad is open. The change will be noticed again
      // later.
      if (!isShown.value) return undefined
      const base = sent && hasArrived(fresh, opened, sent) ? sent : opened
      return takeVersion(fresh, base, { ...edited, ...endedBy(opened, base) }, settle)
    },
    save(contract, _, outgoing): Promise<unknown> {
      sent = copyOf(contract)
      return write(withFlags({ ...outgoing, ...ended.value }, FLAGS))
    },
    saved: '保存成功！',
    done: stays ? showStored : undefined,
  })
  const { model, loading, error, opened } = form
  const isLoaded = computed(() => !loading.value && !error.value)
  const ended = computed(() => (opened.value ? endedBy(opened.value, model.value) : {}))

  /** Shows what is stored now, with what has been typed since the save. */
  async function showStored(): Promise<void> {
    const edited = model.value
    await form.reload()
    const version = takeVersion(model.value, sent ?? edited, copyOf(edited), keepMine)
    if (version) model.value = version.form
    sent = undefined
  }

  if (isChanged)
    usePoll(
      async () => {
        if (opened.value && (await isChanged(opened.value))) await form.refresh()
      },
      { when: () => isLoaded.value },
    )

  return { ...form, isLoaded, endsSignature: computed(() => Object.keys(ended.value).length > 0) }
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
