/*
 * Lets members list, read, create, change and delete their own delivery addresses. Create and
 * update share `save`, which checks the input, fills the record and clears the member's other
 * defaults. Responses with address data go through `addressRecord`, which adds the region's name.
 */
import * as api from '../../../src/api/member'
import { add, type Call, findOrRefuse, type Module, refuse, remove, text } from '../../core'
import { readFlag, readMobile } from '../../fields'
import { addressRecord } from './record'
import type { Address } from './samples'

const texts = [
  'realname',
  'mobile',
  'realname2',
  'mobile2',
  'address_details',
  'address_street_number',
  'latitude',
  'longitude',
] as const
const ids = ['province_id', 'city_id', 'area_id'] as const

export const addressesModule: Module = ({ db, get, post, put, del }) => {
  // The checks on name and mobile precede the first assignment because an update edits the stored
  // row directly: a refusal there leaves it unchanged.
  const save = (call: Call, address: Address) => {
    const { body } = call
    if (!text(body.realname)) refuse('请填写姓名')
    readMobile(body.mobile)
    for (const field of texts) address[field] = text(body[field])
    // A missing or non-numeric id becomes 0, not NaN.
    for (const field of ids) address[field] = Number(body[field]) || 0
    address.is_default = readFlag(body.is_default)
    if (address.is_default) {
      for (const other of call.mine(db.addresses)) if (other !== address) other.is_default = 0
    }
    return addressRecord(address)
  }

  get(api.addressList, (call) => call.page(call.mine(db.addresses)).map(addressRecord))
  get(api.addressDetail, (call) =>
    addressRecord(findOrRefuse(call.mine(db.addresses), call.query.id)),
  )
  post(api.addressCreate, (call) => {
    // Only the owner is set here, hence the cast. The address joins the table after `save` has
    // accepted it, so a refused one is never stored.
    const address = { member_id: call.me().id } as Address
    save(call, address)
    return addressRecord(add(db.addresses, address))
  })
  put(api.addressUpdate, (call) => save(call, findOrRefuse(call.mine(db.addresses), call.query.id)))
  del(api.addressDelete, (call) =>
    remove(db.addresses, findOrRefuse(call.mine(db.addresses), call.query.id)),
  )
}
