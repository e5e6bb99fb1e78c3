import { type ArtKind, art } from '../../art'
import { film } from '../files/film'

/** The seven layouts of a category page. */
export type CateLayout =
  | 'one_cover'
  | 'one_two_cover'
  | 'one_two_text'
  | 'one_two_three_cover'
  | 'one_two_three_text'
  | 'one_product'
  | 'one_two_product'

/** A merchant (shop) as stored. */
export interface Merchant {
  id: number
  /** the shop's name */
  title: string
  description: string
  cover: string
  logo: string
  /** the id of its industry (`merchantCates`) */
  cate_id: number
  /** below 5: its page has entry icons and link tiles */
  type: number
  /** 1: its page has an order bar at the bottom */
  type_id: number
  /** 1 open, 0 closed */
  status: 0 | 1
  /** "1": verified by the platform */
  certification_status: '0' | '1'
  province_id: number
  city_id: number
  area_id: number
  province: string
  city: string
  area: string
  address_name: string
  address_details: string
  /** decimal degrees */
  latitude: number
  longitude: number
  /** the shop's telephone number */
  mobile: string
  qq: string
  email?: string
  /** rating of 0 to 5 */
  match_point: number
  /** short positive comments, shown as tags */
  tags: string[]
  /** pictures of the premises and of past work */
  environment: string[]
  video: string
  /** the label of the phone button beside online booking; empty to hide it */
  phone_offer: string
  /** the layout of its category page */
  cate_layout: CateLayout
  create_at: number
}

export interface MerchantCate {
  id: number
  title: string
}

export const merchantCates = (): MerchantCate[] =>
  ['婚宴酒店', '婚礼策划', '摄影摄像', '婚车租赁', '喜糖喜饼', '婚纱礼服', '婚恋服务'].map(
    (title, at) => ({
      id: at + 1,
      title,
    }),
  )

// Two cities contain a district with the same name, to test that areas are not compared by name.
const places = {
  南京鼓楼: [320000, 320100, 320106, '江苏省', '南京市', '鼓楼区', 32.0665, 118.7698],
  南京秦淮: [320000, 320100, 320104, '江苏省', '南京市', '秦淮区', 32.0391, 118.7948],
  南京玄武: [320000, 320100, 320102, '江苏省', '南京市', '玄武区', 32.0488, 118.7979],
  南京建邺: [320000, 320100, 320105, '江苏省', '南京市', '建邺区', 32.0031, 118.7317],
  福州鼓楼: [350000, 350100, 350102, '福建省', '福州市', '鼓楼区', 26.0819, 119.3036],
  福州台江: [350000, 350100, 350103, '福建省', '福州市', '台江区', 26.0527, 119.314],
  福州仓山: [350000, 350100, 350104, '福建省', '福州市', '仓山区', 26.0467, 119.2736],
} as const

function shop(
  id: number,
  title: string,
  cate_id: number,
  kind: ArtKind,
  place: keyof typeof places,
  street: string,
  fields: Pick<Merchant, 'description' | 'tags' | 'cate_layout'> & Partial<Merchant>,
): Merchant {
  const [province_id, city_id, area_id, province, city, area, latitude, longitude] = places[place]
  return {
    id,
    title,
    cover: art(kind, `shop-${id}`, { wide: true }),
    logo: art('logo', id, { text: title.slice(0, 2) }),
    cate_id,
    type: 1,
    type_id: 0,
    status: 1,
    certification_status: '1',
    province_id,
    city_id,
    area_id,
    province,
    city,
    area,
    address_name: `${city}${area}`,
    address_details: `${province}${city}${area}${street}`,
    latitude,
    longitude,
    mobile: `0${city_id === 320100 ? '25-8321' : '591-8756'}${1000 + id * 111}`,
    qq: String(80021000 + id),
    match_point: 4 + (id % 3) * 0.3,
    environment: [1, 2, 3, 4].map((at) => art(kind, `${id}-room-${at}`, { wide: true })),
    video: '',
    phone_offer: '',
    create_at: Date.UTC(2021, id, 8) / 1000,
    ...fields,
  }
}

export const merchants = (): Merchant[] => [
  shop(1, '锦绣花园酒店', 1, 'hall', '南京鼓楼', '中山北路168号', {
    description:
      '玄武湖畔的园林式宴会酒店，三间无柱宴会厅与一片草坪，可同时接待120桌。婚宴、寿宴、宝宝宴均有专属管家全程跟进。',
    tags: ['无柱大厅', '自带草坪', '免费停车'],
    type_id: 1,
    video: film,
    phone_offer: '预约看场地',
    cate_layout: 'one_two_product',
  }),
  shop(2, '良辰婚礼策划', 2, 'stage', '南京秦淮', '太平南路77号3楼', {
    description:
      '十二年本地婚礼团队，只做一日一场。从方案、布置到主持与督导，同一位策划师负责到底。',
    tags: ['一日一场', '方案不满意全退'],
    cate_layout: 'one_two_three_text',
  }),
  shop(3, '拾光影像馆', 3, 'couple', '南京玄武', '珠江路420号', {
    description: '自然光婚纱照与婚礼跟拍。所有底片当天备份，精修片可无限次修改到满意为止。',
    tags: ['底片全送', '不满意重拍'],
    cate_layout: 'one_two_cover',
  }),
  shop(4, '鸿运婚车', 4, 'car', '南京建邺', '江东中路333号', {
    description: '自有车队36台，司机统一着装，提前一小时到达。车头花当天清晨现扎。',
    tags: ['自有车队', '准时保证'],
    cate_layout: 'one_product',
  }),
  shop(5, '甜禾喜糖铺', 5, 'cake', '福州鼓楼', '东街口津泰路19号', {
    description: '手工喜饼、喜糖与婚礼蛋糕，每一盒都可以印上新人的名字，全国发货。',
    tags: ['手工现做', '可印名字', '全国发货'],
    type_id: 1,
    cate_layout: 'one_cover',
  }),
  shop(6, '云裳礼服馆', 6, 'dress', '福州台江', '江滨中大道128号', {
    description: '婚纱、中式礼服与男装租赁，三百余套在馆可试。租期三天，免费修改尺寸与清洗。',
    tags: ['三百套在馆', '免费改尺寸'],
    cate_layout: 'one_two_text',
  }),
  shop(7, '闽江宴会中心', 1, 'food', '福州仓山', '南江滨西大道66号', {
    description: '推窗见江的宴会中心，主打闽菜婚宴。最小的厅10桌起订，最大的厅可摆60桌。',
    tags: ['江景', '闽菜', '10桌起订'],
    certification_status: '0',
    cate_layout: 'one_two_three_cover',
  }),
  shop(8, '红线缘婚恋', 7, 'couple', '南京鼓楼', '湖南路18号5楼', {
    description: '开店十二年的本地婚介，会员全部到店核验身份，每月举办两场相亲活动。',
    tags: ['实名核验', '一对一牵线'],
    cate_layout: 'one_product',
  }),
  shop(9, '秦淮相遇婚恋馆', 7, 'flowers', '南京秦淮', '长乐路132号', {
    description: '老门东旁的相亲会客厅，先喝茶聊天，再安排见面。',
    tags: ['独立约见室', '周末活动'],
    cate_layout: 'one_product',
  }),
  shop(10, '榕城良缘', 7, 'couple', '福州鼓楼', '八一七北路88号', {
    description: '服务福州本地单身青年，红娘全程陪同第一次见面。',
    tags: ['本地会员', '红娘陪同'],
    cate_layout: 'one_product',
  }),
]
