import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { type PagedListOptions, usePagedList } from '@/composables'
import type { HomePayload } from '@/features/home/payload'
import { countView } from '@/features/post/actions'
import { asRecord, type Id, rowsOf } from '@/utils'
import { START } from './rules'

export interface DeckAnswer {
  popup_adv?: HomePayload['popup'] | null
}

/** The cards of a deck, which loads more by itself. `<DeckFrame>` renders it. */
export function useDeck<Card extends { id: Id }, Data extends DeckAnswer>(
  source: PagedListOptions<Card, Data>,
) {
  const place = shallowRef(START)
  /** increases when the deck begins again at its first card; used as its key */
  const round = ref(0)
  const popupAdv = shallowRef<HomePayload['popup']>({})

  const list = usePagedList<Card, Data>({
    ...source,
    // The numbers of likes and views are updated in place.
    rows: (data) => reactive((source.rows ?? rowsOf)(data) ?? []) as Card[],
    keep(data) {
      popupAdv.value = asRecord(data.popup_adv)
    },
    moreOn: 'call',
    pullDown: false,
    // No reload after a sign-in, so a visitor who signs in to like a card finds it again.
    sameForAll: true,
  })
  const index = computed(() => place.value.index)
  watch(
    list.rows,
    (cards, before) => {
      const shown = before[index.value]
      const at = cards.findIndex(({ id }) => id === shown?.id)
      if (list.loading.value) {
        place.value = START
        round.value++
      } else if (at >= 0) {
        // New cards may have come before the visible one, or after it if it was the last.
        const isBetween = at > 0 && at < cards.length - 1
        place.value = { ...place.value, index: at, circular: place.value.circular || isBetween }
      }
      const card = cards[index.value]
      if (card) countView(card)
    },
    { flush: 'sync' },
  )
  return { list, place, index, round, popupAdv }
}

export type Deck<Card extends { id: Id }> = ReturnType<typeof useDeck<Card, DeckAnswer>>
