import { computed, type Ref, reactive, ref } from 'vue'
import { int, isOne } from '@/utils'
import type { CardOffer, PayRule } from './types'

const USUAL_READING_TIME = 20

/** The member's consent to the agreements of a card. It is kept separately for each agreement. */
export function useCardConsent(offer: Ref<CardOffer | null>, rule: Ref<PayRule | undefined>) {
  const settings = computed(() => offer.value?.card?.pay_addition)
  const code = computed(() => rule.value?.agreeCode || offer.value?.options?.agreement?.code || '')
  const accepted = ref<Record<string, boolean>>({})

  /** the server has stored a consent that cannot be withdrawn */
  const isFinal = ref(false)
  const agreed = computed(() => isFinal.value || !!accepted.value[code.value])
  /** ticking the box is not enough: the agreement must be opened and read */
  const mustRead = computed(() => isOne(settings.value?.popupAgree) && !!rule.value?.agreeCode)
  const isOpen = ref(false)

  return reactive({
    code,
    agreed,
    isFinal,
    mustRead,
    isOpen,
    readingTime: computed(() => int(settings.value?.popupAgreeTime) || USUAL_READING_TIME),
    answer(accepts: boolean, to = code.value) {
      accepted.value[to] = accepts
    },
    /** Opens the agreement if it still has to be read, and returns whether it did. */
    demandReading() {
      isOpen.value = mustRead.value && !agreed.value
      return isOpen.value
    },
  })
}
