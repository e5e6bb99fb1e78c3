import * as api from '../../../src/api/dating'
import type { ActivityCategory } from '../../../src/features/activity/types'
import { type Call, findOrRefuse, type Module } from '../../core'
import { listExtras } from '../persons/record'
import { inArea } from '../shops/record'
import { activityCard } from './record'
import { openActivities } from './rules'
import type { ActivityCate } from './samples'

const MODES = [
  { value: 'enter', name: '活动系列', icon: 'cuIcon-apps' },
  { value: 'enrolling', name: '正在报名', icon: 'iconrili' },
]

const shareOf = ({ title, name }: ActivityCate) => ({
  ...listExtras().share,
  share_title: title,
  share_desc: name,
})

export const listsModule: Module = ({ db, get }) => {
  const shopOf = (series: ActivityCate) => findOrRefuse(db.merchants, series.merchant_id)

  /** The series of one kind, filtered by the query's store and area. */
  const seriesOf = (kind: ActivityCate, query: Call['query']) =>
    db.activityCates
      .filter((series) => series.pid === kind.id && inArea(shopOf(series), query))
      .filter(({ merchant_id }) => !Number(query.merchant_id) || merchant_id === +query.merchant_id)
      .reverse()

  get(api.activityCate, (call) => ({
    title: '报名类目',
    list: call
      .page(db.activityCates.filter((kind) => seriesOf(kind, call.query).length))
      .map(({ id, title, name }): ActivityCategory => ({ id, title, name })),
    share: listExtras().share,
  }))

  get(api.activityList, (call) => {
    const kind = findOrRefuse(db.activityCates, call.query.cate_id)
    const series = seriesOf(kind, call.query)
    const open = openActivities(db).filter((it) => series.some(({ id }) => id === it.cate_id))
    const row = (it: ActivityCate): ActivityCategory => ({
      id: it.id,
      title: it.title,
      address_name: shopOf(it).address_name,
    })
    return {
      title: kind.title,
      list:
        call.query.type === 'enrolling'
          ? call.page(open).map(activityCard)
          : call.page(series).map(row),
      config: { cate: { name: kind.name }, btns: MODES },
      share: shareOf(kind),
    }
  })

  get(api.activityIndex, (call) => {
    const series = findOrRefuse(db.activityCates, call.query.cate_id)
    const held = db.activities
      .filter(({ cate_id }) => cate_id === series.id)
      .sort((a, b) => b.start_time - a.start_time)
    const organiser = db.members.find(({ id }) => id === held[0]?.organiser_id)
    const cate: ActivityCategory = { ...series, cover: series.covers[0], mobile: organiser?.mobile }
    return {
      model: call.page(held).map(activityCard),
      // The app asks for the password whenever it receives the category, so only page 1 has it.
      cate: Number(call.query.page) > 1 ? undefined : cate,
      share: shareOf(series),
    }
  })
}
