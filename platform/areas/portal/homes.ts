/*
 * Serves the portal's configuration and its index, which is either the portal's home or the page
 * of one matchmaker, depending on the query's `type`. Both pages take their singles and activities
 * from the same two helpers and their layout from the block builders. They differ in which persons
 * they pass in and in which store limits the activities.
 */
import * as api from '../../../src/api/dating'
import type { DatingIndex, PortalConfig } from '../../../src/features/portal/types'
import { art } from '../../art'
import { type Call, findOrRefuse, type Module, refuse } from '../../core'
import { activityCard } from '../activities/record'
import { openActivities } from '../activities/rules'
import { singlesFor } from '../persons/lists'
import { matchmakerCard, singleCard } from '../persons/record'
import { listedPersons, matchmakerOf } from '../persons/rules'
import type { Person } from '../persons/samples'
import { inArea } from '../shops/record'
import { matchmakerBlocks, portalBlocks } from './blocks'

/** the titles of the portal's tabs, by index */
const TITLES = ['相亲会', '为你推荐', '信息', '动态', '我的']

const share = {
  title: '相亲会：同城单身，红娘牵线',
  desc: '实名认证的单身会员和每周的线下活动都在这里。',
  cover: art('couple', 'dating'),
}

export const homesModule: Module = ({ db, get }) => {
  // `mode` is an index into `TITLES`: '1' gives "为你推荐". A missing mode, or one beyond the list,
  // leaves `title` undefined.
  get(
    api.config,
    ({ query }) => ({ title: TITLES[Number(query.mode)], share }) satisfies PortalConfig,
  )

  // Pages first and makes cards afterwards, so only the persons on the requested page are
  // converted.
  const singles = (call: Call, persons: Person[]) =>
    call.page(singlesFor(persons, call.query, null)).map(singleCard)

  /** The next activities in the area, of one store or of all. */
  const activities = ({ query }: Call, store = Number(query.merchant_id)) =>
    openActivities(db)
      .filter(({ merchant_id }) => !store || merchant_id === store)
      .filter(({ merchant_id }) => inArea(findOrRefuse(db.merchants, merchant_id), query))
      .slice(0, 2)
      .map(activityCard)

  function portalHome(call: Call): DatingIndex {
    const single = singles(call, listedPersons(db))
    // Later pages only extend the list of singles, so they return it at the top level, without
    // blocks or activities. The first page nests it in `pageData`.
    if (Number(call.query.page) > 1) return { single }
    return { pageData: { single, activity: activities(call) }, config: portalBlocks(db), share }
  }

  function matchmakerHome(call: Call): DatingIndex {
    const gone = '这位红娘还没有主页'
    const member = findOrRefuse(db.members, call.query.matchmaker_id, gone)
    const matchmaker = matchmakerOf(db, member)
    // A member without a matchmaker record and one whose `agree` is not set get the same answer as
    // an unknown member.
    if (!matchmaker?.data.agree) refuse(gone, 404)
    // A person's `matchmaker_id` holds the matchmaker's member id, not the id of the matchmaker
    // record.
    const own = listedPersons(db).filter(({ matchmaker_id }) => matchmaker_id === member.id)
    // If the matchmaker's `merchant_id` is 0, `activities` applies no store filter and offers
    // those of all stores in the area.
    return {
      pageData: {
        matchmaker: matchmakerCard(matchmaker),
        promoCode: member.promo_code,
        single: singles(call, own),
        activity: activities(call, matchmaker.merchant_id),
      },
      config: matchmakerBlocks(db, matchmaker, call.viewer),
    }
  }

  get(api.datingIndex, (call) =>
    call.query.type === 'matchmaker' ? matchmakerHome(call) : portalHome(call),
  )
}
