/*
 * Loads a card offer, turns the chosen duration and add-ons into a total in cents, and hands the
 * purchase to the payment helper. The total, the add-ons and the payment ways are all derived from
 * the loaded offer, so a reload updates them together. Paying first needs consent, then a
 * signed-in member, and then a second look at the offer to confirm that the displayed total still
 * holds.
 */
import { computed, ref, watch } from 'vue'
import { memberCardNewest } from '@/api/member'
import { useBusy, useRecord, useTitle } from '@/composables'
import { loadMember, member } from '@/features/member/member'
import { askAccount } from '@/features/money/account'
import type { AccountKind } from '@/features/money/kinds'
import { GIVEN_UP, NEEDS_CONSENT, NO_WAY, usePayType } from '@/features/pay/usePayWays'
import { EVERY_WAY, payRows } from '@/features/pay/ways'
import { requireMember } from '@/features/signIn/requireMember'
import { usePageShown, useQuery } from '@/kit'
import {
  $http,
  $mHelper,
  $mPayment,
  $mStore,
  asRecord,
  formatMoney,
  int,
  passOver,
  toCents,
} from '@/utils'
import { answerWith } from '@/utils/http'
import { BALANCE, tryCheck } from '@/utils/payment'
import { CENTRE_PAGE, centsOf, offeredAdditions, plainOffer } from './rules'
import type { CardOffer } from './types'
import { useCardConsent } from './useCardConsent'

const TITLES: Record<string, string> = { 2: '开通婚恋会员', 3: '开通婚介', 4: '开通人工牵线会员' }

/** Chooses a card's duration and add-ons, and pays for them. */
export function useCardPurchase(kind: AccountKind) {
  const isFull = kind === 'member'
  const query = useQuery<{ type: string; ctype: string; index: string }>()
  // `ctype` counts only for the member kind. An empty value falls through to `type`, and then to
  // 1.
  const cardType = (isFull && query.ctype) || query.type || 1

  async function askOffer(http: Pick<typeof $http, 'get'> = $http) {
    const offer = asRecord<CardOffer>((await http.get(memberCardNewest, { type: cardType })).data)
    // The plain offer carries no add-ons, so for the other kinds the total is the price of the
    // duration alone.
    return isFull ? offer : plainOffer(offer)
  }
  const terms = useRecord({
    async load() {
      // The member's record is only needed to display the balance.
      if ($mStore.hasLogin) loadMember().catch(passOver)
      return answerWith(await askOffer())
    },
  })
  const offer = terms.record

  useTitle(() => offer.value?.options?.card?.title || TITLES[cardType])

  const tapped = ref(isFull ? int(query.index) : 0)
  const rules = computed(() => offer.value?.card?.pay_rule ?? [])
  // An index without a rule falls back to the first: with three durations, 5 becomes 0. This also
  // covers a reload that brings fewer durations.
  const validityIndex = computed(() => (rules.value[tapped.value] ? tapped.value : 0))
  const rule = computed(() => rules.value[validityIndex.value])
  function chooseRule(index: number) {
    tapped.value = index
    if (isFull) terms.reload()
  }

  /** The codes of the add-ons, in the order of selection. Only those still on offer count. */
  const selected = ref<string[]>([])
  const additions = computed(() => offeredAdditions(offer.value?.card))
  // The offer is a parameter so that the same selection can be priced against a newly loaded one.
  // A code that is no longer offered drops out.
  const chosenOf = (from: CardOffer | null) =>
    selected.value.flatMap(
      (code) => offeredAdditions(from?.card).find((it) => it.code === code) ?? [],
    )
  // A missing rule becomes an empty list, which `flat` removes, so an unloaded offer costs 0. A
  // duration at 99.00 with an add-on at 10.00 gives 9900 + 1000 = 10900.
  const centsIn = (from: CardOffer | null) =>
    centsOf([from?.card?.pay_rule?.[validityIndex.value] ?? [], chosenOf(from)].flat())
  const cents = computed(() => centsIn(offer.value))

  // When a member card costs nothing, only the balance remains as a way to pay.
  const ways = computed(() =>
    payRows(EVERY_WAY, formatMoney(member.value.account?.user_money)).filter(
      ({ code }) => !isFull || cents.value > 0 || code === BALANCE,
    ),
  )
  const payType = usePayType(() => ways.value)
  // The choice must follow the shortened list of ways. The check for `rule` keeps the zero total
  // of an offer still loading from changing it.
  watch([cents, rule], () => {
    if (isFull && rule.value && !cents.value) payType.value = BALANCE
  })

  const consent = useCardConsent(offer, rule)
  const { btnLoading, run } = useBusy()
  const isShown = usePageShown()

  async function handOver() {
    const type = payType.value
    if (!type) return $mHelper.toast(NO_WAY)
    const chosen = chosenOf(offer.value)
    // Read before the requests below, because the total may change while they run.
    const shown = cents.value
    const { validity, back } = rule.value
    const details = {
      validity,
      type: cardType,
      ...(isFull && {
        promo_code: '',
        addition: chosen.map(({ code }) => code),
        additionMoney: centsOf(chosen) / 100,
      }),
    }
    // The earlier balance is needed only for a balance payment, as the reference for
    // `isBalanceLower`.
    const [fresh, before] = await Promise.all([
      tryCheck(() => askOffer($http.quiet)),
      type === BALANCE ? tryCheck(askAccount) : undefined,
    ])
    // The member may have left the page during the requests, so nothing is charged then.
    if (!isShown.value) return $mHelper.toast(GIVEN_UP)
    // The payment carries no amount, so the button must not show an outdated price.
    if (fresh?.card && centsIn(fresh) !== shown) {
      $mHelper.toast('价格已更新，请确认后重新支付')
      return terms.reload()
    }
    // No response tells whether a card was bought. Only a lower balance shows it.
    async function isBalanceLower() {
      // A missing balance defaults to the earlier one and so does not count as lower. From 100.00
      // to 80.00 the result is true; an unchanged balance gives undefined, not false.
      const { user_money = before?.user_money } = await askAccount()
      return toCents(user_money) < toCents(before?.user_money) || undefined
    }
    await $mPayment.pay(type, {
      // our choice: the dating cards are paid under this group too.
      group: 'memberCard',
      data: { member_card_id: offer.value?.card?.id },
      details,
      isPaid: before && isBalanceLower,
      route: back || CENTRE_PAGE,
    })
  }

  function pay() {
    if (consent.agreed) return requireMember(() => run(handOver))
    $mHelper.toast(NEEDS_CONSENT)
    consent.demandReading()
  }

  return {
    terms,
    cardType,
    rules,
    validityIndex,
    rule,
    chooseRule,
    additions,
    selected,
    cents,
    ways,
    payType,
    consent,
    btnLoading,
    run,
    pay,
  }
}

export type CardPurchase = ReturnType<typeof useCardPurchase>
