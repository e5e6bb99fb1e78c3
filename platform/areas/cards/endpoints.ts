/*
 * Connects the card requests to their data: a card on sale, the viewer's member centre, the level
 * list and the terms. A missing type means 1, the shop's own card, and an unknown one is refused
 * with 404.
 */
import { singlePassContent } from '../../../src/api/content'
import * as api from '../../../src/api/member'
import { type Module, refuse } from '../../core'
import { centreRecord, offerRecord } from './record'
import { levels, terms } from './samples'

export const cardsModule: Module = ({ db, get }) => {
  get(api.memberCardNewest, ({ query, viewer }) => {
    const card = db.memberCards.find(({ type }) => type === Number(query.type || 1))
    return offerRecord(db, card ?? refuse('会员卡已下架', 404), viewer)
  })

  get(api.memberCardView, ({ viewer }) => centreRecord(db, viewer))

  get(api.memberLevelIndex, (call) => call.page(levels))

  get(singlePassContent, ({ query }) => terms.get(query.field), {
    when: ({ query }) => terms.has(query.field),
  })
}
