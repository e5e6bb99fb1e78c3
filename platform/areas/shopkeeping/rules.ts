import { type Call, refuse } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { address } from '../regions/rules'

export const applicationOf = (db: Db, member: Member) =>
  db.shopApplications.find((each) => each.member_id === member.id)

export const readDistrict = (sent: Call['body']) =>
  address(Number(sent.area_id)).area_id || refuse('请选择地址')

/** A shop's fields that follow from its district. */
export function placeOf(areaId: number) {
  const place = address(areaId)
  return { ...place, address_name: place.city + place.area }
}
