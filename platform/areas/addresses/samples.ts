/** A member's delivery address. */
export interface Address {
  id: number
  member_id: number
  realname: string
  mobile: string
  realname2: string
  mobile2: string
  /** 0 for an address picked on the map, which has only `area_id` */
  province_id: number
  city_id: number
  area_id: number
  address_details: string
  address_street_number: string
  latitude: string
  longitude: string
  /** at most one address of a member is the default */
  is_default: 0 | 1
}

const address = (id: number, member_id: number, fields: Partial<Address>): Address => ({
  id,
  member_id,
  realname: '',
  mobile: '',
  realname2: '',
  mobile2: '',
  province_id: 320000,
  city_id: 320100,
  area_id: 320106,
  address_details: '',
  address_street_number: '',
  latitude: '',
  longitude: '',
  is_default: 0,
  ...fields,
})

export const addresses = (): Address[] => [
  address(1, 1, {
    realname: '林晓雨',
    mobile: '13800000001',
    realname2: '林妈妈',
    mobile2: '13800000011',
    address_details: '湖南路16号3幢201',
    is_default: 1,
  }),
  address(2, 1, {
    realname: '林晓雨',
    mobile: '13800000001',
    province_id: 350000,
    city_id: 350100,
    area_id: 350102,
    address_details: '津泰路88号',
  }),
  address(3, 2, {
    realname: '陈嘉宁',
    mobile: '13800000002',
    area_id: 320104,
    address_details: '太平南路300号5单元',
    is_default: 1,
  }),
]
