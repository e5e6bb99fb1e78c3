import { type Call, refuse } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { address, regionIn } from '../regions/rules'

export const applicationOf = (db: Db, member: Member) =>
  db.shopApplications.find((each) => each.member_id === member.id)

/** A shop's district, or its city if that has no districts. */
export const readDistrict = (sent: Call['body']) =>
  regionIn(address(regionIn(sent))) || refuse('请选择地址')

/** The address fields that are derived from a shop's district. */
export function placeOf(areaId: number) {
  const place = address(areaId)
  return { ...place, address_name: place.city + place.area }
}
