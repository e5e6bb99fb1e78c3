/*
 * Serves staff clock-in: the data for the clock-in page, the clock-in itself and the history. A
 * clock-in is measured against the shop's areas, then added as a stamp to the member's work day at
 * that shop, which the first stamp of a day creates. The page and the history both read those work
 * days through `dayRecord`.
 */
import dayjs from 'dayjs'
import * as api from '../../../src/api/erp'
import {
  type Attendance,
  type ClockDesk,
  IN_THE_FIELD,
} from '../../../src/features/attendance/attendance'
import { add, dayOf, findOrRefuse, inShop, type Module, now, refuse, text } from '../../core'
import { onDayEverywhere } from '../../zones'
import { countMarks, periodOf } from '../bookings/calendar'
import { metres } from '../regions/rules'
import { positionIn } from '../shops/record'
import { employersOf } from '../staff/rules'
import type { WorkDay } from './samples'

const written = (time: number, form: string) => dayjs.unix(time).format(form)
/**
 * Tests for undefined, not for emptiness, so a field clock-in with an empty reason still counts as
 * one.
 */
const isAfield = ({ stamps }: WorkDay) => stamps.some((stamp) => stamp.reason !== undefined)

/**
 * The first entry is also the fallback for an unknown filter, so it must stay the one that fits
 * everything. A day without stamps appears only there.
 */
const kinds = [
  { value: 'all', name: '不限', fits: () => true },
  { value: 'office', name: '店内', fits: (day: WorkDay) => day.stamps.length && !isAfield(day) },
  { value: 'field', name: '外勤', fits: isAfield },
]
/**
 * The `css` values must equal those of `WorkDay.rest`, which `dayRecord` sends as `filter_css`.
 */
const hourCate = [
  { name: '全天', css: 'none' },
  { name: '半天', css: 'half' },
  { name: '休息', css: 'whole' },
]

function dayRecord({ id, merchant_id, day, rest, stamps }: WorkDay) {
  // The app shows four times a day. After more clock-ins, the last one counts as the end of the
  // day.
  const counted = [...stamps.slice(0, 3), ...stamps.slice(3).slice(-1)]
  // With fewer than four stamps, the remaining times are undefined.
  const [time1, time2, time3, time4] = counted.map(({ time }) => written(time, 'HH:mm'))
  // Unlike the four times, this list keeps all stamps, including those skipped above.
  const location = stamps.map(({ time, area, distance, reason }) => ({
    clock: written(time, 'HH:mm:ss'),
    info: {
      type: reason === undefined ? 1 : IN_THE_FIELD,
      areaLocation: { name: area },
      distance,
      remark: reason,
    },
  }))
  return {
    id,
    merchant_id,
    date: dayOf(day),
    vacation: rest === 'whole' ? '1' : '0',
    half_vacation: rest === 'half' ? '1' : '0',
    time1,
    time2,
    time3,
    time4,
    filter_css: rest,
    data: { location },
  } satisfies Attendance
}

export const attendanceModule: Module = ({ db, get, post }) => {
  const today = () => dayjs().startOf('day').unix()
  const areasOf = (shopId: number) => inShop(db.clockAreas, shopId)
  // Matches by equality, so `day` must be stored as exactly the value of `today()`, the start of
  // the day in the server's time zone.
  const todayAt = (days: WorkDay[], shopId: number) =>
    days.find(({ merchant_id, day }) => merchant_id === shopId && day === today())

  get(api.clockin, (call) => {
    const employers = employersOf(db, call.me())
    const asked = Number(call.query.merchant_id)
    // A missing or foreign shop id falls back to the first employer; only a member without
    // employers is refused.
    const merchant_id =
      employers.find((id) => id === asked) ?? employers[0] ?? refuse('您还没有所属单位', 403)
    const day = todayAt(call.mine(db.workDays), merchant_id)
    return {
      model: { options: { location: areasOf(merchant_id) } },
      merchants: employers.map((id) => ({ text: findOrRefuse(db.merchants, id).title, value: id })),
      options: {
        params: { merchant_id },
        refreshTimeout: 5000,
        remark: '上下班各打卡一次；外出办事请用外勤打卡并写明原因。',
        isFree: 1,
        history: day && dayRecord(day),
      },
    } satisfies ClockDesk
  })

  post(api.clockinNow, (call) => {
    const member = call.me()
    const merchant_id = Number(call.query.merchant_id)
    if (!employersOf(db, member).includes(merchant_id)) refuse('您不是该单位的员工', 403)
    const position = positionIn(call.body.location ?? {}) ?? refuse('没有获取到您的位置')
    // Sorts by distance beyond each area's edge, not to its centre. At 250 m from an area of
    // radius 200 (+50) and 300 m from one of radius 400 (-100), the second wins, and the clock-in
    // is in range.
    const [nearest] = areasOf(merchant_id)
      .map((area) => ({ area, metres: Math.round(metres(position, area)) }))
      .sort((a, b) => a.metres - a.area.distance - (b.metres - b.area.distance))
    if (!nearest) refuse('该单位还没有设置打卡地点')
    const isField = Number(call.body.type) === IN_THE_FIELD
    // Exactly on the edge still counts as inside. A field clock-in skips this check but still
    // needs an area to measure from.
    if (!isField && nearest.metres > nearest.area.distance) refuse('不在打卡范围内')
    // Runs after the refusals, so a refused clock-in leaves no empty day behind. The push below
    // relies on `add` returning the stored row, not a copy.
    const { stamps } =
      todayAt(call.mine(db.workDays), merchant_id) ??
      add(db.workDays, {
        member_id: member.id,
        merchant_id,
        day: today(),
        rest: 'none',
        stamps: [],
      })
    const reason = isField ? text(call.body.remark) : undefined
    stamps.push({ time: now(), area: nearest.area.name, distance: nearest.metres, reason })
  })

  get(api.clockHistory, (call) => {
    const { query } = call
    const kind = kinds.find(({ value }) => value === query.incomType) ?? kinds[0]
    const days = call.mine(db.workDays).filter(kind.fits)
    const isAsked = periodOf(query)
    // `filter` has made a new array, so sorting does not reorder the table.
    const asked = days
      .filter(({ day }) => isAsked(onDayEverywhere(day)))
      .sort((a, b) => b.day - a.day)
    const chips = kinds.map(({ value, name }) => ({ value, name }))
    // `totalCount` covers all pages. The marks count stamps, not days, so a day with four stamps
    // shows "4次". They use `days` instead of `asked` because `countMarks` applies its own month
    // limit.
    return {
      models: call.page(asked, 30).map(dayRecord),
      totalCount: asked.length,
      selected: countMarks(
        query,
        days.flatMap(({ day, stamps }) => stamps.map(() => onDayEverywhere(day))),
        '次',
      ),
      hourCate,
      filterItem: { incom: chips, outlay: chips, incomType: kind.value, outlayType: kind.value },
    }
  })
}
