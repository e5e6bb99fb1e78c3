import { computed, shallowRef } from 'vue'
import { contractCheck, contractCustomer } from '@/api/shop'
import { type EditFormOptions, useEditForm, usePoll } from '@/composables'
import { usePage, usePageShown, useQuery, withQuery } from '@/kit'
import { $http, $mHelper, $mRouter, HttpError, passOver } from '@/utils'
import { answerWith } from '@/utils/http'
import { blankContract, type Contract, isOtherDeal, PARTIES } from './contract'
import { carryOver, readContract } from './rules'

export interface ContractOptions extends Pick<EditFormOptions<Contract>, 'checks' | 'hand'> {
  read: () => Promise<Partial<Contract> | null | undefined>
  write: (contract: Contract) => Promise<unknown>
  /** asks whether somebody else has changed it since this version */
  isChanged?: (contract: Contract) => Promise<boolean>
  /** the page shows what was stored, in place of going back */
  stays?: boolean
}

const CHANGED = '合同内容已更新，请重新阅读后再签字提交'
const COMPLETED = '对方已更新合同信息，请核对后再提交'

export const openSigning = (id: unknown, type: 'sign_a' | 'sign_a_i' | 'sign_b') =>
  $mRouter.push({ route: '/pages/article/contract/signing', query: { id, type } })

/**
 * A page's copy of a contract that two sides write. Nothing is sent over what the other side has
 * changed: the page takes their version, keeps what was typed, and asks again for a signature whose
 * terms have changed.
 */
export function useContract({ read, write, isChanged, stays, ...options }: ContractOptions) {
  const { title } = usePage()
  const isShown = usePageShown()
  /** as it was last read */
  const base = shallowRef(blankContract())

  async function fetchContract() {
    const sent = await read()
    if (!sent?.id) throw new HttpError('暂无内容', 404)
    if (sent.title) title.value = sent.title
    return readContract(sent)
  }

  const form = useEditForm<Contract>({
    ...options,
    blank: blankContract,
    loadsAlways: true,
    async load() {
      base.value = await fetchContract()
      return answerWith(base.value)
    },
    async save(contract) {
      try {
        if (await isChanged?.(contract)) throw new HttpError(CHANGED, 409)
        return await write(contract)
      } catch (failure) {
        if (failure instanceof HttpError && failure.status === 409) await catchUp()
        throw failure
      }
    },
    saved: '保存成功！',
    done: stays ? (): unknown => form.reload() : undefined,
  })
  const { model, loading, error, btnLoading } = form

  async function catchUp() {
    const fresh = await fetchContract()
    // Under the signature pad the terms must not change unseen: the change is found on return.
    if (fresh.updated_at === base.value.updated_at || !isShown.value) return
    const typed = model.value
    model.value = carryOver(typed, base.value, fresh)
    const hasLapsed = PARTIES.some(
      (party) => typed[`sign_${party}`] && !model.value[`sign_${party}`],
    )
    const isOther = PARTIES.some((party) => isOtherDeal(base.value, fresh, party))
    $mHelper.toast(hasLapsed || isOther ? CHANGED : COMPLETED)
    base.value = fresh
  }

  const isLoaded = computed(() => !loading.value && !error.value)
  if (isChanged)
    usePoll(
      async () => {
        // What this page is sending is a change, too.
        if ((await isChanged(base.value)) && !btnLoading.value) await catchUp()
      },
      { when: () => isLoaded.value },
    )

  /** Sending what was typed would end a signature that is stored. */
  const endsSignature = computed(() =>
    PARTIES.some((party) => {
      const stored = base.value[`sign_${party}`]
      const isKept = !!stored && stored === model.value[`sign_${party}`]
      return isKept && isOtherDeal(base.value, model.value, party)
    }),
  )
  return { ...form, isLoaded, endsSignature }
}

/** The contract of the order, or of the preset, that the page's query names. */
export function useOrderContract(options: Partial<ContractOptions> = {}) {
  const query = useQuery()
  return useContract({
    read: async () => (await $http.get<Contract | null>(contractCustomer, query)).data,
    write: (contract) => $http.post(contractCustomer, contract),
    async isChanged({ id, updated_at: utime }) {
      const url = withQuery(contractCheck, { id, type: 'update' })
      // Without an answer the contract is sent, which tells of a network that is gone.
      const answer = await $http.quiet.post<{ isChange?: unknown }>(url, { utime }).catch(passOver)
      return answer?.data?.isChange === 1
    },
    ...options,
  })
}
