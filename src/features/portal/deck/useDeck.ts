import { reactive, ref, shallowRef } from 'vue'
import { type PagedListOptions, usePagedList } from '@/composables'
import type { HomePayload } from '@/features/home/payload'
import { countView } from '@/features/post/actions'
import { asRecord, type Id, rowsOf } from '@/utils'

export interface DeckAnswer {
  popup_adv?: HomePayload['popup'] | null
}

/** The cards of a deck, which loads more by itself. `<DeckFrame>` renders it. */
export function useDeck<Card extends { id: Id }, Data extends DeckAnswer>(
  source: PagedListOptions<Card, Data>,
) {
  /** the index of the visible card */
  const index = ref(0)
  /** increases when the list starts again with new cards; used as the deck's key */
  const round = ref(0)
  const popupAdv = shallowRef<HomePayload['popup']>({})

  const list = usePagedList<Card, Data>({
    ...source,
    // The numbers of likes and views are updated in place.
    rows: (data) => reactive((source.rows ?? rowsOf)(data) ?? []) as Card[],
    keep(data, page) {
      if (page === 1) {
        index.value = 0
        round.value++
      }
      popupAdv.value = asRecord(data.popup_adv)
      const card = list.rows.value[index.value]
      if (card) countView(card)
    },
    moreOn: 'call',
    pullDown: false,
    // No reload after a sign-in, so a visitor who signs in to like a card finds it again.
    sameForAll: true,
  })
  return { list, index, round, popupAdv }
}

export type Deck<Card extends { id: Id }> = ReturnType<typeof useDeck<Card, DeckAnswer>>
