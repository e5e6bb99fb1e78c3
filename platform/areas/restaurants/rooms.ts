/*
 * Offers a shop's private rooms to guests and books one for them. `choicesOf` collects the party
 * sizes, days and times over all rooms together, so a listed size, day and time need not fit each
 * other. The booking request therefore works out the choices afresh, checks the size and day
 * against them, and then searches for a room that suits all three. That search relies on `roomsOf`
 * sorting the rooms by size.
 */
import dayjs from 'dayjs'
import { publicCreate, publicOrderDetail } from '../../../src/api/shop'
import type { GuestBooking, RoomOffer } from '../../../src/features/restaurant/types'
import { dayOf, type Module, refuse, text } from '../../core'
import type { Db } from '../../db'
import { readMobile } from '../../fields'
import { isHolding, type Plan } from '../bookings/plan'
import type { Book } from '../books/samples'
import { isFree, slotsOf, takeSlot } from '../books/slots'
import { isAccepted, isCustomer, roomsOf, shopOf } from './rules'
import { siteOf } from './site'

const PARTIES = [4, 6, 8, 10, 12, 16, 20, 24, 36]
/**
 * Today is one of these days, so the last one offered is 13 days from now.
 */
const DAYS_AHEAD = 14

const seats = (room: Book, guests: number) => Number(room.hold_max) >= guests
const freeTimes = (db: Db, room: Book, day: string) =>
  slotsOf(db, room, day)
    .filter(isFree)
    .map(({ n }) => n)

function choicesOf(db: Db, rooms: Book[]) {
  const days = Array.from({ length: DAYS_AHEAD }, (_, ahead) => {
    const date = dayjs().add(ahead, 'day')
    const day = date.format('YYYY-MM-DD')
    // The first two days have their own names. Later ones take the character at their weekday
    // number, where 0 is Sunday.
    const label = ['今天', '明天'][ahead] ?? `周${'日一二三四五六'[date.day()]}`
    return { day, label, times: rooms.flatMap((room) => freeTimes(db, room, day)) }
  }).filter(({ times }) => times.length)
  // A size is offered if at least one room can hold it. If the largest room seats 16, the list
  // ends at 16.
  const parties = PARTIES.filter((guests) => rooms.some((room) => seats(room, guests)))
  return {
    number: Object.fromEntries(parties.map((guests) => [guests, `${guests}人`])),
    date: Object.fromEntries(days.map(({ day, label }) => [day, label])),
    // Today may only have evening times left, so start with the later days to keep the times in
    // order.
    clock: [...new Set(days.reverse().flatMap(({ times }) => times))],
  }
}

const guestBooking = (plan: Plan): GuestBooking => ({
  id: plan.id,
  root_id: plan.root_id,
  date: dayOf(plan.date_time),
  ampm: plan.ampm,
  member_name: plan.member_name,
  member_phone: plan.member_phone,
  member2_name: plan.member2_name,
  member2_phone: plan.member2_phone,
  location: plan.location,
  guest_no: plan.guest_no,
})

/** Guests can book private rooms without signing in. */
export const roomsModule: Module = ({ db, get, post }) => {
  get(publicOrderDetail, ({ query, viewer }): RoomOffer => {
    const shop = shopOf(db, query.merchant_id)
    const rooms = roomsOf(db, shop.id)
    if (!rooms.length) refuse('本店暂未开通包间预定', 404)
    const today = dayjs().startOf('day').unix()
    // A caller who is not signed in has no bookings here. Counting from the start of today keeps a
    // booking from earlier in the day on the list, while requests that staff have not accepted yet
    // are left out.
    const own = db.plans.filter(
      (plan) =>
        viewer &&
        plan.date_time >= today &&
        rooms.some(({ id }) => id === plan.book_id) &&
        isHolding(plan) &&
        isAccepted(plan) &&
        isCustomer(viewer, plan),
    )
    return {
      ...siteOf(db, shop),
      orderData: choicesOf(db, rooms),
      // The invitation link is created before the booking exists, so it has no booking id yet.
      subsUrl: `/pages/public/order/share?id=${shop.id}&oid=0`,
      myplan: own.length ? own.map(guestBooking) : undefined,
    }
  })

  post(publicCreate, ({ query, body, viewer }) => {
    const rooms = roomsOf(db, shopOf(db, query.merchant_id).id)
    const offered = choicesOf(db, rooms)
    const [day, ampm, guests] = [text(body.date), text(body.clock), Number(body.number)]
    const name = text(body.name) || refuse('您贵姓？')
    const phone = readMobile(body.mobile)
    // Only the offered sizes are accepted, so 7 is refused even if a room for 8 is free. Input
    // that is not a number finds no entry either.
    if (!offered.number[guests]) refuse('请选择人数')
    if (!Object.keys(offered.date).includes(day)) refuse('该日期已不能预定，请重新选择', 409)

    // The rooms come smallest first, so the first match wastes the fewest seats. A party of 6 gets
    // the room for 8 if it is free at that time, and otherwise the one for 12.
    const room =
      rooms.find((each) => seats(each, guests) && freeTimes(db, each, day).includes(ampm)) ??
      refuse('该时段已没有合适的包间，请选择其他时间', 409)

    // No `updater_name` is passed, since that is what marks a request as accepted by staff. Guests
    // who are not signed in get member id 0, and `isCustomer` can later recognise them by the
    // phone number stored here.
    takeSlot(db, {
      book_id: room.id,
      day,
      ampm,
      guest_no: guests,
      member_id: viewer?.id ?? 0,
      creater_name: '在线预定',
      sys_remark: '客人在线预定，联系确认后保存即为接受',
      ...(Number(body.sex) === 2
        ? { member2_name: `${name}女士`, member2_phone: phone }
        : { member_name: `${name}先生`, member_phone: phone }),
    })
  })
}
